/*
 * Answers each signal with a notification of its own from a pool that is filled in advance. Awake
 * makes the pool and subscribes; each signal then starts a task that takes a notification, places
 * it, plays it and gives it back.
 */
#include "level_scene/hud/GameplayLiveopsProgressNotificationPanel.h"

#include "engine/container/SignalBus.h"

namespace game {

REGISTER_COMPONENT(GameplayLiveopsProgressNotificationPanel);

namespace {

constexpr std::string_view Notification = "liveops_progress_notification";

// A large explosion may pop so many items of an event.
constexpr int PrewarmCount = 25;

} // namespace

void GameplayLiveopsProgressNotificationPanel::Awake()
{
    _pool.emplace(_container, _bundles, transform());
    _pool->Populate(Notification, PrewarmCount);
    _bus.Subscribe(this, &GameplayLiveopsProgressNotificationPanel::OnShow);
}

void GameplayLiveopsProgressNotificationPanel::OnShow(
    const ShowGameplayLiveopsProgressNotificationSignal& signal)
{
    Launch(Show(signal));
}

// Takes the signal by value: the task goes on over many frames, when the reference that OnShow got
// may no longer be valid.
Task<> GameplayLiveopsProgressNotificationPanel::Show(ShowGameplayLiveopsProgressNotificationSignal shown)
{
    GameplayProgressNotification& notification = _pool->Take(Notification);
    notification.transform().SetPosition(shown.Position);
    notification.transform().SetLocalScale(shown.Scale);
    notification.object().SetActive(true);
    // Given back only when its animation has ended, so notifications that overlap don't share an
    // object.
    co_await notification.Show(shown.Icon, std::move(shown.AmountText));
    _pool->GiveBack(notification);
}

} // namespace game
