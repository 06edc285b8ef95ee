#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "mechanics/IItemTemplates.h"

#include <set>
#include <string>

namespace game {

class AssetBundleManager;

// The items' templates, each named like its kind. What every level has lies in the bundles "basic_items" and
// "special_items"; each other kind has one of its own, "item_box", so that a level loads only what it shows.
// A loaded bundle stays until a level begins that doesn't need it.
class ItemTemplates : public IItemTemplates, public Disposable {
public:
    Task<> Load(std::vector<int> itemIds) override;
    const Template& Get(int itemId) const override;
    const Template* FindEffect(std::string_view name) const override;

    void Dispose() override;

    static std::string GetBundle(int itemId);

private:
    AssetBundleManager& _assetBundleManager = inject;

    std::set<std::string> _loaded;
};

} // namespace game
