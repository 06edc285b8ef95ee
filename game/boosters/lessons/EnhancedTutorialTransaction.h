#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

#include <any>
#include <string>

namespace game {

class BoardItemInfo;
class BoardLesson;
class EnhancedHint;
class EnhancedManager;
class GameplayTutorialManager;
class LevelInputSystem;
class PopupManager;
class UserPrefs;

// The lesson on the enhanced mode: two popups explain it, then the meter is full at once, and the player pops
// his first charged special item.
class EnhancedTutorialTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    Task<> Explain();
    // Ends when the player has closed the popup.
    Task<> Show(std::string popup, std::any data = {});

    BoardItemInfo& _boardItemInfo = inject;
    BoardLesson& _boardLesson = inject;
    EnhancedHint& _enhancedHint = inject;
    EnhancedManager& _enhancedManager = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    LevelInputSystem& _levelInputSystem = inject;
    PopupManager& _popupManager = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
