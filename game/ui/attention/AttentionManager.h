#pragma once

#include "app/startup/TopScene.h"
#include "engine/container/Listeners.h"
#include "ui/attention/Attention.h"

#include <array>
#include <memory>
#include <vector>

namespace game {

// Lets attentions run one after the other or, where their groups allow it, side by side. There is one queue
// for the whole game, which belongs to the common scene: the map and the levels, live events and purchases
// all use it in the same way, and the topmost scene shows what comes.
//     auto& flight = _attentionManager.RequestAttention<TokenFlight>();
//     flight.SetCount(3);
//     _attentionManager.AddAndStart(flight);
// The manager also counts the touch locks: no other class switches the touches of controls off and on.
class AttentionManager : public Disposable {
public:
    // Told when touches are switched off and on. Code that reads touches itself, like the map, has to listen.
    Listeners<> InputLocked;
    Listeners<> InputUnlocked;

    // A new attention, to be filled and added. The topmost scene makes it, so it can have what that scene has
    // (`MetaScreen& _screen = inject;`), and goes with it.
    template <class T> T& RequestAttention() { return _topScene.container().Create<T>(); }

    // Queues the attention. It starts with ProcessQueue() or when another attention ends.
    void Add(IAttention& attention);
    template <class T> void Add() { Add(RequestAttention<T>()); }
    void AddAndStart(IAttention& attention);
    template <class T> void AddAndStart() { AddAndStart(RequestAttention<T>()); }
    // Starts the attention with the next frame if it may run beside those that run then, otherwise after
    // them. Of attentions that are added together, the one with the lowest priority comes first.
    void AddInTurn(IAttention& attention);
    // Starts what may run now. Only the active layer can be processed.
    void ProcessQueue(AttentionLayers layer);

    AttentionLayers ActiveLayer() const { return _activeLayer; }
    void ChangeLayer(AttentionLayers layer)
    {
        _activeLayer = layer;
        _isStopped = false;
    }
    // Lets nothing begin until the next scene changes the layer. For scenes that are about to close: what
    // began there would be lost before the player has seen it.
    void StopQueue() { _isStopped = true; }

    bool HasAnyActiveAttention(AttentionLayers layer) const { return !In(layer).Active.empty(); }
    // Whether nothing runs in the layer or waits for its turn.
    bool IsIdle(AttentionLayers layer) const { return In(layer).Active.empty() && In(layer).Queue.empty(); }
    // The first that is a T, or null.
    template <class T> T* GetActiveAttention(AttentionLayers layer) const
    {
        for (const auto& entry : In(layer).Active)
            if (T* attention = dynamic_cast<T*>(entry->Attention))
                return attention;
        return nullptr;
    }

    // Locks all touches while it exists, even if an attention requires them.
    class TouchLock {
    public:
        explicit TouchLock(AttentionManager& manager);
        ~TouchLock();
        TouchLock(const TouchLock&) = delete;
        TouchLock& operator=(const TouchLock&) = delete;

    private:
        AttentionManager& _manager;
    };

    // Cancels all attentions of the layer. Those of other layers no longer lock the touches either. For
    // scenes that are about to close.
    void ClearLayer(AttentionLayers layer);
    void ClearMetaLayers();

    void Dispose() override;

private:
    // An attention from Add to its end. It is forgotten when the attention itself goes.
    struct Entry final : Tied {
        Entry(AttentionManager& manager, IAttention& attention)
            : Tied(&attention), Manager(manager), Attention(&attention)
        {
        }
        void End() override
        {
            Tied::End();
            Manager.Forget(*this);
        }

        AttentionManager& Manager;
        IAttention* Attention;
        AttentionProperties Properties;
        // Differs each time that the same attention is added.
        int Number = 0;
        bool LocksInput = false;
    };
    using Entries = std::vector<std::unique_ptr<Entry>>;
    struct Layer {
        Entries Queue;
        Entries Active;
    };

    Layer& In(AttentionLayers layer) { return _layers[static_cast<std::size_t>(layer)]; }
    const Layer& In(AttentionLayers layer) const { return _layers[static_cast<std::size_t>(layer)]; }

    bool IsAdded(const IAttention& attention) const;
    static Entries TakeNext(Layer& layer);
    // Belongs to the attention's container, like the attention's own tasks.
    static Task<> Run(IAttention& attention, AttentionManager& manager, int number, std::string name);
    Task<> ProcessSoon();
    void Finish(int number, const std::string& name);
    void Forget(const Entry& entry);

    bool IsInputWanted() const;
    void UpdateInput();

    EventSystem& _eventSystem = inject;
    TopScene& _topScene = inject;

    std::array<Layer, 3> _layers;
    AttentionLayers _activeLayer = AttentionLayers::Home;
    bool _isStopped = false;
    int _lastNumber = 0;
    int _touchLocks = 0;
};

} // namespace game
