#include "app/time/DeferCallService.h"

#include "app/time/DateProvider.h"
#include "engine/Random.h"

namespace game {

int DeferCallService::Add(std::unique_ptr<Call> call, Date due)
{
    call->Period = due - _dateProvider.Now();
    call->Due = due;
    return _calls.Add(std::move(call)).Id;
}

int DeferCallService::Add(std::unique_ptr<Call> call)
{
    Arm(*call);
    return _calls.Add(std::move(call)).Id;
}

void DeferCallService::Arm(Call& call) const
{
    const bool isDrawn = call.Min != 0 || call.Max != 0;
    call.Due = _dateProvider.Now() +
               (isDrawn ? Ticks(std::chrono::seconds(SideRandom::Range(call.Min, call.Max))) : call.Period);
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
    const Date now = _dateProvider.Now();
    _calls.ForEach([&](Call& call) {
        if (call.Due > now)
            return;
        // Before the action, which may cancel it, or fail.
        if (call.IsRepeated)
            Arm(call);
        else
            call.End();
        call.Run(call.Action);
    });
}

} // namespace game
