#include "ui/popups/PopupManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "board/level/LevelSignals.h"
#include "engine/SignalBus.h"
#include "engine/Template.h"
#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupBlockerImage.h"
#include "ui/popups/PopupLoader.h"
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
    _popupLoader.Initialize(transform());
    _blocker.Touched.Add(this, &PopupManager::OnBlockerTouched);
}

void PopupManager::Start()
{
    for (const std::string& id : _essentialPopupIds)
        Launch(_popupLoader.PrewarmPopup(id));
}

void PopupManager::Tick()
{
    if (Input::IsPressed(Key::Escape) && _eventSystem.IsEnabled())
        OnBlockerTouched();
}

void PopupManager::Show(std::string id, std::any data)
{
    Launch(ShowAsync(std::move(id), std::move(data)));
}

Task<> PopupManager::ShowAsync(std::string id, std::any data)
{
    if (Popup* popup = co_await GetPopup(std::move(id), std::move(data)))
        ShowPopup(*popup);
}

Task<Popup*> PopupManager::ShowAsyncAndStart(std::string id, std::any data)
{
    Popup* popup = co_await GetPopup(std::move(id), std::move(data));
    if (popup != nullptr)
        _attentionManager.AddAndStart(*popup);
    co_return popup;
}

Task<Popup*> PopupManager::GetPopup(std::string id, std::any data)
{
    Popup* popup = co_await _popupLoader.GetInstance(std::move(id));
    if (popup != nullptr)
        popup->SetData(std::move(data));
    co_return popup;
}

void PopupManager::ShowPopup(Popup& popup)
{
    if (popup.Properties().ShowType == AttentionShowType::UserInput)
        _attentionManager.AddAndStart(popup);
    else
        _attentionManager.Add(popup);
}

SpeechBubble& PopupManager::GetTutorialBubble()
{
    if (_tutorialBubble == nullptr)
        _tutorialBubble = &_assetBundleManager.LoadAsset<Template>("tutorial_bubble")
                               ->Make<SpeechBubble>(object().container(), &transform());
    _tutorialBubble->transform().SetSiblingIndex(transform().ChildCount());
    return *_tutorialBubble;
}

void PopupManager::OnPopupWillShow(Popup& popup)
{
    if (_openPopups.empty())
        _bus.TryFire(SetHintStateSignal{.IsEnabled = false});
    _openPopups.push_back(&popup);
    popup.transform().SetSiblingIndex(transform().ChildCount());
    _blocker.ShowBelow(popup.transform(), popup.Properties().BlockerAlpha, FadingFor(popup));
}

void PopupManager::OnPopupWillDismiss(Popup& popup)
{
    if (std::erase(_openPopups, &popup) == 0)
        return;
    if (_openPopups.empty()) {
        _blocker.Hide();
        _bus.TryFire(SetHintStateSignal{.IsEnabled = true});
        return;
    }
    const Popup& topmost = *_openPopups.back();
    _blocker.ShowBelow(topmost.transform(), topmost.Properties().BlockerAlpha, FadingFor(topmost));
}

void PopupManager::OnPopupDismissed(Popup& popup)
{
    _popupLoader.ReturnPopupToCache(popup);
}

void PopupManager::OnBlockerTouched()
{
    if (!_openPopups.empty())
        Launch(_openPopups.back()->RequestDismissOnBlockerTouch());
}

} // namespace game
