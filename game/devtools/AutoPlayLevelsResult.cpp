/*
 * Adds up plays one at a time and works out the averages and rates anew with each, so the record
 * is complete after every call. WinCount has to rise before Add, which divides by the new
 * PlayCount.
 */
#include "devtools/AutoPlayLevelsResult.h"

#include <algorithm>
#include <numeric>

namespace game {

void AutoPlayLevelsResult::AddWin(int movesLeft)
{
    ++WinCount;
    // Inserting in order keeps the list sorted, which the median relies on. For an even count it
    // is the upper middle value: 1, 3, 5, 8 give 5.
    MovesLeft.insert(std::ranges::upper_bound(MovesLeft, movesLeft), movesLeft);
    AverageMovesLeft = static_cast<float>(std::accumulate(MovesLeft.begin(), MovesLeft.end(), 0)) /
                       static_cast<float>(MovesLeft.size());
    MedianMovesLeft = MovesLeft[MovesLeft.size() / 2];
    Add();
}

void AutoPlayLevelsResult::AddStuck(int seed, std::string board)
{
    StuckPlays.push_back({.Seed = seed, .Board = std::move(board)});
    Add();
}

void AutoPlayLevelsResult::AddEffects(const std::map<std::string_view, int>& mostAtOnce)
{
    for (const auto& [name, count] : mostAtOnce) {
        if (count == 0)
            continue;
        auto effect = std::ranges::find(Effects, name, &EffectCount::Effect);
        // Inserting can move the elements, so the iterator is replaced by the returned one.
        if (effect == Effects.end())
            effect = Effects.insert(effect, {.Effect = std::string(name), .Count = 0});
        effect->Count = std::max(effect->Count, count);
    }
}

void AutoPlayLevelsResult::Add()
{
    ++PlayCount;
    WinRate = static_cast<float>(WinCount) / static_cast<float>(PlayCount);
}

} // namespace game
