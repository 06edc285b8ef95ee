#pragma once

#include "board/data/LevelParseData.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

// A level as text, a letter for each cell:
//
//     #  no cell           R Y W B G  the colours         X  box
//     .  empty             h r t d    special items       U  bush, which blocks matches
//     ?  one of group1     N  gnome, which only falls     J  jam
//     -  spawn separator   I  ice box, % its other cells  M  mushroom
//     C  candy stick, which hides the board                1 2 3  biscuit with so many layers
//
// Only drawn are p, an empty cell under a candy stick, and e, one into which jam may grow.
//
// Rows above a line of = are the spawn queue. Spawners bring gnomes unless the level says otherwise, so that
// nothing matches by chance.
struct DrawnLevel {
    std::string_view Board;
    // Layers above the board, of the same size. Where nothing lies on it, the cell is empty.
    std::vector<std::string_view> Covers;
    std::vector<std::string_view> Groups{"N"};
    int Moves = 20;
    int Seed = 1;
    // As level files say it: "match_red 20, box 12". Obstacles are goals anyway.
    std::string Goals;

    // The text of the level file.
    std::string ToMap() const;
    LevelParseData Parse() const;
};

// The letter for an item.
char ToLetter(int itemId);
int FromLetter(char letter);

} // namespace game
