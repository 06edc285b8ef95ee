#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class EndGameOfferController;
class EnhancedManager;
class ILevelScreen;
class LevelStatusData;
class SettingsModel;
class TransactionManager;
struct GameDemoModel;

// Notices when the board has come to rest and no move is left. The player may buy some then.
class LoseCheckTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    AudioManager& _audioManager = inject;
    EndGameOfferController& _offerController = inject;
    EnhancedManager& _enhancedManager = inject;
    GameDemoModel& _demoModel = inject;
    ILevelScreen& _screen = inject;
    LevelStatusData& _levelStatus = inject;
    SettingsModel& _settings = inject;
    TransactionManager& _tm = inject;
    SignalBus& _bus = inject;
};

} // namespace game
