#pragma once

#include "ui/popups/Popup.h"

namespace game {

class LogService;

struct HelpPopupData {
    // About the player. They go into the support file.
    std::string Facts;
};

// Answers to common questions, and a button that packs the logs into a file.
class HelpPopup : public PopupWith<HelpPopupData> {
public:
    // Lies over the settings.
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;

    void Close() { Launch(Dismiss()); }
    void OnSaveClicked() { Launch(SaveSupportFile()); }
    Task<> SaveSupportFile();

    Folders& _folders = inject;
    Localization& _localization = inject;
    LogService& _logService = inject;

    Button& _exitButton = field("exitButton");
    Button& _saveButton = field("saveButton");
    // The file's path.
    Label& _result = field("result");
};

} // namespace game
