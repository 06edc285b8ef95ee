#include "ui/attention/AttentionManager.h"

#include "engine/Log.h"
#include "engine/ui/EventSystem.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view Tag = "AttentionManager";

template <class Entries, class Value, class Member>
bool HasOne(const Entries& entries, const Value& value, Member member)
{
    return std::ranges::find(entries, value, member) != entries.end();
}

} // namespace

void AttentionManager::Add(IAttention& attention)
{
    AttentionProperties properties = attention.GetProperties();
    if (IsAdded(attention)) {
        Log::E(Tag, "{} has been added already.", properties.Name);
        return;
    }
    Log::D(Tag, "{} added.", properties.Name);
    const bool locksInput = properties.ShouldLockInputWhileInQueue;
    In(properties.Layer.value_or(_activeLayer))
        .Queue.push_back({.Attention = &attention,
                          .Properties = std::move(properties),
                          .Number = ++_lastNumber,
                          .LocksInput = locksInput});
    attention.OnAttentionQueued();
    UpdateInput();
}

void AttentionManager::AddAndStart(IAttention& attention)
{
    const AttentionLayers layer = attention.GetProperties().Layer.value_or(_activeLayer);
    Add(attention);
    ProcessQueue(layer);
}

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
        Log::E(Tag, "Failed to process queue, requested layer is not currently active.");
        return;
    }
    Layer& layer = In(requested);
    if (layer.Queue.empty() && layer.Active.empty())
        Log::I(Tag, "Queue finished!");

    const std::vector<Entry> next = TakeNext(layer);
    for (const Entry& entry : next) {
        layer.Active.push_back(entry);
        layer.Active.back().LocksInput = entry.Properties.ShouldLockInputWhileActive;
    }
    UpdateInput();
    for (const Entry& entry : next)
        // One that ran before it may have cleared the layer.
        if (HasOne(layer.Active, entry.Number, &Entry::Number)) {
            Log::I(Tag, "{} begins.", entry.Properties.Name);
            Launch(Run(entry.Attention, entry.Number));
        }
}

std::vector<AttentionManager::Entry> AttentionManager::TakeNext(Layer& layer)
{
    std::ranges::sort(layer.Queue, {}, [](const Entry& entry) {
        const bool isOwnWish = entry.Properties.ShowType == AttentionShowType::UserInput;
        return std::tuple(!isOwnWish, entry.Properties.Priority, entry.Number);
    });

    std::vector<Entry> next;
    const auto take = [&](const auto& isMeant) {
        for (const Entry& entry : layer.Queue)
            if (isMeant(entry))
                next.push_back(entry);
        std::erase_if(layer.Queue, isMeant);
    };

    take([](const Entry& entry) { return entry.Properties.ShowType == AttentionShowType::UserInput; });
    if (!layer.Active.empty()) {
        for (const Entry& active : layer.Active)
            if (const AttentionGroup& group = active.Properties.Group; group.InParallel && !group.Id.empty())
                take([&](const Entry& entry) { return entry.Properties.Group.Id == group.Id; });
        return next;
    }

    if (next.empty() && !layer.Queue.empty())
        take([first = layer.Queue.front().Number](const Entry& entry) { return entry.Number == first; });
    if (next.empty())
        return next;
    if (const AttentionGroup group = next.front().Properties.Group; group.InParallel && !group.Id.empty())
        take([&](const Entry& entry) {
            return entry.Properties.Group.InParallel && entry.Properties.Group.Id == group.Id;
        });
    return next;
}

Task<> AttentionManager::Run(IAttention* attention, int number)
{
    try {
        co_await attention->Run();
    } catch (const std::exception& error) {
        Log::Ex(Tag, error);
    }
    Finish(number);
}

void AttentionManager::Finish(int number)
{
    for (Layer& layer : _layers) {
        const auto finished = std::ranges::find(layer.Active, number, &Entry::Number);
        if (finished == layer.Active.end())
            continue;
        Log::I(Tag, "{} is over.", finished->Properties.Name);
        layer.Active.erase(finished);
        if (&layer == &In(_activeLayer))
            ProcessQueue(_activeLayer);
        UpdateInput();
        return;
    }
    // It was cancelled meanwhile.
}

void AttentionManager::ClearLayer(AttentionLayers cleared)
{
    Log::I(Tag, "Clearing a layer.");
    // Those that are cancelled may finish or add others.
    const Layer layer = std::exchange(In(cleared), {});
    for (auto entry = layer.Active.rbegin(); entry != layer.Active.rend(); ++entry)
        entry->Attention->OnAttentionCancelled(IAttention::Stage::Running);
    for (const Entry& entry : layer.Queue)
        entry.Attention->OnAttentionCancelled(IAttention::Stage::Queued);

    for (Layer& other : _layers) {
        for (Entry& entry : other.Queue)
            entry.LocksInput = false;
        for (Entry& entry : other.Active)
            entry.LocksInput = false;
    }
    UpdateInput();
}

void AttentionManager::ClearMetaLayers()
{
    ClearLayer(AttentionLayers::Home);
    ClearLayer(AttentionLayers::Leaderboard);
}

void AttentionManager::Dispose()
{
    // Whatever it was in the middle of: the next scene begins with touches.
    _layers = {};
    UpdateInput();
}

bool AttentionManager::IsInputWanted() const
{
    if (std::ranges::any_of(In(_activeLayer).Active,
                            [](const Entry& entry) { return entry.Properties.RequiresInput; }))
        return true;
    return std::ranges::none_of(_layers, [](const Layer& layer) {
        return std::ranges::any_of(layer.Queue, &Entry::LocksInput) ||
               std::ranges::any_of(layer.Active, &Entry::LocksInput);
    });
}

void AttentionManager::UpdateInput()
{
    const bool isWanted = IsInputWanted();
    if (isWanted == _eventSystem.IsEnabled())
        return;
    _eventSystem.SetEnabled(isWanted);
    (isWanted ? InputUnlocked : InputLocked).Tell();
}

} // namespace game
