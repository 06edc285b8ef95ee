/*
 * Shows the journey as a long scrolling road on which a few panels are used again and again.
 * OnPreShow sizes the road, makes enough panels for the screen and starts the view below the next
 * rank; OnShown then lets it glide to the player's place. Each scroll runs UpdateMilestoneDisplay,
 * which gives panels a new index only where one has come into view. Heights on the road are
 * counted in panels, and a rank stands half a panel above its panel's lower end.
 */
#include "meta/journey/ChefsJourneyPopup.h"

#include "economy/ChefsJourneyManager.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "meta/journey/ChefsJourneyMilestonePanel.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_COMPONENT(ChefsJourneyPopup, Popup);

namespace {

constexpr float MilestoneContainerHeight = 675;
// The view starts this many panels below the next rank.
constexpr int GlideLength = 3;
// How far the road to the next rank is paved at least and at most, so that neither of the two hats hides its
// end.
constexpr float LeastPaved = 0.08f, MostPaved = 0.92f;

} // namespace

Task<> ChefsJourneyPopup::OnPopulated()
{
    _cancel.Clicked.Add(this, &ChefsJourneyPopup::OnCancelClicked);
    _scrollToCurrentXp.Clicked.Add(this, &ChefsJourneyPopup::MoveScrollViewToCurrentExp);
    _scrollView.Scrolled.Add([this](Vec2) { UpdateMilestoneDisplay(); });
    // Ends the glide of MoveScrollViewToCurrentExp, which would otherwise pull against the finger.
    _scrollView.DragBegun.Add([this] { Tween::Kill(&_scrollView); });
    return {};
}

Task<> ChefsJourneyPopup::OnPreShow()
{
    // Above the last rank the way goes on, so that it doesn't lie under the title.
    const auto count = static_cast<float>(_chefsJourney.Data().Milestones().size());
    // 20 ranks make a road of 20.5 * 675 = 13837.5.
    _scrollView.Content().SetSizeDelta({0, (count + 0.5f) * MilestoneContainerHeight});
    MakePanels();
    // The player may have won XP since the last opening. UpdateMilestoneDisplay skips panels whose
    // index hasn't changed, so -1 makes it draw them all afresh.
    for (Panel& panel : _panels)
        panel.Index = -1;
    MoveCurrentXpFrame();
    // If the next rank has index 7, the view starts at 4; if it has index 2, it starts at 0.
    const int start = std::max(_chefsJourney.GetNextMilestoneData().Index - GlideLength, 0);
    _scrollView.SetNormalizedPosition({0, ScrollPositionOf(static_cast<float>(start))});
    UpdateMilestoneDisplay();
    return {};
}

void ChefsJourneyPopup::OnShown()
{
    MoveScrollViewToCurrentExp();
    if (_currentXpFrame.object().IsActive()) {
        _currentXpFrame.SetLocalScale(0);
        _currentXpFrame.ScaleTo(1, 0.35s, Ease::OutBack());
    }
}

float ChefsJourneyPopup::FindPlace() const
{
    // On the last rank current and next are the same, and the road ends there. Otherwise the share
    // of XP is squeezed between the two limits: a quarter of the way from rank 2 gives 2 + 0.08 +
    // 0.84 * 0.25 = 2.29.
    const ChefsJourneyMilestoneData& current = _chefsJourney.GetCurrentMilestoneData();
    const auto place = static_cast<float>(current.Index);
    return _chefsJourney.GetNextMilestoneData().Index == current.Index
               ? place
               : place + std::lerp(LeastPaved, MostPaved, _chefsJourney.GetXPPercentForNextMilestone());
}

// The screen may have become higher.
void ChefsJourneyPopup::MakePanels()
{
    const float height = _scrollView.Rectangle().Size().y;
    // One more than fits, as a view between two panels cuts one at each end. A view of 1920 needs
    // ceil(2.84) + 1 = 4.
    const auto needed = static_cast<std::size_t>(std::ceil(height / MilestoneContainerHeight)) + 1;
    // Panels are only ever added, so those of an earlier opening are kept.
    while (_panels.size() < needed)
        _panels.push_back({.View = &_milestonePanel.Make<ChefsJourneyMilestonePanel>(object().container(),
                                                                                     &_scrollView.Content()),
                           .Index = -1});
    // New panels join the content as its last children, so the marker is put behind them in the
    // order again.
    _currentXpFrame.SetSiblingIndex(_scrollView.Content().ChildCount());
}

