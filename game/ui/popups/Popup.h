#pragma once

#include "engine/data/PlainStruct.h"
#include "engine/ui/RectTransform.h"
#include "ui/attention/Attention.h"
#include "ui/popups/PopupAnimations.h"

#include <any>

namespace game {

class PopupLoader;
class PopupManager;

// How a popup behaves in the queue, and how dark it gets behind it.
struct PopupProperties {
    float BlockerAlpha = 0.4f;
    // For one that comes out of the dark that another leaves.
    bool IsDarkAtOnce = false;
    AttentionShowType ShowType = AttentionShowType::UserInput;
    AttentionPriorities Priority = AttentionPriorities::DefaultPopup;
    AttentionGroup Group = AttentionGroup::Default;
    std::optional<AttentionLayers> Layer;
    bool ShouldLockInputWhileActive = false;
    bool ShouldLockInputWhileInQueue = false;
    bool RequiresInput = true;
};

// Something that lies over everything until the player has answered it. It is shown by its id, through the
// PopupManager. Its object is used again and again: it fills its view from its data in OnPreShow(), and only
// what never changes in OnPopulated().
//
// What it begins while it is shown ends when it closes: its tasks, subscriptions, listeners and timers. Only
// the task that closes it goes on. The tweens of all its parts jump to their ends, without callbacks. A part
// that never stops moving begins that in OnEnable(), each time anew.
class Popup : public RectComponent, public IAttention {
public:
    // That of its template, without "popup_".
    const std::string& Id() const { return _id; }

    // Closes it. Nothing happens unless it is open. The task ends when it is gone.
    Task<> Dismiss();

    // What it is shown with, nothing included. Most popups derive from PopupWith.
    virtual void SetData(std::any) {}
    // The same as tools write it: {"Title": "Hello"}. Throws what doesn't fit.
    virtual void ReadData(std::string_view json);
    // Asked after the data was set.
    virtual PopupProperties Properties() const { return {}; }
    virtual PopupAnimation InAnimation() const { return &PopupAnimations::ScaleIn; }
    virtual PopupAnimation OutAnimation() const { return &PopupAnimations::None; }

    // The player touched what lies beside it, and it is the topmost.
    virtual Task<> RequestDismissOnBlockerTouch() { return Dismiss(); }

protected:
    // Once, when it is made.
    virtual Task<> OnPopulated() { return {}; }
    // While it can't be seen yet.
    virtual Task<> OnPreShow() { return {}; }
    virtual void OnShown() {}
    virtual Task<> OnPreDismissed() { return {}; }
    // Also when it was cancelled, but only after an OnPreShow.
    virtual void OnDismissed() {}

    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;

private:
    friend class PopupLoader;

    Task<> Initialize(std::string id);

    Task<> Run() final;
    AttentionProperties GetProperties() const final;
    void OnAttentionCancelled(Stage stage) final;
    // Its scene goes.
    void OnDestroy() final;

    Task<> Open(int showing);
    void Cancel();
    void Close();
    bool IsOpen(int showing) const { return _isOpen && showing == _showing; }

    PopupLoader& _popupLoader = inject;

    // What it began before it was shown.
    Owner _lasting;
    std::string _id;
    // Changes when a showing begins and when it ends, so that what was begun in an earlier one can tell.
    int _showing = 0;
    bool _isOpen = false;
    Completion _closed;
};

// A popup that shows a record. Without one it gets an empty one.
template <class Data> class PopupWith : public Popup {
public:
    void SetData(std::any data) override
    {
        if (!data.has_value())
            _data = Data();
        else if (Data* given = std::any_cast<Data>(&data))
            _data = std::move(*given);
        else
            throw std::logic_error("The popup '" + Id() + "' needs a record of the type " +
                                   std::string(NameOf<Data>()) + ".");
    }
    void ReadData(std::string_view json) override { _data = ParsePlainStruct<Data>(json); }

protected:
    Data _data;
};

} // namespace game
