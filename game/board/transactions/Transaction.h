#pragma once

#include "engine/Types.h"
#include "engine/container/TypeTag.h"
#include "engine/tasks/Task.h"

#include <optional>
#include <string>
#include <string_view>

namespace game {

using namespace engine;

class TransactionManager;
class TransactionPool;

// What the player sees of a coloured piece that pops.
enum class PopShow {
    // The piece bursts, with a sound. Its cell fills a moment later.
    Full,
    // The piece bursts at once, without a sound: the explosion that has popped it is loud enough.
    Burst,
    // The piece disappears at once, without an effect or a sound.
    None,
};

// An action on the board: a swap, the pop of an item, an explosion. It comes from a pool and returns there
// when its task ends, so keep no reference beyond that, and set all its data for each use:
//     _tm.AddAndStart(_tm.CreateTransaction<PopTransaction>().SetData(itemData, popSource));
// Its source says how many a level has ready when it starts: POOLED_TRANSACTION(PopTransaction, 128);
class Transaction : public Link {
public:
    virtual ~Transaction() = default;

    virtual Task<> Start() = 0;
    // Whether the board can't be at rest while this runs.
    virtual bool IsLevelSettleBreaker() const { return true; }
    // What the player sees of the coloured pieces that this transaction pops.
    virtual PopShow ShowOfPoppedItems() const { return PopShow::Full; }
    // The place in the world from which its hits drive other items away; nothing where they don't.
    virtual std::optional<Vec2> Origin() const { return {}; }
    // Called when the object goes back to the pool. Clears what the next use must not find.
    virtual void Reset() {}

    // The number of the object. It stays the same when the pool uses the object again.
    int Id() const { return _id; }
    // The number of this use of the object. No other use in the level has the same.
    int PoolInstanceId() const { return _poolInstanceId; }

    std::string GetLogInfo() const;

private:
    friend class TransactionManager;
    friend class TransactionPool;

    TypeTag _class = nullptr;
    std::string_view _className;
    std::string_view _createdBy;
    int _id = 0;
    int _poolInstanceId = -1;
    int _createdOnFrame = 0;
};

} // namespace game
