#pragma once

#include "economy/ChefsJourneyData.h"
#include "engine/ui/RectTransform.h"

namespace game {

class ChefsJourneyFeatureIconWidget;

// A piece of the way through the chef's journey: a rank with its hat, and what it brings beside it.
class ChefsJourneyMilestonePanel : public RectComponent {
public:
    // `done` is the player's progress, in panels from the start of the journey. A rank stands in the middle
    // of its panel.
    void UpdateMilestonePanel(const ChefsJourneyMilestoneData& milestone, int milestoneCount, float done);
    // The way beyond the last rank.
    void ShowEmpty(int index, bool isReached);

    void CheckContent(ContentCheck& check) override;

private:
    void ShowGround(int index, bool isReached, float donePart);

    struct Ground {
        Sprite* Reached = field("reached");
        Sprite* Ahead = field("ahead");
    };
    // The panels use them in turn.
    std::vector<Ground> _grounds = field("grounds");
    Image& _ground = field("ground");
    // The paved part of the road.
    Image& _road = field("road");
    Object& _milestone = field("milestone");
    Image& _station = field("station");
    Sprite& _reachedStation = field("reachedStation");
    Sprite& _stationAhead = field("stationAhead");
    Image& _hat = field("hat");
    std::vector<Sprite*> _hats = field("hats");
    Object& _tick = field("tick");
    Label& _xp = field("xp");
    // Parent of the icons.
    CanvasGroup& _contentGroup = field("contentGroup");
    std::vector<ChefsJourneyFeatureIconWidget*> _icons = field("icons");
};

} // namespace game
