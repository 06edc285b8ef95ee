#pragma once

#include "engine/container/Tied.h"
#include "liveops/RecordedLiveopsController.h"
#include "liveops/jigsaw/IconicTastesRules.h"

#include <memory>

namespace game {

class AttentionManager;
class TopScene;

// Each tile of this event fills a bag with pieces, of which the player makes pictures of dishes, one after
// the other. It has no end: when there is nothing to place, it waits for the next tile.
class IconicTastesTileLiveopsController : public RecordedLiveopsController<IconicTastesLiveopsData> {
public:
    IconicTastesTileLiveopsController();

    // Null before the first tile, and when all are solved.
    const IconicTastesPuzzleData* CurrentPuzzle() const;
    // The pictures of the current puzzle's pieces. Empty while the event waits, and before they are loaded.
    std::vector<Sprite*> PuzzleImageSprites() const;

    // A player who hasn't seen the puzzle yet is first told about the event.
    enum class Introduction { Due, Skipped };
    // Loads the picture, if it has to. The trigger tells reports what has opened the event.
    Task<> ShowPopup(std::string triggerBy, Introduction introduction = Introduction::Due);
    bool IsCurrentPuzzleShownBefore() const;
    void SetCurrentPuzzleShown();

    // The player's actions on the board. Their effects are stored when the functions return.

    // The player lets go of a piece, see IconicTastesRules.
    void PlacePiece(int pieceIndex, int toIndex);
    // Grants the step's rewards, unclaimed, and returns them. Empty if they aren't earned or were granted
    // before. With the last rewards of a solved puzzle the next one begins.
    std::vector<Reward> ClaimRewards(int stepIndex);
    // Shows granted rewards in a popup, then reopens the board if there are more to claim or pieces lie in a
    // wrong place, unless the player has gone on to something else.
    Task<> ShowRewards(std::vector<Reward> rewards);

    // Shows on the event's button how many rewards can be claimed or, if there are none, how many pieces are
    // in the bag.
    void SetBagCounter();
    // Call this when the player has been told of the event that a tile has begun.
    void UnlockButton();

    void ShowCurrentPopup(std::string trigger) override { Launch(ShowPopup(std::move(trigger))); }

    Task<> Init() override;
    bool OnTileUnlocked(const EpisodeTile& tile, int episodeIndex) override;
    void UpdateButton(MetaLiveopsButtonWidget& button) override;
    std::optional<Reminder> GetNotification() const override;

protected:
    void ReadRecord() override;
    std::string FindFault(const IconicTastesLiveopsData& record) const override;
    bool Fit(IconicTastesLiveopsData& record) const override;
    std::string ProgressText() const override;

private:
    static constexpr std::string_view Tag = "IconicTastes";

    int GetEarnedButUnclaimedRewardCount() const;
    void ReportPuzzle() const;
    void OnPuzzleBegun();
    void OnPuzzleSolved(const std::string& image);
    Task<bool> LoadCurrentPuzzleImage();
    Task<> DownloadRemainingPuzzleImages();

    AttentionManager& _attentionManager = inject;
    TopScene& _topScene = inject;

    // Null where they can't be read.
    const IconicTastesReadonlyData* _jigsaws = nullptr;
    Handle<MetaLiveopsButtonWidget> _button;
    // Set while a jigsaw is being opened. Ends with the map from which the player has opened it.
    std::shared_ptr<Tied> _openingFor;
};

} // namespace game
