#pragma once

#include "board/data/LevelParseData.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

// A level as text, a letter for each cell:
//
//     #  no cell           R Y W B G  the colours         X x  box with 1 layer and with 4
//     .  empty             h r t d    special items       K k  chocolate with 1 layer and with 2
//     ?  one of group1     N  gnome, which only falls     1 2 3  biscuit with so many layers
//     -  spawn separator   O  cookie jar                  J  jam
//     U  bush              M  mushroom                    C  candy stick, which hides the board
//     D I E  donut tray, ice box and blender on their upper left cell, % their other cells
//     S  popsicle, > v < ^ where its stick goes on
//
// An obstacle without a letter here is drawn as the first one of its name, in upper case. Where that is
// taken, DrawnLevel.cpp has to give it another.
//
// Only drawn are p, an empty cell under a candy stick, and e, one into which jam may grow.
//
// Rows above a line of = are the spawn queue. Spawners bring gnomes unless the level says otherwise, so that
// nothing matches by chance.
struct DrawnLevel {
    std::string_view Board;
    // Layers of the same size below and above it, the lowest first. Where nothing lies, the cell is empty.
    std::vector<std::string_view> Underlays;
    std::vector<std::string_view> Covers;
    std::vector<std::string_view> Groups{"N"};
    int Moves = 20;
    int Seed = 1;
    // As in level files: "match_red 20, box 12". Obstacles are goals anyway.
    std::string Goals;
    // The colours of the cans, each where it stands in its ice box.
    std::string_view Cans;

    // The text of the level file.
    std::string ToMap() const;
    LevelParseData Parse() const;
};

// The letter for an item.
char ToLetter(int itemId);
int FromLetter(char letter);

} // namespace game
