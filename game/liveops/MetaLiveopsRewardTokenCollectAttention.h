#pragma once

#include "engine/container/Inject.h"
#include "ui/attention/Attention.h"

namespace game {

class BaseLiveopsController;
class LiveopsButtons;
class MetaScreen;
class RewardVisualLoader;

// Lets the tokens that a won level has brought for a live event fly from the play button to the event's
// button. Does nothing if the event has no button.
class MetaLiveopsRewardTokenCollectAttention : public IAttention {
public:
    void SetData(BaseLiveopsController& liveops, int tokens)
    {
        _liveops = &liveops;
        _tokens = tokens;
    }

    Task<> Run() override;
    AttentionProperties GetProperties() const override;

private:
    LiveopsButtons& _buttons = inject;
    MetaScreen& _metaScreen = inject;
    RewardVisualLoader& _visualLoader = inject;

    BaseLiveopsController* _liveops = nullptr;
    int _tokens = 0;
};

} // namespace game
