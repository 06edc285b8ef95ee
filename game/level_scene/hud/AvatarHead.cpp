/*
 * Plays requested clips on the skeleton and fills the time between them with random pastimes. Each
 * signal starts a new Act() with a higher number, and an older Act() ends when it next checks that
 * number. Act() is a loop: a clip leads to idling and idling to a pastime, while a won or lost
 * level ends in a lasting pose.
 */
#include "level_scene/hud/AvatarHead.h"

#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/animation/Skeleton.h"
#include "engine/container/SignalBus.h"

#include <array>

namespace game {

REGISTER_COMPONENT(AvatarHead);

namespace {

// Clips in the order of AvatarAnimation. Idle has none: she only breathes.
constexpr std::array<std::string_view, 8> clips{"",        "blink",     "tilt_head",      "look_down",
                                                "look_up", "level_won", "level_won_loop", "level_lost"};

AvatarAnimation ChoosePastime()
{
    // Of an even draw from 0 to 1, blinking gets 35%, tilting 25%, looking down 30% and looking up
    // 10%.
    const float chance = SideRandom::Value();
    return chance > 0.65f  ? AvatarAnimation::IdleBlink
           : chance > 0.4f ? AvatarAnimation::IdleHeadTilt
           : chance > 0.1f ? AvatarAnimation::LookDown
                           : AvatarAnimation::LookUp;
}

} // namespace

void AvatarHead::Awake()
{
    _bus.Subscribe(this, &AvatarHead::OnPlay);
}

void AvatarHead::OnPlay(const PlayAvatarAnimationSignal& signal)
{
    Launch(Act(signal.Animation, ++_request));
}

Task<> AvatarHead::Act(AvatarAnimation animation, int request)
{
    // Track 0 has her breathing, the skeleton's idle clip.
    constexpr int track = 1;
    while (request == _request) {
        if (animation == AvatarAnimation::Idle) {
            _skeleton.PlayEmpty(200ms, track);
            co_await Delay(Seconds(static_cast<float>(SideRandom::Range(0, 2))));
            // The animation is Idle on entry, so at least one draw is made; it is repeated while
            // it gives the last pastime again.
            while (animation == AvatarAnimation::Idle || animation == _lastPastime)
                animation = ChoosePastime();
            _lastPastime = animation;
            continue;
        }
        co_await _skeleton.Play(clips.at(static_cast<std::size_t>(animation)), {.Track = track});
        // She stays like that.
        if (animation == AvatarAnimation::LevelWonIdle || animation == AvatarAnimation::LevelLost)
            co_return;
        animation =
            animation == AvatarAnimation::LevelWon ? AvatarAnimation::LevelWonIdle : AvatarAnimation::Idle;
    }
}

} // namespace game
