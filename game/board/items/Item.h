#pragma once

#include "board/data/SpawnAttributes.h"
#include "board/items/ItemData.h"
#include "board/transactions/StopReason.h"
#include "engine/Component.h"
#include "engine/graphics/DrawList.h"

#include <functional>
#include <string_view>
#include <vector>

namespace game {

class Transaction;
class TransactionManager;
class VisualParent;
class VisualRoot;
struct PopSource;

// A piece of the board. The rules ask it what it allows and tell it what happens; each kind overrides what it
// does differently. It comes from a pool: what a use changes, the next one must not find. The pool also tells
// it which kind it is, so that Id isn't known before it is awake.
class Item : public Component {
public:
    using Callback = std::function<void(Item& item, int number)>;

    void Awake() override;
    void CheckContent(ContentCheck& check) const override;

    // See ItemId.
    int Id() const { return _id; }
    // Its own number in the level, whatever it is used for.
    int Index() const { return _index; }
    // Of this use; -1 while it lies in the pool.
    int PoolInstanceId() const { return _poolInstanceId; }
    int CurrentHealth() const { return _currentHealth; }
    // It has come out from behind the upper edge of the board.
    bool IsFullyVisible() const { return _isFullyVisible; }

    // What is seen of it, and where that lies among all that the board shows.
    VisualRoot& visualRoot() const { return _visualRoot; }
    VisualParent& visualParent() const { return _visualParent; }

    // What the kind is.
    virtual int GoalId() const { return Id(); }
    virtual int MaxHealth() const { return 1; }
    virtual ItemState StartingState() const { return ItemState::Idle; }
    virtual ItemFeatures Features() const = 0;
    // What a level with this kind loads before.
    virtual std::vector<std::string_view> RequiredEffects() const { return {}; }

    // What takes the item off the board when it pops: in place, or into an open goal. Null where nothing
    // does.
    virtual Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) = 0;
    virtual Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                     const Vec3& collectPosition) = 0;
    // What each hit, or the mere coming of the item, gives to a goal.
    virtual Transaction* CreateHitCollectTransaction(const ItemData&, const PopSource&, const Vec3&)
    {
        return nullptr;
    }
    virtual Transaction* CreateSpawnCollectTransaction(const ItemData&) { return nullptr; }

    // How hits and pops go.
    virtual bool CanBeHit(const GridIndex&, const PopSource&) const { return _currentHealth > 0; }
    virtual bool CanBePopped() const { return _currentHealth == 0; }
    // It takes only one hit from each action.
    virtual bool ShouldRejectSameTransaction(const PopSource&) const { return false; }
    virtual void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource);
    virtual void OnPopped(int poppedInstanceId);
    // Something on another layer of its cell popped.
    virtual void OnBroadcastPop(const ItemData&, const PopSource&) {}
    // A match was made beside it, or a rocket flew over it.
    virtual void OnNearbyMatch() {}

    // It was the last one that its goal needed, though others are still open.
    virtual void OnGoalCompleted() {}

    // How much a helibomb wants it, when so many others are on their way to it.
    virtual float GetHelibombValue(int occupationCount) const = 0;
    // Where what flies to it arrives. Large items have several places: each flight, by any number of its own,
    // keeps to one of them.
    virtual Vec3 GetHitPosition(int flightId = 0) const;

    // Its way through the level.
    virtual void ApplySpawnAttributes(const SpawnAttributes& attributes);
    virtual void OnSpawn(SpawnSource);
    virtual void OnEnteredBoard();
    virtual void OnBecameFullyVisible();
    virtual void OnDropStarted();
    virtual void OnStoppedWhileDropping(StopReason reason, Vec2 contactVelocity);
    virtual void OnDropFinished(Vec2 contactVelocity, bool isOnGround);
    virtual void OnItemDroppedTopOfItWhileIdle() {}
    virtual void OnSwipeStarted() {}
    // It has changed places with the other item, or with nothing, and pops now.
    virtual void OnSwappedWith(const ItemData& /*other*/) {}
    virtual void OnWrongTap();
    virtual void OnDespawn();
    // In the pool: as the template has it, with all its parts.
    virtual void ResetVisuals();

    // Each hit tells the health that is left. The other one comes once, whichever happens first, and tells
    // the PoolInstanceId. The owner is for taking them back; both end with this use of the item.
    void AddOnHitCallback(const void* owner, Callback callback);
    void RemoveOnHitCallback(const void* owner);
    void AddOnPoppedOrDespawnedCallback(const void* owner, Callback callback);
    void RemoveOnPoppedOrDespawnedCallback(const void* owner);

protected:
    void SetCurrentHealth(int health) { _currentHealth = health; }

    TransactionManager& _tm = inject;
    SignalBus& _bus = inject;

private:
    friend class ItemPool;

    struct Registration {
        const void* Owner;
        Callback callback;
    };
    using Registrations = std::vector<Registration>;

    // How the template has a part.
    struct Look {
        Transform* Part;
        Vec3 Position, Scale, Angles;
        bool IsActive;
        // Null where the part has no picture.
        SpriteRenderer* Renderer;
        const Sprite* Picture = nullptr;
        Color Tint{};
        Glow glow{};
    };

    void Call(Registrations registrations, int number);
    void RememberLooksBelow(const Transform& parent);

    VisualParent& _visualParent = field("visualParent");
    VisualRoot& _visualRoot = field("visualRoot");
    int _id = 0;
    int _index = -1;
    int _poolInstanceId = -1;
    int _currentHealth = 0;
    bool _isFullyVisible = false;

    Registrations _onHit;
    Registrations _onPoppedOrDespawned;
    std::vector<Look> _initialLooks;
};

} // namespace game
