#pragma once

#include "board/data/SpawnAttributes.h"
#include "board/items/ItemData.h"
#include "board/transactions/StopReason.h"
#include "engine/graphics/DrawList.h"
#include "engine/scene/Component.h"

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
// does differently. The pool reuses items: OnDespawn and ResetVisuals have to undo what has changed. Id isn't
// known in Awake yet.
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

    // The item's picture with its motions, and its place in the order of drawing.
    VisualRoot& visualRoot() const { return _visualRoot; }
    VisualParent& visualParent() const { return _visualParent; }

    // The same for all items of a kind.
    virtual int GoalId() const { return Id(); }
    virtual int MaxHealth() const { return 1; }
    virtual ItemState StartingState() const { return ItemState::Idle; }
    // As ItemKind has them.
    virtual ItemFeatures Features() const;
    // The effects that this kind plays. They are made before the level starts.
    virtual std::vector<std::string_view> RequiredEffects() const { return {}; }

    // The transaction that takes the popped item off the board, or null if the item stays.
    virtual Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) = 0;
    // Replaces CreatePopTransaction while a goal still needs the item. The transaction also has to count the
    // item, with Level::CollectGoalItem and then Level::OnItemCollected. Null if the pop doesn't count.
    virtual Transaction* CreatePopCollectTransaction(const ItemData&, const PopSource&, const Vec3&)
    {
        return nullptr;
    }
    // The transaction that counts a single hit for the goal, as for donuts, or null. If there is one, the pop
    // itself doesn't count. Called before OnHit.
    virtual Transaction* CreateHitCollectTransaction(const ItemData&, const PopSource&, const Vec3&)
    {
        return nullptr;
    }
    // The transaction that counts the item as soon as it comes to the running board, as for jam, or null.
    virtual Transaction* CreateSpawnCollectTransaction(const ItemData&) { return nullptr; }

    virtual bool CanBeHit(const GridIndex&, const PopSource&) const { return _currentHealth > 0; }
    virtual bool CanBePopped() const { return _currentHealth == 0; }
    // Whether the item takes only one hit from each transaction.
    virtual bool ShouldRejectSameTransaction(const PopSource&) const { return false; }
    virtual void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource);
    virtual void OnPopped(int poppedInstanceId);
    // Called when something on another layer of the item's cell has popped.
    virtual void OnBroadcastPop(const ItemData&, const PopSource&) {}
    // Called when a match was made beside the item or a rocket flew over it.
    virtual void OnNearbyMatch() {}

    // Called when the goal panel has ticked off the goal that this item has completed, unless it was the
    // last.
    virtual void OnGoalCompleted() {}

    // How attractive the item is for a helibomb when so many others are already on their way to it.
    virtual float GetHelibombValue(int occupationCount) const = 0;
    // The position in the world at which helibombs and the hammer aim. An item may have several; each
    // flightId keeps to one of them.
    virtual Vec3 GetHitPosition(int flightId = 0) const;

    virtual void ApplySpawnAttributes(const SpawnAttributes& attributes);
    virtual void OnSpawn(SpawnSource);
    virtual void OnEnteredBoard();
    virtual void OnBecameFullyVisible();
    virtual void OnDropStarted();
    virtual void OnStoppedWhileDropping(StopReason reason, Vec2 contactVelocity);
    virtual void OnDropFinished(Vec2 contactVelocity, bool isOnGround);
    virtual void OnItemDroppedTopOfItWhileIdle() {}
    virtual void OnSwipeStarted() {}
    // Called for a swipe that the rules refuse.
    virtual void OnInvalidMove() {}
    // Called before the item pops because the player has swapped it with another item, or with nothing.
    virtual void OnSwappedWith(const ItemData& /*other*/) {}
    virtual void OnWrongTap();
    virtual void OnDespawn();
    // Called when the item goes back to the pool: ends all clips, and gives all its parts the look of the
    // template.
    virtual void ResetVisuals();

    // OnHit callbacks get the remaining health at each hit. OnPoppedOrDespawned callbacks get the
    // PoolInstanceId, once, when the item pops or despawns. Both end with this use of the item.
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

    // The look of a part in the template, to which ResetVisuals returns.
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
    std::vector<Animator*> _animators;
    std::vector<Skeleton*> _skeletons;
};

} // namespace game
