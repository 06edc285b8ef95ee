#pragma once

#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Types.h"
#include "obstacles/effects/Effect.h"

#include <functional>
#include <map>
#include <string_view>
#include <vector>

namespace game {

class IItemTemplates;
class ItemPool;
class LevelPlacementData;
struct ItemDespawnedSignal;
struct LevelParseData;

// The effects of the board by the names of their templates. They are made before the level starts and used
// again and again:
//     _effectsManager.PlayAt("tnt_explosion_effect", position);
// Whose effects they are lists them in RequiredEffects. An effect is the caller's to change until it is over;
// one that loops has to be released. What can't be shown is null, with a line in the log, and the game goes
// on without it.
class EffectsManager : public Initializable, public Tickable {
public:
    void Initialize() override;
    // When the level's items are there.
    void Load(const LevelParseData& level);

    template <class T = Effect> T* PlayAt(std::string_view name, const Vec3& position)
    {
        return dynamic_cast<T*>(Play(name, nullptr, position));
    }
    // It moves with the item, lies in the same order and ends with it.
    template <class T = Effect> T* PlayAsChild(std::string_view name, Item& item)
    {
        return dynamic_cast<T*>(Play(name, &item, {}));
    }
    void Release(Effect& effect);
    void ReleaseChildrenOf(const Item& item);

    int CountPlaying(const std::function<bool(const Effect&)>& isMeant) const;

    void Tick() override;

    // How many of each have played at once: what a level's file may ask for.
    std::map<std::string_view, int> GetMostAtOnce() const;

private:
    struct Pool {
        std::string_view Name;
        // Null where there is no such effect.
        const Template* Source = nullptr;
        // In the order in which they became free.
        std::vector<Effect*> Free;
        int InUse = 0;
        int MostInUse = 0;
    };

    Pool& GetPool(std::string_view name);
    void Populate(Pool& pool, int count);
    Effect* Play(std::string_view name, Item* item, const Vec3& position);
    void OnItemDespawned(const ItemDespawnedSignal& signal);

    Container& _container = inject;
    IItemTemplates& _templates = inject;
    ItemPool& _itemPool = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SignalBus& _bus = inject;
    Transform& _levelRoot = inject;

    Transform* _home = nullptr;
    std::map<std::string, Pool, std::less<>> _pools;
    // In the order in which they began.
    std::vector<Effect*> _playing;
};

} // namespace game
