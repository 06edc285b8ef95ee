/*
 * Keeps the list of asset classes and matches file names to it by ending. Add() fills the list;
 * OfFile() and KeyOf() both search through FindEnding(), so they agree on which ending counts.
 */
#include "engine/assets/AssetType.h"

#include <algorithm>
#include <deque>

namespace engine {

namespace {

// Classes register themselves before main begins, in any order.
std::deque<AssetType>& Types()
{
    // Built on first use, so it exists whichever registration runs first. A deque that grows at
    // the back leaves its elements in place, so the references from Add() stay valid.
    static std::deque<AssetType> types;
    return types;
}

std::string_view FindEnding(const AssetType& type, std::string_view fileName)
{
    std::string_view longest;
    for (const std::string_view ending : type.Endings)
        if (fileName.ends_with(ending) && ending.size() > longest.size())
            longest = ending;
    return longest;
}

} // namespace

bool IsAssetName(std::string_view name)
{
    // The test for an empty name is needed because all_of accepts an empty range.
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
    });
}

const AssetType& AssetType::Add(AssetType type)
{
    return Types().emplace_back(std::move(type));
}

const AssetType* AssetType::OfFile(std::string_view fileName)
{
    const AssetType* best = nullptr;
    std::size_t longest = 0;
    // A type without a matching ending has length 0 and can't win. Of equal lengths, the type
    // registered first stays.
    for (const AssetType& type : Types())
        if (const std::size_t length = FindEnding(type, fileName).size(); length > longest) {
            best = &type;
            longest = length;
        }
    return best;
}

std::string_view AssetType::KeyOf(std::string_view fileName) const
{
    fileName.remove_suffix(FindEnding(*this, fileName).size());
    return fileName;
}

} // namespace engine
