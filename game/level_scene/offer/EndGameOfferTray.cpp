/*
 * Shows the tray that belongs to the offer's step and drops its gifts onto it in turn. Show()
 * hides the charge where the meter isn't filled and passes each gift to Land() with a growing
 * delay.
 */
#include "level_scene/offer/EndGameOfferTray.h"

#include "engine/scene/Object.h"
#include "engine/tweens/Tween.h"
#include "level_scene/offer/EndGameOffer.h"

namespace game {

REGISTER_COMPONENT(EndGameOfferTray);

namespace {

// Takes the gift's present place as the goal, so the gift must be at rest when this is called. It
// grows from nothing while it falls, is squashed on landing and then settles.
void Land(Transform& gift, Seconds delay)
{
    constexpr Seconds falling = 0.18s, settling = 0.12s;
    const Vec3 place = gift.LocalPosition();
    gift.SetLocalPosition(place + Vec3(0, 96, 0));
    gift.LocalMoveYTo(place.y, falling, Ease::InQuad).SetDelay(delay);
    gift.SetLocalScale(0.0f);
    gift.ScaleTo(Vec3(1.15f, 0.85f, 1), falling).SetDelay(delay).Then(gift.ScaleTo(1, settling));
}

} // namespace

void EndGameOfferTray::Show(const EndGameOffer& offer)
{
    // Steps count from 1, trays from 0: step 3 shows _steps[2].
    for (std::size_t i = 0; i < _steps.size(); ++i)
        _steps[i]->object().SetActive(static_cast<int>(i) == offer.Step - 1);

    Seconds delay = 0.2s;
    for (Transform* const part : _steps.at(static_cast<std::size_t>(offer.Step - 1))->Children()) {
        const std::string& name = part->object().Name();
        if (!name.starts_with("gift"))
            continue;
        // Without special items in the offer, "gift1" is a gift like the others and stays visible.
        const bool isCharge = !offer.SpecialItems.empty() && name == "gift1";
        part->object().SetActive(!isCharge || offer.FillsMeter);
        Land(*part, delay);
        delay += 0.1s;
    }
}

} // namespace game
