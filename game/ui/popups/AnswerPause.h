#pragma once

#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Object.h"
#include "engine/tasks/Task.h"
#include "engine/ui/CanvasGroup.h"

#include <algorithm>

namespace game {

using namespace engine;

// Keeps a popup from taking touches for a moment after it has come to the top, so that the second tap of an
// impatient finger doesn't answer it unread. Each popup has one.
class AnswerPause : public RectComponent {
public:
    // Doesn't shorten a pause that has begun already.
    void Begin(Seconds duration)
    {
        _end = std::max(_end, Time::Now() + duration);
        Group().SetInteractable(false);
        Launch(End());
    }
    bool IsOver() const { return Group().IsInteractable(); }

private:
    Task<> End()
    {
        co_await Until([this] { return Time::Now() >= _end; });
        Group().SetInteractable(true);
    }

    CanvasGroup& Group() const { return object().Get<CanvasGroup>(); }

    Seconds _end{0};
};

} // namespace game
