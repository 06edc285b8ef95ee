#pragma once

#include "level_scene/offer/EndGameOffer.h"
#include "level_scene/start/GiftTransaction.h"

namespace game {

class EnhancedManager;

// Gives what an end-game offer contains besides moves: special items, then a full meter.
class EndGameOfferBoughtTransaction : public GiftTransaction {
public:
    EndGameOfferBoughtTransaction& SetData(EndGameOffer offer);

    Task<> Start() override;

private:
    EnhancedManager& _enhancedManager = inject;

    EndGameOffer _offer;
};

} // namespace game
