#pragma once

#include "ui/popups/Popup.h"

namespace game {

class AudioManager;
class LastPlayedLevelData;
class SceneManager;

// What the won level has paid. It leads back to the map.
class LevelWinRewardsPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .IsDarkAtOnce = true, .Layer = AttentionLayers::Game};
    }
    Task<> RequestDismissOnBlockerTouch() override;

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override { Launch(CountMoney()); }

    Task<> CountMoney();
    void GoToMeta();

    AudioManager& _audioManager = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Localization& _localization = inject;
    SceneManager& _sceneManager = inject;

    Label& _title = field("title");
    Transform& _money = field("money");
    Label& _moneyText = field("moneyText");
    ParticleGraphic& _moneyEffect = field("moneyEffect");
    Label& _xpText = field("xpText");
    Object& _energy = field("energy");
    Label& _energyText = field("energyText");
    Button& _continueButton = field("continueButton");
};

} // namespace game
