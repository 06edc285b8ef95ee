/*
 * Builds recipes for the sounds of things that break, pop and move, and registers them before
 * main() runs. Small helpers shape noise and tones into Samples, and the recipes lay these over
 * each other with Joined(), each part with its own start and volume. Only functions are stored
 * here: the samples are calculated when a recipe's Make is called. The volumes inside a recipe
 * therefore only balance its parts, while Volume sets how loud the whole becomes.
 */
#include "sound/Recipes.h"

namespace sound {

namespace {

// A dry crack, as high as what breaks is hard.
Samples Snap(double pitch, double length = 0.09)
{
    Band band;
    return Make(length, [=](double time) mutable {
        // The band starts at 1.8 times the pitch and falls fast: a snap at 1000 begins at 1800 and
        // is near 1040 after 0.05 s.
        return Fade(time, length, 0.001, 7) *
               band.Next(Noise(), pitch * (1 + 0.8 * std::exp(-time * 60)), 1.6);
    });
}

// Something crumbles: `cracks` snaps within `length`, ever softer.
Samples Crumble(double pitch, int cracks, double length)
{
    Samples crumbs;
    for (int i = 0; i < cracks; ++i) {
        // Runs from 0 to just below 1; without the cast the division would give 0 each time. With
        // no cracks the loop doesn't run, and the result is empty.
        const double part = static_cast<double>(i) / cracks;
        // Neither evenly nor twice alike.
        const double stray = std::sin(i * 12.9898) * 0.5 + 0.5;
        // The stray lies between 0 and 1 and depends on i alone, so a crumble keeps its rhythm
        // whenever it is made. With 4 cracks in 0.12 s, the second has a stray of about 0.7: it
        // sounds at 1.19 times the pitch for 0.065 s, from 0.027 s on, at a volume of 0.825.
        Mix(crumbs, Snap(pitch * (0.7 + 0.7 * stray), 0.03 + 0.05 * stray),
            length * part * (0.7 + 0.3 * stray), 1 - 0.7 * part);
    }
    return crumbs;
}

// Shards of glass or ice that fall on each other.
Samples Shards(int lowest, int count, double length)
{
    // Out of order, so that no scale is heard. The steps repeat after eight shards, but the factor
    // beside them grows by 0.013 per shard, so the ninth lies 10.4% above the first.
    const int steps[] = {0, 7, 3, 12, 8, 17, 5, 15};
    Samples shards = Snap(5200, 0.06);
    for (int i = 0; i < count; ++i)
        Mix(shards, Bell(PitchOf(lowest + steps[i % 8]) * (1 + 0.013 * i), 0.25), length * i / count,
            0.6 / (1 + 0.25 * i));
    return shards;
}

Samples Wood(double pitch, int splinters)
{
    // More splinters don't take longer: they share the same 0.16 s and only fall more densely.
    return Joined(Joined(Knock(pitch), Marimba(pitch * 1.4, 0.18), 0, 0.5), Crumble(1700, splinters, 0.16),
                  0.01, 1.2);
}

Samples Metal(double pitch)
{
    // The overtones of a sheet don't fit together.
    return Joined(Joined(Bell(pitch, 0.3), Bell(pitch * 1.47, 0.22), 0, 0.7), Snap(3000, 0.05), 0, 0.6);
}

// The motor of the blender, which runs up.
Samples Motor(double length, double lowest, double highest)
{
    Tone tone, second;
    Band air;
    return Make(length, [=](double time) mutable {
        // Climbs for the first 70% of the time, then holds: in 1.1 s from 140 to 380, it passes
        // 260 at 0.385 s and stays at 380 from 0.77 s on.
        const double pitch = lowest + (highest - lowest) * std::min(1.0, time / (length * 0.7));
        // tanh() flattens the tops of the wave, which adds the overtones of a buzz. The second
        // tone is slightly off the octave, so that the two drift against each other.
        const double buzz = std::tanh(3 * tone.Next(pitch)) * 0.6 + 0.3 * second.Next(pitch * 2.01);
        // Fades in over 0.04 s and out over 0.06 s, so that neither end clicks. A motor shorter
        // than 0.1 s would never get to its full loudness.
        return std::min({1.0, time / 0.04, (length - time) / 0.06}) *
               (buzz * (0.8 + 0.2 * std::sin(Circle * 19 * time)) + 0.5 * air.Next(Noise(), pitch * 7, 1));
    });
}

std::string Name(const char* name, int number)
{
    return std::string("sfx_") + name + std::to_string(number);
}

Recipes ObstacleSounds()
{
    // Each name may stand here only once: a map keeps the first of two equal keys without a word,
    // and AddRecipes() notices only names that another call has added.
    Recipes sounds{
        // The lock falls; then the planks break, and at last the slats.
        {"sfx_box_layer4",             {0.5, [] { return Joined(Metal(620), Knock(230), 0.02); }}             },
        {"sfx_box_layer3",             {0.55, [] { return Wood(250, 5); }}                                    },
        {"sfx_box_layer2",             {0.55, [] { return Wood(215, 6); }}                                    },
        {"sfx_box_layer1",             {0.7, [] { return Joined(Wood(150, 12), Wood(120, 8), 0.05); }}        },

        {"sfx_donut_crack_1",          {0.55, [] { return Joined(Metal(380), Crumble(2600, 4, 0.12), 0.02); }}},
        {"sfx_donut_crack_2",          {0.6, [] { return Joined(Metal(300), Crumble(2600, 7, 0.16), 0.02); }} },
        {"sfx_donut_pop",
         {0.75,
          [] { return Joined(Joined(Metal(210), Boom(0.3), 0.02, 0.6), Crumble(2400, 14, 0.3), 0.03); }}      },

        {"sfx_icebox_opening",
         {0.45,
          [] {
              return Joined(Joined(Knock(120), Whoosh(0.25, 900, 4200), 0.02, 0.5), Shards(24, 4, 0.16),
                            0.03);
          }}                                                                                                  },
        {"sfx_icebox_pop",             {0.75, [] { return Joined(Boom(0.3), Shards(19, 10, 0.4), 0.01); }}    },

        {"sfx_jam_goal_complete",      {0.28, [] { return Whistle({12, 14, 16, 19}, 0.12); }}                 },

        {"sfx_blender_shake_long",     {0.3, [] { return Motor(1.1, 140, 380); }}                             },
        {"sfx_blender_pop",
         {0.75, [] { return Joined(Joined(Boom(0.4), Shards(17, 8, 0.3), 0.01), Bubble(190, 0.3), 0.02); }}   },
        {"sfx_blender_pop_voice_over", {0.28, [] { return Whistle({7, 12, 19}, 0.14); }}                      },

        {"sfx_mushroom_flying",
         {0.15, [] { return Joined(Whistle({12, 24}, 0.25), Whoosh(0.7, 300, 2200), 0.4); }}                  },
        {"sfx_mushroom_goal_hit",      {0.3, [] { return Melody({12, 19, 24}, 0.05, 0.5); }}                  },

        {"sfx_popsicle_pop",
         {0.75, [] { return Joined(Joined(Boom(0.3), Metal(260), 0), Crumble(3200, 12, 0.3), 0.02); }}        },
    };
    // The names count from 1, but `make` gets numbers from 0, so that the first variant has the
    // base pitch. The stored lambda copies `make` and `i`, since it is called after this function
    // has returned.
    const auto add = [&sounds](const char* name, int count, double volume, auto make) {
        for (int i = 1; i <= count; ++i)
            sounds[Name(name, i)] = {volume, [=] { return make(i - 1); }};
    };
    // The icing is thinner than what it lies on.
    add("chocolate_layer2_var", 2, 0.5, [](int i) { return Crumble(2900 + 300 * i, 4, 0.09); });
    add("chocolate_layer1_var", 2, 0.6,
        [](int i) { return Joined(Snap(900 + 120 * i, 0.12), Crumble(1500, 7, 0.16), 0.01); });

    add("biscuit_layer3_var", 3, 0.5, [](int i) { return Crumble(2300 + 200 * i, 8, 0.14); });
    add("biscuit_layer2_var", 3, 0.45,
        [](int i) { return Joined(Bubble(240 + 30 * i, 0.09), Crumble(1800, 4, 0.1), 0.01); });
    // Layer 1 breaks lower and longer than layer 3: 13 cracks from 1500 within 0.24 s, against 8
    // from 2300 within 0.14 s.
    add("biscuit_layer1_var", 3, 0.55, [](int i) { return Crumble(1500 + 140 * i, 13, 0.24); });

    add("bush_pop_var", 2, 0.5, [](int i) {
        return Joined(Whoosh(0.22, 1400 + 200 * i, 4200), Joined(Snap(1100), Knock(260), 0.03), 0.05);
    });
    add("gnome_pop_var", 2, 0.5, [](int i) {
        return Joined(Joined(Bell(PitchOf(16 + 3 * i), 0.3), Crumble(2700, 8, 0.2), 0), Knock(330), 0);
    });
    add("cookie_jar_var", 4, 0.6,
        [](int i) { return Joined(Shards(26 + i, 7, 0.24), Crumble(1700, 5, 0.2), 0.06, 0.7); });
    add("candy_stick_pop_var", 3, 0.55, [](int i) {
        return Joined(Snap(2400 + 250 * i, 0.1),
                      Joined(Bell(PitchOf(19 + 2 * i), 0.2), Crumble(4200, 5, 0.14), 0), 0.01);
    });

    // Each step sounds higher, since the jug is fuller.
    add("blender_layer_", 5, 0.5, [](int i) {
        // The first motor runs from 160 to 220 and the fifth from 272 to 364, while the bubble
        // rises from 230 to 410.
        return Joined(Motor(0.22, 160 + 28 * i, 220 + 36 * i), Bubble(230 + 45 * i, 0.16), 0.05);
    });
    add("donut_jump_var", 3, 0.5, [](int i) { return Joined(Bubble(260 + 35 * i, 0.15), Knock(300), 0); });
    add("icebox_can_var", 3, 0.5,
        [](int i) { return Joined(Metal(700 + 70 * i), Shards(31, 2, 0.08), 0.02, 0.5); });
    add("jam_spread_var", 3, 0.5,
        [](int i) { return Joined(Bubble(200 + 26 * i, 0.24), Bubble(280 + 34 * i, 0.18), 0.07, 0.7); });
    add("mushroom_collect_var", 4, 0.15, [](int i) {
        // One first note for each variant, so the count given to add() must not exceed these four.
        const int notes[] = {12, 16, 19, 24};
        return Whistle({notes[i], 19, 24}, 0.09);
    });
    add("popsicle_hit_var", 3, 0.5, [](int i) {
        return Joined(Crumble(3600 + 250 * i, 6, 0.14), Bubble(300 + 30 * i, 0.12), 0.02, 0.7);
    });
    return sounds;
}

// The default argument of AddRecipes() is evaluated at this call, so Source becomes the name of
// this file.
[[maybe_unused]] const bool areAdded = AddRecipes(ObstacleSounds());

} // namespace

} // namespace sound
