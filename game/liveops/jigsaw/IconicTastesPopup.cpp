/*
 * Runs the jigsaw screen as a view on the record that the liveops controller keeps. OnPreShow lays
 * the grid, makes or reuses the pieces and puts the placed ones where the record has them. A press
 * on the bag starts dragging a random unplaced piece; its drop goes through PlacePiece into the
 * record, and the board, bag and progress bar are then redrawn from there. _dragged holds the
 * piece in the player's hand, and the drag handlers, OnDismissed and OnRecordReplaced all take
 * care to clear or swap it before they act on the piece.
 */
#include "liveops/jigsaw/IconicTastesPopup.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/Prefs.h"
#include "app/util/CollectionExtensions.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "liveops/jigsaw/IconicTastesBagButton.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "liveops/jigsaw/IconicTastesTutorial.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/SpeechBubble.h"
#include "ui/widgets/SteppedProgressBar.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

namespace game {

REGISTER_COMPONENT(IconicTastesBagButton);
REGISTER_COMPONENT(IconicTastesPopup, Popup);

namespace {

constexpr std::string_view TutorialShowedKey = "iconic_tastes_showed_tutorial";
constexpr std::string_view InfoTooltipShowedKey = "iconic_tastes_showed_info_tooltip";

using Drop = IconicTastesDraggablePiece::Drop;
using Fit = IconicTastesDraggablePiece::Fit;

Fit FitOf(int piece, std::size_t cell)
{
    // A piece has the number of its own cell: piece 7 fits in cell 7 and is wrong in cell 8.
    return piece == static_cast<int>(cell) ? Fit::Correct : Fit::Wrong;
}

// Scales the effect to `size`. It is made for the size of its own rectangle.
void SetSize(const ParticleGraphic& effect, Vec2 size)
{
    effect.transform().SetLocalScale(Vec3(size / effect.Rectangle().Size(), 1));
}

} // namespace

PopupProperties IconicTastesPopup::Properties() const
{
    // OnPreShow looks for the active popup in this same layer, so a change of Layer has to be made
    // in both places.
    return {.BlockerAlpha = 0,
            .Group = AttentionGroup::IconicTastes,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

const IconicTastesLiveopsData& IconicTastesPopup::Data() const
{
    // Asked for anew on each call, because the record can be replaced while the popup is open.
    // There must be a record by then.
    return *_liveops.Record();
}

Task<> IconicTastesPopup::OnPopulated()
{
    _closeButton.Clicked.Add(this, &IconicTastesPopup::OnCloseClicked);
    // Pressed rather than Clicked, so that the drag begins while the finger is still down.
    _bagPieceButton.Pressed.Add(this, &IconicTastesPopup::TakeFromBag);
    _bagEmpty.Clicked.Add(this, &IconicTastesPopup::ToggleInfoTooltip);
    _progressBar.Claimed.Add(this, &IconicTastesPopup::OnClaimClicked);
    return {};
}

Task<> IconicTastesPopup::OnPreShow()
{
    const std::vector<Sprite*> pictures = _liveops.PuzzleImageSprites();
    const bool isFirst =
        _attentionManager.GetActiveAttention<IconicTastesPopup>(AttentionLayers::Home) == this;
    // Two fingers have opened it at once, or the event has begun to wait since then.
    if (!isFirst || pictures.empty()) {
        Launch(Dismiss());
        return {};
    }
    const IconicTastesPuzzleData& puzzle = *_liveops.CurrentPuzzle();
    // The order matters: MakePieces needs the cell size from LayBoard, and StartTutorial needs
    // both the grid and the pieces.
    LayBoard(puzzle);
    MakePieces(pictures);
    ShowSteps(puzzle);
    ShowBag(Data().BagCount);
    StartTutorial();
    // Comes before the launch below, which turns the same object on again.
    _newPuzzleUnlocked.object().SetActive(false);
    // Has to be asked before SetCurrentPuzzleShown marks the puzzle. The first puzzle, index 0,
    // gets no welcome because none was completed before it.
    if (Data().PuzzleIndex > 0 && !_liveops.IsCurrentPuzzleShownBefore())
        Launch(WelcomeNewPuzzle());
    _liveops.SetCurrentPuzzleShown();
    _liveops.RecordReplaced.Add(this, &IconicTastesPopup::OnRecordReplaced);
    return {};
}

void IconicTastesPopup::LayBoard(const IconicTastesPuzzleData& puzzle)
{
    // Cells are square, so the tighter direction decides: an area of 600 x 400 with 4 x 4 pieces
    // allows 150 and 100, and the side becomes 100. Width and height can't be zero, as FindFault
    // refuses such puzzles.
    const Vec2 sides = _puzzleRoot.Size() / Vec2(puzzle.Width, puzzle.Height);
    _grid = {.Width = puzzle.Width, .Height = puzzle.Height, .Side = std::min(sides.x, sides.y)};
    _board.SetSprite(_assetBundleManager.LoadAsset<Sprite>(puzzle.BoardName()));
    // The rim lies on both sides, hence twice: with the default rim of 24, a grid 400 wide gets a
    // picture 448 wide.
    _board.Rectangle().SetSize(_grid.Size() + 2 * _boardRim);
    SetSize(_correctPlacementEffect, Vec2(_grid.Side));
    SetSize(_completedEffect, _grid.Size());
}

void IconicTastesPopup::MakePieces(const std::vector<Sprite*>& pictures)
{
    // Opening the same puzzle again reuses its pieces; only another name destroys and remakes
    // them.
    if (const std::string& name = _liveops.CurrentPuzzle()->Name; name != _lastOpenedPuzzle) {
        for (const IconicTastesDraggablePiece* const piece : _pieces)
            piece->object().Destroy();
        _pieces.clear();
        for (const Sprite* const picture : pictures) {
            auto& piece =
                _draggablePiecePrefab.Make<IconicTastesDraggablePiece>(object().container(), &_piecesRoot);
            // The size before push_back is the piece's number, so the order of the pictures
            // decides which piece is which.
            piece.Init(static_cast<int>(_pieces.size()), picture, _grid.Side);
            _pieces.push_back(&piece);
        }
        _lastOpenedPuzzle = name;
    }
    for (IconicTastesDraggablePiece* const piece : _pieces) {
        // Hides reused pieces too, so that those which the record no longer has on the board don't
        // stay visible. The loop below turns the placed ones on again.
        piece->object().SetActive(false);
        piece->DragStarted.Add(this, &IconicTastesPopup::OnPieceDragStarted);
        piece->Dropped.Add(this, &IconicTastesPopup::OnPieceDropped);
    }
    const std::vector<int>& placements = Data().Placements;
    for (std::size_t cell = 0; cell < placements.size(); ++cell) {
        if (placements[cell] == IconicTastesLiveopsData::NoPiece)
            continue;
        IconicTastesDraggablePiece& piece = *_pieces[static_cast<std::size_t>(placements[cell])];
        piece.object().SetActive(true);
        piece.LieAt(_grid.CenterOf(static_cast<int>(cell)), FitOf(placements[cell], cell));
    }
}

void IconicTastesPopup::ShowSteps(const IconicTastesPuzzleData& puzzle)
{
    std::vector<ProgressStep> steps;
    for (const LiveopsStep& step : puzzle.Steps) {
        // The size before push_back is the index of this step. With claimed steps {2, 0}, the
        // first and third steps show as claimed, whatever the order of claiming.
        const int index = static_cast<int>(steps.size());
        steps.push_back(
            {.Value = step.Count,
             .IsClaimed = std::ranges::find(Data().ClaimedSteps, index) != Data().ClaimedSteps.end(),
             .Rewards = step.Rewards});
    }
    _progressBar.Show(std::move(steps), GetCorrectlyPlacedPieceCount(Data().Placements));
}

void IconicTastesPopup::ShowBag(int count)
{
    // Takes the count as a parameter because TakeFromBag shows one less than the record has.
    // Either the bag button or its empty twin is active, never both.
    _bagCount.SetText(std::to_string(count));
    _bagBadge.SetActive(count > 0);
    _bagPieceButton.object().SetActive(count > 0);
    _bagEmpty.object().SetActive(count == 0);
}

void IconicTastesPopup::StartTutorial()
{
    if (_userPrefs.GetBool(TutorialShowedKey))
        return;
    // Set before the conditions below, so a player whose first visit comes on a later puzzle, or
    // with pieces already placed, won't get the tutorial later either.
    _userPrefs.SetBool(TutorialShowedKey, true);
    if (Data().PuzzleIndex > 0 || FindPiecesInBag(Data().Placements).size() < _pieces.size())
        return;
    // Half the number of pieces: 9 pieces give cell 4, the middle of a 3 x 3 board; 16 give cell
    // 8, the start of the third row.
    const int cell = static_cast<int>(_pieces.size()) / 2;
    _tutorial.Begin(_piecesRoot.ToWorld(Vec3(_grid.CenterOf(cell), 0)));
}

Task<> IconicTastesPopup::WelcomeNewPuzzle()
{
    // Not awaited, so the board's celebration plays while the message appears and goes.
    Launch(PlayPuzzleComplete());
    _newPuzzleUnlocked.object().SetActive(true);
    _newPuzzleUnlocked.SetLocalScale(0);
    co_await Delay(400ms);
    co_await _newPuzzleUnlocked.ScaleTo(1, 0.25s, Ease::OutBack());
    co_await Delay(1s);
    co_await _newPuzzleUnlocked.ScaleTo(0, 0.25s, Ease::InBack());
    _newPuzzleUnlocked.object().SetActive(false);
}

void IconicTastesPopup::OnDismissed()
{
    // A piece that the player still holds falls where it is.
    if (IconicTastesDraggablePiece* const piece = std::exchange(_dragged, nullptr)) {
        // _dragged is already null here. The piece is stored before the counter is set and the
        // record is sent, so that both include it.
        piece->LetGo();
        PlacePiece(*piece);
    }
    _tutorial.End();
    _infoTooltip.object().SetActive(false);
    _liveops.SetBagCounter();
    Launch(_liveops.SendToBackend());
}

void IconicTastesPopup::OnClaimClicked(int step)
{
    Launch(Dismiss());
    // ClaimRewards runs right here, as the argument, and doesn't wait for the popup to finish
    // closing.
    Launch(_liveops.ShowRewards(_liveops.ClaimRewards(step)));
}

void IconicTastesPopup::OnRecordReplaced()
{
    // The place of a piece that the player still holds was chosen on the other device.
    if (IconicTastesDraggablePiece* const piece = std::exchange(_dragged, nullptr))
        piece->LetGo();
    Launch(Dismiss());
}

void IconicTastesPopup::TakeFromBag(PointerEvent& event)
{
    // Comes first, so that the count and placements below are read after the end of a drag by
    // another finger.
    CancelDrag();
    if (Data().BagCount == 0)
        return;
    // Gives NoPiece when every piece is on the board, even if some lie in wrong cells.
    const int index = PickRandom(FindPiecesInBag(Data().Placements), IconicTastesLiveopsData::NoPiece);
    // The pieces that are left in the bag belong to the next puzzle.
    if (index == IconicTastesLiveopsData::NoPiece) {
        Log::I("IconicTastes",
               "Something wrong! Trying to take from bag but there is no available piece left!");
        return;
    }
    _pieces[static_cast<std::size_t>(index)]->StartDraggingWithEvent(_bagPieceButton.transform().Position(),
                                                                     event);
    // Nothing has been stored yet: the record changes at the drop, after which OnPieceDropped
    // shows its real count.
    ShowBag(Data().BagCount - 1);
}

void IconicTastesPopup::CancelDrag()
{
    if (_dragged != nullptr)
        _dragged->CancelDrag();
}

void IconicTastesPopup::OnPieceDragStarted(IconicTastesDraggablePiece& piece)
{
    _audioManager.PlayOnce("sfx_iconic_tastes_piece_drag");
    _tutorial.OnDragStarted();
    // Swapped before the old drag is cancelled, so that OnPieceDropped, if called for the old
    // piece, finds the new one in _dragged and leaves it there.
    IconicTastesDraggablePiece* const before = std::exchange(_dragged, &piece);
    if (before != nullptr && before != &piece)
        before->CancelDrag();
}

void IconicTastesPopup::PlacePiece(const IconicTastesDraggablePiece& piece)
{
    _liveops.PlacePiece(piece.PieceIndex(), _grid.FindCellAt(Vec2(piece.transform().LocalPosition())));
}

void IconicTastesPopup::OnPieceDropped(IconicTastesDraggablePiece& piece, Drop drop)
{
    if (_dragged == &piece)
        _dragged = nullptr;
    // Stored before anything is shown, since all that follows reads the record.
    PlacePiece(piece);
    _liveops.SetBagCounter();
    ShowPlacements(piece);
    const std::vector<int>& placements = Data().Placements;
    // Looks in the piece's own cell: piece 7 is right only if placements[7] is 7.
    if (placements[static_cast<std::size_t>(piece.PieceIndex())] == piece.PieceIndex())
        PlayCorrectPlacement(piece.PieceIndex(), drop);
    else
        _audioManager.PlayOnce("sfx_iconic_tastes_locating_wrong");
    ShowBag(Data().BagCount);
    if (AreAllPiecesInCorrectPlaces(placements))
        Launch(PlayPuzzleComplete());

    // OnDropped stands first so that the tutorial hears of each drop, whatever the other
    // conditions say. The tooltip opens by itself only once, when the bag is first found empty.
    if (!_tutorial.OnDropped() && Data().BagCount == 0 && !_userPrefs.GetBool(InfoTooltipShowedKey)) {
        _userPrefs.SetBool(InfoTooltipShowedKey, true);
        ToggleInfoTooltip();
    }
}

void IconicTastesPopup::ShowPlacements(const IconicTastesDraggablePiece& dropped)
{
    constexpr float nearEnough = 0.1f;
    const std::vector<int>& placements = Data().Placements;
    for (std::size_t cell = 0; cell < placements.size(); ++cell) {
        if (placements[cell] == IconicTastesLiveopsData::NoPiece)
            continue;
        IconicTastesDraggablePiece& piece = *_pieces[static_cast<std::size_t>(placements[cell])];
        const Vec2 place = _grid.CenterOf(static_cast<int>(cell));
        const bool hasMoved = glm::distance(Vec2(piece.transform().LocalPosition()), place) > nearEnough;
        // Other pieces are touched only if the record has them elsewhere than they lie; 0.1
        // absorbs rounding. The dropped piece is always settled, even if it is already at the
        // centre, and one still in the player's hand is left alone.
        if (&piece == &dropped || (hasMoved && &piece != _dragged))
            piece.SetAsPlaced(place, FitOf(placements[cell], cell));
    }
}

void IconicTastesPopup::PlayCorrectPlacement(int cell, Drop drop)
{
    constexpr int sparks = 30;
    _audioManager.PlayOnce("sfx_iconic_tastes_bar_filling");
    _progressBar.AnimateTo(GetCorrectlyPlacedPieceCount(Data().Placements));
    // A forced drop still moves the bar, but gets no sparks and no sound of its own.
    if (drop == Drop::Forced)
        return;
    _correctPlacementEffect.transform().SetLocalPosition(Vec3(_grid.CenterOf(cell), 0));
    _correctPlacementEffect.Emit(sparks);
    _audioManager.PlayOnce("sfx_iconic_tastes_locating_correct");
}

Task<> IconicTastesPopup::PlayPuzzleComplete()
{
    co_await Delay(250ms);
    _audioManager.PlayOnce("sfx_iconic_tastes_puzzle_complete_shine");
    // Not awaited: the board grows for 0.4s, as long as the delay below, so the effect starts at
    // its largest size, about 650ms after the call.
    _puzzleRoot.ScaleTo(1.1f, 0.4s, Ease::InCubic).Then(_puzzleRoot.ScaleTo(1, 0.15s, Ease::OutCubic));
    co_await Delay(400ms);
    _completedEffect.Play();
}

void IconicTastesPopup::ToggleInfoTooltip()
{
    // Each toggle ends the earlier countdown. Otherwise a tooltip opened at 0s, closed at 2s and
    // reopened at 4s would vanish at 5s.
    _infoTooltipTimer.Cancel();
    _infoTooltipTimer.Renew();
    if (_infoTooltip.object().IsActive()) {
        _audioManager.PlayOnce("sfx_button_deselect");
        _infoTooltip.Hide();
        return;
    }
    _audioManager.PlayOnce("sfx_button_select");
    _infoTooltip.SetText(_localization.Find("iconic_tastes_bag_empty"));
    _infoTooltip.Show();
    Launch(HideInfoTooltipLater(_infoTooltipTimer.Token()));
}

Task<> IconicTastesPopup::HideInfoTooltipLater(Cancellation cancellation)
{
    co_await Delay(5s, cancellation);
    // A cancelled wait must not hide a tooltip that was opened since.
    if (!cancellation.IsCancelled())
        _infoTooltip.Hide();
}

} // namespace game
