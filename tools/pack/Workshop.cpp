/*
 * Makes those products that the folder doesn't hold yet, several at once, each stored in a file
 * named by its hash, while errors from all threads gather in one locked list.
 */
#include "tools/pack/Workshop.h"

#include "tools/pack/Parallel.h"

#include <algorithm>

namespace tools {

void Problems::Add(std::string problem)
{
    const std::lock_guard lock(_lock);
    _problems.push_back(std::move(problem));
}

std::vector<std::string> Problems::All() const
{
    const std::lock_guard lock(_lock);
    std::vector<std::string> problems = _problems;
    std::ranges::sort(problems);
    return problems;
}

void Workshop::Make(std::vector<const Product*> products, Problems& problems) const
{
    std::filesystem::create_directories(_folder);
    // unique() only finds neighbours, so the sorting has to come first. A hash left in twice would
    // have two threads writing the same unfinished file.
    std::ranges::sort(products, {}, &Product::Hash);
    const auto repeated = std::ranges::unique(products, {}, &Product::Hash);
    products.erase(repeated.begin(), repeated.end());
    std::erase_if(products,
                  [&](const Product* product) { return std::filesystem::exists(FileOf(*product)); });

    InParallel(products.size(), [&](std::size_t i) {
        const Product& product = *products[i];
        // Other packers may make the same at the same time.
        const Path unfinished = FileOf(product).string() + "." + std::to_string(getpid());
        problems.Catch(product.Place, [&] {
            product.Make(unfinished);
            // The final name appears only after Make has succeeded, so exists() above doesn't take
            // a half-written file for a product.
            std::filesystem::rename(unfinished, FileOf(product));
        });
    });
}

} // namespace tools
