/*
 * Runs the registered check CheckEpisodes on a real city whose document has been changed in
 * memory, and compares the first problem reported for it. CityCheck serves the changed document in
 * place of the shipped one and passes other lookups on to the BundleStore. The changes are made
 * after the document was read, so the rules in from_json() don't see them and only the content
 * check can object.
 */
#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/Container.h"
#include "engine/scene/Template.h"
#include "meta/map/episodes/EpisodeData.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// The shipped bundles of the third city, but with another document.
class CityCheck final : public ContentCheck {
public:
    explicit CityCheck(BundleStore& store) : _store(store) {}

    std::vector<std::string> Problems;
    EpisodeData City;

private:
    void Add(const std::string& problem) override { Problems.push_back(problem); }
    // Only the third city has a document here. Any other listed city gets null and is reported as
    // having no map, which the test filters out again.
    void* FindAsset(TypeTag type, std::string_view key) override
    {
        if (type == TagOf<EpisodeData>())
            return key == "ep03_arctic_map" ? &City : nullptr;
        return _store.FindAsset(type, key);
    }
    std::vector<std::string> KeysOf(TypeTag) override { return {}; }
    // A component is no asset of its own, so it is looked for among the parts of the template with
    // this key. Other types count as present if the asset is found.
    bool Has(TypeTag type, std::string_view key) override
    {
        if (!ComponentClass::IsReferredTo(type))
            return FindAsset(type, key) != nullptr;
        const auto* const found = _store.Find<Template>(key);
        return found != nullptr && std::ranges::any_of(found->Parts(), [type](const Template::Part& part) {
                   return part.Type->Is(type);
               });
    }

    BundleStore& _store;
};

TEST(EpisodeCheck, RefusesTilesThatWouldFailOnTheMap)
{
    Container container;
    auto& store = container.Add<BundleStore>();
    container.Open();
    for (const char* const bundle :
         {"common", "essential_ui", "meta_tiles", "popup_book", "episode_ep03_arctic"})
        ASSERT_TRUE(store.LoadNow(bundle, BundleStore::ShippedFolder() / bundle));

    const EpisodeData shipped = *store.Find<EpisodeData>("ep03_arctic_map");
    const auto check = [&](std::string_view tile, void (*change)(EpisodeTile&),
                           bool isForDevelopers = false) {
        CityCheck it(store);
        it.IsForDevelopers = isForDevelopers;
        // A fresh copy for each call, so that one change doesn't reach the next expectation.
        it.City = shipped;
        for (auto& column : it.City.Tiles)
            for (auto& cell : column)
                if (cell && cell->Id == tile)
                    change(*cell);
        for (const ContentCheck::Registration& registered : ContentCheck::All())
            if (registered.Name == "CheckEpisodes")
                registered.Check(it);
        std::erase_if(it.Problems,
                      [](const std::string& problem) { return !problem.starts_with("ep03_arctic: "); });
        return it.Problems.empty() ? ""
                                   : it.Problems.front().substr(std::string_view("ep03_arctic: ").size());
    };

    // Changes nothing: the shipped city has to pass, or the other expectations would prove little.
    EXPECT_EQ(check("hq", [](EpisodeTile&) {}), "");
    EXPECT_EQ(check("cocoa_house", [](EpisodeTile& tile) { tile.SiblingId = "ropeway"; }),
              "cocoa_house has a sibling_id but is no ConnectedTile");
    EXPECT_EQ(check("summit_station", [](EpisodeTile& tile) { tile.SiblingId = ""; }),
              "summit_station is a ConnectedTile and needs a sibling_id");
    const auto addStation = [](EpisodeTile& tile) {
        tile.Id = "valley_station";
        tile.SiblingId = "ropeway";
    };
    // The new tile joins the siblings of the ropeway, and CheckSounds() asks for the sounds of the
    // group with it counted in.
    EXPECT_EQ(check("soup_sauna", addStation), "there is no Sound 'sfx_tile_unlock_ep03_arctic_ropeway_2'");

    const auto addUndrawn = [](EpisodeTile& tile) { tile.Id = "ice_palace"; };
    EXPECT_EQ(check("soup_sauna", addUndrawn), "there is no TileVisual 'ice_palace'");
    // For developers, Check() returns at a temporary tile before it expects a TileVisual, so the
    // same change gives no problem.
    EXPECT_EQ(check("soup_sauna", addUndrawn, /*isForDevelopers*/ true), "");
}

} // namespace
} // namespace game
