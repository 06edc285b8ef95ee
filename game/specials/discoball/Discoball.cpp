/*
 * Keeps what a discoball has to know before it pops: the colour it was swapped with and the
 * special item it was combined with. CombineWith has to be called before the pop, because
 * CreatePopTransaction picks the kind of transaction by _partner. Until then, the lights take the
 * most frequent colour each time the board settles.
 */
#include "specials/discoball/Discoball.h"

#include "board/data/ItemId.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionManager.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/SpriteRenderer.h"
#include "specials/BoardItemInfo.h"
#include "specials/discoball/DiscoballComboPopTransaction.h"

namespace game {

REGISTER_COMPONENT(Discoball, Item, SpecialItem);

std::vector<std::string_view> Discoball::RequiredEffects() const
{
    std::vector<std::string_view> effects = SpecialItem::RequiredEffects();
    effects.insert(effects.end(), {"discoball_zap_line_effect", "discoball_enhanced_zap_line_effect",
                                   "discoball_explosion_effect", "discoball_enhanced_explosion_effect",
                                   "discoball_enhanced_selected_item_zap_effect"});
    return effects;
}

Transaction* Discoball::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    // Zero stands for no partner, which is the plain pop of one colour.
    if (_partner == 0)
        return &_tm.CreateTransaction<DiscoballPopTransaction>("Discoball")
                    .SetData(*this, itemData, popSource);
    auto& pop = _tm.CreateTransaction<DiscoballComboPopTransaction>("Discoball");
    pop.SetPartner(_partner);
    return &pop.SetData(*this, itemData, popSource);
}

void Discoball::OnSpawn(SpawnSource spawnSource)
{
    SpecialItem::OnSpawn(spawnSource);
    _bus.Subscribe<BoardSettledSignal>(this, &Discoball::OnBoardSettled);
}

void Discoball::OnDespawn()
{
    _bus.Unsubscribe(this);
    // Both are cleared so that the next spawn of this object doesn't inherit a colour or a
    // partner.
    _swappedColor = ItemColor::None;
    _partner = 0;
    SpecialItem::OnDespawn();
}

void Discoball::ResetVisuals()
{
    SpecialItem::ResetVisuals();
    for (SpriteRenderer* const light : _lights) {
        Tween::Kill(light);
        // Only the colour goes back to white; the alpha stays as it is.
        light->SetTint(White.WithAlpha(light->Tint().A));
    }
}

void Discoball::OnBoardSettled()
{
    ShowColor(_boardItemInfo.GetMostFrequentColor());
}

void Discoball::ShowColor(ItemColor color)
{
    // Red gives index 0. An id below Red wraps round to a huge unsigned number, so the one check
    // below rejects both ends.
    const auto index = static_cast<std::size_t>(ItemId::GetItemId(color) - ItemId::Red);
    if (index >= _tints.size())
        return;
    for (SpriteRenderer* const light : _lights)
        light->TintTo(_tints[index].WithAlpha(light->Tint().A), 100ms);
}

} // namespace game
