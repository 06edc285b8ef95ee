#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/device/Lifecycle.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
struct HttpResponse;
}

namespace game {

using namespace engine;

class InventoryVersion;
class PurchaseLedger;
class ServerDemands;
class ServerManager;

// Whether the server knows the player's progress.
enum class SessionServerSaveStatus { Unsaved, Inprogress, Saved };

// Sees to it that the server knows what the player wins and spends: whenever InventoryVersion has changed,
// the whole progress is sent together with the next request, at the latest within a second of the answer to
// the last save, or when the player turns away, since he may go on with another device.
class ProgressSaver : public Initializable, private LifecycleListener {
public:
    void Initialize() override;

    SessionServerSaveStatus SaveStatus() const;
    // Whether a save of the whole progress hasn't been answered yet.
    bool IsSaving() const { return _unansweredSaves > 0; }

    // Call this when the player comes back, who may have used another device meanwhile.
    void OnPlayerReturned();

    // Called by ServerManager: when other requests no longer have to wait for the first login, and before
    // each request that hasn't the whole progress.
    void OnFirstLoginEnded();
    void OnOtherRequest();

    // A save of the whole progress, which has to live as long as its request. If it goes without an answer,
    // because of an error for example, the progress is still to be saved.
    class Save {
    public:
        explicit Save(ProgressSaver& saver);
        ~Save();
        Save(const Save&) = delete;
        Save& operator=(const Save&) = delete;

        // The version to send.
        std::int64_t Version() const { return _version; }
        // Call this for each answer until one is the server's.
        void OnAnswered(const HttpResponse& answer);

    private:
        ProgressSaver& _saver;
        std::int64_t _version;
        // The player's last return before this save.
        int _return;
        // The purchases in it that the server didn't have before.
        std::vector<std::string> _purchases;
        bool _isAnswered = false;
    };

private:
    void OnTimeTicked();
    void OnFocusChanged(bool isFocused) override;
    void SaveChanges();
    void TakeLead();

    InventoryVersion& _inventoryVersion = inject;
    Lifecycle& _lifecycle = inject;
    PurchaseLedger& _purchaseLedger = inject;
    ServerDemands& _demands = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;

    // The state of the last save, and the InventoryVersion that it has sent. Without a save, that at the end
    // of the first login.
    SessionServerSaveStatus _status = SessionServerSaveStatus::Unsaved;
    std::optional<std::int64_t> _sentVersion;
    // Of two devices, the one with the higher version overrules the other. The first change on a device that
    // is up to date raises its version by this much. So up to about 100 changes that the player makes on
    // another device before it has a connection don't overrule this one.
    static constexpr std::int64_t Lead = 100;
    // What is known of this device's version since the player's last return. While he is away, answers to
    // earlier saves tell nothing: he may use another device by now.
    enum class Standing { Away, Unknown, UpToDate, Leading };
    Standing _standing = Standing::Unknown;
    int _returnCount = 0;
    // Changes wait for the answers, which may bring the progress of another device. Sent before, they would
    // overrule it.
    int _unansweredSaves = 0;
};

} // namespace game
