/*
 * Turns saved moves into a short burst of effects. Play() picks target cells and starts a Fling()
 * for each at even intervals; a fling flies to its cell, makes the item there leap and sends money
 * to the counter. Nobody awaits the flings, so Play() can finish while the last ones are still
 * under way.
 */
#include "level_scene/SavedMovesFeast.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/scene/Transform.h"
#include "level_scene/ILevelScreen.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <array>
#include <utility>

namespace game {

namespace {

// More would only hide each other.
constexpr int mostFlings = 14;
// About as long as the move counter takes to run down to 0.
constexpr Seconds duration = 0.6s;

constexpr std::array<std::string_view, 5> fireworks{"sfx_new_item_fireworks_01", "sfx_new_item_fireworks_02",
                                                    "sfx_new_item_fireworks_03", "sfx_new_item_fireworks_04",
                                                    "sfx_new_item_fireworks_05"};

} // namespace

Task<> SavedMovesFeast::Play(int moveCount)
{
    const std::vector<GridIndex> targets = ChooseTargets(std::min(moveCount, mostFlings));
    for (const GridIndex& cell : targets) {
        Launch(Fling(cell));
        // The launches share the 0.6 s evenly: 6 targets come 0.1 s apart. Without targets the
        // loop body never runs, so nothing is divided by zero.
        co_await Delay(duration / static_cast<float>(targets.size()));
    }
}

std::vector<GridIndex> SavedMovesFeast::ChooseTargets(int count) const
{
    std::vector<GridIndex> cells;
    for (const GridIndex& cell : _levelData.Cells())
        if (_levelData[cell].IsItem() && !_levelData.HasMatchBlocker(cell))
            cells.push_back(cell);
    // Shuffled before the partition, which is stable, so special items and others both stay in
    // random order when the list is cut to count.
    for (std::size_t i = cells.size(); i > 1; --i)
        std::swap(cells[i - 1], cells[static_cast<std::size_t>(SideRandom::Range(0, static_cast<int>(i)))]);
    std::ranges::stable_partition(
        cells, [this](const GridIndex& cell) { return ItemId::IsSpecialItem(_levelData[cell].Id); });
    cells.resize(std::min(cells.size(), static_cast<std::size_t>(count)));
    return cells;
}

// The cell is taken by value because the coroutine can outlive the list in Play() that it came
// from.
Task<> SavedMovesFeast::Fling(GridIndex cell)
{
    constexpr Seconds flight = 0.32s;
    const Vec3 target(_levelPlacementData.GetGridIndexPosition(cell), 0);
    if (Effect* const move = _effectsManager.PlayAt("saved_move_effect", _meter.GetMeterPosition())) {
        // Different easings for x and y bend the way.
        move->transform().MoveYTo(target.y, flight, Ease::InSine);
        // Only x is awaited; y takes the same time, so both have arrived.
        co_await move->transform().MoveXTo(target.x, flight, Ease::OutSine);
        move->Stop();
    }
    Leap(cell);
    co_await SendMoney(target);
}

void SavedMovesFeast::Leap(const GridIndex& cell)
{
    // Read on landing, in case the item has gone during the flight; then only the hit effect
    // plays.
    const ItemData& itemData = _levelData[cell];
    const bool isSpecial = itemData.IsItem() && ItemId::IsSpecialItem(itemData.Id);
    const Vec3 place(_levelPlacementData.GetGridIndexPosition(cell), 0);
    _effectsManager.PlayAt(isSpecial ? "saved_move_firework_effect" : "saved_move_hit_effect", place);
    if (isSpecial)
        _audioManager.PlayRandom(fireworks);
    if (!itemData.IsItem())
        return;
    Transform& visual = itemData.item->visualRoot().transform();
    // A running tween jumps to its end first, so that the punch doesn't start from a half-finished
    // scale.
    Tween::Complete(&visual);
    visual.PunchScale(Vec3(isSpecial ? 0.45f : 0.2f), isSpecial ? 0.6s : 0.3s, 6);
}

Task<> SavedMovesFeast::SendMoney(Vec3 from)
{
    Effect* const money = _effectsManager.PlayAt("saved_move_money_effect", from);
    if (money == nullptr)
        co_return;
    co_await money->transform().MoveTo(_screen.GetMoneyPosition(), 0.5s, Ease::InBack(1.4f));
    money->Release();
}

} // namespace game
