/*
 * Turns events on the board into moods of the mushroom, which are skeleton clips, and supplies the
 * transactions that take it off the board. Reactions go through React, which restarts the sleep
 * timer and then calls Show, while Tick runs the timer down and shows the sleeping clip at zero.
 * Sleep is known only from _mood, so IsAsleep has to be read before a new mood is shown. A clip
 * that doesn't loop leads back to a random idle mood.
 */
#include "obstacles/mushroom/Mushroom.h"

#include "app/util/MathExtensions.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/ItemOnGroundTransaction.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "obstacles/mushroom/MushroomCollectTransaction.h"
#include "ui/audio/AudioManager.h"

#include <array>

namespace game {

REGISTER_COMPONENT(Mushroom, Item);

namespace {

// In cells, also across corners.
constexpr int frightDistance = 3;

constexpr std::array<std::string_view, 4> collectSounds{
    "sfx_mushroom_collect_var1", "sfx_mushroom_collect_var2", "sfx_mushroom_collect_var3",
    "sfx_mushroom_collect_var4"};

} // namespace

void Mushroom::Awake()
{
    Item::Awake();
    // Subscribes here and not on each spawn, so the handler itself has to turn away calls while
    // the pool id is negative.
    _bus.Subscribe(this, &Mushroom::OnSpecialItemPopped);
}

Transaction* Mushroom::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    Log::E("Mushroom", "Mushroom should not be popped without collect.");
    return &_tm.CreateTransaction<PopTransaction>("Mushroom").SetData(itemData, popSource);
}

Transaction* Mushroom::CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                   const Vec3& collectPosition)
{
    return &_tm.CreateTransaction<MushroomCollectTransaction>("Mushroom")
                .SetData(itemData, popSource, collectPosition);
}

void Mushroom::OnSpawn(SpawnSource spawnSource)
{
    Item::OnSpawn(spawnSource);
    // ShowAnyIdleMood leaves the timer alone, so a fresh one has to be set here.
    StayAwake();
    ShowAnyIdleMood();
}

void Mushroom::OnDropStarted()
{
    Item::OnDropStarted();
    React("falls");
}

void Mushroom::OnStoppedWhileDropping(StopReason reason, Vec2 contactVelocity)
{
    Item::OnStoppedWhileDropping(reason, contactVelocity);
    React("lands");
}

void Mushroom::OnDropFinished(Vec2 contactVelocity, bool isOnGround)
{
    Item::OnDropFinished(contactVelocity, isOnGround);
    React("lands");
}

void Mushroom::OnSwipeStarted()
{
    // An awake mushroom keeps its present clip and only gets more time.
    if (IsAsleep())
        React("looks_round");
    else
        StayAwake();
}

// The check follows after the game loop, when what covered the mushroom is off the board.
void Mushroom::OnBroadcastPop(const ItemData& itemData, const PopSource&)
{
    const GridIndex cell{itemData.gridIndex.X, itemData.gridIndex.Y};
    if (_levelPlacementData.IsOnGround(cell))
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<ItemOnGroundTransaction>().SetData(cell));
}

void Mushroom::OnSpecialItemPopped(const SpecialItemPoppedSignal& signal)
{
    // Nothing frightens it on its way home.
    if (PoolInstanceId() < 0 || _mood == "home")
        return;
    // The distance is the larger of the two offsets: a pop 3 columns and 1 row away counts as 3
    // and is felt, one 4 columns away in the same row isn't.
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(Vec2(transform().Position()));
    if (GetChebyshevDistance(cell, signal.gridIndex) <= frightDistance && IsUncovered())
        React(IsAsleep() ? "startled" : "lands");
}

bool Mushroom::IsUncovered() const
{
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(Vec2(transform().Position()));
    // The bounds are checked first, so that no cell outside the grid is looked up.
    return _levelData.IsInsideGridBounds(cell) && _levelData.GetVisibleGridIndex(cell) == cell;
}

void Mushroom::React(std::string_view mood)
{
    StayAwake();
    Show(mood);
}

void Mushroom::StayAwake()
{
    _untilSleep = Seconds(static_cast<float>(SideRandom::Range(4, 6)));
}

void Mushroom::Tick()
{
    if (IsAsleep())
        return;
    _untilSleep -= Time::Delta();
    if (_untilSleep <= Seconds(0))
        Show("asleep");
}

void Mushroom::Show(std::string_view mood)
{
    // The mood must name a clip of the skeleton, and its text must stay alive, because _mood is
    // only a view of it.
    _mood = mood;
    const bool isLooping = _skeleton.Find(mood)->IsLooping;
    _skeleton.Play(mood, {.IsLooping = isLooping}).OnComplete([this, isLooping] {
        if (!isLooping)
            ShowAnyIdleMood();
    });
}

void Mushroom::ShowAnyIdleMood()
{
    static constexpr std::array<std::string_view, 8> moods{"waits",  "waits",  "waits", "waits",
                                                           "blinks", "blinks", "hums",  "looks_round"};
    // Repeated entries serve as weights: with an even draw, 4 of 8 give "waits" and 2 of 8
    // "blinks". Idling doesn't restart the timer, so it doesn't put off sleep.
    Show(moods[static_cast<std::size_t>(SideRandom::Range(0, static_cast<int>(moods.size())))]);
}

void Mushroom::CheerOnTheWay()
{
    // This mood makes OnSpecialItemPopped ignore the copy. React also gives it at least 4 seconds
    // awake, more than the 1.45 seconds of crouch, leap and flight.
    React("home");
    _audioManager.PlayRandom(collectSounds);
    _audioManager.PlayOnce("sfx_mushroom_flying");
}

} // namespace game
