#pragma once

#include "app/persistence/DatabaseManager.h"
#include "engine/Log.h"
#include "engine/data/Json.h"
#include "liveops/BaseLiveopsController.h"

namespace game {

// An event that keeps its progress in a record of the player's database, of which the server has a copy:
//     class DiceAndCookTileLiveopsController : public RecordedLiveopsController<DiceAndCookLiveopsData>
// Its record has the members State and SyncCount and, where the event belongs to an episode, EpIndex. The
// record of the latest run counts.
template <class Data, class Base = BaseLiveopsController> class RecordedLiveopsController : public Base {
public:
    using Base::Base;

    LiveopsState State() const override { return _record ? _record->State : LiveopsState::Inactive; }
    // Null where the event has never run.
    const Data* Record() const { return _record.Get(); }

    bool UpdateDataFromServer(const std::string& json) override
    {
        Result<Data> sent = FromJson<Data>(json, this->Id());
        if (sent)
            Fit(*sent);
        const std::string fault = sent ? FindFault(*sent) : sent.Error();
        if (!fault.empty()) {
            Log::E(Tag, "Failed to parse {}. Skipping. {}", this->Id(), fault);
            return false;
        }
        if (_record && (_record->SyncCount >= sent->SyncCount || EpisodeOf(*sent) < EpisodeOf(*_record)))
            return false;
        Log::I(Tag, "Overriding liveops data from server: {}", this->Id());
        Store(std::move(*sent));
        this->RecordReplaced.Tell();
        return true;
    }

protected:
    static constexpr std::string_view Tag = "Liveops";

    // Says what is wrong with a record of this event; empty if nothing is. Records may come from damaged
    // saves or from the server.
    virtual std::string FindFault(const Data& record) const = 0;
    // Adapts a record that another version of the game has written. True if that has changed it.
    virtual bool Fit(Data&) const { return false; }
    // Whether a record belongs to this event. Several events may use the same record class.
    virtual bool IsOwn(const Data&) const { return true; }

    // Changes the record, stores it and raises its SyncCount, so that SendToBackend() sends it. All changes
    // go through this.
    template <class Change> void Write(const Change& change)
    {
        this->_databaseManager.User().Change(_record, [&](Data& record) {
            change(record);
            ++record.SyncCount;
        });
    }

    // Starts a new run of the event with this record. Its SyncCount is higher than that of the last run, so
    // that it also replaces the server's copy.
    void BeginRecord(Data record)
    {
        record.State = LiveopsState::Started;
        record.SyncCount = SyncCount() + 1;
        Store(std::move(record));
    }

    void ReadRecord() override
    {
        _record = {};
        for (const Stored<Data>& stored : this->_databaseManager.User().template All<Data>()) {
            if (!IsOwn(*stored))
                continue;
            if (const std::string fault = FindFault(*stored); !fault.empty())
                Log::E(Tag, "A record of {} is damaged: {}", this->Id(), fault);
            else if (!_record || EpisodeOf(*stored) >= EpisodeOf(*_record))
                _record = stored;
        }
    }

    void SetState(LiveopsState state) override
    {
        Write([state](Data& record) { record.State = state; });
    }
    int SyncCount() const override { return _record ? _record->SyncCount : 0; }
    std::string RecordAsJson() const override { return ToJson(*_record); }

private:
    static int EpisodeOf(const Data& record)
    {
        if constexpr (requires { record.EpIndex; })
            return record.EpIndex;
        else
            return 0;
    }

    // Records without a key are all kept.
    void Store(Data record)
    {
        Database& records = this->_databaseManager.User();
        _record =
            RecordClassOf<Data>().Key ? records.Replace(std::move(record)) : records.Add(std::move(record));
    }

    Stored<Data> _record;
};

} // namespace game
