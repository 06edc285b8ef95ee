/*
 * Connects toggles and text inputs to the monkey tester and the FPS destabilizer. The toggles for
 * the monkey and the uneven frames follow the real state on every tick, while those for swipes and
 * taps are filled in once in Awake. The six limits are written into their inputs whenever the
 * layer is enabled, and a change to one of them sends all six back.
 */
#include "devtools/FPSDestabilizer.h"
#include "devtools/MonkeyTester.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

#include <array>
#include <charconv>
#include <fmt/format.h>

namespace game {

// Switches and limits for stress tests: random play and an uneven frame rate.
class TroubleDebugLayer : public RectComponent, public Tickable {
public:
    // Keys switch them, too.
    void Tick() override
    {
        _monkey.ShowOn(_monkeyTester.IsEnabled());
        _unevenFrames.ShowOn(_fpsDestabilizer.IsActive());
    }

private:
    void Awake() override
    {
        _monkey.Changed.Add(&_monkeyTester, &MonkeyTester::SetEnabled);
        // Filled in before the handler is added, so that this first value isn't sent back to the
        // tester.
        _swipes.ShowOn(_monkeyTester.CanSwipe());
        _swipes.Changed.Add(&_monkeyTester, &MonkeyTester::SetCanSwipe);
        _taps.ShowOn(_monkeyTester.CanTap());
        _taps.Changed.Add(&_monkeyTester, &MonkeyTester::SetCanTap);
        _unevenFrames.Changed.Add(&_fpsDestabilizer, &FPSDestabilizer::SetActive);
        for (TextInput* const limit : _limits)
            limit->Changed.Add(this, &TroubleDebugLayer::TakeLimits);
    }

    void OnEnable() override
    {
        const FPSDestabilizer::Range slow = _fpsDestabilizer.UnstableDuration();
        const FPSDestabilizer::Range steady = _fpsDestabilizer.StableDuration();
        // The order has to match the indices in TakeLimits: 0 and 1 are frame rates, 2 and 3
        // uneven phases, 4 and 5 steady ones. With fewer than six inputs in the scene, at()
        // throws.
        const std::array values{static_cast<float>(_fpsDestabilizer.MinUnstableFPS()),
                                static_cast<float>(_fpsDestabilizer.MaxUnstableFPS()),
                                slow.Min.count(),
                                slow.Max.count(),
                                steady.Min.count(),
                                steady.Max.count()};
        for (std::size_t i = 0; i < values.size(); ++i)
            _limits.at(i)->ShowText(fmt::format("{}", values[i]));
    }

    // Ignores the passed text and reads every input again, because the setters take a minimum and
    // a maximum together. Frame rates lose their fraction, so 29.9 becomes 29.
    void TakeLimits(const std::string&)
    {
        _fpsDestabilizer.SetUnstableFPS(static_cast<int>(GetLimit(0)), static_cast<int>(GetLimit(1)));
        _fpsDestabilizer.SetUnstableDuration({.Min = Seconds(GetLimit(2)), .Max = Seconds(GetLimit(3))});
        _fpsDestabilizer.SetStableDuration({.Min = Seconds(GetLimit(4)), .Max = Seconds(GetLimit(5))});
    }
    // 0 while it isn't a number yet.
    float GetLimit(std::size_t index) const
    {
        const std::string& text = _limits.at(index)->Text();
        float value = 0;
        // Leaves value at 0 if the text doesn't start with a number. It stops at the first
        // character that doesn't fit, so "12a" gives 12, and "1e3" gives 1 because the fixed
        // format takes no exponent.
        std::from_chars(text.data(), text.data() + text.size(), value, std::chars_format::fixed);
        // "-5" and "1000" both become 0, while 999.5 stays. NaN fails the comparisons and becomes
        // 0 as well.
        return value >= 0 && value < 1000 ? value : 0;
    }

    FPSDestabilizer& _fpsDestabilizer = inject;
    MonkeyTester& _monkeyTester = inject;

    Toggle& _monkey = field("monkey");
    Toggle& _swipes = field("swipes");
    Toggle& _taps = field("taps");
    Toggle& _unevenFrames = field("unevenFrames");
    // Pairs of a minimum and a maximum: the frame rate while it is uneven, and the duration in seconds of
    // uneven and of steady phases.
    std::vector<TextInput*> _limits = field("limits");
};

REGISTER_COMPONENT(TroubleDebugLayer);

} // namespace game
