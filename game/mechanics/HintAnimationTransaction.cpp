#include "mechanics/HintAnimationTransaction.h"

#include "app/bundles/AssetBundleManager.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/TutorialHand.h"
#include "engine/Template.h"
#include "mechanics/HintSystem.h"

#include <algorithm>

namespace game {

POOLED_TRANSACTION(HintAnimationTransaction, 2);

HintAnimationTransaction& HintAnimationTransaction::SetData(const PossibleMatch& move)
{
    _move = move;
    _items.clear();
    Add(move.From);
    if (move.Result == SwapResult::Combo)
        Add(move.To);
    // Those that wait for the swiped one.
    for (const GridIndex& cell : move.Match.MatchedGrids())
        if (cell != move.To)
            Add(cell);
    return *this;
}

void HintAnimationTransaction::Add(const GridIndex& cell)
{
    if (const ItemData& itemData = _levelData[cell]; itemData.IsItem() && !itemData.IsPopped())
        _items.push_back({itemData.item, itemData.item->PoolInstanceId(), cell});
}

Task<> HintAnimationTransaction::Start()
{
    const Cancellation cancellation = _hintSystem.CurrentHint();
    // Above their neighbours, and in their own order among each other.
    std::ranges::sort(_items, {}, [](const HintedItem& hinted) { return hinted.Cell.SortValue(); });
    for (const HintedItem& hinted : _items) {
        hinted.item->visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Ceiling);
        hinted.item->visualRoot().PlayHintScaleAnimation();
    }

    TutorialHand* const hand = MakeHand();
    const Vec2 direction = _move.GetDirection();
    if (_move.Result == SwapResult::Combo)
        _levelData[_move.To].item->visualRoot().PlaySwipeHintAnimation(-direction);
    co_await _levelData[_move.From].item->visualRoot().PlaySwipeHintAnimation(direction).Or(cancellation);

    if (hand != nullptr)
        hand->object().Destroy();
    for (const HintedItem& hinted : _items)
        Rest(hinted);
    _snaps.Reset();
}

TutorialHand* HintAnimationTransaction::MakeHand() const
{
    if (_tutorialManager == nullptr || !_tutorialManager->ShouldShowHandHint())
        return nullptr;
    auto& hand = _assetBundleManager.LoadAsset<Template>("tutorial_hand")->Make<TutorialHand>(_container);
    hand.ShowSwipe(_levelPlacementData.GetGridIndexPosition(_move.From),
                   _levelPlacementData.GetGridIndexPosition(_move.To), 2);
    return &hand;
}

void HintAnimationTransaction::Rest(const HintedItem& hinted) const
{
    // Meanwhile it may have left the board.
    if (hinted.item->PoolInstanceId() != hinted.PoolInstanceId)
        return;
    hinted.item->visualRoot().ResetVisuals();
    hinted.item->visualParent().ResetSorting();
}

} // namespace game
