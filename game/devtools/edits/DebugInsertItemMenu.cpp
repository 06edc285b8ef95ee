/*
 * Runs a pie menu through one touch: press to open, drag to highlight, release to choose. A
 * non-null _cell means that the menu is open and tells where the item goes. Drags are measured
 * from _pressPosition and not from the middle of the menu, which may lie elsewhere near the
 * screen's edges. A choice is queued as a transaction, so the board doesn't change within Tick.
 */
#include "devtools/edits/DebugInsertItemMenu.h"

#include "app/util/InputHandler.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "devtools/edits/DebugInsertItemTransaction.h"
#include "devtools/edits/GodMode.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

namespace game {

REGISTER_COMPONENT(DebugInsertItemMenu);

namespace {

constexpr Seconds animationDuration = 0.1s;
constexpr float dimmed = 0.5f;
// How far the finger has to go, as a part of the screen's width.
constexpr float shortestDrag = 0.05f;

} // namespace

void DebugInsertItemMenu::Awake()
{
    // Every slice has to start at rest and dimmed, because HighlightItem touches only the slice it
    // leaves and the one it enters.
    for (std::size_t i = 0; i < _items.size(); ++i) {
        _items[i].Picture->Rectangle().SetAnchoredPosition(GetPlace(static_cast<int>(i)));
        _items[i].Picture->SetAlpha(dimmed);
    }
    _menu.object().SetActive(false);
}

Vec2 DebugInsertItemMenu::GetPlace(int index) const
{
    // Half a step leads to the middle of a slice. With 8 items a slice has 45 degrees, so item 0
    // sits at 22.5 and item 1 at 67.5.
    const float angle = glm::radians((static_cast<float>(index) + 0.5f) * PieAngle());
    return Vec2(std::cos(angle), std::sin(angle)) * (_menu.Size().x * 0.37f);
}

void DebugInsertItemMenu::Tick()
{
    if (InputHandler::IsInputStarted()) {
        if (const GridIndex cell = _godMode.GetTouchedCell(); Input::IsHeld(Key('i')) && !cell.IsNull())
            EnableMenu(cell);
    } else if (_cell.IsNull()) {
        // The menu is closed, so this touch belongs to something else.
        return;
    } else if (InputHandler::IsInputHold()) {
        HighlightItem(FindItemUnderFinger());
    } else {
        // A touch that the system has taken away chooses nothing.
        const int chosen = InputHandler::IsInputEnded() ? FindItemUnderFinger() : None;
        if (chosen != None)
            _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<DebugInsertItemTransaction>().SetData(
                _cell, _items[static_cast<std::size_t>(chosen)].ItemId));
        // Clears _cell, so it has to come after the transaction has taken the cell.
        DisableMenu();
    }
}

void DebugInsertItemMenu::EnableMenu(const GridIndex& cell)
{
    // Otherwise the level could take the same touch for a move.
    _levelInputSystem.ForgetTouch();
    _cell = cell;
    _pressPosition = InputHandler::RawInputPosition();
    _menu.object().SetActive(true);
    // Keeps the whole menu on the screen when the finger is near the edge.
    const Vec2 half = _menu.Size() * _menu.WorldScale().x * 0.5f;
    // With a half width of 200, a press at x = 50 opens the menu at x = 200, while _pressPosition
    // stays at 50. The menu must not be larger than the screen, or the clamp has no valid range.
    _menu.SetPosition(Vec3(glm::clamp(_pressPosition, half, Screen::Size() - half), 0));
}

void DebugInsertItemMenu::DisableMenu()
{
    // Resets the highlight, so that the next opening doesn't start with the slice chosen last.
    HighlightItem(None);
    _cell = GridIndex::Null;
    _menu.object().SetActive(false);
}

int DebugInsertItemMenu::FindItemUnderFinger() const
{
    const Vec2 drag = InputHandler::RawInputPosition() - _pressPosition;
    if (glm::length(drag) <= shortestDrag * Screen::Size().x)
        return None;
    // atan2 gives -180 to 180 degrees, and negative angles are moved up by 360. With 8 items, a
    // drag straight down is -90, then 270, and 270 / 45 selects item 6. A tiny negative angle can
    // round to exactly 360, which would give index 8; the remainder turns it into 0. There has to
    // be at least one item.
    const float angle = glm::degrees(std::atan2(drag.y, drag.x));
    return static_cast<int>((angle < 0 ? angle + 360 : angle) / PieAngle()) % static_cast<int>(_items.size());
}

void DebugInsertItemMenu::HighlightItem(int index)
{
    // Tick calls this for as long as the finger is down. Without the early return, the animations
    // would start anew each time and not get ahead.
    const int last = std::exchange(_highlighted, index);
    if (last == index)
        return;
    const auto show = [this](int item, bool isHighlighted) {
        if (item == None)
            return;
        const PieItem& slice = _items[static_cast<std::size_t>(item)];
        Image& picture = *slice.Picture;
        RectTransform& place = picture.Rectangle();
        picture.SetAlpha(isHighlighted ? 1 : dimmed);
        slice.Highlight->SetActive(isHighlighted);
        // A finger that returns within the animation's time would otherwise leave two pairs of
        // tweens pulling at the same picture.
        Tween::Kill(&place);
        place.ScaleTo(isHighlighted ? 1.5f : 1, animationDuration, Ease::InOutSine);
        // Starts from GetPlace and not from the current position, so that repeated highlights
        // don't push the picture further and further out.
        place.AnchoredMoveTo(GetPlace(item) * (isHighlighted ? 1.2f : 1), animationDuration, Ease::InOutSine);
    };
    show(last, /*isHighlighted*/ false);
    show(index, /*isHighlighted*/ true);

    // The cancel mark stands out exactly while releasing the finger would choose nothing.
    const bool isCancelled = index == None;
    Tween::Kill(&_cancel);
    _cancel.FadeTo(isCancelled ? 1 : dimmed, animationDuration);
    _cancel.Rectangle().ScaleTo(isCancelled ? 1.5f : 1, animationDuration, Ease::InOutSine);
}

} // namespace game
