#pragma once

#include "engine/Types.h"
#include "engine/input/Input.h"
#include "testing/TestGame.h"

#include <optional>

namespace game {

// Touches the screen of a game as a player's finger does, so it only reaches what nothing else covers:
//     Finger finger(game);
//     finger.Press("prelevel", "panel/content/play");
class Finger {
public:
    explicit Finger(TestGame& game) : _game(game) {}

    // Places are in pixels of the screen.
    void Tap(Vec2 place);
    // The finger rests at the end, so that nothing glides on.
    void Drag(Vec2 from, Vec2 to);
    // Presses the back button.
    void GoBack() { Press(Key::Escape); }
    void Press(Key key);
    // Goes back from all that opens on the map, until it stays quiet. False after a minute.
    [[nodiscard]] bool CloseAll();

    // Where a touch presses the button. Nothing if something covers it or it can't be pressed.
    static std::optional<Vec2> FindPlace(const Button& button);
    bool TryPress(const Button& button);
    // A button of a popup, by its path there, as soon as it can be pressed. False after ten seconds.
    [[nodiscard]] bool Press(std::string_view popup, std::string_view button);

private:
    TestGame& _game;
};

} // namespace game
