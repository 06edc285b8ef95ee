#pragma once

#include "ui/popups/Popup.h"

namespace game {

class AudioManager;
class GameSceneController;
class ProgressLossView;
enum class CookEntrance;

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

    void OnKeepClicked() { Launch(Dismiss()); }
    void OnQuitClicked();
    void OnLiveopsDeactivated();
    // False where there is nothing to lose.
    bool TryToShowLoss(CookEntrance cook);

    AudioManager& _audioManager = inject;
    GameSceneController& _gameSceneController = inject;

    Button& _exitButton = field("exitButton");
    Button& _keepButton = field("keepButton");
    Button& _quitButton = field("quitButton");
    Object& _question = field("question");
    ProgressLossView& _loss = field("loss");
};

} // namespace game
