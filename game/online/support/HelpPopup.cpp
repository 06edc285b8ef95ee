/*
 * Shows the help popup and, on request, writes the logs to support.zip in the data folder. The
 * result label first tells how to get help, then where the file is or that saving failed.
 */
#include "online/support/HelpPopup.h"

#include "app/logging/LogService.h"
#include "engine/Log.h"
#include "engine/device/Folders.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(HelpPopup, Popup);

Task<> HelpPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &HelpPopup::Close);
    _saveButton.Clicked.Add(this, &HelpPopup::OnSaveClicked);
    return {};
}

Task<> HelpPopup::OnPreShow()
{
    _result.SetText(_localization.Find("help_contact"));
    _saveButton.SetInteractable(true);
    return {};
}

Task<> HelpPopup::SaveSupportFile()
{
    // Blocks a second tap while the file is being written. The button works again after a failure
    // or when the popup is next shown.
    _saveButton.SetInteractable(false);
    const std::filesystem::path file = _folders.Data / "support.zip";
    // Logged before SaveLogs, so that the facts are in the log when it is packed.
    Log::I("HelpPopup", "The player asks for help.\n{}", _data.Facts);
    if (co_await _logService.SaveLogs(file)) {
        _result.SetText(_localization.Format("help_saved", file.string()));
    } else {
        _result.SetText(_localization.Find("help_failed"));
        _saveButton.SetInteractable(true);
    }
}

} // namespace game
