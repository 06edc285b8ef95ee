/*
 * Fills the popup in three stages. OnPopulated makes a cell for each tile id from the manager,
 * OnPreShow gives the cells their look and shows the progress, and OnShown scrolls to the tile
 * named in _data.Source and flashes it. _tiles and _cells grow in the same loop, so an index into
 * one is valid for the other.
 */
#include "meta/map/tour/CityTourPopup.h"

#include "app/bundles/AssetBundleManager.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tour/CityTourManager.h"
#include "meta/map/tour/CityTourPopupCell.h"
#include "ui/kit/ScrollTo.h"
#include "ui/widgets/SteppedProgressBar.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(CityTourPopup, Popup);

Task<> CityTourPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &CityTourPopup::Close);
    _cityName.SetText(_localization.ToUpper(_localization.Find("episode_name_" + _mapData.Id())));
    _background.SetSprite(
        _assetBundleManager.LoadAsset<Sprite>(_mapData.Id() + "_episode_city_tour_background"));
    _tiles = _cityTour.GetAllTourTileIdsSorted();
    for (const std::string& tile : _tiles) {
        auto& cell = _tileCell.Make<CityTourPopupCell>(object().container(), &_tileLayout.transform());
        cell.SetThumbnail(_assetBundleManager.LoadAsset<Sprite>(tile + "_thumbnail"));
        _cells.push_back(&cell);
    }
    // Small cities need less room.
    RectTransform& view = _scroll.Rectangle();
    // The view only ever shrinks: content 500 high turns a view of 800 into one of 500, while
    // content of 1200 leaves it at 800 and has to be scrolled.
    const float height = _tileLayout.PreferredHeight(view.Size().x);
    view.SetSize({view.Size().x, std::min(height, view.Size().y)});
    return {};
}

Task<> CityTourPopup::OnPreShow()
{
    for (std::size_t i = 0; i < _tiles.size(); ++i)
        _cells[i]->SetVisual(_cityTour.IsUnlocked(_tiles[i]));
    _description.SetActive(!_cityTour.IsCompleted());
    _completed.SetActive(_cityTour.IsCompleted());
    ShowProgress();
    return {};
}

void CityTourPopup::ShowProgress()
{
    const int unlocked = _cityTour.GetUnlockedTourTilesCount();
    _progressText.SetText(_cityTour.GetProgressText());
    std::vector<ProgressStep> steps;
    // With three landmarks built and steps at 2 and 4, the first step counts as claimed and the
    // second doesn't.
    for (const CityTourReward& reward : _cityTour.Data().AllRewards)
        steps.push_back(
            {.Value = reward.Step, .IsClaimed = reward.Step <= unlocked, .Rewards = reward.Rewards});
    _progressBar.Show(std::move(steps), unlocked);
}

void CityTourPopup::OnShown()
{
    const auto source = std::ranges::find(_tiles, _data.Source);
    if (source == _tiles.end())
        return;
    CityTourPopupCell& cell = *_cells[static_cast<std::size_t>(source - _tiles.begin())];
    // The cells must have their final places before the centre of one is read as the target of the
    // scrolling.
    _tileLayout.LayOutNow();
    ScrollTo(_scroll, cell.Rectangle().WorldRect().Center());
    cell.Highlight();
}

} // namespace game
