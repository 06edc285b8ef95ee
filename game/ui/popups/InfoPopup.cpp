/*
 * Fills the message box from its data and answers its buttons. The functions that return
 * InfoPopupData describe ready-made messages. OnPopulated() connects the buttons once, while
 * OnPreShow() sets texts, pictures and height anew for each showing, because the same box is used
 * again with other data. Each button calls its callback before the box begins to close.
 */
#include "ui/popups/InfoPopup.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(InfoPopup, Popup);

InfoPopupData InfoPopupData::PurchaseFailed()
{
    return {
        .Title = "info_oops", .Description = "info_purchase_failed", .Icon = InfoPopupIcon::PurchaseFailed};
}

InfoPopupData InfoPopupData::NoConnection()
{
    return {.Title = "info_oops", .Description = "info_no_connection", .Icon = InfoPopupIcon::NoConnection};
}

InfoPopupData InfoPopupData::DiskFull()
{
    return {.Title = "info_oops",
            .Description = "info_disk_full",
            .NeedsButton = true,
            .ShowType = AttentionShowType::Default};
}

InfoPopupData InfoPopupData::ProgressLost()
{
    return {.Title = "info_oops", .Description = "info_progress_lost", .NeedsButton = true};
}

InfoPopupData InfoPopupData::CityPaidBack()
{
    return {.Title = "info_new_plans",
            .Description = "info_city_paid_back",
            .Color = InfoPopupColor::Blue,
            .NeedsButton = true};
}

InfoPopupData InfoPopupData::ProgressOfNewerGame()
{
    return {.Title = "info_new_version",
            .Description = "info_progress_of_newer_game",
            .ContinueButtonText = "info_get_new_version",
            .Color = InfoPopupColor::Blue,
            .NeedsButton = true,
            .ShowType = AttentionShowType::Default};
}

Task<> InfoPopup::OnPopulated()
{
    // Connected here and not in OnPreShow(), since what begins during a showing ends when the
    // popup closes.
    _continueButton.Clicked.Add(this, &InfoPopup::OnContinueClicked);
    _exitButton.Clicked.Add(this, &InfoPopup::OnExitClicked);
    return {};
}

Task<> InfoPopup::OnPreShow()
{
    _title.SetTerm(_data.Title);
    _ribbon.object().SetActive(!_data.Title.empty());
    // The color's number is the index: Pink takes ribbon 0, Blue ribbon 1. If the template has too
    // few, at() throws, and Popup::Open() logs that and cancels the showing.
    const Ribbon& ribbon = _ribbons.at(static_cast<std::size_t>(_data.Color));
    _ribbon.SetSprite(ribbon.Picture);
    // Starts from the label's present look, so that everything but the two colors stays.
    TextLook look = _title.Look();
    look.OutlineColor = look.ShadowColor = ribbon.Outline;
    _title.SetLook(look);
    _description.SetTerm(_data.Description);
    _description.object().SetActive(!_data.Description.empty());
    const bool hasIcon = _data.Icon != InfoPopupIcon::None;
    _icon.object().SetActive(hasIcon);
    // None is -1 and must not become an index. PurchaseFailed takes icon 0, NoConnection icon 1.
    if (hasIcon)
        _icon.SetSprite(_icons.at(static_cast<std::size_t>(_data.Icon)));
    _continueButtonText.SetTerm(_data.ContinueButtonText);
    // Set in both cases, as the showing before may have left the other height.
    Rectangle().SetSize({Rectangle().Size().x, hasIcon ? 1500.0f : 1100.0f});
    return {};
}

Task<> InfoPopup::RequestDismissOnBlockerTouch()
{
    // Takes the way of the continue button, so a touch beside the box also calls OnContinue, and
    // leaves the box open if DismissOnContinue is false.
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
