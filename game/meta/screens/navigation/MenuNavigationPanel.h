#pragma once

#include "meta/screens/navigation/NavigationTab.h"

namespace game {

// Tabs along the lower edge of a screen, and a card that slides to the selected one. Each tab stands for a
// part of the screen, of which only the selected one is seen.
class MenuNavigationPanel : public RectComponent {
public:
    // Told from where and to where.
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

    // From the left.
    std::vector<NavigationTab*> _tabs = field("tabs");
    // What belongs to them, in the same order. Tabs without a part of the screen only tell that they were
    // chosen.
    std::vector<RectTransform*> _containers = field("containers");
    NavigationTabType _selected = field("selected", NavigationTabType::Home);

    RectTransform& _card = field("card");
    Label& _cardText = field("cardText");
    // Where the selected icon stands.
    Transform& _iconPivot = field("iconPivot");

    float _selectedX = 0;
};

} // namespace game
