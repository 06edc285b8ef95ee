#pragma once

#include "board/data/Goal.h"
#include "board/level/LevelSignals.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

class AudioManager;

// A goal of the level: its picture and how many of it are still to come. When it is met it gets a tick.
class GoalWidget : public RectComponent {
public:
    void Show(const Goal& goal, const Sprite* icon);
    int GoalId() const { return _goalId; }

    // Call this when an item for the goal has arrived: counts down by one. As soon as all items are on their
    // way the number goes.
    void Count(const ItemCollectedSignal& item);
    // The tick comes from the board, from where the last item stood.
    Task<> PlayTick(Vec2 from);
    void Disappear();
    bool IsTickPlaying() const;
    bool IsHitPlaying() const;

private:
    AudioManager& _audioManager = inject;

    Image& _icon = field("icon");
    Label& _count = field("count");
    ParticleGraphic& _hit = field("hit");
    // Drawn over the rest of the screen.
    RectTransform& _tick = field("tick");

    int _goalId = -1;
    int _remaining = 0;
};

} // namespace game
