#pragma once

#include "engine/Container.h"
#include "engine/Listeners.h"
#include "ui/attention/Attention.h"

#include <array>
#include <vector>

namespace game {

// Lets a scene's attentions run one after the other or, where their groups allow it, side by side. Meanwhile
// it switches the touches on controls off and on, as they want it.
class AttentionManager : public Disposable {
public:
    // Told when the touches are switched off and on again. What reads them by itself, like the map, follows.
    Listeners<> InputLocked;
    Listeners<> InputUnlocked;

    // A new one, to be filled and added. It lives as long as the scene.
    template <class T> T& RequestAttention() { return _container.Create<T>(); }

    // Starts nothing.
    void Add(IAttention& attention);
    template <class T> void Add() { Add(RequestAttention<T>()); }
    void AddAndStart(IAttention& attention);
    template <class T> void AddAndStart() { AddAndStart(RequestAttention<T>()); }
    // Starts what may run now. Only the active layer can be processed.
    void ProcessQueue(AttentionLayers layer);

    AttentionLayers ActiveLayer() const { return _activeLayer; }
    void ChangeLayer(AttentionLayers layer) { _activeLayer = layer; }

    bool HasAnyActiveAttention(AttentionLayers layer) const { return !In(layer).Active.empty(); }
    // The first that is a T, or null.
    template <class T> T* GetActiveAttention(AttentionLayers layer) const
    {
        for (const Entry& entry : In(layer).Active)
            if (T* attention = dynamic_cast<T*>(entry.Attention))
                return attention;
        return nullptr;
    }

    // Cancels all that runs or waits there, and gives the touches back. For scenes that are about to go.
    void ClearLayer(AttentionLayers layer);
    void ClearMetaLayers();

    void Dispose() override;

private:
    // An attention from Add to its end.
    struct Entry {
        IAttention* Attention;
        AttentionProperties Properties;
        // Tells it from another use of the same attention.
        int Number;
        bool LocksInput;
    };
    struct Layer {
        std::vector<Entry> Queue;
        std::vector<Entry> Active;
    };

    Layer& In(AttentionLayers layer) { return _layers[static_cast<std::size_t>(layer)]; }
    const Layer& In(AttentionLayers layer) const { return _layers[static_cast<std::size_t>(layer)]; }

    bool IsAdded(const IAttention& attention) const;
    static std::vector<Entry> TakeNext(Layer& layer);
    Task<> Run(IAttention* attention, int number);
    void Finish(int number);

    bool IsInputWanted() const;
    void UpdateInput();

    Container& _container = inject;
    EventSystem& _eventSystem = inject;

    std::array<Layer, 3> _layers;
    AttentionLayers _activeLayer = AttentionLayers::Home;
    int _lastNumber = 0;
};

} // namespace game
