#pragma once

#include "engine/tasks/Cancellation.h"
#include "liveops/jigsaw/IconicTastesDraggablePiece.h"
#include "liveops/jigsaw/IconicTastesRules.h"
#include "ui/popups/Popup.h"

namespace game {

class AssetBundleManager;
class AttentionManager;
class AudioManager;
class IconicTastesBagButton;
class IconicTastesTileLiveopsController;
class IconicTastesTutorial;
class SpeechBubble;
class SteppedProgressBar;
class UserPrefs;

// The jigsaw. The player takes pieces out of a basket and drags them to their places; each drop is stored at
// once. Its id is "iconic_tastes", and it is shown when the event runs and its picture is loaded.
class IconicTastesPopup : public Popup {
public:
    PopupProperties Properties() const override;
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

protected:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnDismissed() override;

private:
    void OnCloseClicked() { Launch(Dismiss()); }
    void OnClaimClicked(int step);
    void OnRecordReplaced();

    const IconicTastesLiveopsData& Data() const;
    void LayBoard(const IconicTastesPuzzleData& puzzle);
    void MakePieces(const std::vector<Sprite*>& pictures);
    void ShowSteps(const IconicTastesPuzzleData& puzzle);
    void ShowBag(int count);
    void StartTutorial();
    Task<> WelcomeNewPuzzle();

    void TakeFromBag(PointerEvent& event);
    void CancelDrag();
    void OnPieceDragStarted(IconicTastesDraggablePiece& piece);
    void OnPieceDropped(IconicTastesDraggablePiece& piece, IconicTastesDraggablePiece::Drop drop);
    void PlacePiece(const IconicTastesDraggablePiece& piece);
    void ShowPlacements(const IconicTastesDraggablePiece& dropped);
    void PlayCorrectPlacement(int cell, IconicTastesDraggablePiece::Drop drop);
    Task<> PlayPuzzleComplete();

    void ToggleInfoTooltip();
    Task<> HideInfoTooltipLater(Cancellation cancellation);

    AssetBundleManager& _assetBundleManager = inject;
    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    IconicTastesTileLiveopsController& _liveops = inject;
    Localization& _localization = inject;
    UserPrefs& _userPrefs = inject;

    Button& _closeButton = field("closeButton");
    SteppedProgressBar& _progressBar = field("progressBar");

    IconicTastesBagButton& _bagPieceButton = field("bagPieceButton");
    Object& _bagBadge = field("bagBadge");
    Label& _bagCount = field("bagCount");
    Button& _bagEmpty = field("bagEmpty");
    SpeechBubble& _infoTooltip = field("infoTooltip");

    // The area in whose middle the board lies.
    RectTransform& _puzzleRoot = field("puzzleRoot");
    Image& _board = field("board");
    // Width of the rim that the board's picture has around the cells.
    float _boardRim = field("boardRim", 24.0f);
    RectTransform& _piecesRoot = field("piecesRoot");
    const Template& _draggablePiecePrefab = field("draggablePiecePrefab");
    ParticleGraphic& _correctPlacementEffect = field("correctPlacementEffect");
    ParticleGraphic& _completedEffect = field("completedEffect");
    Transform& _newPuzzleUnlocked = field("newPuzzleUnlocked");

    IconicTastesTutorial& _tutorial = field("tutorial");

    IconicTastesGrid _grid;
    // Indexed by piece number. Only remade for a new puzzle.
    std::vector<IconicTastesDraggablePiece*> _pieces;
    std::string _lastOpenedPuzzle;
    // At most one at a time, whatever the fingers do.
    IconicTastesDraggablePiece* _dragged = nullptr;
    CancellationSource _infoTooltipTimer;
};

} // namespace game
