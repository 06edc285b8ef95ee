#pragma once

#include "ui/popups/Popup.h"

#include <vector>

namespace game {

class ChefsJourneyManager;
class ChefsJourneyMilestonePanel;

// All ranks of the chef's journey, from the first one below to the last one above, and how far the player has
// come. Its id is "chefs_journey".
class ChefsJourneyPopup : public Popup {
public:
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;

    // The player's position on the road, in milestones, to which the road is paved. 2.5 is half way from the
    // third to the fourth.
    float FindPlace() const;
    void MakePanels();
    // Moves panels that were scrolled out of sight to the other end.
    void UpdateMilestoneDisplay();
    void MoveCurrentXpFrame();

    void MoveScrollViewToCurrentExp();
    // 0 is the lower end, 1 the upper one.
    float ScrollPositionOf(float place) const;
    void OnCancelClicked() { Launch(Dismiss()); }

    ChefsJourneyManager& _chefsJourney = inject;

    Button& _cancel = field("cancel");
    Button& _scrollToCurrentXp = field("scrollToCurrentXp");
    ScrollView& _scrollView = field("scrollView");
    Template& _milestonePanel = field("milestonePanel");
    RectTransform& _currentXpFrame = field("currentXpFrame");
    Label& _currentXpFrameText = field("currentXpFrameText");

    // As many panels as can be seen at once. Index is that of the milestone which the panel shows.
    struct Panel {
        ChefsJourneyMilestonePanel* View;
        int Index;
    };
    std::vector<Panel> _panels;
};

} // namespace game
