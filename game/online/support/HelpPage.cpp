/*
 * Turns the configuration's extra fields into text, one "name: value" line each in their given
 * order, and hands it to the help popup.
 */
#include "online/support/HelpPage.h"

#include "online/support/HelpPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

void HelpPage::ShowFaqs(const Configuration& configuration)
{
    HelpPopupData data;
    for (const auto& [name, value] : configuration.CustomIssueFields)
        data.Facts += name + ": " + value + "\n";
    _popupManager.Show("help", std::move(data));
}

} // namespace game
