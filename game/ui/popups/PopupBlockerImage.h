#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <optional>

namespace game {

// The shade behind the topmost popup. It keeps touches from what lies below.
class PopupBlockerImage : public RectComponent, public Tickable, public IPointerClick {
public:
    // How long what lay behind a popup takes no touches after that has gone: the second tap of an impatient
    // finger mustn't play or buy there. The next move of a quick player comes later.
    static constexpr Seconds TouchPause = 0.2s;

    // Only taps count: who swipes to move a popup's list may miss it.
    Listeners<> Touched;

    enum class Fading { Off, On };
    void ShowBelow(const Transform& popup, float alpha, Fading fading);
    // Takes touches for a moment longer, even if it was hidden already.
    void Hide();

    void Tick() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    Image& _image = field("image");

    // Set by Hide(): when touches pass again.
    std::optional<Seconds> _endOfPause;
};

} // namespace game
