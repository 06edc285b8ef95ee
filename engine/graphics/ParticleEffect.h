#pragma once

#include "engine/graphics/Curve.h"
#include "engine/scene/Field.h"

namespace engine {

class Sprite;

// Where particles begin. Point: at one place. Circle: anywhere within the radius. Ring: at the radius. Box:
// anywhere within the size. Cone: on a line as wide as the radius on both sides. Particles fly upwards,
// spread over the arc; from a circle or ring they fly away from its centre, from a cone's ends outwards.
enum class ParticleShape { Point, Circle, Ring, Box, Cone };

// Whether particles follow the object when it moves.
enum class ParticleSpace { Object, World };

struct ParticleBurst {
    // Seconds from the start, and from one of its repetitions to the next.
    float At = field("at", 0.0f);
    float Interval = field("interval", 0.1f);
    int Repetitions = field("repetitions", 1);
    Vec2 Count = field("count", Vec2(1));
};

// The settings of a particle system in its template. Pairs of numbers are minimum and maximum; each particle
// has its own value in between. Curves and colours go over a particle's life and are multiplied with its
// initial values. Angles are in degrees, all else is in the object's units and seconds.
struct ParticleEffect {
    // Begins by itself when its object is enabled.
    bool IsAutomatic = field("automatic", false);
    bool IsLooping = field("loop", false);
    float Duration = field("duration", 1.0f);
    Vec2 Delay = field("delay", Vec2(0));

    // Particles per second.
    float Rate = field("rate", 0.0f);
    std::vector<ParticleBurst> Bursts = field("bursts");
    int Limit = field("limit", 500);

    ParticleShape Shape = field("shape", ParticleShape::Point);
    float Radius = field("radius", 0.5f);
    Vec2 BoxSize = field("box", Vec2(1));
    float Arc = field("arc", 360.0f);
    ParticleSpace Space = field("space", ParticleSpace::Object);

    std::vector<const Sprite*> Sprites = field("sprites");
    bool IsAdditive = field("additive", false);

    Vec2 Life = field("life", Vec2(1));
    Vec2 Speed = field("speed", Vec2(1));
    // The length of the picture's longer side.
    Vec2 Size = field("size", Vec2(0.3f));
    Vec2 Angle = field("angle", Vec2(0));
    // Each particle gets one of these colours.
    std::vector<Color> Tints = field("tints");

    Curve SpeedOverLife = Curve::Field("speedOverLife");
    Curve SizeOverLife = Curve::Field("sizeOverLife");
    Gradient ColorOverLife{.Colors = field("colorsOverLife"), .Alpha = Curve::Field("alphaOverLife")};

    // A steady speed on top of Speed, which SpeedOverLife doesn't change.
    Vec2 DriftX = field("driftX", Vec2(0));
    Vec2 DriftY = field("driftY", Vec2(0));
    // Always downwards, however the object is turned.
    float Gravity = field("gravity", 0.0f);

    // Degrees a second: in the picture's plane, and over like a thrown card.
    Vec2 Spin = field("spin", Vec2(0));
    Vec2 Tumble = field("tumble", Vec2(0));
    // Above 0, particles point in the direction of their flight and are longer by the distance that they fly
    // in this many seconds.
    float Stretch = field("stretch", 0.0f);
};

} // namespace engine
