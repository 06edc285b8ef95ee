/*
 * Gives the coloured pieces their pop behaviour: transactions for popping and collecting, a burst
 * effect, and a sound chosen by cascade depth. The two Create methods only set up a transaction
 * with the item's record and the source of the pop. The flare is started by an event from the
 * animator, to which Awake subscribes.
 */
#include "board/items/MatchItem.h"

#include "board/effects/EffectsManager.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/MatchItemCollectTransaction.h"
#include "board/transactions/MatchItemPopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/scene/Transform.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <array>

namespace game {

REGISTER_COMPONENT(MatchItem, Item);

namespace {

constexpr std::array<std::string_view, 3> matchSounds{"sfx_match_item_pop_1", "sfx_match_item_pop_2",
                                                      "sfx_match_item_pop_3"};
constexpr std::array<std::string_view, 8> cascadeSounds{
    "sfx_match_item_pop_auto_1", "sfx_match_item_pop_auto_2", "sfx_match_item_pop_auto_3",
    "sfx_match_item_pop_auto_4", "sfx_match_item_pop_auto_5", "sfx_match_item_pop_auto_6",
    "sfx_match_item_pop_auto_7", "sfx_match_item_pop_auto_8"};

constexpr std::string_view flareEffect = "match_item_zap_flare_effect";

} // namespace

void MatchItem::Awake()
{
    Item::Awake();
    _animator.Subscribe(this, &MatchItem::OnAnimationEvent);
}

std::vector<std::string_view> MatchItem::RequiredEffects() const
{
    // Names both effects played below, the burst and the flare; an effect added to this class
    // belongs here as well.
    return {_popEffect, flareEffect};
}

void MatchItem::OnAnimationEvent(const AnimationEvent& event)
{
    // The animation sets the moment of the flare, so its event must carry exactly this name.
    if (event.Name == "flare")
        _effectsManager.PlayAsChild(flareEffect, *this);
}

Transaction* MatchItem::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<MatchItemPopTransaction>("MatchItem").SetData(itemData, popSource);
}

Transaction* MatchItem::CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                                    const Vec3& collectPosition)
{
    return &_tm.CreateTransaction<MatchItemCollectTransaction>("MatchItem")
                .SetData(itemData, collectPosition, popSource);
}

void MatchItem::PlayPopEffect()
{
    Effect* const burst = _effectsManager.PlayAt(_popEffect, transform().Position());
    // A piece that a discoball has lifted over the darkened board bursts there, too.
    if (burst != nullptr && visualParent().Layer() == SortingLayer::L2)
        burst->visualParent().UpdateLayer(SortingLayer::L3);
}

void MatchItem::PlayPopSound(int cascadeDepth)
{
    // All pieces of a match make one sound.
    constexpr std::string_view group = "match_item";
    // Depth 0 has to be handled here, because the subtraction below would wrap around to a huge
    // index.
    if (cascadeDepth == 0) {
        _audioManager.PlayRandom(matchSounds, 0s, group);
        return;
    }
    // Depth 1 gives index 0 and depth 8 gives index 7. Deeper cascades, such as 12, are cut to 8
    // and repeat the last tone.
    const std::size_t tone = std::min(static_cast<std::size_t>(cascadeDepth), cascadeSounds.size()) - 1;
    _audioManager.PlayOnce(cascadeSounds[tone], 0s, group);
}

} // namespace game
