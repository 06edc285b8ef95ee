#pragma once

#include "level_scene/offer/EndGameOffer.h"
#include "level_scene/start/GiftTransaction.h"

namespace game {

class EnhancedManager;

// Who has bought more than moves gets the special items on his board, and then the full meter.
class EndGameOfferBoughtTransaction : public GiftTransaction {
public:
    EndGameOfferBoughtTransaction& SetData(EndGameOffer offer);

    Task<> Start() override;

private:
    EnhancedManager& _enhancedManager = inject;

    EndGameOffer _offer;
};

} // namespace game
