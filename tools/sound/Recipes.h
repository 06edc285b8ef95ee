#pragma once

#include "sound/Instruments.h"

#include <functional>
#include <map>
#include <source_location>
#include <string>

namespace sound {

struct Recipe {
    // The value of the loudest sample, from 0 to 1. The whole sound is scaled to it.
    double Volume;
    std::function<Samples()> Make;
    // The file of this folder that has the recipe, filled in by AddRecipes().
    std::string Source;
};

// How each sound is made, by its name. Every file of this folder may add some:
//     [[maybe_unused]] static const bool areAdded = AddRecipes({{"sfx_honey", {0.5, [] { return ...; }}}});
using Recipes = std::map<std::string, Recipe>;
Recipes& AllRecipes();
bool AddRecipes(Recipes recipes, std::source_location source = std::source_location::current());

} // namespace sound
