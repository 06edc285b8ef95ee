/*
 * Checks the life of pooled effects on a small board: that a finished one comes back in the
 * template's state, that a pool grows when it runs out, and that effects on an item end with it.
 */
#include "board/effects/EffectsManager.h"

#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "engine/scene/Object.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace game {
namespace {

struct Kitchen {
    TestBoard board{{.Board = "NN\n"}};
    EffectsManager& effects = board.Get<EffectsManager>();
};

TEST(EffectsManager, UsesEffectsAgainAsTheTemplateHasThem)
{
    Kitchen it;
    Effect* const first = it.effects.PlayAt("spark", {1, 2, 0});
    // Changes scale, rotation and layer, all of which Release has to undo before the next use.
    first->transform().SetLocalScale(3);
    first->transform().SetRotation(90);
    first->visualParent().UpdateLayer(SortingLayer::L3);
    EXPECT_EQ(first->transform().Position(), Vec3(1, 2, 0));
    it.board.Run(6);
    EXPECT_TRUE(first->object().IsActive());
    it.board.Run(10);
    EXPECT_FALSE(first->object().IsActive());

    // The effect is reused after all others of its kind; then new ones are made.
    std::vector<Effect*> others;
    // Nothing runs in between, so no effect ends. The pool hands out its free copies from the
    // front, and the first effect, released last, comes at the end.
    while (others.empty() || others.back() != first)
        others.push_back(it.effects.PlayAt("spark", {}));
    EXPECT_GT(others.size(), 3u);
    EXPECT_EQ(first->transform().LocalScale(), Vec3(1));
    EXPECT_EQ(first->transform().Rotation(), 0);
    EXPECT_EQ(first->visualParent().Layer(), SortingLayer::Ground);
    // The pool is empty now, so this copy has to be newly made.
    Effect* const added = it.effects.PlayAt("spark", {});
    EXPECT_EQ(std::ranges::count(others, added), 0);
    // All of the others, the first among them, and the added one play at once.
    EXPECT_EQ(it.effects.GetMostAtOnce().at("spark"), static_cast<int>(others.size()) + 1);

    // An effect that is released twice mustn't be handed out twice.
    added->Release();
    added->Release();
    EXPECT_NE(it.effects.PlayAt("spark", {}), it.effects.PlayAt("spark", {}));
}

TEST(EffectsManager, EndsWhatPlaysOnAnItemWithIt)
{
    Kitchen it;
    Item& item = *it.board.At({0, 0}).item;
    // Moves the picture away from the item's own position, to show which of the two the effect
    // follows.
    item.visualRoot().transform().SetLocalPosition({0, 0.5f, 0});
    Effect* const child = it.effects.PlayAsChild("spark", item);
    // Plays on the neighbour, to show that removing one item leaves effects on another alone.
    Effect* const other = it.effects.PlayAsChild("spark", *it.board.At({1, 0}).item);
    EXPECT_EQ(child->transform().Position(), item.visualRoot().transform().Position());
    item.visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
    EXPECT_EQ(child->visualParent().Layer(), SortingLayer::L2);
    EXPECT_EQ(child->visualParent().Order(), item.visualParent().Order());

    it.board.Remove({0, 0});
    EXPECT_FALSE(child->object().IsActive());
    // The effect must be back under the manager's own parent, not left below the pooled item.
    EXPECT_FALSE(child->transform().IsWithin(item.transform()));
    EXPECT_TRUE(other->object().IsActive());
}

} // namespace
} // namespace game
