#pragma once

#include "specials/SpecialItemPopTransaction.h"
#include "specials/helibomb/HelibombFlyTransaction.h"

#include <array>

namespace game {

class AudioManager;
class Helibomb;
class HelibombClaims;
class HelibombValues;
class LevelData;
class LevelInputSystem;

// A helibomb takes off: it leaves its cell at once, and a moment later its fire reaches the cells around it.
// Where the enhanced mode lets it pop twice, two helibombs take off.
class HelibombPopTransaction : public SpecialItemPopTransaction {
public:
    Task<> Start() override;

    // Played where one helibomb takes off and where two do, then the same for those that a discoball has
    // made.
    static constexpr std::array<std::string_view, 4> Effects{
        "helibomb_ignition_effect", "helibomb_enhanced_ignition_effect", "helibomb_discoball_ignition_effect",
        "helibomb_discoball_ignition_electrify_effect"};

protected:
    Explosion::Turn ChargedTurn() const override { return Explosion::Turn::Both; }
    // Whether the enhanced mode lets it pop twice.
    bool IsDouble() const { return explosion().turn == Explosion::Turn::Both; }
    Helibomb& helibomb() const;

    // Ends when the helibomb has left.
    virtual Task<> TakeOff();
    // How many take off, if it doesn't pop twice.
    virtual int HelibombCount() const { return 1; }
    void Launch(const HelibombFlight& flight);

private:
    Task<> PopAround();
    // Zero where HelibombMotion chooses the direction.
    Vec2 GetHeading() const;

    AudioManager& _audioManager = inject;
    HelibombClaims& _claims = inject;
    HelibombValues& _values = inject;
    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
};

} // namespace game
