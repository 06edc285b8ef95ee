#pragma once

#include "ui/popups/Popup.h"

#include <functional>

namespace game {

class AudioManager;
class GoalIcons;
class TypeWriter;

// Which obstacle is new, and whether the player meets it now or has just reached its level:
//     _popupManager.Show("new_item_unlocked", NewItemUnlockedPopupData{.ItemId = ItemId::Jam});
struct NewItemUnlockedPopupData {
    int ItemId = 0;
    // Whether the player has just reached the obstacle's level. Its picture then flies in from IconStart,
    // where another popup has shown it.
    bool IsRevealed = false;
    Vec3 IconStart{0};
    Vec2 IconStartSize{0};
    // Called when the player has closed the popup.
    std::function<void()> OnDismissed;
};

// Presents an obstacle: its picture, its name, and what to do with it.
class NewItemUnlockedPopup : public PopupWith<NewItemUnlockedPopupData> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .IsDarkAtOnce = true, .Layer = AttentionLayers::Game};
    }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    Task<> RequestDismissOnBlockerTouch() override;

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;

    void OnLevelWon() { Launch(Dismiss()); }

    std::string GetDescription();
    Task<> Reveal();
    Task<> FlyIn();
    Task<> WriteName(Seconds delay);
    Task<> Shine(Seconds delay);
    Task<> PlayFireworks(Seconds delay);

    AudioManager& _audioManager = inject;
    Localization& _localization = inject;

    GoalIcons& _pictures = field("pictures");
    RectTransform& _icon = field("icon");
    Image& _iconImage = field("icon");
    TypeWriter& _name = field("name");
    Label& _nameText = field("name");
    Label& _description = field("description");
    Object& _ribbon = field("ribbon");
    // Everything on the popup except the icon.
    CanvasGroup& _others = field("others");
    ParticleGraphic& _shine = field("shine");
    Object& _touchHint = field("touchHint");
    RectTransform& _sky = field("sky");
    std::vector<ParticleGraphic*> _fireworks = field("fireworks");

    // Final place and size of the icon.
    Vec2 _iconPlace{0};
    Vec2 _iconSize{0};
    bool _canContinue = false;
};

} // namespace game
