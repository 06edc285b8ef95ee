/*
 * Turns a selection into movement: Select() stores the new tab, lays out the bar, shows the
 * matching container, sends the card on its way and tells the listeners last. ArrangeTabs() leaves
 * the card's goal in _selectedX, so it has to run before SlideCard().
 */
#include "meta/screens/navigation/MenuNavigationPanel.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace game {

REGISTER_COMPONENT(MenuNavigationPanel);

namespace {

std::string_view TermOf(NavigationTabType type)
{
    // In the order of NavigationTabType, whose value is the index. A type without a term makes
    // at() throw.
    static constexpr std::array<std::string_view, 5> Terms{"nav_tab_shop", "nav_tab_tovrins", "nav_tab_home",
                                                           "nav_tab_team", "nav_tab_settings"};
    return Terms.at(static_cast<std::size_t>(type));
}

// `distance` is counted in tabs.
Seconds SlideTime(int distance)
{
    switch (distance) {
    case 2:
    case 4:
        return 0.35s;
    case 3:
        return 0.45s;
    // Neighbouring tabs, and the distance of 0 that Start() passes.
    default:
        return 0.2s;
    }
}

} // namespace

void MenuNavigationPanel::Start()
{
    for (NavigationTab* const tab : _tabs)
        tab->Clicked.Add(this, &MenuNavigationPanel::OnTabClicked);
    ShowSelected();
    SlideCard(0);
}

void MenuNavigationPanel::Select(NavigationTabType type)
{
    // A tap on the selected tab neither restarts the animations nor tells the listeners.
    if (type == _selected)
        return;
    const NavigationTabType from = std::exchange(_selected, type);
    ShowSelected();
    SlideCard(std::abs(static_cast<int>(type) - static_cast<int>(from)));
    Changed.Tell(from, type);
}

void MenuNavigationPanel::ShowSelected()
{
    ArrangeTabs();
    for (std::size_t i = 0; i < _tabs.size(); ++i) {
        const bool isSelected = _tabs[i]->Type() == _selected;
        if (isSelected)
            _tabs[i]->Select(_iconPivot);
        else
            _tabs[i]->Deselect();
        if (i < _containers.size())
            _containers[i]->object().SetActive(isSelected);
    }
}

// The selected tab is as wide as the card. The others share what is left.
void MenuNavigationPanel::ArrangeTabs()
{
    // Places are counted from the middle of the bar. With a room of 1000, a card of 280 and five
    // tabs, the others get 180 each. If the third is selected, its left edge is at -500 + 360 =
    // -140 and its middle at 0.
    const float room = Rectangle().Size().x, wide = _card.Size().x;
    const float narrow = (room - wide) / static_cast<float>(_tabs.size() - 1);
    float left = -room / 2;
    for (NavigationTab* const tab : _tabs) {
        const bool isSelected = tab->Type() == _selected;
        const float width = isSelected ? wide : narrow;
        tab->MoveTo(left + width / 2, width);
        // The tab itself is still on its way there, so its present position would be the wrong
        // goal for the card.
        if (isSelected)
            _selectedX = left + width / 2;
        left += width;
    }
}

void MenuNavigationPanel::SlideCard(int distance)
{
    _cardText.SetText(_localization.Find(TermOf(_selected)));
    Tween::Kill(&_card);
    _card.LocalMoveXTo(_selectedX, SlideTime(distance), Ease::OutBack(distance == 1 ? 1.25f : 0.9f));
}

} // namespace game
