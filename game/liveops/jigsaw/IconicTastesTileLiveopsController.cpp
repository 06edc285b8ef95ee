/*
 * Runs the jigsaw event: it joins the rules to the stored record, the puzzle pictures, the rewards
 * and the button on the map. A change is made on a copy of the record, which Write or BeginRecord
 * then stores as a whole. While the state is Started there is a puzzle for the record's index, and
 * much of the code here relies on that by checking State before it uses CurrentPuzzle. Init has to
 * load the jigsaws before the record is read, as the record is fitted to them.
 */
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/persistence/Prefs.h"
#include "app/startup/TopScene.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "engine/Frame.h"
#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Localization.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/jigsaw/IconicTastesSignals.h"
#include "liveops/popups/LiveopsPopupData.h"
#include "meta/liveops/LiveopsRewardPopup.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

namespace game {

namespace {

constexpr std::string_view LastShownKey = "iconic_tastes_last_shown";
constexpr std::string_view JigsawsKey = "iconic_tastes_data";

// The player is reminded of unclaimed rewards after this time.
constexpr Ticks JigsawReminderTime = std::chrono::hours(2);

// All that the event asks for by its name.
void CheckIconicTastes(ContentCheck& check)
{
    check.Where = JigsawsKey;
    const auto* const jigsaws = check.Find<IconicTastesReadonlyData>(JigsawsKey);
    if (jigsaws == nullptr)
        return;
    for (const IconicTastesPuzzleData& puzzle : jigsaws->Puzzles) {
        check.Expect<Sprite>(puzzle.BoardName());
        const auto* const pieces = check.Find<SpriteSheet>(puzzle.ImageName());
        // PuzzleImageSprites gives nothing for a sheet of another size, so such a puzzle could not
        // be opened.
        if (pieces == nullptr || pieces->Sprites.size() != puzzle.PieceCount())
            check.Refuse("there has to be a sheet '{}' with {} pieces", puzzle.ImageName(),
                         puzzle.PieceCount());
    }
    for (const char* const popup : {"popup_iconic_tastes", "popup_iconic_tastes_starter"})
        check.Expect<Popup>(popup);
    for (const char* const term : {"notification_iconic_tastes_title", "notification_iconic_tastes_body"})
        check.Expect<Term>(term);
}

REGISTER_CHECK(CheckIconicTastes);

} // namespace

IconicTastesTileLiveopsController::IconicTastesTileLiveopsController()
    : RecordedLiveopsController({.Id = "iconic_tastes",
                                 .AnalyticsShortName = "IconicTastes",
                                 .NotificationName = "Iconic Tastes",
                                 .IsAnnounced = true})
{
}

const IconicTastesPuzzleData* IconicTastesTileLiveopsController::CurrentPuzzle() const
{
    // Null also after the last puzzle, when the index points past the list.
    return _jigsaws != nullptr && Record() != nullptr ? _jigsaws->Find(Record()->PuzzleIndex) : nullptr;
}

Task<> IconicTastesTileLiveopsController::Init()
{
    _jigsaws = _assetBundleManager.LoadAsset<IconicTastesReadonlyData>(JigsawsKey);
    // Ends the start here, since ReportPuzzle would use the null pointer during ReadRecord.
    if (_jigsaws == nullptr)
        throw std::runtime_error("There are no jigsaws.");
    co_await RecordedLiveopsController::Init();
    if (State() == LiveopsState::Started)
        Launch(DownloadRemainingPuzzleImages());
}

void IconicTastesTileLiveopsController::ReadRecord()
{
    Database& records = _databaseManager.User();
    const Stored<IconicTastesLiveopsData> stored = records.Find<IconicTastesLiveopsData>(Id());
    // Taken from the record as stored, because Fit may start it just below.
    const bool hasWaited = stored && stored->State == LiveopsState::Inactive;
    if (stored)
        if (IconicTastesLiveopsData fitting = *stored; Fit(fitting)) {
            // Fitting is a change like any other, so the count rises with it. The fitted record is
            // stored before the base class reads it, which therefore sees only the new one.
            ++fitting.SyncCount;
            records.Replace(std::move(fitting));
        }
    RecordedLiveopsController::ReadRecord();
    ReportPuzzle();
    // New puzzles have reached a record whose pieces were waiting. The start is reported here, as
    // no tile does it.
    if (hasWaited && State() == LiveopsState::Started)
        OnPuzzleBegun();
}

void IconicTastesTileLiveopsController::ReportPuzzle() const
{
    // Without a record the first puzzle is named, the one a new record would begin with.
    if (const auto* const puzzle = _jigsaws->Find(Record() != nullptr ? Record()->PuzzleIndex : 0))
        Log::I(Tag, "Puzzle game set as {}.", puzzle->Name);
    else
        Log::I(Tag, "No puzzle game left to play.");
}

// Call this only while the event is started, since the puzzle isn't checked for null.
void IconicTastesTileLiveopsController::OnPuzzleBegun()
{
    OnBegun({
        {"puzzle_type", CurrentPuzzle()->Name}
    });
}

bool IconicTastesTileLiveopsController::OnTileUnlocked(const EpisodeTile&, int)
{
    // A later tile brings the pieces of this one.
    if (_jigsaws == nullptr) {
        // Nothing is written here, so the record's tile index stays where it is and the next tile
        // takes this entry.
        Log::E(Tag, "{} can't begin: there are no jigsaws.", Id());
        return false;
    }
    const bool hasWaited = State() == LiveopsState::Inactive;
    // The first tile finds no record and begins with an empty one.
    IconicTastesLiveopsData data = Record() != nullptr ? *Record() : IconicTastesLiveopsData();
    AddPiecesOfTile(data, *_jigsaws);
    if (data.State == LiveopsState::Started)
        BeginRecord(std::move(data));
    else
        Write([&data](IconicTastesLiveopsData& record) { record = data; });
    // True for the tile that sets the event going, but not for further tiles during a puzzle, so
    // the start isn't reported twice.
    if (hasWaited && State() == LiveopsState::Started) {
        OnPuzzleBegun();
        Launch(DownloadRemainingPuzzleImages());
    }
    return true;
}

void IconicTastesTileLiveopsController::UnlockButton()
{
    // Skips a button that is already unlocked, while one that doesn't exist yet is still
    // announced.
    if (!_button || _button->IsLocked())
        _bus.Fire(LiveopsActivatedSignal{Id()});
}

// Needs a record, so check for Started first.
bool IconicTastesTileLiveopsController::IsCurrentPuzzleShownBefore() const
{
    const IconicTastesLiveopsData& data = *Record();
    // The indices only grow, so a higher one shown means that this one is past. The default of -1
    // lies below the first index. A piece on the board also proves that the puzzle was seen, even
    // without the stored number.
    return _userPrefs.GetInt(LastShownKey, -1) >= data.PuzzleIndex ||
           FindPiecesInBag(data.Placements).size() < data.Placements.size();
}

void IconicTastesTileLiveopsController::SetCurrentPuzzleShown()
{
    _userPrefs.SetInt(LastShownKey, Record()->PuzzleIndex);
}

// Opens the introduction, the jigsaw or a message about the connection. The starter popup calls
// this again with Introduction::Skipped to get to the jigsaw itself.
Task<> IconicTastesTileLiveopsController::ShowPopup(std::string triggerBy, Introduction introduction)
{
    // A picture may take its time, while the player touches again, or leaves the map.
    if (State() != LiveopsState::Started || (_openingFor != nullptr && !_openingFor->HasEnded()))
        co_return;
    // Tied to the scene's container, so that HasEnded tells after the wait whether this map is
    // still there. An opening left behind by an old map doesn't block the next one.
    const auto map = std::make_shared<Tied>(&_topScene.container());
    _openingFor = map;
    const bool isNew = introduction == Introduction::Due && !IsCurrentPuzzleShownBefore();
    // The introduction needs no picture, so it opens without waiting for the download.
    const bool isLoaded = isNew || co_await LoadCurrentPuzzleImage();
    // Leaves _openingFor alone: by now it may belong to an opening on another map.
    if (map->HasEnded())
        co_return;
    if (isNew) {
        co_await _popupManager.ShowAsync(
            Id() + "_starter", LiveopsPopupData{.LiveopsId = Id(), .Trigger = std::move(triggerBy)});
    } else if (!isLoaded) {
        _popupManager.Show("no_connection");
    } else {
        _bus.Fire(AnalyticsLiveOpsPopupOpen{.Trigger = std::move(triggerBy),
                                            .EventName = std::string(Traits().AnalyticsShortName),
                                            .EventSituation = static_cast<int>(State())});
        co_await _popupManager.ShowAsync(Id());
    }
    _openingFor.reset();
}

std::vector<Sprite*> IconicTastesTileLiveopsController::PuzzleImageSprites() const
{
    const IconicTastesPuzzleData* const puzzle = CurrentPuzzle();
    // The state is checked first because the puzzle may be null otherwise.
    if (State() != LiveopsState::Started || !_assetBundleManager.IsBundleLoaded(puzzle->ImageName()))
        return {};
    const auto* const pieces = _assetBundleManager.LoadAsset<SpriteSheet>(puzzle->ImageName());
    // A sheet of the wrong size counts as not loaded, so that no piece is left without a sprite.
    return pieces != nullptr && pieces->Sprites.size() == puzzle->PieceCount() ? pieces->Sprites
                                                                               : std::vector<Sprite*>();
}

Task<bool> IconicTastesTileLiveopsController::LoadCurrentPuzzleImage()
{
    // Copies of the names, since the record may move to another puzzle during the waits below.
    const std::string name = CurrentPuzzle()->Name, image = CurrentPuzzle()->ImageName();
    if (!_assetBundleManager.IsBundleDownloaded(image))
        co_await _assetBundleManager.DownloadAndUpdateAssetBundle(image);
    // Asked again, because the download may have failed.
    if (!_assetBundleManager.IsBundleDownloaded(image)) {
        Log::E(Tag, "Could not download iconic tastes puzzle image for: {}", name);
        co_return false;
    }
    if (!_assetBundleManager.IsBundleLoaded(image)) {
        // Touches are locked while the bundle loads, but not during the download, which can take
        // much longer.
        const AttentionManager::TouchLock touchLock(_attentionManager);
        co_await _assetBundleManager.LoadAssetBundle(image);
    }
    co_return !PuzzleImageSprites().empty();
}

// Downloads one by one, so that the first arrives soon. Solved puzzles aren't shown again.
Task<> IconicTastesTileLiveopsController::DownloadRemainingPuzzleImages()
{
    // Goes on from the current index until Find gives null behind the last puzzle.
    for (int i = Record()->PuzzleIndex; const IconicTastesPuzzleData* const puzzle = _jigsaws->Find(i); ++i)
        if (!_assetBundleManager.IsBundleDownloaded(puzzle->ImageName()))
            co_await _assetBundleManager.DownloadAndUpdateAssetBundle(puzzle->ImageName());
}

// Drops on a board that isn't being played are ignored. The indices are passed on as they are.
void IconicTastesTileLiveopsController::PlacePiece(int pieceIndex, int toIndex)
{
    if (State() != LiveopsState::Started)
        return;
    IconicTastesLiveopsData data = *Record();
    // The prefix is needed, as this method's own name hides the function of the rules. A drop that
    // changes nothing is not written.
    if (!game::PlacePiece(data, CurrentPuzzle()->Width, pieceIndex, toIndex))
        return;
    Write([&data](IconicTastesLiveopsData& record) { record = data; });
    if (AreAllPiecesInCorrectPlaces(data.Placements))
        _bus.Fire(AnalyticsIconicTastesCompleteSignal{.PuzzleType = CurrentPuzzle()->Name});
}

// Pays one step and, with the last open one, moves on to the next puzzle. An empty result means
// that nothing was paid: the event isn't running, the step isn't earned, or it is claimed already.
std::vector<Reward> IconicTastesTileLiveopsController::ClaimRewards(int stepIndex)
{
    if (State() != LiveopsState::Started || !CanClaim(*Record(), *CurrentPuzzle(), stepIndex))
        return {};
    // A copy, because CurrentPuzzle gives the next one once the record is written. The rewards
    // refer into this copy, and its image name is needed at the end.
    const IconicTastesPuzzleData puzzle = *CurrentPuzzle();
    const std::vector<Reward>& rewards = puzzle.Steps[static_cast<std::size_t>(stepIndex)].Rewards;
    IconicTastesLiveopsData data = *Record();
    data.ClaimedSteps.push_back(stepIndex);
    // Steps can be claimed in any order, so their number decides. With two steps, claiming 1 and
    // then 0 ends the puzzle on 0.
    const bool isSolved =
        data.ClaimedSteps.size() == puzzle.Steps.size() && AreAllPiecesInCorrectPlaces(data.Placements);
    if (isSolved)
        SetNextPuzzle(data, *_jigsaws);
    // The reports tell the progress of the record, so they come before it changes.
    ReportClaim(rewards);
    // The copy already shows that no puzzle or no piece is left, while the record still holds the
    // solved board for the report, for instance as 4/4.
    if (data.State != LiveopsState::Started)
        ReportFinish();
    // Rewards, step and next puzzle belong together, whenever the game ends.
    _databaseManager.User().Write([&] {
        _rewardManager.GiveRewards(rewards, Id(), Grant::Unclaimed);
        Write([&data](IconicTastesLiveopsData& record) { record = data; });
        _userPrefs.ForceFlush();
    });
    // Has to follow the write, since OnPuzzleSolved reads the state and the next puzzle from the
    // record.
    if (isSolved)
        OnPuzzleSolved(puzzle.ImageName());
    Launch(SendToBackend());
    SetBagCounter();
    return rewards;
}

void IconicTastesTileLiveopsController::OnPuzzleSolved(const std::string& image)
{
    // The image is passed in by name, as CurrentPuzzle no longer leads to the solved puzzle.
    _assetBundleManager.UnloadAssetBundle(image);
    const bool goesOn = State() == LiveopsState::Started;
    // There may be a next puzzle although the event stops, namely when the bag is empty.
    if (const IconicTastesPuzzleData* const next = CurrentPuzzle())
        Log::I(Tag, "Moving to the next puzzle: {}. Bag count: {}. Immediately start: {}.", next->Name,
               Record()->BagCount, goesOn ? "True" : "False");
    else
        Log::I(Tag,
               "Cannot set next puzzle, because there is no next puzzle to play. Incrementing puzzle index "
               "for future update.");
    if (goesOn)
        return;
    // Reached when the event has to wait, so moving straight on to another puzzle doesn't count as
    // an end.
    _bus.Fire(LiveopsDeactivatedSignal{Id()});
    _bus.Fire(LiveopsCompletePopupDismissedSignal{Id()});
}

Task<> IconicTastesTileLiveopsController::ShowRewards(std::vector<Reward> rewards)
{
    if (rewards.empty())
        co_return;
    const LiveopsRewardPopupData data{.Sets = {{.Title = Id() + "_logo", .Rewards = rewards}}};
    co_await _topScene.Find<RewardDistributeSystem>()->ShowPopup("liveops_reward", data, rewards);
    // Returns to the jigsaw only if there is something to do on it: another reward to claim, or a
    // piece to move out of a wrong place.
    if (GetEarnedButUnclaimedRewardCount() == 0 && !IsAnyPieceInWrongPlace(Record()->Placements))
        co_return;
    co_await Delay(500ms);
    // The player may have opened something else.
    if (_attentionManager.IsIdle(AttentionLayers::Home))
        co_await ShowPopup("after_reward_claim");
}

int IconicTastesTileLiveopsController::GetEarnedButUnclaimedRewardCount() const
{
    // Gives 0 while the event waits, so callers need no check of their own and the null puzzle
    // isn't used.
    return State() == LiveopsState::Started
               ? game::GetEarnedButUnclaimedRewardCount(*Record(), *CurrentPuzzle())
               : 0;
}

void IconicTastesTileLiveopsController::UpdateButton(MetaLiveopsButtonWidget& button)
{
    RecordedLiveopsController::UpdateButton(button);
    // Kept for later changes of the counter, which come from claims and from tiles.
    _button = button;
    SetBagCounter();
}

void IconicTastesTileLiveopsController::SetBagCounter()
{
    // A locked button is left as it is, and UpdateButton sets the counter again.
    if (!_button || _button->IsLocked() || State() != LiveopsState::Started)
        return;
    using Style = MetaLiveopsButtonWidget::NotificationStyle;
    const int unclaimed = GetEarnedButUnclaimedRewardCount(), bag = Record()->BagCount;
    // Rewards go before pieces: with one reward open and four pieces in the bag the button shows a
    // green 1, and after the claim a red 4.
    _button->SetNotification(unclaimed > 0 ? Style::Green
                             : bag > 0     ? Style::Red
                                           : Style::Hidden,
                             fmt::to_string(unclaimed > 0 ? unclaimed : bag));
}

std::optional<BaseLiveopsController::Reminder> IconicTastesTileLiveopsController::GetNotification() const
{
    if (GetEarnedButUnclaimedRewardCount() == 0)
        return std::nullopt;
    Reminder reminder = MakeReminder(JigsawReminderTime);
    // The puzzle's name sets the reminders of different puzzles apart. A puzzle exists here, as
    // the count above is 0 without one.
    reminder.notification.Identifier += " " + CurrentPuzzle()->Name;
    return reminder;
}

std::string IconicTastesTileLiveopsController::FindFault(const IconicTastesLiveopsData& record) const
{
    // An empty text means that the record is right, so without jigsaws every record is refused.
    return _jigsaws != nullptr ? game::FindFault(record, *_jigsaws) : "there are no jigsaws";
}

bool IconicTastesTileLiveopsController::Fit(IconicTastesLiveopsData& record) const
{
    // Without jigsaws nothing can be compared, so the record stays as it is.
    return _jigsaws != nullptr && FitToJigsaws(record, *_jigsaws);
}

std::string IconicTastesTileLiveopsController::ProgressText() const
{
    if (Record() == nullptr)
        return "Error";
    const std::vector<int>& placements = Record()->Placements;
    // Counts the pieces that fit, not all that are laid: two right and one wrong on a board of six
    // give 2/6.
    return fmt::format("{}/{}", GetCorrectlyPlacedPieceCount(placements), placements.size());
}

} // namespace game
