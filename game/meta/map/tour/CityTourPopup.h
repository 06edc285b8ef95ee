#pragma once

#include "ui/popups/Popup.h"

namespace game {

class AssetBundleManager;
class CityTourManager;
class CityTourPopupCell;
class MapData;
class SteppedProgressBar;

struct CityTourPopupData {
    // The tile to be pointed at, if any.
    std::string Source;
};

// The landmarks of the city, those that are still missing in grey, and what the player gets for them. Its id
// is "city_tour".
class CityTourPopup : public PopupWith<CityTourPopupData> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0, .Layer = AttentionLayers::Home};
    }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;

private:
    void Close() { Launch(Dismiss()); }
    void ShowProgress();

    AssetBundleManager& _assetBundleManager = inject;
    CityTourManager& _cityTour = inject;
    Localization& _localization = inject;
    MapData& _mapData = inject;

    Label& _cityName = field("cityName");
    Image& _background = field("background");
    Label& _progressText = field("progressText");
    SteppedProgressBar& _progressBar = field("progressBar");
    // Texts before and after completion.
    Object& _description = field("description");
    Object& _completed = field("completed");
    ScrollView& _scroll = field("scroll");
    LayoutGroup& _tileLayout = field("tileLayout");
    const Template& _tileCell = field("tileCell");
    Button& _exitButton = field("exitButton");

    std::vector<std::string> _tiles;
    // One for each of _tiles.
    std::vector<CityTourPopupCell*> _cells;
};

} // namespace game
