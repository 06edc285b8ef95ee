#include "board/data/ItemId.h"
#include "tools/pack/Packer.h"

#include <chrono>
#include <cstdio>
#include <fmt/format.h>

int main(int count, char** arguments)
{
    if (count != 5) {
        fmt::print(
            stderr,
            "pack CONTENT BUNDLES PRODUCTS SYNTHESIZER\n"
            "Packs the folder CONTENT into the folder BUNDLES, as far as it has changed. Drawn pictures and\n"
            "sounds are kept in the folder PRODUCTS, which may be deleted.\n");
        return 2;
    }
    const auto start = std::chrono::steady_clock::now();
    tools::Problems problems;
    std::vector<std::string> packed;
    problems.Catch("", [&] {
        packed = tools::Packer({.Content = arguments[1],
                                .Bundles = arguments[2],
                                .Products = arguments[3],
                                .Synthesizer = arguments[4]},
                               &game::ItemId::FindByName)
                     .Pack(problems);
    });
    for (const std::string& problem : problems.All())
        fmt::print(stderr, "{}\n", problem);
    if (!problems.IsEmpty())
        return 1;
    const std::chrono::duration<double> duration = std::chrono::steady_clock::now() - start;
    if (!packed.empty())
        fmt::print("Packed {} in {:.1f} s\n", fmt::join(packed, ", "), duration.count());
    return 0;
}
