#include "ui/popups/InfoPopup.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(InfoPopup, Popup);

InfoPopupData InfoPopupData::PurchaseFailed()
{
    return {.Title = "OOOPS!",
            .Description = "Your purchase could not be completed. Please try again.",
            .Icon = InfoPopupIcon::PurchaseFailed};
}

InfoPopupData InfoPopupData::NoConnection()
{
    return {.Title = "OOOPS!",
            .Description =
                "You are not connected to the internet. Please connect to WiFi or Data and try again",
            .Icon = InfoPopupIcon::NoConnection};
}

InfoPopupData InfoPopupData::DiskFull()
{
    return {.Title = "OOOPS!",
            .Description = "Your device is full, so your progress cannot be saved. Please make some room.",
            .NeedsButton = true};
}

InfoPopupData InfoPopupData::ProgressLost()
{
    return {.Title = "OOOPS!",
            .Description = "Your saved game was damaged and could not be restored. We are very sorry!",
            .NeedsButton = true};
}

Task<> InfoPopup::OnPopulated()
{
    _continueButton.Clicked.Add(this, &InfoPopup::OnContinueClicked);
    _exitButton.Clicked.Add(this, &InfoPopup::OnExitClicked);
    return {};
}

Task<> InfoPopup::OnPreShow()
{
    _title.SetText(_data.Title);
    _ribbon.object().SetActive(!_data.Title.empty());
    const Ribbon& ribbon = _ribbons.at(static_cast<std::size_t>(_data.Color));
    _ribbon.SetSprite(ribbon.Picture);
    TextLook look = _title.Look();
    look.OutlineColor = look.ShadowColor = ribbon.Outline;
    _title.SetLook(look);
    _description.SetText(_data.Description);
    _description.object().SetActive(!_data.Description.empty());
    _icon.object().SetActive(_data.Icon != InfoPopupIcon::None);
    if (_data.Icon != InfoPopupIcon::None)
        _icon.SetSprite(_icons.at(static_cast<std::size_t>(_data.Icon)));
    _continueButtonText.SetText(_data.ContinueButtonText);
    return {};
}

Task<> InfoPopup::RequestDismissOnBlockerTouch()
{
    if (!_data.NeedsButton)
        OnContinueClicked();
    return {};
}

void InfoPopup::OnContinueClicked()
{
    if (_data.OnContinue)
        _data.OnContinue();
    if (_data.DismissOnContinue)
        Launch(Dismiss());
}

void InfoPopup::OnExitClicked()
{
    if (_data.OnExit)
        _data.OnExit();
    Launch(Dismiss());
}

} // namespace game
