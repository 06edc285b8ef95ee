/*
 * Registers the sounds of the map in three tables: tiles and cities, the bar with its rewards, and
 * the book. Most tiles come from House, which lets Building stack its floors and then plays a tune
 * on a chosen instrument. The flights share Engine, to which Landing and Liftoff add booms, bells
 * or knocks at fixed times. These times are tuned to each other, so a changed length usually means
 * moving the parts after it.
 */
#include "sound/Recipes.h"

namespace sound {

namespace {

// Sand, wood and brick: the floors of a house land on each other, each a little higher.
Samples Building(int floors, double lowest)
{
    // The whoosh is over after 0.35 s, shortly before the first floor lands at 0.4 s.
    Samples site = Whoosh(0.35, 250, 1100);
    // Each floor is a knock with a softer bubble 10 ms later, both rising by a share of `lowest`:
    // from 170, the fourth floor knocks at 170 * 1.48 = 252 Hz.
    for (int i = 0; i < floors; ++i)
        Mix(site, Joined(Knock(lowest * (1 + 0.16 * i)), Bubble(lowest * (1.3 + 0.2 * i)), 0.01, 0.5),
            0.4 + 0.11 * i, 0.9);
    return site;
}

// A house has a few notes of its own, which sound when it stands.
Recipe House(int floors, double lowest, std::vector<int> tune, Samples (*instrument)(double, double) = &Bell)
{
    // Everything is captured by value, because House has returned long before the function is
    // called. `instrument` is a plain function pointer, which knows no default arguments, so the
    // length has to be passed.
    return {0.42, [=] {
                Samples house = Building(floors, lowest);
                // The tune waits for the floors: with 2 of them they land at 0.4 and 0.51 s, and
                // the first note sounds at 0.67 s. That is 0.16 s after the last floor, whatever
                // their number, and enough for its bubble to end.
                for (std::size_t i = 0; i < tune.size(); ++i)
                    Mix(house, instrument(PitchOf(tune[i]), 0.55),
                        0.45 + 0.11 * floors + 0.1 * static_cast<double>(i), 0.8);
                return house;
            }};
}

Samples Pluck(double pitch, double length)
{
    // The octave above is softer and shorter, as on a string. The parameters must match those of
    // `instrument` in House.
    return Joined(Marimba(pitch, length), Marimba(pitch * 2, length * 0.6), 0, 0.3);
}

// The engine of the flying headquarters: noise through a band whose pitch moves from `from` to `to`.
Samples Engine(double length, double from, double to)
{
    Band roar, hiss;
    return Make(length, [=](double time) mutable {
        // Both filters get the same noise, so roar and hiss sound like one source.
        const double part = time / length, noise = Noise();
        // Strongest at about 37 % of the length, and silent at both ends.
        const double strength = std::sin(std::numbers::pi * std::pow(part, 0.7));
        // The pitch moves with the square of the time, slowly at first: from 150 to 1100 Hz it is
        // at 387.5 Hz halfway. The hiss stays at eight times `from`.
        return strength * (roar.Next(noise, from + (to - from) * part * part, 1.5) +
                           0.25 * hiss.Next(noise, 8 * from, 1));
    });
}

// The headquarters touches the ground after 1.3 s.
Samples Landing()
{
    Samples landing = Engine(1.5, 420, 130);
    // The boom falls into the last 0.2 s of the engine, which is dying away by then; the bells
    // follow at 1.65 s.
    Mix(landing, Boom(0.7), 1.3, 0.8);
    Mix(landing, Melody({12, 19, 24}, 0.1, 0.8), 1.65, 0.5);
    return landing;
}

// The headquarters fires its engine after 0.5 s, rattles, and rises after 1.3 s.
Samples Liftoff()
{
    Samples liftoff;
    // Mixing into an empty sound at 0.5 s puts half a second of silence in front, which belongs to
    // the recipe.
    Mix(liftoff, Boom(1), 0.5);
    // In the first 0.8 s the pitch gains a mere 20 Hz, so the climb is heard later. The whole
    // sound lasts 6 s.
    Mix(liftoff, Engine(5.5, 150, 1100), 0.5, 2.5);
    for (int i = 0; i < 8; ++i)
        Mix(liftoff, Knock(140 + 12 * i), 0.5 + 0.1 * i, 0.5);
    return liftoff;
}

// Wheels on a rope, and a bell when the cabins meet.
Samples Ropeway()
{
    Samples ropeway = Whoosh(1.2, 500, 1500);
    // The nine knocks end with the one at 0.96 s, just before the bells at 1 s.
    for (int i = 0; i < 9; ++i)
        Mix(ropeway, Knock(500), 0.12 * i, 0.25);
    Mix(ropeway, Melody({12, 16, 19, 24}, 0.09, 0.7), 1, 0.9);
    return ropeway;
}

// High bells, far apart. It begins as it ends, so that it can go on and on.
Samples Sparkles()
{
    // The full 3 s are set aside first, so that the silence after the last bell is part of the
    // loop.
    Samples sparkles(static_cast<std::size_t>(3 * SamplesPerSecond));
    const std::vector<int> notes{24, 31, 28, 36, 33, 28, 40, 31};
    // Eight bells 0.375 s apart fill exactly 3 s. The last runs from 2.625 to 2.975 s and does not
    // lengthen the loop. A change to the number, the spacing or the ringing has to keep this sum.
    for (std::size_t i = 0; i < notes.size(); ++i)
        Mix(sparkles, Bell(PitchOf(notes[i]), 0.35), 0.375 * static_cast<double>(i), 0.7);
    return sparkles;
}

// The bar beside an event's button.
Recipes TrackerSounds()
{
    // Sliding in passes 1500 as `lowest` and 500 as `highest`, so the band dips and comes back,
    // against the rise of sliding out. The sparkle loop is the one entry here meant to be
    // repeated.
    return {
        {"sfx_reward_tracker_progress_bar_slide_out",
         {0.22, [] { return Joined(Whoosh(0.25, 400, 1700), Knock(320), 0.16, 0.4); }}                           },
        {"sfx_reward_tracker_progress_bar_slide_in",  {0.2, [] { return Whoosh(0.22, 1500, 500); }}              },
        {"sfx_reward_tracker_progress_bar_fill",      {0.24, [] { return Melody({12, 14, 16, 19}, 0.09, 0.25); }}},
        {"sfx_reward_tracker_reward_pop",
         {0.34, [] { return Joined(Bubble(520), Melody({19, 24, 28}, 0.05, 0.5), 0.02, 0.8); }}                  },

        {"sfx_liveops_reward_title",
         {0.45, [] { return Joined(Whoosh(0.3, 300, 2400), Melody({12, 16, 19, 24, 28}, 0.05, 1), 0.12); }}      },
        {"sfx_liveops_reward_ribbon",
         {0.3, [] { return Joined(Whoosh(0.2, 900, 2600), Knock(260), 0.14, 0.6); }}                             },
        {"sfx_liveops_reward_sparkle_loop",           {0.13, &Sparkles}                                          },
    };
}

// A city gets its stamp, the next one opens, and the headquarters flies there.
Recipes BookSounds()
{
    return {
        {"sfx_book_ui_episode_complete",
         {0.45,
          [] {
              // The short whoosh dips from 900 to 400 Hz, the knock lands at 0.13 s, before the
              // whoosh is over, and the bell answers at 0.2 s.
              return Joined(Joined(Whoosh(0.15, 900, 400), Knock(120), 0.13, 1.2), Bell(PitchOf(12), 0.8),
                            0.2, 0.5);
          }}                                                                                                },
        {"sfx_book_ui_new_episode_unlock",
         {0.4,
          [] {
              // Two knocks like a latch, then the melody from 0.3 s on; its last note starts at
              // 0.62 s.
              return Joined(Joined(Knock(600), Knock(520), 0.09), Melody({7, 12, 16, 19, 24}, 0.08, 0.8),
                            0.3);
          }}                                                                                                },
        {"sfx_book_ui_hq_fly",             {0.35, [] { return Engine(2.8, 220, 520); }}                     },
        {"sfx_book_ui_hq_sit",             {0.38, [] { return Joined(Knock(180), Bubble(300), 0.03, 0.7); }}},
    };
}

Recipes MapSounds()
{
    // House returns a whole recipe, so its entries need no braces around a number and a function.
    // What tells the houses apart is the number of floors, the pitch of the lowest, the tune and
    // the instrument, which is Bell where none is named.
    return {
        {"sfx_tile_lock", {0.28, [] { return Joined(Knock(210), Bubble(380), 0.05, 0.8); }}},
        {"sfx_tile_unlock_hq", {0.5, &Landing}},
        {"cloche_popup_landed", {0.45, [] { return Joined(Knock(170), Bell(PitchOf(19), 0.8), 0.01, 0.5); }}},
        {"cloche_rewards_comeout",
         {0.4, [] { return Joined(Whoosh(0.4, 500, 2200), Melody({12, 16, 19, 24}, 0.06, 0.7), 0.1); }}},
        {"sfx_hq_liftoff", {0.55, &Liftoff}},
        {"sfx_tile_unlock_chest", House(2, 170, {7, 12, 16, 19})},

        {"sfx_tile_unlock_birthday_cake", House(3, 200, {12, 16, 12, 19, 16, 24})},
        {"sfx_tile_unlock_dice_and_cook", House(4, 230, {7, 14, 11, 19, 16}, &Marimba)},
        {"sfx_tile_unlock_iconic_tastes", House(4, 210, {12, 7, 16, 12, 19}, &Marimba)},
        {"sfx_tile_unlock_electro_chef", House(4, 170, {9, 21, 9, 28}, &Pluck)},
        {"sfx_tile_unlock_rocket_collect", House(5, 160, {7, 12, 19, 24})},
        {"sfx_tile_unlock_helibomb_collect", House(3, 180, {4, 11, 16, 23}, &Pluck)},

        {"sfx_tile_unlock_cheesecake_tower", House(4, 190, {12, 16, 19, 24, 28})},
        {"sfx_tile_unlock_pizzeria", House(4, 180, {7, 12, 16, 12}, &Pluck)},
        {"sfx_tile_unlock_rooftop_garden", House(5, 170, {9, 12, 16, 21})},
        {"sfx_tile_unlock_jazz_cafe", House(4, 160, {7, 10, 12, 15, 12}, &Pluck)},
        {"sfx_tile_unlock_diner", House(3, 180, {12, 12, 19}, &Pluck)},
        {"sfx_tile_unlock_fish_market", House(4, 150, {4, 9, 16})},
        {"sfx_tile_unlock_food_trucks", House(5, 210, {14, 16, 14, 19}, &Pluck)},
        {"sfx_tile_unlock_hot_dog_stand", House(4, 200, {7, 9, 12, 16}, &Pluck)},

        {"sfx_tile_unlock_tempura_tower", House(4, 190, {14, 16, 21, 26})},
        {"sfx_tile_unlock_dango_pagoda", House(5, 170, {9, 14, 16, 21})},
        {"sfx_tile_unlock_bento_tower", House(5, 160, {7, 9, 14, 19})},
        {"sfx_tile_unlock_ramen_bar", House(4, 180, {9, 7, 4, 9}, &Pluck)},
        {"sfx_tile_unlock_takoyaki_bar", House(4, 150, {2, 9, 14}, &Pluck)},
        {"sfx_tile_unlock_sumo_ring", House(4, 170, {4, 7, 9, 14}, &Pluck)},
        {"sfx_tile_unlock_mochi_shop", House(3, 220, {16, 21, 19})},
        {"sfx_tile_unlock_sushi_belt", House(4, 180, {14, 9, 14, 16}, &Pluck)},
        {"sfx_tile_unlock_tea_garden", House(4, 160, {16, 14, 9, 7})},
        {"sfx_tile_unlock_sushi_boat", House(3, 150, {2, 4, 9})},
        {"sfx_tile_unlock_taiyaki_stall", House(4, 200, {9, 14, 16}, &Pluck)},

        {"sfx_tile_unlock_ep03_arctic_ropeway_0", House(4, 170, {7, 12})},
        {"sfx_tile_unlock_ep03_arctic_ropeway_1", House(4, 190, {12, 16})},
        {"sfx_tile_unlock_ep03_arctic_ropeway_merge", {0.4, &Ropeway}},
        {"sfx_tile_unlock_popsicle_lighthouse", House(4, 180, {19, 24, 19, 28})},
        {"sfx_tile_unlock_waffle_cabin", House(3, 160, {7, 12, 16}, &Pluck)},
        {"sfx_tile_unlock_cocoa_house", House(3, 150, {4, 7, 12, 16})},
        {"sfx_tile_unlock_igloo_parlour", House(3, 230, {16, 19, 28})},
        {"sfx_tile_unlock_snow_globe", House(3, 210, {12, 19, 16, 24, 28})},
        {"sfx_tile_unlock_gingerbread_house", House(4, 190, {12, 14, 16, 19}, &Pluck)},
        {"sfx_tile_unlock_chestnut_sledge", House(4, 180, {19, 16, 19, 24})},
        {"sfx_tile_unlock_pancake_chalet", House(4, 170, {4, 12, 16}, &Pluck)},
        {"sfx_tile_unlock_fish_smokery", House(4, 150, {4, 9, 12}, &Pluck)},
        {"sfx_tile_unlock_berry_greenhouse", House(4, 180, {16, 21, 24})},
        {"sfx_tile_unlock_soup_sauna", House(4, 160, {7, 4, 7, 12}, &Pluck)},

        // The cook looks at the city and whistles.
        {"sfx_ep01_ny_unlock", {0.24, [] { return Whistle({7, 12, 16, 14, 12}, 0.14); }}},
        {"sfx_ep02_tokyo_unlock", {0.24, [] { return Whistle({9, 14, 16, 21}, 0.14); }}},
        {"sfx_ep03_arctic_unlock", {0.24, [] { return Whistle({12, 19, 16, 12, 7}, 0.14); }}},
    };
}

// The tables are added from left to right, and `&&` stops at the first AddRecipes that yields
// false: the tables after it would then not be added.
[[maybe_unused]] const bool areAdded =
    AddRecipes(MapSounds()) && AddRecipes(TrackerSounds()) && AddRecipes(BookSounds());

} // namespace

} // namespace sound
