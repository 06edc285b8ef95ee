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
    void CheckContent(ContentCheck& check) override;

    // See ItemId.
    int Id() const { return _id; }
    // The object's number in the level. It stays the same when the pool uses the object again.
    int Index() const { return _index; }
    // The number of this use of the object; -1 while it lies in the pool.
    int PoolInstanceId() const { return _poolInstanceId; }
    int CurrentHealth() const { return _currentHealth; }
    // Whether the item has come out from behind the upper edge of the board.
    bool IsFullyVisible() const { return _isFullyVisible; }

    // What is seen of it, and where that lies among all that the board shows.
    VisualRoot& visualRoot() const { return _visualRoot; }
    VisualParent& visualParent() const { return _visualParent; }

    // What is the same for all items of the kind.
    virtual int GoalId() const { return Id(); }
    virtual int MaxHealth() const { return 1; }
    virtual ItemState StartingState() const { return ItemState::Idle; }
    virtual ItemFeatures Features() const = 0;
    // What a level with this kind loads before.
    virtual std::vector<std::string_view> RequiredEffects() const { return {}; }

    // The action that takes the item off the board when it pops: in its place, or to the panel where the goal
    // for it is still open. Null where the item stays.
    virtual Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) = 0;
    virtual Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                     const Vec3& collectPosition) = 0;
    // The action that counts for a goal at each hit, or as soon as the item is on the board. Null for none.
    virtual Transaction* CreateHitCollectTransaction(const ItemData&, const PopSource&, const Vec3&)
    {
        return nullptr;
    }
    virtual Transaction* CreateSpawnCollectTransaction(const ItemData&) { return nullptr; }

    // How hits and pops go.
    virtual bool CanBeHit(const GridIndex&, const PopSource&) const { return _currentHealth > 0; }
    virtual bool CanBePopped() const { return _currentHealth == 0; }
    // Whether the item takes only one hit from each action.
    virtual bool ShouldRejectSameTransaction(const PopSource&) const { return false; }
    virtual void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource);
    virtual void OnPopped(int poppedInstanceId);
    // Called when something on another layer of the item's cell has popped.
    virtual void OnBroadcastPop(const ItemData&, const PopSource&) {}
    // Called when a match was made beside the item or a rocket flew over it.
    virtual void OnNearbyMatch() {}

    // It was the last one that its goal needed, though others are still open.
    virtual void OnGoalCompleted() {}

    // How attractive the item is for a helibomb when so many others are already on their way to it.
    virtual float GetHelibombValue(int occupationCount) const = 0;
    // Where what flies to it arrives. Large items have several places: each flight, by any number of its own,
    // keeps to one of them.
    virtual Vec3 GetHitPosition(int flightId = 0) const;

    // What happens to the item, from its coming to its end.
    virtual void ApplySpawnAttributes(const SpawnAttributes& attributes);
    virtual void OnSpawn(SpawnSource);
    virtual void OnEnteredBoard();
    virtual void OnBecameFullyVisible();
    virtual void OnDropStarted();
    virtual void OnStoppedWhileDropping(StopReason reason, Vec2 contactVelocity);
    virtual void OnDropFinished(Vec2 contactVelocity, bool isOnGround);
    virtual void OnItemDroppedTopOfItWhileIdle() {}
    virtual void OnSwipeStarted() {}
    // Called before the item pops because the player has swapped it with another item, or with nothing.
    virtual void OnSwappedWith(const ItemData& /*other*/) {}
    virtual void OnWrongTap();
    virtual void OnDespawn();
    // Called when the item goes back to the pool: gives all its parts the look of the template.
    virtual void ResetVisuals();

    // The first callback is called at each hit, with the health that is left. The second is called once, when
    // the item pops or goes without a pop, with the PoolInstanceId. Both are forgotten when this use of the
    // item ends, or earlier by their owner.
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
