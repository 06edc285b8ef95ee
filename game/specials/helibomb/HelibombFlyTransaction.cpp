/*
 * Carries one helibomb from take-off to impact. SetData picks the kind by item id, then Start
 * plays the sound, waits for Fly and lets the helibomb land at the aim's last target. During the
 * flight HelibombAim says where to go and HelibombMotion how to get there, while the picture only
 * shows the result. On landing, a plain helibomb pops its cell itself, whereas a carrier starts a
 * separate rocket or TNT transaction.
 */
#include "specials/helibomb/HelibombFlyTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "mechanics/ItemPool.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/helibomb/FlyingHelibomb.h"
#include "specials/rocket/RocketPopTransaction.h"
#include "specials/tnt/TNTPopTransaction.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(HelibombFlyTransaction, 32);

static constexpr std::string_view explosionEffect = "helibomb_explosion_effect";
static constexpr std::string_view blueExplosionEffect = "helibomb_enhanced_explosion_effect";

// What differs between a single helibomb and those that the combinations send off.
struct HelibombFlyTransaction::Kind {
    int ItemId;
    HelibombType Type = HelibombType::Default;
    // Starts in the air.
    bool HasLiftedOff = true;
    float SpeedFactor = 1;
    std::string_view Picture = "helibomb_flight";
    std::string_view BluePicture = "helibomb_enhanced_flight";
    std::string_view Sound = "sfx_helibomb_flying";
};

const HelibombFlyTransaction::Kind& HelibombFlyTransaction::KindOf(int itemId)
{
    // Static, because _kind keeps a pointer into this table for the whole flight.
    static constexpr Kind kinds[]{
        {.ItemId = ItemId::Helibomb, .HasLiftedOff = false},
        {.ItemId = ItemId::HelibombHelibomb, .SpeedFactor = 2.2f},
        {.ItemId = ItemId::RocketHelibomb,
         .Type = HelibombType::RocketCombo,
         .Picture = "rocket_helibomb_flight",
         .BluePicture = "rocket_helibomb_enhanced_flight",
         .Sound = "sfx_rocket_helibomb_flying"},
        {.ItemId = ItemId::TNTHelibomb,
         .Type = HelibombType::TNTCombo,
         .Picture = "tnt_helibomb_flight",
         .BluePicture = "tnt_helibomb_enhanced_flight",
         .Sound = "sfx_tnt_helibomb_flying"},
    };
    return FindKind(kinds, itemId);
}

std::vector<std::string_view> HelibombFlyTransaction::GetEffects(int itemId)
{
    const Kind& kind = KindOf(itemId);
    // Lists the normal and the blue effects, as a flight may use either, depending on IsBlue.
    return {kind.Picture, kind.BluePicture, explosionEffect, blueExplosionEffect};
}

HelibombFlyTransaction& HelibombFlyTransaction::SetData(const HelibombFlight& flight)
{
    _flight = flight;
    _kind = &KindOf(flight.ItemId);
    return *this;
}

Task<> HelibombFlyTransaction::Start()
{
    _audioManager.PlayLoop(_kind->Sound, this);
    co_await Fly();
    _audioManager.StopLoop(_kind->Sound, this);
    // Gives up the claims before the hit. The target stays readable afterwards, because End
    // touches nothing but the claims.
    _aim.End();

    const Vec2 target = _aim.Target();
    _effectsManager.PlayAt(_flight.IsBlue ? blueExplosionEffect : explosionEffect, Vec3(target, 0));
    _audioManager.PlayOnce("sfx_helibomb_target_hit");
    Land(_levelPlacementData.GetGridIndexAtPosition(target));
    co_await Delay(200ms);
}

