/*
 * Takes the box from its contents to its last can. ApplySpawnAttributes has to come before
 * OnSpawn, which builds _cans from the _contents chosen there. CanBeHit lets through hits without
 * a colour or with a matching can, and OnHit then has an open box choose a can, throw it and
 * rearrange the rest. The order of _cans is the order in which they stand.
 */
#include "obstacles/ice_box/IceBox.h"

#include "board/effects/EffectsManager.h"
#include "board/transactions/GoalCollectTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Random.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <bit>

namespace game {

REGISTER_COMPONENT(IceBox, Item);

namespace {

// In the order of the template's colours.
constexpr std::string_view throwEffects[] = {"can_red_pop_effect", "can_yellow_pop_effect",
                                             "can_white_pop_effect", "can_blue_pop_effect"};

// Each colour is a single bit: a value of 4 has two zeros below its bit and gives entry 2. A value
// of 0 would give the width of unsigned, far past the end of the tables.
std::size_t PlaceOf(ItemColor color)
{
    return static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(color)));
}

} // namespace

std::vector<std::string_view> IceBox::RequiredEffects() const
{
    std::vector<std::string_view> effects = LargeObstacle::RequiredEffects();
    effects.insert(effects.end(), std::begin(throwEffects), std::end(throwEffects));
    return effects;
}

// The first hit only opens the box, which doesn't count.
Transaction* IceBox::CreateHitCollectTransaction(const ItemData& itemData, const PopSource&, const Vec3&)
{
    return IsOpen() ? &_tm.CreateTransaction<GoalCollectTransaction>("IceBox").SetData(itemData) : nullptr;
}

// The cans are there from the spawn on, so a coloured hit needs a match even to open the box.
bool IceBox::CanBeHit(const GridIndex& hitGridIndex, const PopSource& popSource) const
{
    return LargeObstacle::CanBeHit(hitGridIndex, popSource) &&
           (popSource.Color == ItemColor::None ||
            std::ranges::count(_cans, popSource.Color, &Can::Color) > 0);
}

void IceBox::ApplySpawnAttributes(const SpawnAttributes& attributes)
{
    LargeObstacle::ApplySpawnAttributes(attributes);
    using enum ItemColor;
    // Four zero values mean that the level names no cans.
    const bool isDescribed = attributes.Contents != std::array<ItemColor, 4>{};
    _contents = isDescribed ? attributes.Contents : std::array{Blue, Yellow, Red, White};
}

void IceBox::OnSpawn(SpawnSource spawnSource)
{
    LargeObstacle::OnSpawn(spawnSource);
    _cans.clear();
    for (std::size_t i = 0; i < _contents.size(); ++i) {
        _canPictures[i]->SetSprite(_colors.at(PlaceOf(_contents[i])));
        _cans.push_back({.Number = static_cast<int>(i), .Color = _contents[i], .Picture = _canPictures[i]});
    }
    PlaceCans();
}

void IceBox::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    // Has to be read before the base takes the hit. Afterwards the first hit would already find
    // the box open and throw a can.
    const bool wasOpen = IsOpen();
    RectangleMultiGridItem::OnHit(hitGridIndex, popSource);
    if (wasOpen) {
        ThrowCan(ChooseCan(popSource.Color));
        PlaceCans();
    }
    _look.OnHit(*this);
}

std::size_t IceBox::ChooseCan(ItemColor wanted) const
{
    const int first = wanted != ItemColor::None ? 0 : Random::Range(0, MaxHealth());
    // For a wanted colour, first is 0, so matching cans come before others and the lowest Number
    // wins. Of two blue cans with Numbers 1 and 3, the one with 1 goes, wherever they stand by
    // now.
    const auto turn = [&](const Can& can) {
        return std::pair(wanted != ItemColor::None && can.Color != wanted, (can.Number - first + 8) % 4);
    };
    return static_cast<std::size_t>(std::ranges::min_element(_cans, {}, turn) - _cans.begin());
}

void IceBox::ThrowCan(std::size_t place)
{
    const Can thrown = _cans[place];
    thrown.Picture->object().SetActive(false);
    _effectsManager.PlayAt(throwEffects[PlaceOf(thrown.Color)], thrown.Picture->transform().Position());
    // If an upper can is thrown, the one below it moves up.
    if (place < 2 && place + 2 < _cans.size()) {
        // Throwing place 0 from red, yellow, white, blue swaps red with white and then erases
        // place 2, which leaves white, yellow, blue. The upper right can keeps its place.
        std::swap(_cans[place], _cans[place + 2]);
        place += 2;
    }
    _cans.erase(_cans.begin() + static_cast<std::ptrdiff_t>(place));
}

void IceBox::PlaceCans() const
{
    // The groups before this one hold 1 + 2 + ... stands: three cans start at 3, four at 6, so
    // _stands needs ten entries. Without cans this is 0 and the loop doesn't run.
    const std::size_t first = _cans.size() * (_cans.size() - 1) / 2;
    for (std::size_t i = 0; i < _cans.size(); ++i) {
        const Transform& stand = *_stands[first + i];
        Transform& can = _cans[i].Picture->transform();
        can.SetLocalPosition(stand.LocalPosition());
        can.SetLocalAngles(stand.LocalAngles());
    }
}

std::vector<ItemColor> IceBox::GetCanColors() const
{
    std::vector<ItemColor> colors;
    for (const Can& can : _cans)
        colors.push_back(can.Color);
    return colors;
}

} // namespace game
