/*
 * Turns the keys and the saved switches into at most one tap or swipe a frame. Tick gets the act
 * from TryMonkeyTest, which joins the direction from ChooseDirection with a random cell, and
 * passes it on to the level's input. Only Tick touches the board, so the other two can be called
 * without playing. A zero direction means a tap all the way through.
 */
#include "devtools/MonkeyTester.h"

#include "app/persistence/Prefs.h"
#include "app/util/CollectionExtensions.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/LevelInputSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"

#include <array>

namespace game {

namespace {

struct KeyMeaning {
    Key key;
    Vec2 Direction;
};

// The swipes must come first and the tap last, because ChooseDirection cuts this table at
// swipeCount.
constexpr std::array meanings{
    KeyMeaning{Key::Up,    Vec2(0,  1) },
    KeyMeaning{Key::Down,  Vec2(0,  -1)},
    KeyMeaning{Key::Right, Vec2(1,  0) },
    KeyMeaning{Key::Left,  Vec2(-1, 0) },
    KeyMeaning{Key::Slash, Vec2(0,  0) },
};
constexpr std::size_t swipeCount = 4;

} // namespace

void MonkeyTester::Tick()
{
    const std::optional<Act> act = TryMonkeyTest();
    if (act && act->SwipeDirection == Vec2(0))
        _levelInputSystem.Tap(act->Cell);
    else if (act)
        _levelInputSystem.Swipe(act->Cell, act->SwipeDirection);
}

std::optional<MonkeyTester::Act> MonkeyTester::TryMonkeyTest() const
{
    const std::optional<Vec2> direction = ChooseDirection();
    if (!direction)
        return {};
    return Act{.Cell = _levelPlacementData.GetRandomPlayableGridIndex(), .SwipeDirection = *direction};
}

std::optional<Vec2> MonkeyTester::ChooseDirection() const
{
    // The keys belong to the text that is being written.
    if (TextInput::Focused() != nullptr)
        return {};
    // Keys come before the switches. If several are pressed in one frame, the first in the table
    // wins: Up and Slash together swipe up.
    for (const KeyMeaning& meaning : meanings)
        if (Input::IsPressed(meaning.key))
            return meaning.Direction;
    if (!IsEnabled() && !Input::IsHeld(Key('a')))
        return {};
    // Both allowed gives entries 0 to 4, swipes alone 0 to 3, and taps alone entry 4. With
    // neither, both bounds are 4, and nothing is left to pick from.
    const std::size_t first = CanSwipe() ? 0 : swipeCount;
    const std::size_t end = CanTap() ? meanings.size() : swipeCount;
    if (first == end)
        return {};
    return PickRandom(std::span(meanings).subspan(first, end - first), KeyMeaning{}).Direction;
}

bool MonkeyTester::IsEnabled() const
{
    return _globalPrefs.GetBool("MonkeyTesterEnabled");
}

void MonkeyTester::SetEnabled(bool isEnabled)
{
    _globalPrefs.SetBool("MonkeyTesterEnabled", isEnabled);
}

bool MonkeyTester::CanSwipe() const
{
    // Allowed until somebody switches it off, as nothing is saved at first.
    return _globalPrefs.GetBool("MonkeyTesterSwipe", true);
}

void MonkeyTester::SetCanSwipe(bool canSwipe)
{
    _globalPrefs.SetBool("MonkeyTesterSwipe", canSwipe);
}

bool MonkeyTester::CanTap() const
{
    return _globalPrefs.GetBool("MonkeyTesterTap", true);
}

void MonkeyTester::SetCanTap(bool canTap)
{
    _globalPrefs.SetBool("MonkeyTesterTap", canTap);
}

} // namespace game
