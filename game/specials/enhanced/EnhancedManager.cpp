/*
 * Runs the charge meter through its phases, driven by signals. Special items made by matches add
 * points until the phase is Full, and the next time the board settles with a special item on it,
 * Charge leads through Ready and Zapping to Zapped. The next move, or a special item popped
 * without one, spends the charge: the phase returns to Filling, while _isActive stays set until
 * the board settles, another move is spent or the level is won. Phases are compared by order, so
 * their sequence in the enum matters.
 */
#include "specials/enhanced/EnhancedManager.h"

#include "board/data/LevelData.h"
#include "board/data/LevelParseData.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelReports.h"
#include "board/level/LevelSignals.h"
#include "board/level/LevelTry.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/SpecialItem.h"
#include "specials/enhanced/UncoverTransaction.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>

namespace game {

namespace {

// Cells a second.
constexpr float chargeSpeed = 13 / 0.35f;
constexpr float sparkSpeed = 35;

constexpr int inputLock = TransactionManager::ReservedLockInputTransactionId;

int GetMaxPoints(const LevelParseData& level)
{
    if (level.RequiredPointsForEnhanced != 0)
        return level.RequiredPointsForEnhanced;
    // The fewer colours there are, the easier it is to make special items.
    constexpr std::array<int, 6> byColors{80, 480, 240, 160, 120, 80};
    // Indexed by the number of colours: 3 need 160 points, 5 need 80. The count must lie between 0
    // and 5, because operator[] doesn't check it.
    return byColors[static_cast<std::size_t>(level.GetUniqueMatchItemCount())];
}

} // namespace

void EnhancedManager::Initialize()
{
    _bus.Subscribe(this, &EnhancedManager::OnItemSpawned);
    _bus.Subscribe(this, &EnhancedManager::OnChargeGiven);
    _bus.Subscribe<SpecialItemPoppedSignal>(this, &EnhancedManager::OnSpecialItemPopped);
    _bus.Subscribe<MoveSpentSignal>(this, &EnhancedManager::OnMoveSpent);
    _bus.Subscribe<BoardSettledSignal>(this, &EnhancedManager::OnBoardSettled);
    _bus.Subscribe<LevelWonSignal>(this, &EnhancedManager::OnLevelWon);
}

void EnhancedManager::Load(const LevelParseData& level, const LevelTry& levelTry)
{
    _isEnabled = levelTry.IsEnhancedUnlocked;
    _maxPoints = GetMaxPoints(level);
    SetPhase(EnhancedPhase::Filling);
}

void EnhancedManager::SetPhase(EnhancedPhase phase)
{
    // Compares old and new phase, so the background changes only when the border at Ready is
    // crossed. Full is still light, and the step from Ready to Zapping changes nothing.
    const bool wasDark = _phase >= EnhancedPhase::Ready, isDark = phase >= EnhancedPhase::Ready;
    if (isDark && !wasDark)
        _darkener.DarkenBoardBackground(0.65f, 150ms);
    else if (wasDark && !isDark)
        _darkener.RemoveBoardDarkening(150ms);
    // Stored before the signal, so that listeners who ask for Phase() get the new one.
    _phase = phase;
    _bus.Fire(EnhancedPhaseChangedSignal{.Phase = phase});
}

void EnhancedManager::OnItemSpawned(const ItemSpawnedSignal& signal)
{
    const bool isMatched = signal.spawnSource == SpawnSource::Merge;
    const bool isGiven =
        signal.spawnSource == SpawnSource::PreLevelBooster || signal.spawnSource == SpawnSource::EndGameOffer;
    if (!_isEnabled || (!isMatched && !isGiven))
        return;
    auto* const item = dynamic_cast<SpecialItem*>(&signal.SpawnedItem);
    if (item == nullptr)
        return;
    // While the charge waits to be used, new special items join it at once and bring no points.
    if (_phase == EnhancedPhase::Zapped) {
        item->ActivateEnhanced();
        item->AddEnhancedZappedEffect();
    } else if (isMatched && !IsReady()) {
        // The points count now, but their trail flies later. Until it arrives, _incomingCharges
        // holds back ChargeSpecialItems.
        item->OweEnhancedCharge();
        ++_incomingCharges;
        AddPoints(item->EnhancedFillPoint());
        // The meter wasn't full before, so this item has filled it. ChargeSpecialItems prefers it
        // if all special items are covered.
        if (IsReady())
            _filledBy = ItemHandle(*item);
    }
}

void EnhancedManager::Fill(int points)
{
    if (!_isEnabled || IsReady())
        return;
    AddPoints(points);
    ShowPoints(points);
    // A board already at rest may not settle again by itself, so a full meter is handled right
    // away.
    if (_levelSettleData.IsSettled)
        OnBoardSettled();
}

void EnhancedManager::AddPoints(int points)
{
    if (_levelStatus.State() == LevelState::Won)
        return;
    // Points beyond the maximum are lost: at 110 of 120, a gift of 25 adds 10.
    _points += std::min(points, RequiredPoints());
    if (_points < _maxPoints)
        return;
    // Both callers check IsReady first, so this is reached once for each filling. Charging itself
    // waits for OnBoardSettled.
    _meritocracyData.GiveEnhancedActivationPoint();
    _lastPlayedLevelData.EnhancedActivated(_levelStatus.SpentMoveCount());
    SetPhase(EnhancedPhase::Full);
}

// Points count at once, but show when their charge has arrived.
void EnhancedManager::OnChargeGiven(const EnhancedChargeGivenSignal& signal)
{
    Launch(FlyCharge(signal.Giver.transform().Position(), signal.Giver.EnhancedFillPoint()));
}

Task<> EnhancedManager::FlyCharge(Vec3 from, int points)
{
    if (Effect* const trail = _effectsManager.PlayAt("enhanced_merge_trail_effect", from)) {
        const Vec3 to = _meter.GetMeterPosition();
        // The speed is constant, so 13 cells take 0.35 s and shorter ways less.
        const Seconds duration(glm::distance(from, to) / chargeSpeed);
        // Different easings for x and y bend the way.
        trail->transform().MoveYTo(to.y, duration, Ease::Linear);
        co_await trail->transform().MoveXTo(to.x, duration, Ease::OutSine);
        trail->Stop();
    }
    // Counted down even when no trail could be played, or ChargeSpecialItems would wait for it
    // forever.
    --_incomingCharges;
    ShowPoints(points);
}

void EnhancedManager::ShowPoints(int points)
{
    // Part is the share of this one gift. Points is the total, which may already include charges
    // that are still flying.
    _bus.Fire(EnhancedChargeSignal{.Part = static_cast<float>(points) / static_cast<float>(_maxPoints),
                                   .Points = _points});
}

void EnhancedManager::OnBoardSettled()
{
    // Comes first: the charge spent by the last move ends here, before a meter that has filled
    // again meanwhile can start the next one.
    EndActive();
    // Without a special item the meter stays Full and tries again the next time the board settles.
    if (_phase == EnhancedPhase::Full && SpecialItemExistsOnBoard())
        Launch(Charge());
    if (_phase != EnhancedPhase::Zapped)
        return;
    // Special items may have been made or uncovered without a move.
    for (SpecialItem* const item : FindSpecialItems()) {
        item->ActivateEnhanced();
        if (IsCovered(*item))
            item->RemoveEnhancedZappedEffect();
        else
            item->AddEnhancedZappedEffect();
    }
}

Task<> EnhancedManager::Charge()
{
    // Leaves Full before the first wait, so that another settling of the board doesn't launch a
    // second Charge.
    SetPhase(EnhancedPhase::Ready);
    _levelInputSystem.LockInput(inputLock);
    // The board may still be shuffled.
    co_await Until([this] {
        return _levelSettleData.IsSettled &&
               _possibleMatchData.State == PossibleMatchData::SearchState::Ready;
    });
    // The level may have been won during the wait, which sets the phase back to Filling. Then
    // nothing is charged, but the input lock must still be released. The check after the unlocking
    // is there for the same reason.
    if (_phase == EnhancedPhase::Ready) {
        SetPhase(EnhancedPhase::Zapping);
        co_await ChargeSpecialItems();
    }
    _levelInputSystem.UnlockInput(inputLock);
    if (_phase == EnhancedPhase::Zapping)
        SetPhase(EnhancedPhase::Zapped);
}

Task<> EnhancedManager::ChargeSpecialItems()
{
    // Special items give their charge during their clip. Those whose clip has no "charge" event do it now.
    for (SpecialItem* const item : FindSpecialItems())
        item->GiveEnhancedCharge();
    // Waits until every trail has arrived, so that the meter shows all its points before it
    // discharges.
    co_await Until([this] { return _incomingCharges == 0; });
    if (_tutorialManager == nullptr || !_tutorialManager->IsEnhancedTutorial())
        _audioManager.PlayOnceVoiceOver("sfx_electrify_var2", 0s, 1);
    // Searched again, because items from the first list may have left the board during the wait.
    const std::vector<SpecialItem*> items = FindSpecialItems();
    std::vector<Task<>> sparks;
    for (SpecialItem* const item : items) {
        // Covered items are charged, too, but get no spark.
        item->ActivateEnhanced();
        if (!IsCovered(*item))
            sparks.push_back(SendSpark(*item));
    }
    if (items.empty())
        co_return;
    // All special items are covered. One gets a spark and is uncovered: the one that filled the
    // meter if it is still there, otherwise the last one found, which has the smallest x and,
    // within that column, the smallest y.
    if (sparks.empty()) {
        const auto filler = std::ranges::find(items, _filledBy.Get());
        SpecialItem& covered = filler != items.end() ? **filler : *items.back();
        co_await SendSpark(covered);
        Uncover(covered);
        co_return;
    }

    _audioManager.PlayOnce("sfx_enhanced_zap");
    _effectsManager.PlayAt("enhanced_startphase_effect", _meter.GetMeterPosition());
    // The sparks are already flying side by side, so this takes as long as the slowest one.
    for (const Task<>& spark : sparks)
        co_await spark;
    _bus.Fire(GameplayLiveopsEventSignal{.Progress = GameplayLiveopsProgress::ElectrifyActivated,
                                         .ItemId = 0,
                                         .Count = 1,
                                         .Position = Vec3(_levelPlacementData.BoardCenter(), 0),
                                         .Scale = 1.666f,
                                         .HasMoveDelay = false});
}

Task<> EnhancedManager::SendSpark(SpecialItem& item)
{
    // The item may leave the board while the spark flies. The handle tells, whereas the reference
    // must not be used then.
    const ItemHandle handle(item);
    const Vec3 from = _meter.GetMeterPosition(), to = item.transform().Position();
    if (Effect* const spark = _effectsManager.PlayAt("enhanced_zap_effect", from)) {
        co_await spark->transform().MoveTo(to, Seconds(glm::distance(from, to) / sparkSpeed), Ease::Linear);
        spark->Stop();
    }
    if (handle)
        item.AddEnhancedZappedEffect();
}

void EnhancedManager::Uncover(const SpecialItem& item)
{
    _tm.AddAndStart(_tm.CreateTransaction<UncoverTransaction>().SetData(
        _levelPlacementData.GetGridIndexAtPosition(Vec2(item.transform().Position()))));
}

bool EnhancedManager::IsCovered(const SpecialItem& item) const
{
    return _levelData.HasMatchBlocker(
        _levelPlacementData.GetGridIndexAtPosition(Vec2(item.transform().Position())));
}

void EnhancedManager::OnMoveSpent()
{
    // A move made before the board has settled ends the charge that the previous move spent, so a
    // charge doesn't last for two moves.
    if (_isActive) {
        EndActive();
    } else if (_phase == EnhancedPhase::Zapped) {
        ReportUse();
        Spend();
    }
}

void EnhancedManager::ReportUse()
{
    _bus.TryFire(AnalyticsEnhancedUse{.BoardSituation = _lastPlayedLevelData.TotalInBoardCounts,
                                      .MoveUse = _levelStatus.SpentMoveCount() - 1,
                                      .EnhancedBreakState = _levelInputSystem.LastSpecialItemCount(),
                                      .EnhancedNumberInLevel = _lastPlayedLevelData.ActivatedEnhancedCount});
}

// A booster can pop a special item without a move, which spends the charge, too.
void EnhancedManager::OnSpecialItemPopped()
{
    if (_phase == EnhancedPhase::Zapped && !_isActive)
        Spend();
}

void EnhancedManager::Spend()
{
    _isActive = true;
    _points = 0;
    // Takes away only the look. The items stay activated until EndActive, so that they can still
    // pop twice.
    for (SpecialItem* const item : FindSpecialItems())
        item->RemoveEnhancedZappedEffect();
    // Also lifts the darkening. With the points at 0, the meter can fill again while the old
    // charge is still active.
    SetPhase(EnhancedPhase::Filling);
}

void EnhancedManager::EndActive()
{
    // Clears the flag and returns if it wasn't set, so repeated calls do nothing.
    if (!std::exchange(_isActive, false))
        return;
    for (SpecialItem* const item : FindSpecialItems())
        item->DeactivateEnhanced();
}

void EnhancedManager::OnLevelWon()
{
    // Spend sets _isActive, which EndActive needs in order to deactivate the items. A Charge still
    // under way then finds the phase changed and doesn't go on to Zapped.
    if (IsReady())
        Spend();
    EndActive();
}

std::vector<SpecialItem*> EnhancedManager::FindSpecialItems() const
{
    std::vector<SpecialItem*> items;
    for (int x = _levelData.Width() - 1; x >= 0; --x)
        for (int y = _levelData.Height() - 1; y >= 0; --y)
            if (const ItemData& itemData = _levelData[{x, y}]; itemData.IsItem() && !itemData.IsPopped())
                if (auto* const item = dynamic_cast<SpecialItem*>(itemData.item))
                    items.push_back(item);
    return items;
}

} // namespace game
