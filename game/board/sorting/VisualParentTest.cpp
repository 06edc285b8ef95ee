/*
 * Checks that the renderers of an item move through layers and orders as one group, alone, behind
 * a leader and when snapped. Each test opens its own Board, a container with little more than the
 * snapping controller and its signal. Make() builds items from one template, and Draw() turns the
 * renderers into text that can be compared.
 */
#include "board/sorting/VisualParent.h"

#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct Board {
    Container container;

    Board()
    {
        container.Signals().Declare<BoardSettledSignal>();
        container.Add<SortingSnapController>();
        container.Open();
    }

    // Makes an item with a picture, its shadow and crumbs.
    VisualParent& Make()
    {
        struct : AssetSource {
            void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
        } noAssets;
        // Root, shadow and crumbs have the relative orders 5, -3 and 0, and the last two name
        // layers of their own, so a mix-up of any two changes the drawing.
        static const Template item("item", nlohmann::ordered_json::parse(R"({
            "VisualParent": {},
            "SpriteRenderer": {"order": 5},
            "children": {
                "shadow": {"active": false, "SpriteRenderer": {"layer": "B1", "order": -3}},
                "crumbs": {"SpriteRenderer": {"layer": "GroundParticles"}}
            }
        })"),
                                   noAssets);
        return item.Make<VisualParent>(container);
    }
};

// "Ground 485, B1 477, ...": where each of the renderers lies.
std::string Draw(const VisualParent& visual)
{
    std::string drawing;
    // The shadow starts inactive, so it would be missing from the text without this flag.
    for (const Renderer* const renderer : visual.object().AllBelow<Renderer>(/*alsoInactive*/ true))
        drawing += std::string(SortingLayers::Name(renderer->SortingLayer())) + " " +
                   std::to_string(renderer->SortingOrder()) + ", ";
    return drawing;
}

TEST(VisualParent, KeepsItsPicturesTogether)
{
    Board board;
    VisualParent& item = board.Make();
    item.SetOrder({2, 3});
    // Cell (2, 3) gives the order 480, to which each renderer adds its own: 480 + 5, 480 - 3 and
    // 480 + 0.
    EXPECT_EQ(Draw(item), "Ground 485, B1 477, GroundParticles 480, ");
    item.UpdateLayer(SortingLayer::L2);
    EXPECT_EQ(Draw(item), "L2 485, L1 477, L2Particles 480, ");
    item.RaiseToLayer(SortingLayer::L1);
    EXPECT_EQ(item.Layer(), SortingLayer::L2);
    item.UpdateLayer(SortingLayer::RoofParticles);
    // The crumbs normally lie above the root, but here they share its layer, as the distance stops
    // at the topmost one.
    EXPECT_EQ(Draw(item), "RoofParticles 485, L4Particles 477, RoofParticles 480, ");
    item.ResetSorting();
    EXPECT_EQ(Draw(item), "Ground 485, B1 477, GroundParticles 480, ");
}

TEST(VisualParent, EffectsFollowTheirItem)
{
    Board board;
    VisualParent& item = board.Make();
    VisualParent& effect = board.Make();
    item.SetOrder({8, 0});
    effect.UpdateLayer(SortingLayer::L1);
    effect.Follow(&item);
    EXPECT_EQ(effect.Order(), 1470);
    item.UpdateLayer(SortingLayer::L2);
    // The effect lay one step above the item, L1 over Ground, and keeps that distance: L2 leads to
    // L3.
    EXPECT_EQ(effect.Layer(), SortingLayer::L3);

    effect.Follow(nullptr);
    item.SetOrder({0, 10});
    EXPECT_EQ(item.Order(), -1470);
    EXPECT_EQ(effect.Order(), 1470);
}

TEST(VisualParent, WhatIsRaisedFirstLiesHighestUntilTheBoardRests)
{
    Board board;
    VisualParent& item = board.Make();
    const auto snap = [&](SnappingType type) {
        item.UpdateLayerAndSnap(SortingLayer::Roof, type);
        return item.Order();
    };
    EXPECT_EQ(snap(SnappingType::Ceiling), 32700);
    // Each further snap to the ceiling lies 30 lower, the width of the range from -15 to 14, so
    // two groups don't interleave. The floor counts separately.
    EXPECT_EQ(snap(SnappingType::Ceiling), 32670);
    EXPECT_EQ(snap(SnappingType::Floor), -32700);
    board.container.Signals().Fire(BoardSettledSignal{});
    EXPECT_EQ(snap(SnappingType::Ceiling), 32700);
}

} // namespace
} // namespace game
