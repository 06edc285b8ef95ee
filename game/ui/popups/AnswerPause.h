#pragma once

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

using namespace engine;

// Keeps a popup from taking touches for a moment after it has come to the top, so that the second tap of an
// impatient finger doesn't answer it unread. Each popup has one.
class AnswerPause : public RectComponent {
public:
    void Begin()
    {
        Group().SetInteractable(false);
        Launch(End(++_number));
    }
    bool IsOver() const { return Group().IsInteractable(); }

private:
    Task<> End(int number)
    {
        co_await Delay(0.4s);
        // Another pause may have begun meanwhile.
        if (number == _number)
            Group().SetInteractable(true);
    }

    CanvasGroup& Group() const { return object().Get<CanvasGroup>(); }

    int _number = 0;
};

} // namespace game
