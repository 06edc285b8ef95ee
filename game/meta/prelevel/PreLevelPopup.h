#pragma once

#include "engine/text/Localization.h"
#include "meta/prelevel/PreLevelPopupData.h"
#include "ui/popups/PopupWithDynamicHud.h"

#include <optional>
#include <vector>

namespace game {

class AttentionManager;
class BetController;
class BetLesson;
class CommonModel;
class FeatureManager;
class Freebies;
class LiveopsManager;
class MetaTutorialManager;
class PlayerInventoryModel;
class PointingHand;
class PreLevelBetRibbons;
class PreLevelBoosterWidget;
class PreLevelMoneyWidget;
class PreLevelPlayButtonWidget;
class SceneManager;
class UserPrefs;
class WinStreakPanel;
struct LevelStartData;

// Lies between the map and a level, and between a lost level and the next try: the player bets, takes
// boosters along and sees what he may win. Nothing is paid here; the level does that when it begins. Its id
// is "prelevel".
class PreLevelPopup : public PopupWith<PreLevelPopupData, PopupWithDynamicHud> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }
    Task<> RequestDismissOnBlockerTouch() override;

    void CheckContent(ContentCheck& check) override;

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;
    Task<> OnPreDismissed() override;
    void OnDismissed() override;
    DynamicHudData SetupDynamicHudData() override;

    // Whether there is a lesson that the player has to finish before he can close the popup.
    bool HasTutorial() const;
    std::optional<int> FindBetToTeach() const;
    // Unlocks the bets that the player's rank allows, and returns the highest new one.
    std::optional<int> UnlockBets();
    Task<> TeachBet(int bet, std::optional<int> unlockedBet);

    void OnExitClicked() { Launch(RequestDismissOnBlockerTouch()); }
    void OnCornerClicked();
    void OnRibbonSelected(int bet);
    void ChangeBet(int bet, std::string_view trigger);
    void ShowBet(int oldBet, int bet);
    // Shows the tokens that running live events get when the level is won.
    void ShowTokens();
    void ShowCost();

    void OnPlayClicked();
    Task<> OfferEnergy();
    Task<> StartLevel();

    AttentionManager& _attentionManager = inject;
    BetController& _betController = inject;
    CommonModel& _commonModel = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    LevelStartData& _levelStartData = inject;
    LiveopsManager& _liveopsManager = inject;
    Localization& _localization = inject;
    MetaTutorialManager& _tutorials = inject;
    PlayerInventoryModel& _inventory = inject;
    SceneManager& _sceneManager = inject;
    UserPrefs& _userPrefs = inject;

    Label& _levelText = field("levelText");
    Button& _exitButton = field("exitButton");
    // Controls that a lesson can disable.
    CanvasGroup& _choices = field("choices");
    PreLevelBetRibbons& _betRibbons = field("betRibbons");
    // Invites the player to choose boosters, or tells that he will have some soon.
    Label& _boosterText = field("boosterText");
    std::vector<PreLevelBoosterWidget*> _boosters = field("boosters");
    PreLevelPlayButtonWidget& _playButton = field("playButton");
    Button& _cornerButton = field("cornerButton");
    Image& _cornerImage = field("cornerImage");
    Label& _cornerText = field("cornerText");
    WinStreakPanel& _winStreakPanel = field("winStreakPanel");
    BetLesson& _betLesson = field("betLesson");
    PointingHand& _hand = field("hand");

    struct Look {
        Sprite* Background = field("background");
        Object* Chef = field("chef");
        Sprite* Title = field("title");
        Sprite* Corner = field("corner");
        KeyOf<Term> TitleText = field("titleText", "");
    };
    // One per bet, lowest first.
    std::vector<Look> _looks = field("looks");
    Image& _background = field("background");
    Transform& _chefs = field("chefs");
    Image& _title = field("title");
    Label& _titleText = field("titleText");
    PreLevelMoneyWidget& _money = field("money");
    struct Token {
        Image* Icon = field("icon");
        Label* Count = field("count");
    };
    std::vector<Token> _tokens = field("tokens");
    struct MoneyPlace {
        float Y = field("y", 0.0f);
        float Scale = field("scale", 1.0f);
    };
    // How the money makes room for no tokens, for one, for two ...
    std::vector<MoneyPlace> _moneyPlaces = field("moneyPlaces");

    // True while the popup gives way to the level or to an offer of energy. The callbacks in _data aren't
    // called then.
    bool _isLeaving = false;
};

} // namespace game
