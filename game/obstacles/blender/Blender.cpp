/*
 * Counts hits until the blender is full, which is when its health reaches 0, and then hands over
 * to a BlenderColorSwapTransaction. That plays the clips through SwitchOn and TurnInto and calls
 * AllowPop before it pops the blender.
 */
#include "obstacles/blender/Blender.h"

#include "board/transactions/TransactionManager.h"
#include "engine/animation/Skeleton.h"
#include "obstacles/blender/BlenderColorSwapTransaction.h"

namespace game {

REGISTER_COMPONENT(Blender, Item);

std::vector<std::string_view> Blender::RequiredEffects() const
{
    std::vector<std::string_view> effects = LargeObstacle::RequiredEffects();
    effects.insert(effects.end(), BlenderColorSwapTransaction::Effects.begin(),
                   BlenderColorSwapTransaction::Effects.end());
    return effects;
}

float Blender::GetHelibombValue(int occupationCount) const
{
    const int left = CurrentHealth() - occupationCount;
    // With health 3, one helibomb on its way leaves 2 and gives 100, two leave 1 and give 120, and
    // three give 0.
    return left < 1 ? 0 : left > 1 ? 100 : 120;
}

void Blender::OnSpawn(SpawnSource spawnSource)
{
    LargeObstacle::OnSpawn(spawnSource);
    // Items are reused, and the last use ended with the pop allowed.
    _canBePopped = false;
}

void Blender::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    // The final pop may arrive as a hit, too, and must not start a second transaction.
    if (_canBePopped)
        return;
    LargeObstacle::OnHit(hitGridIndex, popSource);
    if (CurrentHealth() > 0)
        return;
    _look.ShowPose("full");
    _tm.AddAndStart(_tm.CreateTransaction<BlenderColorSwapTransaction>("Blender").SetData(*this));
}

Task<> Blender::SwitchOn()
{
    if (TrackEntry* const turning = _look.Play("switch_on", *this))
        co_await *turning;
}

Task<> Blender::TurnInto(ItemColor color)
{
    // Green also stands in for any colour not listed.
    _look.ShowPose(color == ItemColor::Red      ? "turns_red"
                   : color == ItemColor::Yellow ? "turns_yellow"
                   : color == ItemColor::White  ? "turns_white"
                   : color == ItemColor::Blue   ? "turns_blue"
                                                : "turns_green");
    if (TrackEntry* const turning = _look.Play("change_color", *this))
        co_await *turning;
}

} // namespace game
