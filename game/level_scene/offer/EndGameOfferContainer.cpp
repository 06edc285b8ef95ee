/*
 * Lays out an offer's gifts and lets them pulse, using one list of the visible images for the plus
 * signs, the row's scale and the animation.
 */
#include "level_scene/offer/EndGameOfferContainer.h"

#include "engine/Random.h"
#include "engine/scene/Object.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Image.h"
#include "level_scene/offer/EndGameOffer.h"
#include "ui/kit/GoalIcons.h"

namespace game {

REGISTER_COMPONENT(EndGameOfferContainer);

void EndGameOfferContainer::Show(const EndGameOffer& offer)
{
    std::vector<Image*> gifts{&_moves};
    for (std::size_t i = 0; i < _specialItems.size(); ++i) {
        // Slots beyond the offer's items are hidden, and items beyond the slots aren't shown.
        const bool isGiven = i < offer.SpecialItems.size();
        _specialItems[i]->object().SetActive(isGiven);
        if (!isGiven)
            continue;
        _specialItems[i]->SetSprite(_icons.Find(offer.SpecialItems[i]));
        gifts.push_back(_specialItems[i]);
    }
    _charge.object().SetActive(offer.FillsMeter);
    if (offer.FillsMeter)
        gifts.push_back(&_charge);
    // One sign fewer than gifts: moves, two items and the charge make 4 gifts and 3 signs.
    for (std::size_t i = 0; i < _plusSigns.size(); ++i)
        _plusSigns[i]->SetActive(i + 1 < gifts.size());
    // Moves alone have the row to themselves.
    transform().SetLocalScale(gifts.size() == 1 ? 1.25f : 1);

    // Neighbours don't swell together.
    for (std::size_t i = 0; i < gifts.size(); ++i) {
        // Even places start after 0.3 to 0.4 s, odd ones after 0.4 to 0.5 s.
        const float delay = (i % 2 == 0 ? 0.3f : 0.4f) + SideRandom::Range(0.0f, 0.1f);
        gifts[i]->transform().SetLocalScale(1);
        gifts[i]
            ->transform()
            .ScaleTo(1.1f, 0.6s, Ease::InOutSine)
            .SetDelay(Seconds(delay))
            .SetLoops(Endless, Loop::Yoyo);
    }
}

} // namespace game
