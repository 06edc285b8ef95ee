/*
 * Takes a popup through its showings. Run() launches Open() and then waits for _closed, which
 * Close() completes; Dismiss(), Cancel() and a failed opening lead there. As the same object is
 * shown again later, Open() and Dismiss() compare the number of their showing with _showing after
 * they have waited, and stop if it has changed. The PopupManager is told when a showing begins and
 * ends, and the PopupLoader gets the object back.
 */
#include "ui/popups/Popup.h"

#include "engine/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/popups/AnswerPause.h"
#include "ui/popups/PopupLoader.h"
#include "ui/popups/PopupManager.h"

namespace game {

REGISTER_COMPONENT(AnswerPause);

namespace {

constexpr std::string_view PopupTag = "Popup";

} // namespace

Task<> Popup::Initialize(std::string id)
{
    _id = std::move(id);
    // The AnswerPause switches touches off and on through this group, so there has to be one.
    if (object().Find<CanvasGroup>() == nullptr)
        object().Add<CanvasGroup>();
    object().Add<AnswerPause>();
    co_await OnPopulated();
}

void Popup::ReadData(std::string_view)
{
    throw std::logic_error("The popup '" + _id + "' is shown without data.");
}

AttentionProperties Popup::GetProperties() const
{
    const PopupProperties properties = Properties();
    return {.Name = _id,
            .ShowType = properties.ShowType,
            .Priority = properties.Priority,
            .Group = properties.Group,
            .Layer = properties.Layer,
            .ShouldLockInputWhileActive = properties.ShouldLockInputWhileActive,
            .ShouldLockInputWhileInQueue = properties.ShouldLockInputWhileInQueue,
            .RequiresInput = properties.RequiresInput};
}

void Popup::PauseAnswers()
{
    object().Get<AnswerPause>().Begin(0.4s);
}

Task<> Popup::Run()
{
    _isOpen = true;
    // Still complete from the showing before, in which case the wait below would end at once.
    _closed.Reset();
    // Has to come before Open(), so that work begun in OnPreShow() stays with the popup and ends
    // in Close().
    _lasting.TakeOverWork(*this);
    _popupManager.OnPopupWillShow(*this);
    Launch(Open(++_showing));
    co_await _closed;
}

Task<> Popup::Open(int showing)
{
    try {
        co_await OnPreShow();
        // The popup may have been closed while OnPreShow() was waiting, and must not appear any
        // more.
        if (!IsOpen(showing))
            co_return;
        object().SetActive(true);
        PauseAnswers();
        Log::I(PopupTag, "Showing popup {}", _id);
        co_await InAnimation()(*this);
        if (IsOpen(showing))
            OnShown();
    } catch (const std::exception& error) {
        Log::Ex(PopupTag, error);
        // A late error of an earlier showing must not close the present one. Cancel() doesn't
        // complete _dismissed, so that is done here for those who wait for an answer.
        if (IsOpen(showing)) {
            Cancel();
            _dismissed.Complete();
        }
    }
}

Task<> Popup::Dismiss()
{
    if (!_isOpen)
        co_return;
    // Cleared before the first wait, so that a second Dismiss() returns at once.
    _isOpen = false;
    const int showing = _showing;
    _popupManager.OnPopupWillDismiss(*this);
    try {
        co_await OnPreDismissed();
        if (showing == _showing)
            co_await OutAnimation()(*this);
    } catch (const std::exception& error) {
        Log::Ex(PopupTag, error);
    }
    // Close() has run during the wait, as after a cancellation. Closing again would return the
    // popup to the cache twice, or end a newer showing.
    if (showing != _showing)
        co_return;
    Close();
    _dismissed.Complete();
}

void Popup::OnAttentionCancelled(Stage stage)
{
    // A popup that was still waiting in the queue has nothing to close and only goes back to the
    // cache.
    if (stage == Stage::Running)
        Cancel();
    else
        _popupLoader.ReturnPopupToCache(*this);
}

void Popup::OnDestroy()
{
    if (_isOpen)
        _popupManager.OnPopupWillDismiss(*this);
}

void Popup::Cancel()
{
    _isOpen = false;
    _popupManager.OnPopupWillDismiss(*this);
    Close();
}

void Popup::Close()
{
    // Comes first, so that a task that resumes from here on finds its showing over.
    ++_showing;
    EndWork();
    // At their ends, so that nothing stays half swung out.
    for (Component* part : object().AllBelow<Component>(/*alsoInactive*/ true))
        Tween::Complete(part, Tween::Callbacks::Skip);
    object().SetActive(false);
    // An exception in OnDismissed() must not keep the popup out of the cache or leave Run()
    // waiting for _closed.
    try {
        OnDismissed();
    } catch (const std::exception& error) {
        Log::Ex(PopupTag, error);
    }
    _popupLoader.ReturnPopupToCache(*this);
    _closed.Complete();
}

} // namespace game