void ChefsJourneyPopup::UpdateMilestoneDisplay()
{
    const std::vector<ChefsJourneyMilestoneData>& milestones = _chefsJourney.Data().Milestones();
    const auto milestoneCount = static_cast<int>(milestones.size());
    const auto panelCount = static_cast<int>(_panels.size());
    // How much of the road lies below the view's lower edge. The clamp keeps it on the road if the
    // view is pulled past an end.
    const float below = std::clamp(_scrollView.NormalizedPosition().y, 0.0f, 1.0f) *
                        (_scrollView.Content().Size().y - _scrollView.Rectangle().Size().y);
    // The lowest panel in view: 1500 / 675 gives 2. The maximum matters when the road is shorter
    // than the view and `below` turns negative.
    const int lowest = std::max(static_cast<int>(below / MilestoneContainerHeight), 0);
    const float place = FindPlace();
    for (int index = lowest; index < lowest + panelCount; ++index) {
        // The remainder gives each index a fixed panel. With four panels, indices 2 to 5 use slots
        // 2, 3, 0 and 1; when the view moves up by one, index 6 takes over slot 2 from index 2 and
        // the others stay untouched.
        Panel& panel = _panels[static_cast<std::size_t>(index % panelCount)];
        if (panel.Index == index)
            continue;
        panel.Index = index;
        panel.View->Rectangle().SetAnchoredPosition(
            {0, static_cast<float>(index) * MilestoneContainerHeight});
        // The half added to `place` turns a distance between ranks into one from the start of the
        // road, as the first rank stands half a panel up.
        if (index < milestoneCount)
            panel.View->UpdateMilestonePanel(milestones[static_cast<std::size_t>(index)], milestoneCount,
                                             place + 0.5f);
        else
            panel.View->ShowEmpty(index, milestones.back().IsReached(_chefsJourney.CurrentXp()));
    }
}

void ChefsJourneyPopup::MoveCurrentXpFrame()
{
    // On a station the frame would cover the hat.
    _currentXpFrame.object().SetActive(_chefsJourney.GetXPPercentForNextMilestone() > 0);
    _currentXpFrame.SetAnchoredPosition(
        {_currentXpFrame.AnchoredPosition().x, (FindPlace() + 0.5f) * MilestoneContainerHeight});
    _currentXpFrameText.SetText(std::to_string(_chefsJourney.CurrentXp()));
}

float ChefsJourneyPopup::ScrollPositionOf(float place) const
{
    const float view = _scrollView.Rectangle().Size().y;
    const float range = _scrollView.Content().Size().y - view;
    // Puts the rank in the middle of the view. Place 3 in a view of 1350 needs 3.5 * 675 - 675 =
    // 1687.5 below; on a road of 13837.5 that is 1687.5 / 12487.5, about 0.135.
    const float below = (place + 0.5f) * MilestoneContainerHeight - view / 2;
    // A road that fits into the view can't scroll, and dividing by its range would make no sense.
    return range > 0 ? std::clamp(below / range, 0.0f, 1.0f) : 0;
}

void ChefsJourneyPopup::MoveScrollViewToCurrentExp()
{
    // Both the view's own movement and an earlier glide must end first, or they would work against
    // the new one.
    _scrollView.StopMoving();
    Tween::Kill(&_scrollView);
    // The plain share of XP, without the limits that FindPlace sets for the paving.
    const float place = static_cast<float>(_chefsJourney.GetCurrentMilestoneData().Index) +
                        _chefsJourney.GetXPPercentForNextMilestone();
    Tween::To([this] { return _scrollView.NormalizedPosition().y; },
              [this](float y) { _scrollView.SetNormalizedPosition({0, y}); }, ScrollPositionOf(place), 2s,
              Ease::OutExpo)
        .SetTarget(&_scrollView);
}

} // namespace game
