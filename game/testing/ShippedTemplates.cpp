/*
 * Serves item and effect templates from the packed bundles, which one store shared by the whole
 * program keeps. Load has to come before Get, as Get finds just what is in a loaded bundle.
 */
#include "testing/ShippedTemplates.h"

#include "board/data/ItemId.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/Container.h"
#include "engine/scene/Template.h"
#include "mechanics/ItemTemplates.h"

#include <stdexcept>

namespace game {

namespace {

// Never destroyed: at the program's end the pictures would outlive the graphics that they belong to.
BundleStore& Bundles()
{
    static BundleStore& bundles = []() -> BundleStore& {
        auto& container = *new Container("shipped content");
        auto& store = container.Add<BundleStore>();
        container.Open();
        return store;
    }();
    return bundles;
}

void LoadBundle(const std::string& name)
{
    // A bundle that is already loaded is skipped, so items that share one, or ids given twice,
    // cost nothing more.
    if (!Bundles().IsLoaded(name) && !Bundles().LoadNow(name, BundleStore::ShippedFolder() / name))
        throw std::runtime_error("The bundle " + name + " isn't packed: build the target 'content'.");
}

} // namespace

Task<> ShippedTemplates::Load(std::vector<int> itemIds)
{
    for (const char* const bundle : {"common", "gameplay_common", "boosters"})
        LoadBundle(bundle);
    for (const int itemId : itemIds)
        LoadBundle(ItemTemplates::GetBundle(itemId));
    // Nothing is awaited above: the bundles are read before Load returns to its caller.
    co_return;
}

const Template& ShippedTemplates::Get(int itemId) const
{
    // Dereferences the result, so the item's bundle must have been loaded.
    return *Bundles().Find<Template>(ItemId::GetName(itemId));
}

const Template* ShippedTemplates::FindEffect(std::string_view name) const
{
    return Bundles().Find<Template>(name);
}

} // namespace game
