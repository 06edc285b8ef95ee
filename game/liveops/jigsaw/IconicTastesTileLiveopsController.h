#pragma once

#include "engine/Tied.h"
#include "liveops/RecordedLiveopsController.h"
#include "liveops/jigsaw/IconicTastesRules.h"

#include <memory>

namespace game {

class TopScene;

// Each tile of this event fills a bag with pieces, of which the player makes pictures of dishes, one after
// the other. It has no end: when there is nothing to place, it waits for the next tile.
class IconicTastesTileLiveopsController : public RecordedLiveopsController<IconicTastesLiveopsData> {
public:
    IconicTastesTileLiveopsController();

    // Null before the first tile, and when all are solved.
    const IconicTastesPuzzleData* CurrentPuzzle() const;
    // Its pieces. None while the event waits, or before their picture was loaded.
    std::vector<Sprite*> PuzzleImageSprites() const;

    // A player who hasn't seen the puzzle yet is first told about the event.
    enum class Introduction { Due, Skipped };
    // Loads the picture, if it has to. The trigger tells reports what has opened the event.
    Task<> ShowPopup(std::string triggerBy, Introduction introduction = Introduction::Due);
    bool IsCurrentPuzzleShownBefore() const;
    void SetCurrentPuzzleShown();

    // What the player does on the board. It is stored when these return, whatever happens then.

    // The player lets go of a piece, see IconicTastesRules.
    void PlacePiece(int pieceIndex, int toIndex);
    // The rewards are granted unclaimed, and only once: again there are none. With the last ones of a solved
    // puzzle the next one begins.
    std::vector<Reward> ClaimRewards(int stepIndex);
    // Celebrates them, and leads back to the board if something waits there.
    Task<> ShowRewards(std::vector<Reward> rewards);

    // The button tells how many rewards wait, or else how many pieces.
    void SetBagCounter();
    // What a tile has brought has flown into the button.
    void OnPiecesArrived();

    void ShowCurrentPopup(std::string trigger) override { Launch(ShowPopup(std::move(trigger))); }

    Task<> Init() override;
    bool OnTileUnlocked(const EpisodeTile& tile, int episodeIndex) override;
    void UpdateButton(MetaLiveopsButtonWidget& button) override;
    std::optional<Reminder> GetNotification() const override;

protected:
    void ReadRecord() override;
    std::string FindFault(const IconicTastesLiveopsData& record) const override;
    std::string ProgressText() const override;
    std::map<std::string, std::string> ReportDetails() const override;

private:
    static constexpr std::string_view Tag = "IconicTastes";

    int GetEarnedButUnclaimedRewardCount() const;
    void ReportPuzzle() const;
    void OnPuzzleSolved(const std::string& image);
    Task<bool> LoadCurrentPuzzleImage();
    Task<> DownloadRemainingPuzzleImages();
    Task<> ShowPopupAfterRewardClaim();

    TopScene& _topScene = inject;

    // Null where they can't be read.
    const IconicTastesReadonlyData* _jigsaws = nullptr;
    Handle<MetaLiveopsButtonWidget> _button;
    // Ends with the map on which the player has asked for the jigsaw. Null while none is being opened.
    std::shared_ptr<Tied> _openingFor;
};

} // namespace game
