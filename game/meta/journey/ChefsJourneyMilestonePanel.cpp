/*
 * Draws one panel of the journey's road, either with a rank or as bare road beyond the last one.
 * UpdateMilestonePanel compares the player's progress with the panel's index and from that picks
 * the look of ground, station, hat, tick and icons; ShowEmpty hides all that belongs to a rank.
 * Both go through ShowGround and can be called again on the same panel with another index.
 * CheckContent refuses content that the drawing code couldn't index.
 */
#include "meta/journey/ChefsJourneyMilestonePanel.h"

#include "engine/assets/ContentCheck.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "meta/journey/ChefsJourneyChefHatWidget.h"
#include "meta/journey/ChefsJourneyFeatureIconWidget.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(ChefsJourneyMilestonePanel);

namespace {

constexpr Color AheadTint(0.62f, 0.55f, 0.92f);

} // namespace

void ChefsJourneyMilestonePanel::CheckContent(ContentCheck& check)
{
    // ShowGround takes the index modulo the number of grounds, so an empty list would divide by
    // zero. The hats are looked up by number, one for each.
    if (_grounds.empty() || _hats.size() != ChefsJourneyChefHatWidget::Count)
        check.Refuse("it needs a ground and {} hats", ChefsJourneyChefHatWidget::Count);
    if (const auto* const journey = check.Find<ChefsJourneyData>("chefs_journey"))
        for (const ChefsJourneyMilestoneData& milestone : journey->Milestones())
            if (milestone.FeatureUnlocks.size() + milestone.Rewards.size() > _icons.size())
                check.Refuse("the rank at {} XP brings more than the {} icons can show", milestone.XP,
                             _icons.size());
}

void ChefsJourneyMilestonePanel::UpdateMilestonePanel(const ChefsJourneyMilestoneData& milestone,
                                                      int milestoneCount, float done)
{
    // Runs from 0 at the panel's lower end to 1 at its upper end, and the rank stands at 0.5. With
    // `done` 3.2, panel 2 gets 1.2 (reached, road full) and panel 3 gets 0.2 (ahead, a fifth
    // paved).
    const float donePart = done - static_cast<float>(milestone.Index);
    const bool isReached = donePart >= 0.5f;
    ShowGround(milestone.Index, isReached, donePart);
    _milestone.SetActive(true);
    _station.SetSprite(isReached ? &_reachedStation : &_stationAhead);
    const int hat = ChefsJourneyChefHatWidget::NumberFor(milestone.Index, milestoneCount);
    // Hat numbers start at 1, the list at 0.
    _hat.SetSprite(_hats.at(static_cast<std::size_t>(hat - 1)));
    _hat.SetGlow({.Saturation = isReached ? 1.0f : 0.1f});
    _hat.SetTint(isReached ? White : AheadTint);
    _tick.SetActive(isReached);
    _xp.SetText(fmt::format("<sprite=0>{}", milestone.XP));
    _contentGroup.SetAlpha(isReached ? 1 : 0.5f);

    // Features come first, then rewards, in one running count. `at` throws if there are more than
    // the icons, which CheckContent rules out for the journey's data.
    std::size_t count = 0;
    for (const std::string& feature : milestone.FeatureUnlocks)
        _icons.at(count++)->Initialize(feature, isReached);
    for (const Reward& reward : milestone.Rewards)
        _icons.at(count++)->Initialize(reward, isReached);
    // The panel may have shown a rank with more icons before, so the rest must be hidden.
    for (; count < _icons.size(); ++count)
        _icons[count]->object().SetActive(false);
}

void ChefsJourneyMilestonePanel::ShowEmpty(int index, bool isReached)
{
    ShowGround(index, isReached, 0);
    _milestone.SetActive(false);
}

void ChefsJourneyMilestonePanel::ShowGround(int index, bool isReached, float donePart)
{
    // With two grounds, panels 0, 2 and 4 share the first one. The index must not be negative.
    const Ground& ground = _grounds[static_cast<std::size_t>(index) % _grounds.size()];
    _ground.SetSprite(isReached ? ground.Reached : ground.Ahead);
    // Panels far below the player give more than 1 and those above less than 0.
    _road.SetFillAmount(std::clamp(donePart, 0.0f, 1.0f));
}

} // namespace game
