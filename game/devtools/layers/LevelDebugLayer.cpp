/*
 * Creates one view for each cell that has a note, then refreshes them all in Tick from the data
 * layer on the same object. Awake must find that data layer first, since the notes, the tooltips
 * and the key of the stored click setting come from it. A click on a view opens or closes the one
 * shared tooltip, which remembers both a cell and an item. The shared lines are cleared and drawn
 * again in each Tick, and cleared once more when the layer is disabled.
 */
#include "devtools/layers/LevelDebugLayer.h"

#include "app/persistence/Prefs.h"
#include "board/data/LevelPlacementData.h"
#include "devtools/layers/BoardLines.h"
#include "devtools/layers/ItemDebugView.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/Toggle.h"

namespace game {

REGISTER_COMPONENT(LevelDebugLayer);

namespace {

constexpr float unitsPerCell = 100;

} // namespace

void LevelDebugLayer::Awake()
{
    _data = &object().Get<BaseLevelDataDebugLayer>();
    // Spawners have their notes above the board.
    for (int x = 0; x < _levelData.Width(); ++x)
        for (int y = -1; y < _levelData.Height(); ++y)
            if (_data->HasNote({x, y}))
                AddView({x, y});
    // Moved behind the views just added, so that the tooltip is drawn over them.
    _tooltip.SetSiblingIndex(_board.ChildCount());
    HideTooltip();
    _clicks.Changed.Add(this, &LevelDebugLayer::SetClickable);
    // Comes after the views are made, because SetClickable passes the setting on to each existing
    // view.
    SetClickable(_globalPrefs.GetBool(_data->Class().Name()));
}

void LevelDebugLayer::AddView(const GridIndex& cell)
{
    auto& view = _cellTemplate.Make<ItemDebugView>(object().container(), &_board);
    view.Rectangle().SetAnchoredPosition(_levelPlacementData.GetGridIndexPosition(cell) * unitsPerCell);
    view.Clicked().Add([this, cell] { ToggleTooltip(cell); });
    _views.push_back({.Cell = cell, .View = &view});
}

void LevelDebugLayer::OnDisable()
{
    _lines.Clear();
}

void LevelDebugLayer::Tick()
{
    FollowBoard();
    for (const View& view : _views) {
        const BaseLevelDataDebugLayer::Note note = _data->GetNote(view.Cell);
        view.View->Show(note.Text, note.Tint);
    }
    UpdateTooltip();
    _lines.Clear();
    _data->Draw(_lines);
}

// Keeps the notes on their cells while the camera moves and zooms.
void LevelDebugLayer::FollowBoard()
{
    const Camera& camera = *Camera::Main();
    const Vec2 origin = camera.ToScreen(Vec3(0));
    const float pixelsPerCell = camera.ToScreen(Vec3(1, 0, 0)).x - origin.x;
    _board.SetPosition(Vec3(origin, 0));
    // Dividing by this rectangle's world scale cancels it out. With 80 pixels per cell and a world
    // scale of 2, the local scale is 80 / 100 / 2 = 0.4, and 100 units cover 100 * 0.4 * 2 = 80
    // pixels again.
    _board.SetLocalScale(pixelsPerCell / unitsPerCell / Rectangle().WorldScale().x);
}

void LevelDebugLayer::ToggleClickable()
{
    _clicks.SetOn(!_clicks.IsOn());
}

void LevelDebugLayer::SetClickable(bool isClickable)
{
    _globalPrefs.SetBool(_data->Class().Name(), isClickable);
    _clicks.ShowOn(isClickable);
    _clicksText.SetText(isClickable ? "E  Disable Clicks" : "E  Enable Clicks");
    for (const View& view : _views)
        view.View->SetInteractable(isClickable);
    if (!isClickable)
        HideTooltip();
}

void LevelDebugLayer::ToggleTooltip(const GridIndex& cell)
{
    // A second click on the explained cell closes the tooltip, as does a click on a cell that has
    // nothing to tell.
    if (cell == _explainedCell || _data->GetTooltipText(cell).empty()) {
        HideTooltip();
        return;
    }
    _explainedCell = cell;
    _explainedItem = _data->GetItemIndex(cell);
    // Opens towards the middle of the board. With a width of 9, columns 0 to 4 have the tooltip
    // three cells to the right, and 5 to 8 to the left.
    const float aside = cell.X > _levelData.Width() / 2 ? -3.0f : 3.0f;
    _tooltip.object().SetActive(true);
    _tooltip.SetAnchoredPosition((_levelPlacementData.GetGridIndexPosition(cell) + Vec2(aside, 0)) *
                                 unitsPerCell);
}

void LevelDebugLayer::UpdateTooltip()
{
    if (_explainedCell.IsNull())
        return;
    // An item is looked up again in each frame, since it may have moved. If it isn't found, the
    // cell becomes null and the tooltip closes. For an index that stands for no item, the cell
    // stays as it was clicked.
    if (!ItemData::IsNonItemIndex(_explainedItem))
        _explainedCell = _data->FindGridIndexWithItemIndex(_explainedItem);
    if (_explainedCell.IsNull())
        HideTooltip();
    else
        _tooltipText.SetText(_data->GetTooltipText(_explainedCell));
}

void LevelDebugLayer::HideTooltip()
{
    _explainedCell = GridIndex::Null;
    _tooltip.object().SetActive(false);
}

} // namespace game
