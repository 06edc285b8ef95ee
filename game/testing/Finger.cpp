/*
 * Plays touches and keys into the input queue and runs frames in between, so that the game handles
 * them as it goes. To press a button, FindPlace first works out where a touch would reach it, and
 * TryPress taps there. The calls that wait for something give up after a fixed number of tries and
 * return false.
 */
#include "testing/Finger.h"

#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "ui/popups/Popup.h"

namespace game {

void Finger::Tap(Vec2 place)
{
    // Frames have to run before the release, or the game would get both at once.
    InputQueue::Press(1, place);
    _game.RunFrames(2);
    InputQueue::Release(1);
    _game.RunFrames(2);
}

void Finger::Drag(Vec2 from, Vec2 to)
{
    constexpr int steps = 10;
    InputQueue::Press(1, from);
    _game.RunFrames(1);
    for (int i = 1; i <= steps; ++i) {
        // Ten equal steps of a frame each: from 0 to 100 the finger passes 10, 20 and so on, and
        // the last step lands exactly on the end.
        InputQueue::Move(1, from + (to - from) * (static_cast<float>(i) / steps));
        _game.RunFrames(1);
    }
    _game.RunFrames(15);
    InputQueue::Release(1);
    _game.RunFrames(2);
}

void Finger::Press(Key key)
{
    InputQueue::PressKey(key);
    _game.RunFrames(1);
    InputQueue::ReleaseKey(key);
    _game.RunFrames(1);
}

bool Finger::CloseAll()
{
    for (int i = 0; i < 60; ++i) {
        // The next popup may take a moment.
        _game.RunFrames(60);
        if (_game.IsQuiet())
            return true;
        GoBack();
    }
    return false;
}

std::optional<Vec2> Finger::FindPlace(const Button& button)
{
    const RectTransform& rectangle = button.Rectangle();
    const auto* const canvas = button.object().FindAbove<Canvas>();
    if (!button.object().IsActiveInTree() || canvas == nullptr || !button.IsInteractable() ||
        !CanvasGroup::IsInteractable(rectangle))
        return std::nullopt;
    // The canvas may lie in the world of a camera.
    const Vec2 screen = Screen::Size(), first = canvas->ToWorld(Vec2(0)), last = canvas->ToWorld(screen);
    // Scales from the canvas's world to pixels: if the canvas goes from 10 to 30 and the screen is
    // 1000 wide, a centre at 15 lies at 250.
    const Vec2 place = (rectangle.WorldRect().Center() - first) / (last - first) * screen;
    std::vector<Canvas::Hit> hits;
    Canvas::FindHits(place, hits);
    // The foremost graphic has to belong to this very button. Looking upwards from it lets a label
    // on the button count, but nothing that lies over it.
    const bool isReached = Rect{Vec2(0), screen}.Contains(place) && !hits.empty() &&
                           hits.front().graphic->object().FindAbove<Button>() == &button;
    return isReached ? std::optional(place) : std::nullopt;
}

bool Finger::TryPress(const Button& button)
{
    const std::optional<Vec2> place = FindPlace(button);
    // While the event system is off a tap would be lost, so this reports failure and the caller
    // can try again.
    if (!place || !_game.Get<EventSystem>().IsEnabled())
        return false;
    Tap(*place);
    return true;
}

bool Finger::Press(std::string_view id, std::string_view path)
{
    for (int i = 0; i < 120; ++i) {
        // Looks for the popup and the button anew each time, as either may come or go while frames
        // run. The path has to lead to an object with a Button.
        const Popup* const popup = _game.FindPopup(id);
        const Transform* const found = popup != nullptr ? popup->transform().Find(path) : nullptr;
        if (found != nullptr && TryPress(found->object().Get<Button>()))
            return true;
        _game.RunFrames(5);
    }
    return false;
}

} // namespace game
