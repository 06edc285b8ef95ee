#pragma once

#include "board/data/Goal.h"
#include "board/level/LevelSignals.h"
#include "engine/Task.h"
#include "engine/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

class AudioManager;

// A goal of the level: its picture and how many of it are still to come. When it is met it gets a tick.
class GoalWidget : public RectComponent {
public:
    void Show(const Goal& goal, const Sprite* icon);
    int GoalId() const { return _goalId; }

    // Something has arrived.
    void Count(GoalHit goalHit);
    // Nothing more has to come, but some of it may still be on its way.
    bool IsCompleted() const { return _isCompleted; }
    void Complete() { _isCompleted = true; }

    // The tick comes from the board, from where the last item stood.
    Task<> PlayTick(Vec2 from);
    void Disappear();
    // What the last item has struck from it still flies.
    bool IsHitPlaying() const;

private:
    void ShowRemaining();

    AudioManager& _audioManager = inject;

    Image& _icon = field("icon");
    Label& _count = field("count");
    ParticleGraphic& _hit = field("hit");
    // It lies over the rest of the screen.
    RectTransform& _tick = field("tick");

    int _goalId = -1;
    int _remaining = 0;
    bool _isCompleted = false;
};

} // namespace game
