#pragma once

#include "meta/screens/navigation/NavigationTab.h"

namespace game {

// Tabs along the lower edge of a screen, and a card that slides to the selected one. Each tab stands for a
// part of the screen, of which only the selected one is seen.
class MenuNavigationPanel : public RectComponent {
public:
    // Told the previous tab and the new one.
    Listeners<NavigationTabType, NavigationTabType> Changed;

    NavigationTabType Selected() const { return _selected; }
    void Select(NavigationTabType type);

private:
    void Start() override;
    void OnTabClicked(NavigationTabType type) { Select(type); }

    void ShowSelected();
    void ArrangeTabs();
    void SlideCard(int distance);

    Localization& _localization = inject;

    // Left to right.
    std::vector<NavigationTab*> _tabs = field("tabs");
    // Part of the screen for each tab, in the order of _tabs. Tabs beyond the end of this list only tell
    // Changed.
    std::vector<RectTransform*> _containers = field("containers");
    NavigationTabType _selected = field("selected", NavigationTabType::Home);

    RectTransform& _card = field("card");
    Label& _cardText = field("cardText");
    // Place of the selected icon.
    Transform& _iconPivot = field("iconPivot");

    float _selectedX = 0;
};

} // namespace game
