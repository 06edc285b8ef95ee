#pragma once

#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

class BoardItemInfo;
class CommonModel;
class EnhancedManager;
class HintSystem;
class Level;
class LevelPlacementData;
class PointingHand;
class PopupManager;
class UserPrefs;
struct EnhancedPhaseChangedSignal;
struct LevelSettleData;

// In the first levels, points at a charged special item if the player has let the last two charges of the
// enhanced mode go by without popping one.
class EnhancedHint : public Initializable {
public:
    void Initialize() override;

    // Shows the hint at this level's next charge, even if the player has wasted none.
    void ShowNextTime() { _isAsked = true; }

private:
    void OnPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void OnSpecialItemPopped();
    bool IsDue() const;
    void SetWasteCount(int count);
    // Shows the hint until the charge is spent.
    Task<> Show();
    // The board rests, nothing covers it, and there is a move left.
    bool IsPlayerThinking() const;
    void PointAtSpecialItem(PointingHand& hand) const;

    BoardItemInfo& _boardItemInfo = inject;
    CommonModel& _commonModel = inject;
    Container& _container = inject;
    EnhancedManager& _enhancedManager = inject;
    HintSystem& _hintSystem = inject;
    Level& _level = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSettleData& _levelSettleData = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    bool _wasCharged = false;
    bool _isAsked = false;
};

} // namespace game
