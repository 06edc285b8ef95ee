#include "online/ProgressSaver.h"

#include "app/Signals.h"
#include "economy/InventoryVersion.h"
#include "economy/shop/PurchaseLedger.h"
#include "engine/container/SignalBus.h"
#include "engine/net/HttpClient.h"
#include "online/ServerCatalog.h"
#include "online/ServerDemands.h"
#include "online/ServerManager.h"
#include "online/commands/SaveCommand.h"

namespace game {

void ProgressSaver::Initialize()
{
    _bus.Subscribe<TimeTickedSignal>(this, &ProgressSaver::OnTimeTicked);
    _lifecycle.Add(*this);
}

SessionServerSaveStatus ProgressSaver::SaveStatus() const
{
    return _sentVersion == _inventoryVersion.Get() ? _status : SessionServerSaveStatus::Unsaved;
}

// Tries each change once. If that fails, the progress goes along with the next request.
void ProgressSaver::OnTimeTicked()
{
    if (_sentVersion != _inventoryVersion.Get() && !IsSaving())
        SaveChanges();
}

// A save never starts another one: where all requests fail, that would go on without end.
void ProgressSaver::OnOtherRequest()
{
    if (SaveStatus() == SessionServerSaveStatus::Unsaved && !IsSaving())
        SaveChanges();
}

// Called after all listeners of ApplicationFocusChangedSignal, so the server also gets what they have
// changed. Otherwise this device would seem to be ahead of the one on which the player goes on.
void ProgressSaver::OnFocusChanged(bool isFocused)
{
    if (isFocused)
        return;
    if (SaveStatus() == SessionServerSaveStatus::Unsaved)
        SaveChanges();
    _standing = Standing::Away;
}

void ProgressSaver::SaveChanges()
{
    // During the first login the server may still have a newer progress, and one that is about to be replaced
    // isn't sent any more.
    if (_sentVersion && !_demands.WillReplaceProgress())
        Launch(_serverManager.Execute<SaveCommand>());
}

// Some scenes begin without a save: the login has failed, or their progress has just come from the server.
// Each change from here on is sent there, too.
void ProgressSaver::OnFirstLoginEnded()
{
    if (!_sentVersion)
        _sentVersion = _inventoryVersion.Get();
}

void ProgressSaver::OnPlayerReturned()
{
    ++_returnCount;
    _standing = Standing::Unknown;
}

void ProgressSaver::TakeLead()
{
    const std::int64_t version = _inventoryVersion.Get();
    if (_standing != Standing::UpToDate || version == _inventoryVersion.GetSaved())
        return;
    _standing = Standing::Leading;
    _inventoryVersion.Set(version + Lead);
}

ProgressSaver::Save::Save(ProgressSaver& saver)
    : _saver(saver), _return(saver._returnCount), _purchases(saver._purchaseLedger.FindUnsaved())
{
    saver.TakeLead();
    saver._sentVersion = _version = saver._inventoryVersion.Get();
    saver._status = SessionServerSaveStatus::Inprogress;
    ++saver._unansweredSaves;
}

ProgressSaver::Save::~Save()
{
    if (_isAnswered)
        return;
    --_saver._unansweredSaves;
    _saver._status = SessionServerSaveStatus::Unsaved;
}

void ProgressSaver::Save::OnAnswered(const HttpResponse& answer)
{
    const ServerStatusCodeHandler code(answer);
    // An answer without a code isn't the server's: networks that ask for a login first answer with a page.
    _isAnswered = answer.Status == 200 && !code.Code().empty();
    if (!_isAnswered)
        return;
    --_saver._unansweredSaves;
    if (!code.IsSuccess())
        return;
    _saver._purchaseLedger.OnSaved(_purchases);
    if (_return == _saver._returnCount && _saver._standing == Standing::Unknown) {
        _saver._standing = Standing::UpToDate;
        // What the player did before there was a connection leads, too. The next save tells the server.
        _saver.TakeLead();
    }
    if (_version != _saver._sentVersion)
        return;
    _saver._status = SessionServerSaveStatus::Saved;
    _saver._inventoryVersion.SetSaved(_version);
}

} // namespace game
