#include "level_scene/hud/ChainPraise.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "level_scene/hud/MoneyMeter.h"
#include "level_scene/hud/PraiseText.h"
#include "specials/enhanced/EnhancedSignals.h"

#include <cmath>
#include <limits>

namespace game {

REGISTER_COMPONENT(ChainPraise);

void ChainPraise::Awake()
{
    _bus.Subscribe(this, &ChainPraise::OnEnhancedPhaseChanged);
    _bus.Subscribe(this, &ChainPraise::OnChainChanged);
}

void ChainPraise::OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    _isMeterFull = signal.Phase >= EnhancedPhase::Full;
}

void ChainPraise::OnChainChanged(const MeritocracyStateChangedSignal& signal)
{
    if (signal.Depth < _steps)
        Praise();
    _steps = signal.Depth;
}

void ChainPraise::Praise()
{
    if (!_levelStatus.CanPlay() || _shown)
        return;
    const Template* const word = ChooseWord();
    if (word == nullptr)
        return;
    auto& text = word->Make<PraiseText>(_container, &transform());
    text.transform().SetPosition(Vec3(FindQuietPlace(), 0));
    if (_isMeterFull)
        text.LeaveOutVoice();
    _shown = text.object();
}

Vec2 ChainPraise::FindQuietPlace() const
{
    const float top = _levelPlacementData.BoardTopLeft().y, bottom = _levelPlacementData.BoardBottomRight().y;
    const auto countSpecialItems = [this](int y) {
        int count = 0;
        for (int x = 0; x < _levelData.Width(); ++x)
            count += ItemId::IsSpecialItem(_levelData[GridIndex{x, y}].Id);
        return count;
    };
    Vec2 place = _levelPlacementData.BoardCenter();
    float least = std::numeric_limits<float>::max();
    for (int y = 0; y < _levelData.Height(); ++y) {
        // The word is about three cells high.
        const float height = _levelPlacementData.GetGridIndexPosition({0, y}).y;
        if (height > top - 1 || height < bottom + 1)
            continue;
        const int disturbed = countSpecialItems(y - 1) + countSpecialItems(y) + countSpecialItems(y + 1);
        const float distance = std::abs(height - _levelPlacementData.BoardCenter().y);
        if (const float cost = 100.0f * static_cast<float>(disturbed) + distance; cost < least) {
            least = cost;
            place.y = height;
        }
    }
    return place;
}

const Template* ChainPraise::ChooseWord()
{
    if (_steps >= MoneyMeter::FireStep)
        return &_longest;
    if (_steps >= MoneyMeter::PotStep)
        return &_longer;
    if (_steps <= MoneyMeter::FirstStep || _long.empty())
        return nullptr;
    // Never the same twice in a row.
    const int count = static_cast<int>(_long.size());
    _last = _last < 0 ? SideRandom::Range(0, count) : (_last + SideRandom::Range(1, count)) % count;
    return _long[static_cast<std::size_t>(_last)];
}

} // namespace game
