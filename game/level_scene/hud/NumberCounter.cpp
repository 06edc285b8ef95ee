/*
 * Rolls between two labels that swap roles, with one Roll() at a time working towards the latest
 * wanted number.
 */
#include "level_scene/hud/NumberCounter.h"

#include "engine/text/Label.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(NumberCounter);

void NumberCounter::Show(int number)
{
    _wanted = number;
    if (!_isRolling)
        Launch(Roll());
}

Task<> NumberCounter::Roll()
{
    constexpr Seconds duration = 0.1s;
    constexpr float way = 100;
    _isRolling = true;
    // If 6 and 7 are requested during the roll to 5, the next pass goes straight to 7. Requesting
    // the number already shown does nothing.
    while (_number != _wanted) {
        _number = _wanted;
        std::swap(_shown, _hidden);
        _hidden->Rectangle().AnchoredMoveYTo(way, duration);
        _hidden->FadeTo(0, duration);

        _shown->SetText(std::to_string(_number));
        _shown->SetAlpha(0);
        _shown->Rectangle().SetAnchoredPosition({0, -way});
        _shown->Rectangle().AnchoredMoveYTo(0, duration);
        co_await _shown->FadeTo(1, duration);
    }
    _isRolling = false;
}

} // namespace game
