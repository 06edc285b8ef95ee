#pragma once

#include "economy/Reward.h"
#include "engine/Completion.h"
#include "engine/Task.h"
#include "engine/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

class AudioManager;
class RewardManager;
class RewardVisualIcons;
class RewardVisualLoader;
class TimerService;
class TopScene;
class UIScreen;

// How much of it there is, as the player reads it: "1,200", "x2" or "15 min".
std::string GetRewardString(const Reward& reward, const TimerService& timerService);

// A reward as the player sees it: its picture and how much of it. It appears, flies to where it is counted
// and goes back to the RewardVisualLoader by itself; one that is only shown is despawned by whoever shows
// it. RewardDistributeSystem says how a screen shows several and pays them out. Boosters are this class;
// what has a counter derives from it.
class RewardVisual : public RectComponent {
public:
    void Awake() override;
    void OnDestroy() override;

    // In units of the canvas, at a scale of 1.
    static constexpr float Width = 150;

    enum class Appearance {
        AtOnce,
        // It is unseen until it is animated.
        Animated,
    };
    // Without a parent it stays where it is, which at first is the middle of the RewardStage.
    virtual void UpdateVisual(const Reward& reward, float scale = 1, Transform* parent = nullptr,
                              Appearance appearance = Appearance::Animated);
    const Reward& reward() const { return _reward; }
    // What is shown in place of the reward's own picture.
    void SetVisual(const Sprite* sprite);

    // From now on the reward, which was granted unclaimed, is claimed when the visual arrives. If its screen
    // goes before, it is claimed then.
    void ClaimOnArrival() { _isOwed = true; }

    // In place, or from where it is to a point of its parent.
    Tween AnimateSpawn();
    Tween AnimateSpawn(const Vec3& spawnPoint);

    // To where the topmost screen counts such rewards. In place where it has no place for them. These end
    // when the reward has arrived, also when the visual is despawned before.
    Task<> AnimateCollectToCounter();
    virtual Task<> AnimateCollect(Vec3 destination);
    Task<> AnimateCollect();

    // Again has no effect.
    void Despawn();

protected:
    // It ends with this use of the visual.
    Tween Run(Tween tween) { return tween.SetTarget(this); }
    void EnableVisuals();
    void StopGlowEffect(Seconds duration);
    // Claims what is owed. Who awaits the flight goes on.
    void Arrive();
    // The next use must find nothing of this one.
    virtual void Reset();
    // Null where there is none, like between two scenes.
    UIScreen* FindScreen() const;

    AudioManager& _audioManager = inject;
    RewardVisualIcons& _icons = inject;

    RectTransform& _pivot = field("pivot");
    Image& _icon = field("icon");
    Label& _amount = field("amount");
    // What flies out of it lies here.
    RectTransform& _effectParent = field("effects");

    // It has appeared, so that it also has to leave.
    bool _isShown = false;
    Completion _arrived;

private:
    friend class RewardVisualLoader;

    void PlayGlowEffect();

    RewardManager& _rewardManager = inject;
    RewardVisualLoader& _loader = inject;
    TimerService& _timerService = inject;
    TopScene& _topScene = inject;

    Object* _unlimitedBadge = field("unlimitedBadge");
    CanvasGroup& _glowGroup = field("glowGroup");
    ParticleGraphic& _glow = field("glow");

    Reward _reward;
    bool _isOwed = false;
    Vec3 _iconPlace{0}, _amountPlace{0};
};

} // namespace game
