#include "meta/screens/MetaScreen.h"

#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"
#include "ui/widgets/CurrencyWidget.h"

namespace game {

REGISTER_COMPONENT(MetaScreen, UIScreen);

void MetaScreen::Awake()
{
    for (CurrencyWidget* const counter : {&_coins, &_energy, &_money, &_xp})
        counter->SetButtonInteractable(false);
}

CurrencyWidget* MetaScreen::GetRelatedCurrencyWidget(RewardTypes type) const
{
    switch (type) {
    case RewardTypes::Money:
        return &_money;
    case RewardTypes::Coin:
        return &_coins;
    case RewardTypes::XP:
        return &_xp;
    case RewardTypes::Energy:
        return &_energy;
    default:
        return nullptr;
    }
}

std::optional<Vec3> MetaScreen::GetRewardVisualDestination(RewardTypes type) const
{
    const CurrencyWidget* const counter = GetRelatedCurrencyWidget(type);
    return counter != nullptr ? counter->Icon().transform().Position() : _playButton.Position();
}

void MetaScreen::OnRewardLanded(RewardTypes)
{
    ShakePlayButton();
}

void MetaScreen::ShakePlayButton()
{
    Punch(_playButton);
    _audioManager.PlayOnce("play_button_hit");
}

void MetaScreen::SetAlpha(float alpha)
{
    Tween::Kill(&_canvasGroup);
    _canvasGroup.SetAlpha(alpha);
}

Tween MetaScreen::FadeTo(float alpha, Seconds duration, Ease ease)
{
    Tween::Kill(&_canvasGroup);
    return _canvasGroup.FadeTo(alpha, duration, ease);
}

} // namespace game
