#pragma once

#include "app/time/CallList.h"
#include "engine/container/Hooks.h"
#include "engine/data/Date.h"

#include <functional>
#include <optional>

namespace game {

class DateProvider;

// Calls functions later, once or repeatedly. A call is cancelled when its owner (mostly `this`) goes. A
// `time` refers to DateProvider's clock; delays and periods stay the same when that clock is corrected.
// Functions that add a call return its id, counted from 0.
class DeferCallService : public Tickable {
public:
    using Action = std::function<void()>;

    template <class Owner> int DeferCall(Owner* owner, Date time, Action action)
    {
        return Add(std::make_unique<Call>(owner, std::move(action)), time);
    }
    template <class Owner> int DeferCall(Owner* owner, Ticks delay, Action action);

    // Calls for the first time after one period. Missed repetitions aren't made up for.
    template <class Owner> int RepeatedDeferCall(Owner* owner, Ticks period, Action action);
    // Draws each period at random, in whole seconds from minSeconds up to, but without, maxSeconds.
    template <class Owner> int RepeatedDeferCall(Owner* owner, int minSeconds, int maxSeconds, Action action);

    // Restarts the wait for the next repetition. False if there is no such call.
    bool ResetDeferredRepeatedCall(int id);
    // False if there is no such call.
    bool CancelCall(int id) { return _calls.Cancel(id); }
    // Includes the child containers.
    void CancelAll(const Container& container) { _calls.CancelAll(container); }

    void Tick() override;

private:
    struct Call final : KeptCall {
        template <class Owner>
        Call(Owner* owner, DeferCallService::Action action) : KeptCall(owner), Action(std::move(action))
        {
        }

        DeferCallService::Action Action;
        // Due by DateProvider's clock. If empty, DueSinceBoot counts.
        std::optional<Date> Time;
        std::chrono::milliseconds DueSinceBoot{0};
        bool IsRepeated = false;
        Ticks Period{0};
        // Range of a random period in seconds, without Max. Both are 0 for a fixed period.
        int Min = 0, Max = 0;
    };

    int Add(std::unique_ptr<Call> call, Date time);
    // Adds a call whose delay or first period starts now.
    int Add(std::unique_ptr<Call> call);
    void Arm(Call& call) const;
    bool IsDue(const Call& call) const;

    Clock& _clock = inject;
    DateProvider& _dateProvider = inject;

    CallList<Call> _calls;
};

template <class Owner> int DeferCallService::DeferCall(Owner* owner, Ticks delay, Action action)
{
    auto call = std::make_unique<Call>(owner, std::move(action));
    call->Period = delay;
    return Add(std::move(call));
}

template <class Owner> int DeferCallService::RepeatedDeferCall(Owner* owner, Ticks period, Action action)
{
    auto call = std::make_unique<Call>(owner, std::move(action));
    call->IsRepeated = true;
    call->Period = period;
    return Add(std::move(call));
}

template <class Owner>
int DeferCallService::RepeatedDeferCall(Owner* owner, int minSeconds, int maxSeconds, Action action)
{
    auto call = std::make_unique<Call>(owner, std::move(action));
    call->IsRepeated = true;
    call->Min = minSeconds;
    call->Max = maxSeconds;
    return Add(std::move(call));
}

} // namespace game
