/*
 * Keeps a pool of ready effects for each template name and lends them out. Load fills the pools
 * for a level, and Play takes the effect that has been free longest, attaches it to an item or a
 * position and starts it. Tick, a despawning item or the caller ends it through Release, which
 * restores the template's state and queues the effect at the back of its pool. An effect is thus
 * either in _playing or in its pool's Free list.
 */
#include "board/effects/EffectsManager.h"

#include "board/data/LevelParseData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/level/LevelSignals.h"
#include "board/sorting/VisualParent.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "mechanics/IItemTemplates.h"
#include "mechanics/ItemPool.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game {

namespace {

constexpr int growthCount = 5;

// More than are expected at once.
int WithHeadroom(int count)
{
    // Rounds up: 4 gives 4.8 and so 5.
    return static_cast<int>(std::ceil(static_cast<float>(count) * 1.2f));
}

// Made ready for every level, whatever its items are.
constexpr std::string_view essentialEffects[] = {"effect_swap_wind", "enhanced_merge_trail_effect",
                                                 "enhanced_startphase_effect", "enhanced_zap_effect",
                                                 "goal_completed_tick_creation_effect"};

} // namespace

void EffectsManager::Initialize()
{
    _home = &Object::Make(_container, "effects", &_levelRoot).transform();
    _bus.Subscribe(this, &EffectsManager::OnItemDespawned);
}

void EffectsManager::Load(const LevelParseData& level)
{
    // Called for its side effect: the first request for a name creates and fills the pool.
    for (const std::string_view name : essentialEffects)
        GetPool(name);
    for (const int itemId : level.FindRequiredItems() | std::views::keys)
        if (const Item* const item = _itemPool.FindAny(itemId))
            for (const std::string_view name : item->RequiredEffects())
                GetPool(name);

    // The level's counts only top up pools that exist by now; other names are skipped. A count of
    // 6 asks for 8, so with 5 free 3 more are made. A negative difference makes none.
    for (const auto& [name, count] : level.Effects)
        if (const auto pool = _pools.find(name); pool != _pools.end())
            Populate(pool->second, WithHeadroom(count) - static_cast<int>(pool->second.Free.size()));
}

EffectsManager::Pool& EffectsManager::GetPool(std::string_view name)
{
    if (const auto found = _pools.find(name); found != _pools.end())
        return found->second;
    // Map nodes don't move, so the reference to the pool and the view of its key stay valid as
    // other pools are added.
    const auto added = _pools.emplace(name, Pool{}).first;
    Pool& pool = added->second;
    pool.Name = added->first;
    pool.Source = _templates.FindEffect(name);
    if (pool.Source == nullptr) {
        // The pool stays in the map without a source, so later requests for the name find it and
        // don't log again.
        Log::E(fmt::format("Couldn't load BaseEffect with id: {}", name));
        return pool;
    }
    // The wanted number is a field of the effect itself, so one copy has to exist before it can be
    // read. A count of 4 then gives 5 in all.
    Populate(pool, 1);
    Populate(pool, WithHeadroom(pool.Free.front()->_count) - 1);
    return pool;
}

void EffectsManager::Populate(Pool& pool, int count)
{
    for (int i = 0; i < count && pool.Source != nullptr; ++i) {
        auto& effect = pool.Source->Make<Effect>(_container, _home);
        effect._name = pool.Name;
        effect.object().SetActive(false);
        pool.Free.push_back(&effect);
    }
}

Effect* EffectsManager::Play(std::string_view name, Item* item, const Vec3& position)
{
    Pool& pool = GetPool(name);
    if (pool.Free.empty())
        Populate(pool, growthCount);
    // Still empty only if the pool has no source, since Populate makes nothing then.
    if (pool.Free.empty())
        return nullptr;
    Effect& effect = *pool.Free.front();
    pool.Free.erase(pool.Free.begin());
    pool.MostInUse = std::max(pool.MostInUse, ++pool.InUse);
    _playing.push_back(&effect);

    VisualParent& visualParent = effect.visualParent();
    effect._targetItem = item;
    if (item != nullptr) {
        // Keeps the template's local offset, now relative to the item's picture, so the effect
        // follows its motions.
        effect.transform().SetParent(&item->visualRoot().transform(), Placement::KeepLocal);
        visualParent.Follow(&item->visualParent());
    } else {
        effect.transform().SetPosition(position);
        visualParent.SetOrder(_levelPlacementData.GetGridIndexAtPosition(Vec2(position)));
    }
    // Has to come before Play, which skips inactive particle systems. The position is set by now
    // too, as BurstEffect reads it when it starts.
    effect.object().SetActive(true);
    effect.Play();
    return &effect;
}

void EffectsManager::Release(Effect& effect)
{
    // Also guards against a second release: an effect that isn't playing is left alone, so it
    // can't enter Free twice.
    if (std::erase(_playing, &effect) == 0)
        return;
    effect.Reset();
    effect._targetItem = nullptr;
    effect._isStopped = false;
    effect.visualParent().Follow(nullptr);
    effect.visualParent().ResetSorting();

    Transform& transform = effect.transform();
    // A tween that is still running would go on moving the effect after the reset below.
    Tween::Kill(&transform);
    transform.SetParent(_home, Placement::KeepLocal);
    transform.SetLocalPosition(effect._position);
    transform.SetLocalScale(effect._scale);
    transform.SetLocalAngles(effect._angles);
    effect.object().SetLayer(ObjectLayer::Default);
    effect.object().SetActive(false);

    Pool& pool = GetPool(effect._name);
    pool.Free.push_back(&effect);
    --pool.InUse;
}

void EffectsManager::ReleaseChildrenOf(const Item& item)
{
    // Release erases from the list being walked. Going backwards, only entries already visited
    // shift, and the check of i covers a list that has shrunk further.
    for (std::size_t i = _playing.size(); i-- > 0;)
        if (i < _playing.size() && _playing[i]->_targetItem == &item)
            Release(*_playing[i]);
}

void EffectsManager::OnItemDespawned(const ItemDespawnedSignal& signal)
{
    ReleaseChildrenOf(signal.DespawnedItem);
}

int EffectsManager::CountPlaying(const std::function<bool(const Effect&)>& isMeant) const
{
    return static_cast<int>(
        std::ranges::count_if(_playing, [&](const Effect* effect) { return isMeant(*effect); }));
}

void EffectsManager::Tick()
{
    for (std::size_t i = _playing.size(); i-- > 0;)
        if (i < _playing.size() && !_playing[i]->IsPlaying())
            Release(*_playing[i]);
}

std::map<std::string_view, int> EffectsManager::GetMostAtOnce() const
{
    std::map<std::string_view, int> most;
    // The returned names are views of the keys in _pools, so they are valid only as long as the
    // manager.
    for (const auto& [name, pool] : _pools)
        most[name] = pool.MostInUse;
    return most;
}

} // namespace game
