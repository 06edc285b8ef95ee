#pragma once

#include "engine/data/PlainStruct.h"
#include "engine/ui/RectTransform.h"
#include "ui/attention/Attention.h"
#include "ui/popups/PopupAnimations.h"

#include <any>

namespace game {

class PopupLoader;
class PopupManager;

// How a popup behaves in the queue of attentions, and how dark the screen gets behind it.
struct PopupProperties {
    float BlockerAlpha = 0.4f;
    // Skips the fading, for a popup that follows one that was dark already.
    bool IsDarkAtOnce = false;
    AttentionShowType ShowType = AttentionShowType::UserInput;
    AttentionPriorities Priority = AttentionPriorities::DefaultPopup;
    AttentionGroup Group = AttentionGroup::Default;
    std::optional<AttentionLayers> Layer;
    bool ShouldLockInputWhileActive = false;
    bool ShouldLockInputWhileInQueue = false;
    bool RequiresInput = true;
};

// Something that lies over everything until the player has answered it. The PopupManager shows it by its id:
//     _popupManager.Show("shop", ShopRequestData{.Trigger = ShopOpenTrigger::Hud});
// A popup's object is kept and shown again. So the popup fills its view in OnPreShow(), each time from its
// data, and does only once what never changes in OnPopulated(). InfoPopup is a small example.
//
// Tasks, subscriptions, listeners and timers that a popup begins while it is shown end when it closes, except
// for the task that closes it. The tweens of all its parts jump to their ends, without callbacks. A part that
// never stops moving begins that in OnEnable(), each time anew.
class Popup : public RectComponent, public IAttention {
public:
    // The name of the popup's template without "popup_".
    const std::string& Id() const { return _id; }

    // Closes the popup if it is open. The task ends when nothing of the popup is seen any more.
    Task<> Dismiss();
    // Completes when the popup has been closed by Dismiss() or because of an exception while it opened, but
    // not when it is cancelled or goes with its scene.
    //     if (Popup* popup = co_await _popupManager.ShowAsyncAndStart("enhanced_tutorial"))
    //         co_await popup->Dismissed();
    Completion& Dismissed() { return _dismissed; }

    // Receives the data that were passed to PopupManager::Show(), empty if there were none. Popups with data
    // derive from PopupWith, which implements this.
    virtual void SetData(std::any) {}
    // Sets the popup's data from JSON, as tools have it: {"Title": "Hello"}. Throws if the JSON doesn't fit.
    virtual void ReadData(std::string_view json);
    // Asked each time the popup is shown, after the data was set.
    virtual PopupProperties Properties() const { return {}; }
    virtual PopupAnimation InAnimation() const { return &PopupAnimations::ScaleIn; }
    virtual PopupAnimation OutAnimation() const { return &PopupAnimations::None; }

    // Called when the player touches the shade beside the popup while no other popup lies above it.
    virtual Task<> RequestDismissOnBlockerTouch() { return Dismiss(); }

protected:
    // True from the moment in which the queue starts the popup until it begins to close.
    bool IsOpen() const { return _isOpen; }
    // Ignores touches for a moment, as when the popup opens. To be called when buttons get another meaning
    // while the popup is open, so that a double tap doesn't press them unread.
    void PauseAnswers();

    // Called once, when the popup is made.
    virtual Task<> OnPopulated() { return {}; }
    // Called each time before the popup is seen.
    virtual Task<> OnPreShow() { return {}; }
    virtual void OnShown() {}
    virtual Task<> OnPreDismissed() { return {}; }
    // Called after each OnPreShow, also when the popup was cancelled.
    virtual void OnDismissed() {}

    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;

private:
    friend class PopupLoader;

    Task<> Initialize(std::string id);

    Task<> Run() final;
    AttentionProperties GetProperties() const final;
    void OnAttentionCancelled(Stage stage) final;
    // Called when the popup's scene closes.
    void OnDestroy() final;

    Task<> Open(int showing);
    void Cancel();
    void Close();
    bool IsOpen(int showing) const { return _isOpen && showing == _showing; }

    PopupLoader& _popupLoader = inject;

    // Owns what was begun in OnPopulated(), so that it goes on when the popup closes.
    Owner _lasting;
    std::string _id;
    // Changes whenever the popup opens or closes, so that a task can notice that it was started for an
    // earlier showing.
    int _showing = 0;
    bool _isOpen = false;
    Completion _closed;
    Completion _dismissed;
};

// A popup with data of its own: `class BookPopup : public PopupWith<BookPopupData>`. Show() sets _data;
// without an argument _data has its defaults.
template <class Data, class Base = Popup> class PopupWith : public Base {
public:
    void SetData(std::any data) override
    {
        if (!data.has_value())
            _data = Data();
        else if (Data* given = std::any_cast<Data>(&data))
            _data = std::move(*given);
        else
            throw std::logic_error("The popup '" + this->Id() + "' needs a record of the type " +
                                   std::string(NameOf<Data>()) + ".");
    }
    void ReadData(std::string_view json) override { _data = ParsePlainStruct<Data>(json); }

protected:
    Data _data;
};

} // namespace game
