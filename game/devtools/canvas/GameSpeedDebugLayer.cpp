/*
 * Lets a slider, a text field and a reset button set the engine's time scale. All three end in
 * SetGameSpeed, which rounds the value, stores it and shows it in both controls. The panel keeps
 * no copy of the speed, so it reads the engine's value again whenever it is enabled.
 */
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>

namespace game {

using namespace engine;

// Sets how fast the game runs, also after the panel is closed.
class GameSpeedDebugLayer : public RectComponent {
    static constexpr float MinTimeScale = 0.01f;
    static constexpr float MaxTimeScale = 2;

    void Awake() override
    {
        _slider.SetRange(MinTimeScale, MaxTimeScale);
        _slider.Changed.Add(this, &GameSpeedDebugLayer::SetGameSpeed);
        _inputField.Submitted.Add(this, &GameSpeedDebugLayer::OnInputFieldSubmit);
        _resetButton.Clicked.Add(this, &GameSpeedDebugLayer::Reset);
    }
    void OnEnable() override { UpdateVisualsSilently(); }

    void SetGameSpeed(float speed)
    {
        // Rounds to the two decimals that the field shows: 1.237 becomes 1.24.
        Time::SetScale(std::nearbyint(speed * 100) / 100);
        UpdateVisualsSilently();
    }
    void Reset() { SetGameSpeed(1); }

    // 0 pauses the game.
    void OnInputFieldSubmit(const std::string& written)
    {
        std::string text = written;
        // from_chars knows only the point as decimal sign, so "0,5" has to become "0.5".
        std::ranges::replace(text, ',', '.');
        const char* const end = text.data() + text.size();
        float speed = 0;
        // The whole text must be a number, so "2x" is refused, and the field shows the current
        // speed again. "nan" parses without an error and needs its own check, because clamp
        // wouldn't stop it. Otherwise 5 becomes 2, and -1 becomes 0.01.
        if (const auto [rest, error] = std::from_chars(text.data(), end, speed);
            error != std::errc() || rest != end || std::isnan(speed))
            UpdateVisualsSilently();
        else
            SetGameSpeed(speed == 0 ? 0 : std::clamp(speed, MinTimeScale, MaxTimeScale));
    }

    void UpdateVisualsSilently()
    {
        _slider.ShowValue(Time::Scale());
        _inputField.ShowText(fmt::format("{:.2f}", Time::Scale()));
    }

    Slider& _slider = field("slider");
    TextInput& _inputField = field("input");
    Button& _resetButton = field("reset");
};

REGISTER_COMPONENT(GameSpeedDebugLayer);

} // namespace game