Task<> HelibombFlyTransaction::Fly()
{
    // Each flight reserves a number of its own, so that its claims don't mix with those of other
    // helibombs sent off by the same item.
    _aim.Begin({.Type = _kind->Type,
                .HelibombId = _itemPool.ReservePoolInstanceId(),
                .Position = _flight.Position,
                .IsSpreading = _spreadingItemController.IsInfected(*this)});
    // Keeps the helibomb a little inside the largest board, whatever else the screen shows. A smaller board
    // lies in the middle of that.
    constexpr Vec2 reach{4.1f, 5.3f};
    // The limits are taken around the centre of the board: with a centre at 0, 0 they run from
    // -4.1 to 4.1 across and from -5.3 to 5.3 upwards.
    const Vec2 middle = _levelPlacementData.BoardCenter();
    _motion.Begin({.Position = _flight.Position,
                   .Heading = _flight.Heading,
                   .SpeedFactor = _kind->SpeedFactor,
                   .Height = _kind->HasLiftedOff ? 1.0f : 0.0f,
                   .Column = _levelPlacementData.GetGridIndexAtPosition(_flight.Position).X},
                  _aim.Target(), {middle - reach, middle + reach});

    // May be null. The flight then goes on unseen and still hits its target.
    auto* const picture = _effectsManager.PlayAt<FlyingHelibomb>(
        _flight.IsBlue ? _kind->BluePicture : _kind->Picture, Vec3(_flight.Position, 0));
    // Each helibomb has its own order, with the earliest on top, or their rotors would mix.
    if (picture != nullptr)
        picture->visualParent().UpdateLayerAndSnap(SortingLayer::L3Particles, SnappingType::Ceiling);
    // The object is pooled, and a flight that has arrived leaves some time over, which must not
    // pass to the next one.
    _remainingTime = Seconds(0);
    // Shows the starting position for a frame before the first move.
    do {
        if (picture != nullptr)
            picture->Show(_motion.Position(), _motion.Height());
        co_await NextFrame();
    } while (!Move());
    if (picture != nullptr)
        picture->Release();
}

// In steps of the same length whatever the frame rate.
bool HelibombFlyTransaction::Move()
{
    // While time stands still the step below would be 0, and the loop would never end.
    if (Time::Scale() == 0)
        return false;
    // Once a frame and not once a step, because the aim adds the whole frame time to its timers on
    // each call.
    if (_aim.Follow(_motion.Position(), _motion.Distance()))
        _motion.TurnToOtherTarget();

    const Seconds step(Time::Scale() / 60);
    // Time that doesn't fill a step is kept for the next frame. At a scale of 1 a step takes 16.7
    // ms, so a frame of 40 ms makes two steps and leaves 6.7 ms.
    for (_remainingTime += Time::Delta(); _remainingTime >= step; _remainingTime -= step) {
        // Slow while there is no item, so that the helibomb doesn't get far towards a random cell
        // before one is found.
        const float maxSpeed = _aim.IsSearching() ? 1 : HelibombMotion::MaxSpeed;
        const HelibombMotion::Progress progress = _motion.Move(_aim.Target(), maxSpeed, step);
        // If Confirm refuses, it has already chosen another cell, and the remaining steps of this
        // frame head there.
        if (progress == HelibombMotion::Progress::Arrived && _aim.Confirm())
            return true;
        if (progress == HelibombMotion::Progress::Hovering)
            return false;
    }
    return false;
}

void HelibombFlyTransaction::Land(const GridIndex& cell)
{
    if (_kind->Type == HelibombType::TNTCombo) {
        // Passes the id of the combination, while the rocket carrier below passes that of a single
        // rocket.
        Explode<TNTPopTransaction>(ItemId::TNTHelibomb, cell);
    } else if (_kind->Type == HelibombType::RocketCombo) {
        Explode<RocketPopTransaction>(ItemId::Rocket, cell);
    } else {
        // Also the way in which the helibombs of a double helibomb land, since their type is
        // Default as well.
        _bus.Fire(RequestCameraShakeSignal{.Shake = CameraShake::HelibombHit});
        _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), cell));
        _blast.Begin(_flight.ItemId);
        _blast.Pop(cell, PopSource(*this));
    }
}

// The explosion runs as a transaction of its own that isn't awaited here. It names this one as its
// source and takes over the blue look.
template <class PopTransaction> void HelibombFlyTransaction::Explode(int itemId, const GridIndex& cell)
{
    _tm.AddAndStart(
        _tm.CreateTransaction<PopTransaction>("Helibomb")
            .SetData({.ItemId = itemId, .Center = cell, .IsBlue = _flight.IsBlue}, PopSource(*this)));
}

} // namespace game
