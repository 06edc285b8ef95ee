#pragma once

#include "tools/pack/Files.h"

#include <functional>

namespace tools {

// Something that is made from the sources: a drawn picture, a sound.
struct Product {
    // Covers all sources and settings: products with equal hashes are the same.
    std::string Hash;
    // The place in the content that asks for the product, for error messages.
    std::string Place;
    // Writes the product to the file, or throws. Products are made on several threads at once.
    std::function<void(const Path& result)> Make;
};

// The errors of all threads. Everything is checked before the packing fails, so that one run shows all
// mistakes.
class Problems {
public:
    void Add(std::string problem);
    // Adds what the work throws to the problems.
    template <class Work> void Catch(const std::string& place, Work work)
    {
        try {
            work();
        } catch (const std::exception& error) {
            Add(place.empty() ? error.what() : place + ": " + error.what());
        }
    }
    // In alphabetical order.
    std::vector<std::string> All() const;
    bool IsEmpty() const { return All().empty(); }

private:
    mutable std::mutex _lock;
    std::vector<std::string> _problems;
};

// Makes products on all cores and keeps them, so that each is only made once.
class Workshop {
public:
    explicit Workshop(Path folder) : _folder(std::move(folder)) {}

    void Make(std::vector<const Product*> products, Problems& problems) const;
    std::string Get(const Product& product) const { return ReadFile(FileOf(product)); }
    const Path& Folder() const { return _folder; }

private:
    Path FileOf(const Product& product) const { return _folder / product.Hash; }

    Path _folder;
};

} // namespace tools
