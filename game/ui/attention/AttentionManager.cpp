/*
 * Decides which attentions run, in which order, and whether the player can touch anything
 * meanwhile. Each layer has a queue and a list of active entries: Add only queues, ProcessQueue
 * moves the next entries to the active ones and launches a task for each, and Finish removes an
 * entry when its task ends and processes the queue again. Entries are found again by their number,
 * because attentions may change the lists while they are being started. Changes to the entries are
 * followed by UpdateInput, which works out the touch state from all layers afresh.
 */
#include "ui/attention/AttentionManager.h"

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/ui/EventSystem.h"

#include <algorithm>
#include <tuple>

namespace game {

namespace {

constexpr std::string_view AttentionManagerTag = "AttentionManager";
// In the order of AttentionLayers.
constexpr std::array<std::string_view, 3> LayerNames{"Home", "Leaderboard", "Game"};

template <class Entries, class Value, class Member>
auto FindEntry(const Entries& entries, const Value& value, Member member)
{
    // Each entry is dereferenced, so the list must not contain null pointers.
    return std::ranges::find(entries, value, [member](const auto& entry) { return (*entry).*member; });
}

template <class Entries, class Value, class Member>
bool HasOne(const Entries& entries, const Value& value, Member member)
{
    return FindEntry(entries, value, member) != entries.end();
}

} // namespace

void AttentionManager::Add(IAttention& attention)
{
    // The properties are read here and kept, so later changes in the attention's answer have no
    // effect on its entry.
    AttentionProperties properties = attention.GetProperties();
    if (IsAdded(attention)) {
        Log::E(AttentionManagerTag, "{} has been added already.", properties.Name);
        return;
    }
    Log::D(AttentionManagerTag, "{} added.", properties.Name);
    Layer& layer = In(properties.Layer.value_or(_activeLayer));
    Entry& entry = *layer.Queue.emplace_back(std::make_unique<Entry>(*this, attention));
    entry.LocksInput = properties.ShouldLockInputWhileInQueue;
    entry.Properties = std::move(properties);
    entry.Number = ++_lastNumber;
    // The entry is complete by now and isn't used afterwards, so the callback may change the
    // queue.
    attention.OnAttentionQueued();
    UpdateInput();
}

void AttentionManager::AddAndStart(IAttention& attention)
{
    // For a layer that isn't active the attention is only queued, and ProcessQueue logs an error.
    const AttentionLayers layer = attention.GetProperties().Layer.value_or(_activeLayer);
    Add(attention);
    ProcessQueue(layer);
}

void AttentionManager::AddInTurn(IAttention& attention)
{
    Add(attention);
    Launch(ProcessSoon());
}

Task<> AttentionManager::ProcessSoon()
{
    // Attentions that are added within one frame are thus sorted together before one starts. If
    // nothing runs, a popup of priority 0 and then a reward of -1 give the reward first.
    co_await NextFrame();
    // The layer that is active now counts, even if another one was when the attention was added.
    if (!In(_activeLayer).Queue.empty())
        ProcessQueue(_activeLayer);
}

// Looks through all layers, so an attention can't wait in one while it runs in another.
bool AttentionManager::IsAdded(const IAttention& attention) const
{
    return std::ranges::any_of(_layers, [&](const Layer& layer) {
        return HasOne(layer.Queue, &attention, &Entry::Attention) ||
               HasOne(layer.Active, &attention, &Entry::Attention);
    });
}

void AttentionManager::ProcessQueue(AttentionLayers requested)
{
    if (requested != _activeLayer) {
        Log::E(AttentionManagerTag, "Failed to process queue, requested layer is not currently active.");
        return;
    }
    if (_isStopped)
        return;
    Layer& layer = In(requested);
    if (layer.Queue.empty() && layer.Active.empty())
        Log::I(AttentionManagerTag, "<color=white>Queue finished!</color>");

    // All chosen entries become active before the first one starts, as a task that ends at once
    // leads back here through Finish. Only numbers are kept, since such a change to the list would
    // invalidate iterators.
    std::vector<int> next;
    for (std::unique_ptr<Entry>& entry : TakeNext(layer)) {
        next.push_back(entry->Number);
        // From here on the lock for running replaces the lock for waiting.
        entry->LocksInput = entry->Properties.ShouldLockInputWhileActive;
        layer.Active.push_back(std::move(entry));
    }
    UpdateInput();
    for (const int number : next) {
        // An earlier attention may have cleared the layer.
        const auto entry = FindEntry(layer.Active, number, &Entry::Number);
        if (entry == layer.Active.end())
            continue;
        Log::I(AttentionManagerTag, "<color=green>{}</color>", (*entry)->Properties.Name);
        Launch(Run(*(*entry)->Attention, *this, number, (*entry)->Properties.Name));
    }
}

AttentionManager::Entries AttentionManager::TakeNext(Layer& layer)
{
    // False sorts before true, so the player's own wishes lead, then lower priorities, then older
    // entries.
    std::ranges::sort(layer.Queue, {}, [](const std::unique_ptr<Entry>& entry) {
        const bool isOwnWish = entry->Properties.ShowType == AttentionShowType::UserInput;
        return std::tuple(!isOwnWish, entry->Properties.Priority, entry->Number);
    });

    Entries next;
    const auto take = [&](const auto& isMeant) {
        for (std::unique_ptr<Entry>& entry : layer.Queue)
            if (isMeant(*entry))
                next.push_back(std::move(entry));
        // Taken entries leave null pointers behind, which must be gone before the next pass
        // dereferences the queue.
        std::erase(layer.Queue, nullptr);
    };

    take([](const Entry& entry) { return entry.Properties.ShowType == AttentionShowType::UserInput; });
    // Beside running attentions only two kinds may start: the player's own wishes, and entries
    // with the Id of a running parallel group. The latter needn't be parallel themselves: a
    // running LiveOpsProgress lets a waiting LiveOpsStarted join, as both have the Id
    // "LiveOpsProgress".
    if (!layer.Active.empty()) {
        for (const std::unique_ptr<Entry>& active : layer.Active)
            if (const AttentionGroup& group = active->Properties.Group; group.InParallel && !group.Id.empty())
                take([&](const Entry& entry) { return entry.Properties.Group.Id == group.Id; });
        return next;
    }

    // A default attention is picked only if the player wished for nothing. Its number is copied
    // first, because taking it empties the front slot during the pass.
    if (next.empty() && !layer.Queue.empty())
        take([first = layer.Queue.front()->Number](const Entry& entry) { return entry.Number == first; });
    if (next.empty())
        return next;
    // Unlike above, those that start together must all be parallel, so LiveOpsStarted doesn't
    // leave the queue in the same pass as LiveOpsProgress.
    if (const AttentionGroup group = next.front()->Properties.Group; group.InParallel && !group.Id.empty())
        take([&](const Entry& entry) {
            return entry.Properties.Group.InParallel && entry.Properties.Group.Id == group.Id;
        });
    return next;
}

// The number and name are copies, as the entry may be gone when the task ends. The exception is
// caught so that Finish is still reached; otherwise the entry would stay active and hold up its
// layer.
Task<> AttentionManager::Run(IAttention& attention, AttentionManager& manager, int number, std::string name)
{
    try {
        co_await attention.Run();
    } catch (const std::exception& error) {
        Log::Ex(AttentionManagerTag, error);
    }
    manager.Finish(number, name);
}

void AttentionManager::Finish(int number, const std::string& name)
{
    // The active layer may have changed since the attention started, so all are searched.
    for (Layer& layer : _layers) {
        const auto finished = FindEntry(layer.Active, number, &Entry::Number);
        if (finished == layer.Active.end())
            continue;
        Log::I(AttentionManagerTag, "<color=red>{}</color>", (*finished)->Properties.Name);
        layer.Active.erase(finished);
        if (&layer == &In(_activeLayer))
            ProcessQueue(_activeLayer);
        // Needed even after ProcessQueue, which returns without an update when the manager is
        // stopped.
        UpdateInput();
        return;
    }
    // The attention was cancelled while it ran, as happens when a scene closes.
    Log::I(AttentionManagerTag, "Failed to remove {}, could not find it in active attentions.", name);
}

void AttentionManager::Forget(const Entry& forgotten)
{
    // The number is copied because erasing destroys the entry that `forgotten` refers to. No
    // callback is called, and no other attention is started.
    const auto isMeant = [number = forgotten.Number](const auto& entry) { return entry->Number == number; };
    for (Layer& layer : _layers) {
        std::erase_if(layer.Queue, isMeant);
        std::erase_if(layer.Active, isMeant);
    }
    UpdateInput();
}

void AttentionManager::ClearLayer(AttentionLayers cleared)
{
    Log::I(AttentionManagerTag, "Clearing {} layer.", LayerNames[static_cast<std::size_t>(cleared)]);
    // Cancelled attentions may finish or add others.
    const Layer layer = std::exchange(In(cleared), {});
    // Running attentions are cancelled from the newest to the oldest, and then the waiting ones in
    // the order of the queue.
    for (auto entry = layer.Active.rbegin(); entry != layer.Active.rend(); ++entry)
        (*entry)->Attention->OnAttentionCancelled(IAttention::Stage::Running);
    for (const std::unique_ptr<Entry>& entry : layer.Queue)
        entry->Attention->OnAttentionCancelled(IAttention::Stage::Queued);

    // This lifts the locks in the other layers, too, and those of entries added by the callbacks.
    // An entry that still waits can lock again once it runs.
    for (Layer& other : _layers) {
        for (const std::unique_ptr<Entry>& entry : other.Queue)
            entry->LocksInput = false;
        for (const std::unique_ptr<Entry>& entry : other.Active)
            entry->LocksInput = false;
    }
    UpdateInput();
}

void AttentionManager::ClearMetaLayers()
{
    ClearLayer(AttentionLayers::Home);
    ClearLayer(AttentionLayers::Leaderboard);
}

AttentionManager::TouchLock::TouchLock(AttentionManager& manager) : _manager(manager)
{
    // Locks are counted, so they may overlap: with two held, touches stay off until both are gone.
    // The manager has to outlive them.
    ++_manager._touchLocks;
    _manager.UpdateInput();
}

AttentionManager::TouchLock::~TouchLock()
{
    --_manager._touchLocks;
    _manager.UpdateInput();
}

void AttentionManager::Dispose()
{
    // The next scene begins with touches, whatever was running.
    _layers = {};
    UpdateInput();
}

bool AttentionManager::IsInputWanted() const
{
    const auto requiresInput = [](const auto& entry) { return entry->Properties.RequiresInput; };
    const auto locksInput = [](const auto& entry) { return entry->LocksInput; };
    const auto hasLock = [&](const Layer& layer) {
        return std::ranges::any_of(layer.Queue, locksInput) || std::ranges::any_of(layer.Active, locksInput);
    };
    // A TouchLock outweighs everything. Next comes a running attention of the active layer that
    // requires input, which overrides the locks of entries. Without one, a single locking entry in
    // whichever layer, waiting or running, is enough to turn touches off.
    return _touchLocks == 0 && (std::ranges::any_of(In(_activeLayer).Active, requiresInput) ||
                                std::ranges::none_of(_layers, hasLock));
}

void AttentionManager::UpdateInput()
{
    const bool isWanted = IsInputWanted();
    // Comparing with the event system itself keeps the signals to real changes. It is switched
    // before they are sent, so listeners find the new state.
    if (isWanted == _eventSystem.IsEnabled())
        return;
    Log::I(AttentionManagerTag, "Setting input to {}", isWanted ? "True" : "False");
    _eventSystem.SetEnabled(isWanted);
    (isWanted ? InputUnlocked : InputLocked).Tell();
}

} // namespace game
