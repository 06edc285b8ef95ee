#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "meta/screens/MetaTutorialManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

namespace game {

// Says that a tile costs more money than the player has, and leads to the level that brings some. In the
// lesson of the first tile there is no other way out of it.
class NotEnoughMoneyPopup : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0.9f, .Layer = AttentionLayers::Home};
    }
    Task<> RequestDismissOnBlockerTouch() override { return IsLesson() ? Task<>() : Dismiss(); }

private:
    Task<> OnPopulated() override
    {
        _exitButton.Clicked.Add(this, &NotEnoughMoneyPopup::OnExitClicked);
        _playButton.Clicked.Add(this, &NotEnoughMoneyPopup::OnPlayClicked);
        return {};
    }

    Task<> OnPreShow() override
    {
        _exitButton.object().SetActive(!IsLesson());
        return {};
    }

    void OnShown() override
    {
        if (IsLesson())
            Hand().TapAt(_playButton.transform().Position());
    }

    void OnDismissed() override
    {
        if (_hand != nullptr)
            _hand->Hide(0s);
    }

    void OnExitClicked() { Launch(RequestDismissOnBlockerTouch()); }

    void OnPlayClicked()
    {
        _invitation.ShowPreLevelPopup({.TriggerFrom = TriggerFrom::NotEnoughMoney});
        Launch(Dismiss());
    }

    bool IsLesson() const { return _metaTutorialManager.IsTutorialActive(MetaTutorial::FirstTileUnlock); }

    // Makes the hand when it is first needed. Most players need it only once.
    PointingHand& Hand()
    {
        if (_hand == nullptr)
            _hand = &_popupManager.MakeTutorialHand(object().container());
        // Above this popup.
        _hand->transform().SetSiblingIndex(_popupManager.transform().ChildCount());
        return *_hand;
    }

    MetaTutorialManager& _metaTutorialManager = inject;
    PreLevelInvitation& _invitation = inject;

    Button& _exitButton = field("exitButton");
    Button& _playButton = field("playButton");

    PointingHand* _hand = nullptr;
};

REGISTER_COMPONENT(NotEnoughMoneyPopup, Popup);

} // namespace game
