/*
 * Plays the hint for one move. SetData() has to come first and collects the items; Start() raises
 * them above the others, lets them pulse and lean, and puts them back once the swipe animation
 * ends or HintSystem cancels the hint.
 */
#include "mechanics/HintAnimationTransaction.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "boosters/GameplayTutorialManager.h"
#include "engine/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "mechanics/HintSystem.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

#include <algorithm>

namespace game {

POOLED_TRANSACTION(HintAnimationTransaction, 2);

HintAnimationTransaction& HintAnimationTransaction::SetData(const PossibleMatch& move)
{
    _move = move;
    // The transaction is pooled and may still hold the items of an earlier hint.
    _items.clear();
    Add(move.From);
    if (move.Result == SwapResult::Combo)
        Add(move.To);
    // The item now at the target of the swipe isn't part of the match. In R N R R with a move from
    // 0 to 1, the match covers 1 to 3, but 0, 2 and 3 are shown.
    for (const GridIndex& cell : move.Match.MatchedGrids())
        if (cell != move.To)
            Add(cell);
    return *this;
}

void HintAnimationTransaction::Add(const GridIndex& cell)
{
    if (const ItemData& itemData = _levelData[cell]; itemData.IsItem() && !itemData.IsPopped())
        _items.push_back({ItemHandle(*itemData.item), cell});
}

Task<> HintAnimationTransaction::Start()
{
    // Taken once at the start, because HintSystem::Cancel() renews its source and a later call
    // would return the token of the next hint.
    const Cancellation cancellation = _hintSystem.CurrentHint();
    // Above their neighbours, and in their own order among each other.
    std::ranges::sort(_items, {}, [](const HintedItem& hinted) { return hinted.Cell.SortValue(); });
    for (const HintedItem& hinted : _items) {
        hinted.item->visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Ceiling);
        hinted.item->visualRoot().PlayHintScaleAnimation();
    }

    Launch(ShowHand(cancellation));
    const Vec2 direction = _move.GetDirection();
    if (_move.Result == SwapResult::Combo)
        _levelData[_move.To].item->visualRoot().PlaySwipeHintAnimation(-direction);
    // Cancelling only ends the wait, so the items are put back below in either case.
    co_await _levelData[_move.From].item->visualRoot().PlaySwipeHintAnimation(direction).Or(cancellation);

    for (const HintedItem& hinted : _items)
        Rest(hinted);
    _snaps.Reset();
}

Task<> HintAnimationTransaction::ShowHand(Cancellation cancellation) const
{
    if (_tutorialManager == nullptr || !_tutorialManager->ShouldShowHandHint())
        co_return;
    PointingHand& hand = _popupManager->MakeTutorialHand(_container);
    const Vec3 place(_levelPlacementData.GetGridIndexPosition(_move.From), 0);
    // Two rounds of 1.5 s, unless the hint ends earlier; the hand is destroyed either way.
    for (int i = 0; i < 2 && !cancellation.IsCancelled(); ++i) {
        hand.ShowMove(Vec3(Camera::Main()->ToScreen(place), 0), _move.GetDirection(),
                      PointingHand::Times::Once);
        co_await Delay(1500ms, cancellation);
    }
    hand.object().Destroy();
}

void HintAnimationTransaction::Rest(const HintedItem& hinted) const
{
    // An item can be gone before the hint ends.
    if (!hinted.item)
        return;
    hinted.item->visualRoot().ResetVisuals();
    hinted.item->visualParent().ResetSorting();
}

} // namespace game
