/*
 * Keeps calls in a CallList and runs those that are due on each Tick. A call with a date waits for
 * DateProvider's clock, the others for a time since boot that Arm sets, so corrections of the
 * clock don't touch them.
 */
#include "app/time/DeferCallService.h"

#include "app/time/DateProvider.h"
#include "engine/Random.h"
#include "engine/device/Clock.h"

namespace game {

int DeferCallService::Add(std::unique_ptr<Call> call, Date time)
{
    call->Time = time;
    return _calls.Add(std::move(call)).Id;
}

int DeferCallService::Add(std::unique_ptr<Call> call)
{
    Arm(*call);
    return _calls.Add(std::move(call)).Id;
}

void DeferCallService::Arm(Call& call) const
{
    // Draws a new period each time the call is armed, not once for all repetitions.
    if (call.Min != 0 || call.Max != 0)
        call.Period = std::chrono::seconds(SideRandom::Range(call.Min, call.Max));
    // Rounds up, so that a fraction of a millisecond never makes a call early.
    call.DueSinceBoot = _clock.SinceBoot() + std::chrono::ceil<std::chrono::milliseconds>(call.Period);
}

bool DeferCallService::IsDue(const Call& call) const
{
    return call.Time ? *call.Time <= _dateProvider.Now() : call.DueSinceBoot <= _clock.SinceBoot();
}

bool DeferCallService::ResetDeferredRepeatedCall(int id)
{
    Call* call = _calls.Find(id);
    if (call != nullptr)
        Arm(*call);
    return call != nullptr;
}

void DeferCallService::Tick()
{
    // Goes from the newest call to the oldest. Arm counts from now, so a call that is several
    // periods late runs once.
    _calls.ForEach([this](Call& call) {
        if (!IsDue(call))
            return;
        // Do this before the action, which may cancel the call or throw.
        if (call.IsRepeated)
            Arm(call);
        else
            call.End();
        call.Run(call.Action);
    });
}

} // namespace game
