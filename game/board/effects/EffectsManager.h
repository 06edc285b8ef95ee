#pragma once

#include "board/effects/Effect.h"
#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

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
// An item that plays effects names them in Item::RequiredEffects, so that they are ready when the level
// starts. The caller may change the effect that it gets until the effect is over. An effect that loops has to
// be released. Null, with a line in the log, means that the effect can't be shown.
class EffectsManager : public Initializable, public Tickable {
public:
    void Initialize() override;
    // Called when the level's items are made.
    void Load(const LevelParseData& level);

    template <class T = Effect> T* PlayAt(std::string_view name, const Vec3& position)
    {
        return dynamic_cast<T*>(Play(name, nullptr, position));
    }
    // The effect moves with the item, is drawn in the item's order and ends with the item.
    template <class T = Effect> T* PlayAsChild(std::string_view name, Item& item)
    {
        return dynamic_cast<T*>(Play(name, &item, {}));
    }
    void Release(Effect& effect);
    void ReleaseChildrenOf(const Item& item);

    int CountPlaying(const std::function<bool(const Effect&)>& isMeant) const;

    void Tick() override;

    // The most copies of each effect that have played at once. A level's file can name these numbers, so that
    // as many are ready when it starts.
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
