#pragma once

#include "board/items/Item.h"
#include "engine/animation/Skeleton.h"
#include "engine/container/Hooks.h"
#include "engine/graphics/SpriteRenderer.h"

namespace game {

class AudioManager;
class LevelData;
class LevelPlacementData;
struct SpecialItemPoppedSignal;

// A mushroom is collected when it lies on the ground and nothing covers it. Nothing breaks it. On its way
// down it dozes off, takes fright, and reacts to falls, taps and matches beside it.
class Mushroom : public Item, public Tickable {
public:
    void Awake() override;
    void Tick() override;

    // Without an open goal it disappears in place.
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
    float GetHelibombValue(int) const override { return -100; }

    void OnSpawn(SpawnSource spawnSource) override;
    void OnDropStarted() override;
    void OnStoppedWhileDropping(StopReason reason, Vec2 contactVelocity) override;
    void OnDropFinished(Vec2 contactVelocity, bool isOnGround) override;
    void OnItemDroppedTopOfItWhileIdle() override { React("lands"); }
    void OnNearbyMatch() override { React("lands"); }
    void OnSwipeStarted() override;
    void OnInvalidMove() override { React("tapped"); }
    void OnWrongTap() override { React(IsAsleep() ? "looks_round" : "tapped"); }
    void OnBroadcastPop(const ItemData& itemData, const PopSource& popSource) override;

    bool IsAsleep() const { return _mood == "asleep"; }
    // Called for the copy that flies to the goal.
    void CheerOnTheWay();
    SpriteRenderer& Shadow() const { return _shadow; }

private:
    void OnSpecialItemPopped(const SpecialItemPoppedSignal& signal);
    bool IsUncovered() const;
    // Also keeps the mushroom awake for a while.
    void React(std::string_view mood);
    void StayAwake();
    // Moods are clips. One that doesn't loop gives way to another when it is over.
    void Show(std::string_view mood);
    void ShowAnyIdleMood();

    AudioManager& _audioManager = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;

    Skeleton& _skeleton = field("skeleton");
    SpriteRenderer& _shadow = field("shadow");

    std::string_view _mood;
    Seconds _untilSleep{0};
};

} // namespace game
