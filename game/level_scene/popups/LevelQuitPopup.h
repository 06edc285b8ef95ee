#pragma once

#include "ui/popups/Popup.h"

namespace game {

class AudioManager;
class GameSceneController;
class LastPlayedLevelData;
class WinStreakController;

// Asks whether the player really wants to leave the level. If he would lose something, he sees that first.
class LevelQuitPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Game};
    }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;

    // False where there is nothing to lose.
    bool FillLoss();
    void ShowLoss(const Sprite& icon, int amount, int energy);

    void OnKeepClicked() { Launch(Dismiss()); }
    void OnQuitClicked();

    AudioManager& _audioManager = inject;
    GameSceneController& _gameSceneController = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    WinStreakController& _winStreakController = inject;

    Button& _exitButton = field("exitButton");
    Button& _keepButton = field("keepButton");
    Button& _quitButton = field("quitButton");
    Object& _question = field("question");

    Object& _loss = field("loss");
    Image& _lossIcon = field("lossIcon");
    Label& _lossText = field("lossText");
    Object& _lostEnergy = field("lostEnergy");
    Label& _lostEnergyText = field("lostEnergyText");
    Sprite& _moneyIcon = field("moneyIcon");
    Sprite& _winStreakIcon = field("winStreakIcon");

    bool _hasToShowLoss = false;
};

} // namespace game
