/*
 * Keeps a machine and its ice cream in step with the item's health, which is the number of cells
 * still covered. SetProxyGrids reads direction and cells from the level and has to come before
 * SetVisual, which picks sprites by that direction. After a hit, OnHit lets a tween move _length
 * towards the new health, and ShowLength lays out blocks and tip for each value on the way. The
 * hit and pop transactions read the remaining time of that tween to wait for the ice cream.
 */
#include "obstacles/popsicle/Popsicle.h"

#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionManager.h"
#include "engine/scene/Object.h"
#include "obstacles/popsicle/PopsicleHitTransaction.h"
#include "obstacles/popsicle/PopsiclePopTransaction.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game {

REGISTER_COMPONENT(Popsicle, Item);

namespace {

constexpr Seconds drawTimePerCell = 250ms;
constexpr Seconds glowTime = 200ms;
// How far the tip reaches into the last cell.
constexpr float tipLength = 0.45f;

// Later ones on top.
enum PopsicleTrack { PopsicleWayTrack, PopsicleHitTrack };

// The order of the poses has to match the values of LevelDirection. Center has no pose, so a
// direction must have been found before this is called.
constexpr std::string_view PoseOf(LevelDirection direction)
{
    constexpr std::string_view poses[] = {"left", "up", "right", "down"};
    return poses[static_cast<std::size_t>(direction)];
}

} // namespace

// These names have to match the ones that the hit and pop transactions play.
std::vector<std::string_view> Popsicle::RequiredEffects() const
{
    return {"popsicle_hit_effect", "popsicle_freezer_effect", "popsicle_goal_effect", "popsicle_pop_effect"};
}

Transaction* Popsicle::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<PopsiclePopTransaction>("Popsicle").SetData(itemData, popSource);
}

Transaction* Popsicle::CreateHitCollectTransaction(const ItemData& itemData, const PopSource&,
                                                   const Vec3& collectPosition)
{
    return &_tm.CreateTransaction<PopsicleHitTransaction>("Popsicle").SetData(itemData, collectPosition);
}

// The cells lie in a straight line, so the Manhattan distance is the cell's place counted from the
// machine, which is 0. With a health of 3, places 0 to 3 can be hit and place 4 can't; with a
// health of 0, not even the machine can.
bool Popsicle::CanBeHit(const GridIndex& hitGridIndex, const PopSource&) const
{
    return CurrentHealth() > 0 &&
           GridIndex::ManhattanDistance(hitGridIndex, _mainGridIndex) <= CurrentHealth();
}

float Popsicle::GetHelibombValue(int occupationCount) const
{
    // Counts the hits already on their way as done. With a health of 3, two of them leave 1 and
    // give 105, three leave nothing and give 0.
    const int left = CurrentHealth() - occupationCount;
    return left < 1 ? 0 : left > 1 ? 100 : 105;
}

Vec3 Popsicle::GetHitPosition(int flightId) const
{
    // A flight keeps its cell as long as there is something in it.
    int cell = std::abs(flightId) % static_cast<int>(PopsicleStick::MaxLength + 1);
    // The first remainder is 0 to 10, where 0 is the machine. Flight 9 at a health of 4 would aim
    // past the end, so it goes to 9 % 5 = 4, the last cell.
    if (cell > CurrentHealth())
        cell %= CurrentHealth() + 1;
    return transform().Position() + Vec3(ToDirectionVector(_direction) * static_cast<float>(cell), 0);
}

void Popsicle::SetProxyGrids(const GridIndex& mainGridIndex, const LevelParseData& level)
{
    const PopsicleStick stick = PopsicleStick::Find(level, mainGridIndex);
    _mainGridIndex = mainGridIndex;
    _proxyGridIndices = stick.Cells;
    _direction = stick.Direction;
    // The machine's own cell isn't counted, so three cells of ice cream give a health of 3.
    SetCurrentHealth(static_cast<int>(stick.Cells.size()));
}

int Popsicle::Width() const
{
    // Uses the list of cells and not the health, and adds one for the machine.
    return IsHorizontal(_direction) ? 1 + static_cast<int>(_proxyGridIndices.size()) : 1;
}

int Popsicle::Height() const
{
    return IsVertical(_direction) ? 1 + static_cast<int>(_proxyGridIndices.size()) : 1;
}

