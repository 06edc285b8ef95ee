/*
 * Reads the jigsaw descriptions and checks them, and checks a player's record against them. Files
 * ending in ".jigsaws.json" pass through from_json, which throws at the first puzzle or tile count
 * that breaks a rule, so the loader hands out only descriptions that passed. The FindFault
 * functions return a text instead of throwing, and an empty text means that no fault was found.
 */
#include "liveops/jigsaw/IconicTastesRecords.h"

#include "engine/assets/AssetType.h"
#include "liveops/steps/StepEventTileData.h"

#include <algorithm>
#include <fmt/format.h>
#include <set>

namespace game {

namespace {

// Limits the cells of a board as well as the pieces that one tile can bring.
constexpr int MostCells = 400;

[[maybe_unused]] const AssetType& jigsaws = AssetType::Register<IconicTastesReadonlyData>(
    {".jigsaws.json"}, [](AssetFile file, AssetSource&) -> AssetType::Asset {
        Result<IconicTastesReadonlyData> read = FromJson<IconicTastesReadonlyData>(file.Content, file.Key);
        // Turns a failed read into an exception, so no half-read asset is returned.
        if (!read)
            throw std::runtime_error(read.Error());
        return std::make_shared<IconicTastesReadonlyData>(std::move(*read));
    });

std::string FindFault(const IconicTastesPuzzleData& puzzle)
{
    // The name becomes part of a bundle's name.
    if (!IsAssetName(puzzle.Name))
        return "it needs a name of letters, digits and underscores";
    // Dividing avoids an overflow of Width * Height, and Height is known to be positive by then.
    // 20 x 20 passes; 7 x 60 fails, since 400 / 60 is 6.
    if (puzzle.Width < 1 || puzzle.Height < 1 || puzzle.Width > MostCells / puzzle.Height)
        return fmt::format("it can't have {} x {} pieces", puzzle.Width, puzzle.Height);
    if (std::string fault = FindFault(puzzle.Steps); !fault.empty())
        return fault;
    // A 4 x 5 puzzle must end with a step of 20, so that the last reward comes with the full
    // board.
    if (puzzle.Steps.back().Count != static_cast<int>(puzzle.PieceCount()))
        return fmt::format("its last step takes {} pieces, not all {}", puzzle.Steps.back().Count,
                           puzzle.PieceCount());
    return {};
}

bool AreDifferentAndWithin(const std::vector<int>& numbers, std::size_t end)
{
    // The set drops repeats, so {3, 1, 3} shrinks to two and fails. It is also sorted, so its ends
    // are the least and greatest numbers; `end` itself is already too large.
    const std::set<int> different(numbers.begin(), numbers.end());
    return different.size() == numbers.size() &&
           (different.empty() || (*different.begin() >= 0 && *different.rbegin() < static_cast<int>(end)));
}

} // namespace

std::string IconicTastesPuzzleData::BoardName() const
{
    return fmt::format("jigsaw_board_{}x{}", Width, Height);
}

const IconicTastesPuzzleData* IconicTastesReadonlyData::Find(int index) const
{
    const auto at = static_cast<std::size_t>(index);
    // With 10 puzzles, index 10, which means that all are solved, gives null.
    return index >= 0 && at < Puzzles.size() ? &Puzzles[at] : nullptr;
}

void from_json(const Json& json, IconicTastesReadonlyData& jigsaws)
{
    ColumnsFromJson(json, jigsaws);
    if (jigsaws.Puzzles.empty())
        throw JsonError("there is no puzzle");
    for (const IconicTastesPuzzleData& puzzle : jigsaws.Puzzles)
        if (const std::string fault = FindFault(puzzle); !fault.empty())
            throw JsonError(fault).Within(puzzle.Name);
    // Zero is allowed: such a tile brings nothing.
    for (const int count : jigsaws.TilePieceCounts)
        if (count < 0 || count > MostCells)
            throw JsonError(fmt::format("a tile can't bring {} pieces", count)).Within("tile_piece_counts");
}

std::string FindFault(const IconicTastesLiveopsData& data, const IconicTastesReadonlyData& jigsaws)
{
    if (data.Key != IconicTastesLiveopsData().Key)
        return "it has another key: " + data.Key;
    if (data.State != LiveopsState::Inactive && data.State != LiveopsState::Started)
        return fmt::format("there is no state {}", static_cast<int>(data.State));
    if (data.BagCount < 0 || data.BagCount > IconicTastesLiveopsData::MostPieces)
        return fmt::format("nobody can have {} pieces", data.BagCount);
    for (const int count : {data.SyncCount, data.PuzzleIndex, data.NextTilePieceCountIndex})
        if (count < 0 || count > MostRecordChanges)
            return fmt::format("{} is no count", count);
    // Must come before the lookup, because an inactive record may have an index past the last
    // puzzle.
    if (data.State == LiveopsState::Inactive)
        return {};

    const IconicTastesPuzzleData* const puzzle = jigsaws.Find(data.PuzzleIndex);
    if (puzzle == nullptr)
        return fmt::format("there is no puzzle {}", data.PuzzleIndex);
    // The popup looks up placements by piece number, so there must be one cell for each piece.
    if (data.Placements.size() != puzzle->PieceCount())
        return fmt::format("its board has {} cells, not {}", data.Placements.size(), puzzle->PieceCount());
    // Works on a copy, as empty cells would count as repeats and as below zero: {-1, 3, -1, 0} is
    // checked as {3, 0}.
    std::vector<int> placed = data.Placements;
    std::erase(placed, IconicTastesLiveopsData::NoPiece);
    if (!AreDifferentAndWithin(placed, puzzle->PieceCount()))
        return "it has pieces that don't exist, or twice the same";
    if (!AreDifferentAndWithin(data.ClaimedSteps, puzzle->Steps.size()))
        return "it has claimed steps that don't exist, or twice the same";
    return {};
}

} // namespace game
