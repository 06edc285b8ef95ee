#pragma once

#include "ui/popups/Popup.h"

#include <optional>

namespace game {

class AudioManager;
class CommonModel;
class GameplayObstaclesList;
class GoalIcons;
class LastPlayedLevelData;
class LiveopsManager;
class PreLevelMoneyWidget;
class ProgressBar;
class SceneManager;
class UserPrefs;
class WinStreakPanel;

// The rewards of the won level, first without and then with the player's bet, and the progress to the next
// obstacle. Leads back to the map.
class LevelWinRewardsPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Game};
    }
    Task<> RequestDismissOnBlockerTouch() override;

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override { Launch(Present()); }

    Task<> Present();
    Task<> PlayBet();
    void ShowStreak();
    void ShowAmounts(int bet);
    void ShowNextObstacle();
    Task<> ComeNearerToNextObstacle();

    Task<bool> PresentObstacle(int obstacle);
    void GoToMeta();

    AudioManager& _audioManager = inject;
    CommonModel& _commonModel = inject;
    GameplayObstaclesList& _obstacles = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LiveopsManager& _liveopsManager = inject;
    Localization& _localization = inject;
    SceneManager& _sceneManager = inject;
    UserPrefs& _userPrefs = inject;

    struct Gain {
        Image& Icon = field("icon");
        Label& Count = field("count");
    };

    Label& _title = field("title");
    PreLevelMoneyWidget& _money = field("money");
    Label& _moneyText = field("moneyText");
    ParticleGraphic& _moneyEffect = field("moneyEffect");
    // Flies into the money, which it multiplies.
    RectTransform& _bet = field("bet");
    // The part of _bet that stays behind when the number flies off.
    Image& _betBadge = field("betBadge");
    Label& _betText = field("betText");
    ParticleGraphic& _betEffect = field("betEffect");
    struct BetLook {
        Sprite* Badge = field("badge");
        // The colour of the amounts that the bet has multiplied.
        Color Text = field("text", White);
    };
    // One per bet, lowest first.
    std::vector<BetLook> _betLooks = field("betLooks");
    // Energy, XP, and then the tokens of live events.
    std::vector<Gain> _gains = field("gains");
    Transform& _gainsRow = field("gainsRow");

    Object& _nextObstacle = field("nextObstacle");
    Image& _nextIcon = field("nextIcon");
    ProgressBar& _nextBar = field("nextBar");
    ParticleGraphic& _nextEffect = field("nextEffect");
    GoalIcons& _obstacleIcons = field("obstacleIcons");

    WinStreakPanel& _winStreak = field("winStreak");
    // Appears when a touch leads on.
    Object& _touchHint = field("touchHint");

    Vec3 _betPlace{0};
    // Obstacle that the next level introduces, if any.
    std::optional<int> _newObstacle;
    bool _canSkip = false;
};

} // namespace game
