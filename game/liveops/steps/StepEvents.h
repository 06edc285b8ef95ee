/*
 * Connects events with steps to the record classes that keep their state. The template answers
 * what StepLiveopsController leaves open, such as steps, progress and end time, for whichever
 * record class it is given. The classes derived from it say how many tokens a level brings, and
 * some of them also which gameplay signals count. The two events that collect special items go
 * through one more shared class, which is told the item's id by their constructors.
 */
#pragma once

#include "liveops/RecordedLiveopsController.h"
#include "liveops/steps/StepLiveopsController.h"
#include "liveops/steps/StepRecords.h"

namespace game {

// An event with steps whose records are of this class.
template <class Data>
class RecordedStepLiveopsController : public RecordedLiveopsController<Data, StepLiveopsController> {
public:
    using RecordedLiveopsController<Data, StepLiveopsController>::RecordedLiveopsController;

    // Must hold a value while the state is Started, because GetNotification() dereferences it then
    // without a test.
    std::optional<Date> EndTime() const override;
    // Goal() takes the count of the last element, so the steps have to stand in ascending order of
    // Count.
    const std::vector<LiveopsStep>& Steps() const override;
    StepProgress Progress() const override;

protected:
    void Begin(const StepEventTileData& tile, int episodeIndex, Date end) override;
    // Progress() has to return the new values at once: AddTokens() and GiveNextStep() read them
    // back straight after this call.
    void SetProgress(const StepProgress& progress) override;
    int DurationInMinutes() const override;
    bool IsIntroduced() const override;
    std::string FindFault(const Data& record) const override;
    // Fills fields that only this record class has.
    virtual void Complete(Data&) const {}
};

// These declarations stop implicit instantiation here, so one source file must hold the matching
// explicit instantiations, or linking fails.
extern template class RecordedStepLiveopsController<BirthdayCakeLiveopsData>;
extern template class RecordedStepLiveopsController<ElectroChefLiveopsData>;
extern template class RecordedStepLiveopsController<SpecialItemCollectLiveopsData>;

// Each won level brings a candle.
class BirthdayCakeTileLiveopsController : public RecordedStepLiveopsController<BirthdayCakeLiveopsData> {
public:
    BirthdayCakeTileLiveopsController();
    int CountTokens(const LastPlayedLevelData& level) const override;
};

// Each time that the enhanced mode is activated brings a spatula.
class ElectroChefTileLiveopsController : public RecordedStepLiveopsController<ElectroChefLiveopsData> {
public:
    ElectroChefTileLiveopsController();
    int CountTokens(const LastPlayedLevelData& level) const override;
    bool Counts(const GameplayLiveopsEventSignal& signal) const override;
};

// Special items of one kind are collected that pop in won levels.
class SpecialItemCollectLiveopsController
    : public RecordedStepLiveopsController<SpecialItemCollectLiveopsData> {
public:
    int CountTokens(const LastPlayedLevelData& level) const override;
    bool Counts(const GameplayLiveopsEventSignal& signal) const override;

protected:
    SpecialItemCollectLiveopsController(const LiveopsTraits& traits, int specialItemId);
    // Records of both item events have the same class, so the type alone can't tell whose a record
    // is.
    bool IsOwn(const SpecialItemCollectLiveopsData& record) const override;
    std::string FindFault(const SpecialItemCollectLiveopsData& record) const override;
    // SpecialItemId and the separate Id key exist only in this record class, so the template can't
    // fill them.
    void Complete(SpecialItemCollectLiveopsData& record) const override;
    std::string RemainingGiftsMessage() const override;

private:
    int _specialItemId;
};

class RocketCollectTileLiveopsController : public SpecialItemCollectLiveopsController {
public:
    RocketCollectTileLiveopsController();
};

class HelibombCollectTileLiveopsController : public SpecialItemCollectLiveopsController {
public:
    HelibombCollectTileLiveopsController();
};

} // namespace game