void Popsicle::SetVisual()
{
    _skeleton.Freeze(PoseOf(_direction), 1, PopsicleWayTrack);
    for (std::size_t i = 0; i < _blocks.size(); ++i)
        _blocks[i]->SetSprite(IsHorizontal(_direction) ? _lying.at(i) : _upright.at(i));
    _tip.SetSprite(_tips.at(static_cast<std::size_t>(_direction)));
    ShowLength(static_cast<float>(CurrentHealth()));
}

// The last block ends within the tip, and gets shorter with each hit.
void Popsicle::ShowLength(float length)
{
    _length = length;
    const Vec3 way(ToDirectionVector(_direction), 0);
    for (std::size_t i = 0; i < _blocks.size(); ++i) {
        // Block i begins at i + 0.5, the edge of its cell, and covers the given part of it. At a
        // length of 3 the third block gets 3 - 0.45 - 2 = 0.55 and reaches from 2.5 to 3.05, where
        // the tip takes over up to 3.5.
        const float part = std::clamp(length - tipLength - static_cast<float>(i), 0.0f, 1.0f);
        Transform& block = _blocks[i]->transform();
        block.object().SetActive(part > 0);
        block.SetLocalPosition(way * (static_cast<float>(i) + (1 + part) / 2));
        // Shrinks only along the way; abs keeps the scale positive for left and down.
        block.SetLocalScale(Vec3(1) - glm::abs(way) * (1 - part));
    }
    _tip.transform().SetLocalPosition(way * length);
    _tip.object().SetActive(length > 0);
}

void Popsicle::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    RectangleMultiGridItem::OnHit(hitGridIndex, popSource);
    // Read after the base class has handled the hit, so that it is the new health.
    const auto end = static_cast<float>(CurrentHealth());
    _drawing.Kill();
    // Starts from the length now shown, so quick hits join up without a jump. If a second hit
    // comes at 2.4 on the way from 3 to 2, the new end is 1 and the tween takes 1.4 * 250 = 350
    // ms.
    _drawing = Tween::To([this] { return _length; }, [this](float length) { ShowLength(length); }, end,
                         drawTimePerCell * (_length - end));
    Transform& machine = _skeleton.transform();
    // Finishes an earlier shake first, so that the new one doesn't start from a shifted position.
    Tween::Complete(&machine);
    machine.ShakePosition(
        {.Strength = Vec4(0.2f, 0.2f, 0, 0), .Vibrato = 45, .randomness = Tween::Randomness::Harmonic}, 0.3s);
    for (SpriteRenderer* const block : _blocks)
        block->GlowTo({.Brightness = 1.25f}, glowTime).Then(block->GlowTo({}, glowTime, Ease::InQuad));
}

Seconds Popsicle::RemainingDrawTime() const
{
    // A tween of 350 ms that is 40 % done gives 210 ms.
    return _drawing.IsPlaying() ? _drawing.Duration() * (1 - _drawing.Progress()) : Seconds(0);
}

Color Popsicle::EndColor() const
{
    constexpr unsigned blue = 0x58A8F2, green = 0x5CC96B, yellow = 0xFFCF45, pink = 0xF873B4;
    constexpr std::array<unsigned, PopsicleStick::MaxLength> lying{blue,   blue, green, green, yellow,
                                                                   yellow, pink, pink,  blue,  blue};
    constexpr std::array<unsigned, PopsicleStick::MaxLength> upright{blue,   blue,   green, green, yellow,
                                                                     yellow, yellow, pink,  pink,  pink};
    // Health 7 reads index 6, which is pink for a horizontal popsicle and yellow for a vertical
    // one. At health 0 the first colour is used.
    const auto end = static_cast<std::size_t>(std::max(CurrentHealth() - 1, 0));
    return Color::FromHex(IsHorizontal(_direction) ? lying[end] : upright[end]);
}

void Popsicle::PlayHit()
{
    visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Floor);
    // Plays on a track of its own, so the pose frozen on the way track stays. The raised layer is
    // given back when the clip is over.
    _skeleton.Play("hit", {.Track = PopsicleHitTrack}).OnComplete([this] { visualParent().ResetSorting(); });
}

void Popsicle::ResetVisuals()
{
    // Otherwise the tween would go on changing the blocks after the reset.
    _drawing.Kill();
    RectangleMultiGridItem::ResetVisuals();
}

} // namespace game
