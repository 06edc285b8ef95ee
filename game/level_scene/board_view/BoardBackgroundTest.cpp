/*
 * Checks the rim by turning what BoardBackground draws into text. The fake assets give each rim
 * sprite its own texture coordinate, and DrawRim() reads these back from the vertices and prints
 * one line character per corner. So a test can compare a whole outline with a small picture.
 */
#include "level_scene/board_view/BoardBackground.h"

#include "board/data/LevelPlacementData.h"
#include "board/level/Level.h"
#include "engine/scene/Template.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

// Sprites that can be told apart by where they lie in their texture.
struct Tiles : AssetSource {
    Sprite Cell;
    std::vector<Sprite> Ground{16}, Rim{16};
    SpriteSheet GroundSheet, RimSheet;

    Tiles()
    {
        for (std::size_t i = 0; i < 16; ++i) {
            // Rim sprites 0 to 15 get 1 to 16, which leaves 0 for the ones that DrawRim() has to
            // skip.
            Rim[i].Uv.Min.x = static_cast<float>(1 + i);
            GroundSheet.Sprites.push_back(&Ground[i]);
            RimSheet.Sprites.push_back(&Rim[i]);
        }
    }
    void* FindAsset(TypeTag, std::string_view key) override
    {
        return key == "cell" ? static_cast<void*>(&Cell) : key == "ground" ? &GroundSheet : &RimSheet;
    }
};

struct Background {
    explicit Background(TestBoard& testBoard) : board(testBoard) {}

    // The order matters: the template uses the tiles and the background is made from the template,
    // and members are initialised from top to bottom.
    TestBoard& board;
    Tiles tiles;
    const Template made{"board", nlohmann::ordered_json::parse(R"({
        "BoardBackground": {"cell": "cell", "ground": "ground", "rim": "rim"}
    })"),
                        tiles};
    BoardBackground& background = made.Make<BoardBackground>(board.Get<Container>());

    std::string DrawRim();
};

// The rim as lines between the cells.
std::string Background::DrawRim()
{
    DrawList list;
    background.Draw(list, 0);

    // Indexed by the sum that LayTiles() builds: 8, only the lower right cell, is ┌, while 6 and
    // 9, two cells that only touch, are ┼.
    const char* const lines[] = {" ", "┘", "└", "─", "┐", "│", "┼", "┌",
                                 "┌", "┼", "│", "┐", "─", "└", "┘", " "};
    std::vector<std::vector<std::string>> drawing(
        static_cast<std::size_t>(board.Data().Height) + 1,
        std::vector<std::string>(static_cast<std::size_t>(board.Data().Width) + 1, " "));
    const Vec2 origin = board.Get<LevelPlacementData>().GetGridIndexPosition({0, 0}) + Vec2(-0.5f, 0.5f);
    for (std::size_t i = 0; i < list.Vertices().size(); i += 4)
        if (const auto tile = static_cast<std::size_t>(list.Vertices()[i].Uv.x); tile > 0) {
            // Goes from the tile's lower left vertex to its centre, counted from the board's first
            // corner. Rows go down while y goes up, so (2, -1) is row 1, column 2.
            const Vec2 corner = list.Vertices()[i].Position + Vec2(0.5f) - origin;
            drawing.at(static_cast<std::size_t>(-corner.y)).at(static_cast<std::size_t>(corner.x)) =
                lines[tile - 1];
        }
    std::string text;
    for (const auto& row : drawing) {
        for (const std::string& corner : row)
            text += corner;
        text += '\n';
    }
    return text;
}

TEST(BoardBackground, HasARimAroundAnyShape)
{
    TestBoard board({.Board = "RYRYR\n"
                              "Y###Y\n"
                              "RY#YR\n"
                              "YR#R#\n"
                              "####Y\n"});
    // At the ┼ in the fifth row, the R to its upper left adds 1 and the Y to its lower right adds
    // 8, which makes 9.
    EXPECT_EQ(Background(board).DrawRim(), "┌────┐\n"
                                           "│┌──┐│\n"
                                           "│└┐┌┘│\n"
                                           "│ ││┌┘\n"
                                           "└─┘└┼┐\n"
                                           "    └┘\n");
}

TEST(BoardBackground, GrowsWhenWhatHidTheBoardIsGone)
{
    TestBoard board({.Board = "RYR\n"
                              "YRY\n",
                     .Covers = {"..C\n"
                                "..C\n"}});
    Background background(board);
    EXPECT_EQ(background.DrawRim(), "┌─┐ \n"
                                    "│ │ \n"
                                    "└─┘ \n");
    // Only the cover beside (1, 0) goes; the cell below it stays hidden, hence the notch. Drawing
    // the same background again shows that it has laid its tiles anew.
    board.Get<Level>().PopNearbyHiddenGrids({1, 0}, board.Cause(), [](const ItemData&) { return true; });
    EXPECT_EQ(background.DrawRim(), "┌──┐\n"
                                    "│ ┌┘\n"
                                    "└─┘ \n");
}

} // namespace
} // namespace game
