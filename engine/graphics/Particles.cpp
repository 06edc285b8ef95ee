/*
 * Emits, moves and draws particles. Play() or Emit() puts an object into the list of running ones,
 * which AdvanceAll() walks: particles grow older, the dead are removed, new ones come from
 * EmitDuring() and EmitOne(), and an object with nothing left to do leaves the list. A particle
 * keeps its start values and its age, and Place() computes its position from these anew at each
 * drawing. The running list and the last seed are shared by all objects without a lock.
 */
#include "engine/graphics/Particles.h"

#include "engine/Time.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

namespace engine {

namespace {

// Lower bound for Duration. With a looping effect of duration 0, Advance() would take steps of 0
// and never end.
constexpr float ShortestDuration = 0.01f;

std::uint32_t lastSeed = 0;

// Never destroyed: static containers may end their components after it would.
List<Particles, ParticlesLink>& Running()
{
    static auto& running = *new List<Particles, ParticlesLink>;
    return running;
}

// Each step can be undone, since the factors are odd, so different values stay different. Products
// wrap around at 32 bits.
std::uint32_t Mix(std::uint32_t value)
{
    value = (value ^ value >> 16) * 0x7FEB352Du;
    value = (value ^ value >> 15) * 0x846CA68Bu;
    return value ^ value >> 16;
}

Vec2 Direction(float degrees)
{
    const float angle = glm::radians(degrees);
    return {std::cos(angle), std::sin(angle)};
}

// The start position of a particle with this direction.
Vec2 Begin(const ParticleEffect& effect, Vec2 direction, const Vec3& chances)
{
    switch (effect.Shape) {
    case ParticleShape::Point:
        break;
    case ParticleShape::Circle:
        // The root spreads particles evenly over the area: a quarter of them, with chances below
        // 0.25, lies within half the radius, which holds a quarter of the area.
        return direction * (effect.Radius * std::sqrt(chances.y));
    case ParticleShape::Ring:
        return direction * effect.Radius;
    case ParticleShape::Box:
        return effect.BoxSize * (Vec2(chances.y, chances.z) - 0.5f);
    case ParticleShape::Cone:
        // The direction comes from the same number, so that 0 is the right end and also the
        // rightmost direction.
        return {effect.Radius * (1 - 2 * chances.x), 0};
    }
    return {0, 0};
}

template <class T> T Pick(const std::vector<T>& list, float chance, const T& otherwise)
{
    const auto place = static_cast<std::size_t>(chance * static_cast<float>(list.size()));
    return list.empty() ? otherwise : list[std::min(place, list.size() - 1)];
}

} // namespace

Particles::Particles(Component& owner, std::shared_ptr<const ParticleEffect> effect)
    : _owner(owner), _effect(std::move(effect)), _seed(++lastSeed)
{
}

ParticleEffect& Particles::ChangeEffect()
{
    if (_effect.use_count() > 1)
        _effect = std::make_shared<ParticleEffect>(*_effect);
    return const_cast<ParticleEffect&>(*_effect);
}

void Particles::SetSeed(std::uint32_t seed)
{
    _seed = seed;
    _hasSeed = true;
}

void Particles::Play()
{
    if (_isEmitting)
        return;
    if (!_hasSeed)
        _seed = ++lastSeed;
    _born = 0;
    // Has to come before Choose(), which draws from it.
    _random = Mix(_seed);
    _isEmitting = true;
    // A delay of 0.5 begins at -0.5, and emission waits until the time passes 0.
    _elapsed = -Choose(_effect->Delay);
    _begun = 0;
    Join();
}

void Particles::Stop()
{
    _isEmitting = false;
}

void Particles::Clear()
{
    _living.clear();
}

void Particles::Emit(int count)
{
    Join();
    for (int i = 0; i < count; ++i)
        EmitOne(0);
}

void Particles::Join()
{
    if (!ParticlesLink::IsAlone())
        return;
    Running().Add(*this);
    _lastPosition = Vec2(_owner.transform().Position());
    _lastStep = 0;
}

void Particles::AdvanceAll()
{
    const float time = Time::Delta().count();
    Running().ForEach([&](Particles& particles) {
        if (!particles._owner.IsEnabledInTree()) {
            particles.Stop();
            particles.Clear();
        }
        particles.Advance(time);
        if (!particles.IsPlaying())
            particles.ParticlesLink::Leave();
    });
}

void Particles::Advance(float time)
{
    // Comes before the emission, because new particles already get the age they have at the end of
    // the frame.
    for (Particle& particle : _living)
        particle.Age += time;
    std::erase_if(_living, [](const Particle& particle) { return particle.Age >= particle.Life; });

    _lastStep = time;
    const float duration = std::max(_effect->Duration, ShortestDuration);
    // The frame is cut where the duration ends. With duration 1, _elapsed 0.9 and 0.3 seconds to
    // go, the first 0.1 is emitted with age 0.2. A looping effect then goes on from 0 with the
    // other 0.2, without a new delay.
    for (float left = time; _isEmitting && left > 0;) {
        const float step = std::min(left, duration - _elapsed);
        left -= step;
        EmitDuring(_elapsed, _elapsed + step, left);
        _elapsed += step;
        if (_elapsed >= duration) {
            _elapsed = 0;
            _isEmitting = _effect->IsLooping;
        }
    }
    // Only now, as LeaveInWorld() needs the old position during the emission.
    _lastPosition = Vec2(_owner.transform().Position());
}

// Emits the particles that are due between the times `from` and `to` of the duration. `age` is the time that
// has passed since `to`.
void Particles::EmitDuring(float from, float to, float age)
{
    if (to <= 0)
        return;
    for (const ParticleBurst& burst : _effect->Bursts)
        for (int i = 0; i < burst.Repetitions; ++i) {
            const float at = burst.At + static_cast<float>(i) * burst.Interval;
            // A burst on the border of two steps belongs to the later one and so comes once.
            if (at < from || at >= to)
                continue;
            const float count = std::round(Choose(burst.Count));
            for (float born = 0; born < count; ++born)
                EmitOne(age + to - at);
        }

    const float first = std::max(from, 0.0f);
    // At rate 5 and 0.1 seconds this adds 0.5, so every second frame emits one particle. At rate 0
    // the loop isn't entered and nothing is divided by 0.
    _begun += (to - first) * _effect->Rate;
    for (; _begun >= 1; --_begun)
        EmitOne(age + (_begun - 1) / _effect->Rate);
}

void Particles::EmitOne(float age)
{
    // The random numbers of a particle depend only on the seed and on its number, so that the particles of
    // effects with the same seed move alike.
    _random = Mix(_seed + ++_born * 0x9E3779B9u);
    const ParticleEffect& effect = *_effect;
    // Braces evaluate from left to right, here and below, so each setting gets the same place in
    // the sequence. Choose() draws a number even if both ends of its range are equal.
    const Vec3 chances{Chance(), Chance(), Chance()};
    const Vec2 direction = Direction(90 + effect.Arc * (chances.x - 0.5f));
    Particle particle{
        .Age = age,
        .Life = Choose(effect.Life),
        .Position = Begin(effect, direction, chances),
        .Velocity = direction * Choose(effect.Speed),
        .Drift = {Choose(effect.DriftX), Choose(effect.DriftY)},
        .Size = Choose(effect.Size),
        .Angle = Choose(effect.Angle),
        .Spin = Choose(effect.Spin),
        .Tumble = Choose(effect.Tumble),
        .Scale = 1,
        .Tint = Pick(effect.Tints, Chance(), White),
        .Picture = Chance(),
    };
    if (age >= particle.Life || Count() >= effect.Limit)
        return;
    if (effect.Space == ParticleSpace::World)
        LeaveInWorld(particle);
    _living.push_back(particle);
}

void Particles::LeaveInWorld(Particle& particle) const
{
    const glm::mat4& toWorld = _owner.transform().ToWorld();
    const glm::mat2 turn(toWorld);
    // Particles of this frame start along the object's path.
    const float way = _lastStep > 0 ? std::min(particle.Age / _lastStep, 1.0f) : 0;
    particle.Position = glm::mix(Vec2(toWorld[3]), _lastPosition, way) + turn * particle.Position;
    particle.Velocity = turn * particle.Velocity;
    particle.Drift = turn * particle.Drift;
    particle.Scale = glm::length(turn[0]);
    particle.Angle += glm::degrees(std::atan2(turn[0].y, turn[0].x));
}

float Particles::Chance()
{
    _random = _random * 747796405u + 2891336453u;
    // 24 bits fit a float exactly, which keeps the result below 1, while all 32 could round up to
    // it.
    return static_cast<float>(Mix(_random) >> 8) * 0x1p-24f;
}

float Particles::Choose(Vec2 range)
{
    return std::lerp(range.x, range.y, Chance());
}

Particles::Corners Particles::Place(const Particle& particle, const Sprite* picture, Vec2 gravity) const
{
    const ParticleEffect& effect = *_effect;
    const float age = particle.Age, life = particle.Life, part = age / life;
    const Vec2 force = gravity * particle.Scale;
    // Sum() runs over the part of the life, from 0 to 1, so it is multiplied with the life to give
    // seconds.
    const Vec2 center = particle.Position + particle.Velocity * (life * effect.SpeedOverLife.Sum(part)) +
                        particle.Drift * age + force * (age * age / 2);

    const float size = particle.Size * particle.Scale * effect.SizeOverLife(part) / 2;
    Vec2 half(size);
    if (picture != nullptr)
        half *= picture->Size / std::max(picture->Size.x, picture->Size.y);

    Vec2 right{1, 0};
    if (effect.Stretch > 0) {
        const Vec2 flight = particle.Velocity * effect.SpeedOverLife(part) + particle.Drift + force * age;
        const float speed = glm::length(flight);
        // Makes `up` point along the flight: for a flight of (0, 1), `right` is (1, 0).
        if (speed > 0)
            right = Vec2(flight.y, -flight.x) / speed;
        half.y += speed * effect.Stretch / 2;
    } else if (const float angle = particle.Angle + particle.Spin * age; angle != 0) {
        right = Direction(angle);
    }
    const Vec2 up(-right.y, right.x);
    // A particle seen edge-on would break up into dots.
    if (particle.Tumble != 0) {
        const float turned = std::cos(glm::radians(particle.Tumble * age));
        half.x *= std::copysign(std::max(std::abs(turned), 0.15f), turned);
    }
    return {center, right * half.x, up * half.y};
}

void Particles::DrawParticles(DrawList& list, const Look& look) const
{
    const ParticleEffect& effect = *_effect;
    const bool isInWorld = effect.Space == ParticleSpace::World;
    const glm::mat4& toWorld = _owner.transform().ToWorld();
    const glm::mat2 turn = isInWorld ? glm::mat2(1) : glm::mat2(toWorld);
    // An object scaled to nothing has no inverse for the gravity below.
    if (_living.empty() || glm::determinant(turn) == 0)
        return;
    const Vec2 origin = isInWorld ? Vec2(0) : Vec2(toWorld[3]);
    Vec2 gravity{0, -effect.Gravity};
    // Brings the world's downwards into the object's space. At scale 2 the inverse halves it and
    // the length doubles it again, so that `turn` later gives twice the gravity, as Place() does
    // with Scale in the world.
    if (!isInWorld && effect.Gravity != 0)
        gravity = glm::inverse(turn) * gravity * glm::length(turn[0]);

    const std::array<std::uint16_t, 4> effects = Vertex::Pack(Glow{}, look.Mask);
    for (const Particle& particle : _living) {
        const float part = particle.Age / particle.Life;
        const Sprite* picture = Pick<const Sprite*>(effect.Sprites, particle.Picture, nullptr);
        const auto [center, right, up] = Place(particle, picture, gravity);
        const Vec2 middle = origin + turn * center, x = turn * right, y = turn * up;
        const auto tint =
            Vertex::Pack(particle.Tint * effect.ColorOverLife(part) * look.Tint, effect.IsAdditive);
        const Rect uv = picture != nullptr ? picture->Uv : Rect{};

        const std::span<Vertex> quad =
            list.AddQuads({.texture = picture != nullptr ? picture->texture : nullptr,
                           .Order = look.Order,
                           .Clip = look.Clip},
                          1);
        // Corners go from the bottom left by way of the top to the bottom right. Uv.Min.y is at
        // the top.
        quad[0] = {
            middle - x - y, {uv.Min.x, uv.Max.y},
                 tint, effects
        };
        quad[1] = {
            middle - x + y, {uv.Min.x, uv.Min.y},
                 tint, effects
        };
        quad[2] = {
            middle + x + y, {uv.Max.x, uv.Min.y},
                 tint, effects
        };
        quad[3] = {
            middle + x - y, {uv.Max.x, uv.Max.y},
                 tint, effects
        };
    }
}

} // namespace engine
