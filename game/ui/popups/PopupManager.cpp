/*
 * Brings a popup from its id to the screen and keeps the stack of open ones. Showing by id goes
 * through GetPopup(), which awaits the topmost scene's PopupLoader and sets the data; then the
 * AttentionManager gets the popup, to start at once or in turn. The popups call back:
 * OnPopupWillShow() puts one on top of _openPopups, OnPopupWillDismiss() takes it out, and both
 * update the blocker. The back key and touches on the blocker meet in OnBlockerTouched(), which
 * asks only the topmost popup to close.
 */
#include "ui/popups/PopupManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/startup/TopScene.h"
#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/EventSystem.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/AnswerPause.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupBlockerImage.h"
#include "ui/popups/PopupLoader.h"
#include "ui/widgets/PointingHand.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

REGISTER_COMPONENT(PopupManager);

namespace {

PopupBlockerImage::Fading FadingFor(const Popup& popup)
{
    const bool isThereAtOnce =
        popup.Properties().IsDarkAtOnce || popup.InAnimation() == &PopupAnimations::None;
    return isThereAtOnce ? PopupBlockerImage::Fading::Off : PopupBlockerImage::Fading::On;
}

} // namespace

void PopupManager::Awake()
{
    _blocker.Touched.Add(this, &PopupManager::OnBlockerTouched);
}

void PopupManager::Tick()
{
    // While touches are locked, as when a popup is being made, the back key is ignored too.
    if (Input::IsPressed(Key::Escape) && _eventSystem.IsEnabled())
        OnBlockerTouched();
}

void PopupManager::Show(std::string id, std::any data)
{
    Launch(ShowAsync(std::move(id), std::move(data)));
}

Task<> PopupManager::ShowAsync(std::string id, std::any data)
{
    return ShowWhenMade(GetPopup(std::move(id), std::move(data)));
}

Task<> PopupManager::ShowWhenMade(Task<Popup*> making)
{
    if (Popup* popup = co_await making)
        ShowPopup(*popup);
}

Task<Popup*> PopupManager::ShowAsyncAndStart(std::string id, std::any data)
{
    return StartWhenMade(GetPopup(std::move(id), std::move(data)));
}

Task<Popup*> PopupManager::StartWhenMade(Task<Popup*> making)
{
    Popup* popup = co_await making;
    if (popup != nullptr)
        _attentionManager.AddAndStart(*popup);
    co_return popup;
}

Task<Popup*> PopupManager::GetPopup(std::string id, std::any data)
{
    // The asker is the container that runs at the time of the call. It must be taken here, before
    // any wait, since another may run later.
    return MakeFor(std::make_unique<Tied>(Container::Current()), std::move(id), std::move(data));
}

Task<Popup*> PopupManager::MakeFor(std::unique_ptr<Tied> asker, std::string id, std::any data)
{
    // Between two scenes there is no loader.
    co_await Until([this] { return _topScene.Find<PopupLoader>() != nullptr; });
    PopupLoader& loader = *_topScene.Find<PopupLoader>();
    Popup* popup = co_await loader.GetInstance(std::move(id));
    if (popup == nullptr)
        co_return nullptr;
    if (asker->HasEnded()) {
        // The popup itself is complete, so it goes back to be used for the next call.
        loader.ReturnPopupToCache(*popup);
        co_return nullptr;
    }
    // Popups are reused: forget that this one was dismissed after an earlier showing.
    popup->Dismissed().Reset();
    popup->SetData(std::move(data));
    co_return popup;
}

void PopupManager::ShowPopup(Popup& popup)
{
    if (popup.Properties().ShowType == AttentionShowType::UserInput)
        _attentionManager.AddAndStart(popup);
    else
        _attentionManager.AddInTurn(popup);
}

SpeechBubble& PopupManager::MakeTutorialBubble(Container& container)
{
    auto& bubble = _assetBundleManager.LoadAsset<Template>("tutorial_bubble")
                       ->Make<SpeechBubble>(container, &transform());
    bubble.transform().SetSiblingIndex(0);
    return bubble;
}

PointingHand& PopupManager::MakeTutorialHand(Container& container)
{
    auto& hand =
        _assetBundleManager.LoadAsset<Template>("tapping_hand")->Make<PointingHand>(container, &transform());
    hand.transform().SetSiblingIndex(0);
    return hand;
}

void PopupManager::PauseTouches()
{
    if (_openPopups.empty())
        _blocker.Hide();
}

void PopupManager::OnPopupWillShow(Popup& popup)
{
    Opening.Tell();
    // Only the first popup turns hints off and only the last turns them on, so those between don't
    // bring them back.
    if (_openPopups.empty())
        SetHints(false);
    _openPopups.push_back(&popup);
    // On top of its siblings. This comes before ShowBelow(), which reads the popup's index.
    popup.transform().SetSiblingIndex(transform().ChildCount());
    _blocker.ShowBelow(popup.transform(), popup.Properties().BlockerAlpha, FadingFor(popup));
}

void PopupManager::OnPopupWillDismiss(Popup& popup)
{
    // A popup that isn't open, or is reported twice, must not hide the blocker or start a new
    // pause for the topmost.
    if (std::erase(_openPopups, &popup) == 0)
        return;
    if (_openPopups.empty()) {
        _blocker.Hide();
        SetHints(true);
        return;
    }
    const Popup& topmost = *_openPopups.back();
    // The popup that comes to light takes no answer for 0.2 s, or a double tap would close it as
    // well.
    topmost.object().Get<AnswerPause>().Begin(PopupBlockerImage::TouchPause);
    _blocker.ShowBelow(topmost.transform(), topmost.Properties().BlockerAlpha, FadingFor(topmost));
}

// Only levels have hints, so elsewhere the signal isn't declared.
void PopupManager::SetHints(bool areOn)
{
    _topScene.container().Signals().TryFire(SetHintStateSignal{.Owner = this, .IsEnabled = areOn});
}

void PopupManager::OnBlockerTouched()
{
    if (!_openPopups.empty() && _openPopups.back()->object().Get<AnswerPause>().IsOver())
        Launch(_openPopups.back()->RequestDismissOnBlockerTouch());
}

} // namespace game
