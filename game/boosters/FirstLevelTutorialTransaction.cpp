/*
 * Shows one possible match to the player and waits until a move is spent. The scene is built only
 * after the search for matches is ready; without a suitable match nothing is shown. From then on
 * two coroutines run side by side: Start puts up the shade, the hand and the bubble and takes them
 * down again, while LiftItems holds the items above the shade. They share _lifted, and emptying it
 * in LowerItems is what ends the second one.
 */
#include "boosters/FirstLevelTutorialTransaction.h"

#include "app/bundles/AssetBundleManager.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/TutorialHand.h"
#include "engine/Frame.h"
#include "engine/SignalBus.h"
#include "engine/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/Localization.h"
#include "mechanics/HintSystem.h"
#include "mechanics/PossibleMatchData.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

Task<> FirstLevelTutorialTransaction::Start()
{
    co_await Until([this] { return _possibleMatchData.State == PossibleMatchData::SearchState::Ready; });
    const PossibleMatch* const found = FindMatch();
    if (found == nullptr)
        co_return;
    // A copy, because FindMatch points into the list of possible matches, which need not stay the
    // same over the waits below.
    const PossibleMatch match = *found;

    const GameplayTutorialManager::OnlySwap onlySwap(_tutorialManager, match.From, match.To);
    _hintSystem.Stop();
    Launch(LiftItems(match));
    auto& shade = _assetBundleManager.LoadAsset<Template>("tutorial_shade")->Make<SpriteRenderer>(_container);
    shade.SetAlpha(0);
    shade.FadeTo(0.55f, 0.2s);
    auto& hand = _assetBundleManager.LoadAsset<Template>("tutorial_hand")->Make<TutorialHand>(_container);
    hand.ShowSwipe(_levelPlacementData.GetGridIndexPosition(match.From),
                   _levelPlacementData.GetGridIndexPosition(match.To));

    SpeechBubble& bubble = _popupManager.MakeTutorialBubble(_container);
    bubble.SetText(_localization.Find("first_match_tutorial"));
    const Vec2 belowBoard(0, _levelPlacementData.BoardBottomRight().y - 1.2f);
    bubble.transform().SetPosition(Vec3(Camera::Main()->ToScreen(Vec3(belowBoard, 0)), 0));
    bubble.Show();

    // Reset before subscribing: a completion left from an earlier run would end the wait at once,
    // and a later reset could wipe out a new one.
    _moveSpent.Reset();
    _bus.Subscribe<MoveSpentSignal>(this, &FirstLevelTutorialTransaction::OnMoveSpent);
    co_await _moveSpent;
    _bus.Unsubscribe(this);

    bubble.Hide();
    hand.object().Destroy();
    // The items are lowered only after the fade, or they would drop behind a shade that is still
    // dark.
    co_await shade.FadeTo(0, 0.2s);
    LowerItems();
    shade.object().Destroy();
    _hintSystem.Start();
}

const PossibleMatch* FirstLevelTutorialTransaction::FindMatch() const
{
    for (const PossibleMatch& move : _possibleMatchData.PossibleMatches)
        if (move.Result == SwapResult::DefaultMatch)
            return &move;
    return nullptr;
}

Task<> FirstLevelTutorialTransaction::LiftItems(PossibleMatch match)
{
    const auto add = [this](const GridIndex& cell) {
        Item& item = *_levelData[cell].item;
        _lifted.emplace_back(&item, item.PoolInstanceId());
    };
    add(match.From);
    for (const GridIndex& cell : match.Match.MatchedGrids())
        add(cell);
    // The waiting stands in the loop's last clause, so the first pass raises the items without
    // delay and each later frame raises them again.
    for (; !_lifted.empty(); co_await NextFrame(Phase::LateUpdate))
        for (const auto& [item, poolInstanceId] : _lifted)
            if (item->PoolInstanceId() == poolInstanceId)
                item->visualParent().RaiseToLayer(SortingLayer::L1);
}

// Emptying _lifted comes first. If the list stayed filled, LiftItems would raise the items again
// in the next frame.
void FirstLevelTutorialTransaction::LowerItems()
{
    // The others have popped.
    for (const auto& [item, poolInstanceId] : std::exchange(_lifted, {}))
        if (item->PoolInstanceId() == poolInstanceId)
            item->visualParent().ResetSorting();
}

} // namespace game
