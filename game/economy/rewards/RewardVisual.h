#pragma once

#include "economy/Reward.h"
#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

class AudioManager;
class RewardManager;
class RewardVisualIcons;
class RewardVisualLoader;
class TimerService;
class TopScene;
class UIScreen;

// The amount of a reward, as the player reads it: "1,200", "x2" or "15 min".
std::string GetRewardString(const Reward& reward, const TimerService& timerService);

// A reward as the player sees it: its picture and its amount. RewardVisualLoader lends them out. After its
// flight to a counter a visual returns to the loader by itself; if it never flies, whoever shows it has to
// call Despawn(). To hand over several rewards, use RewardDistributeSystem. Rewards with a counter of their
// own, like coins, have classes that derive from this one.
class RewardVisual : public RectComponent {
public:
    void Awake() override;
    void OnDestroy() override;

    // In units of the canvas, at a scale of 1.
    static constexpr float Width = 150;

    enum class Appearance {
        AtOnce,
        // Invisible until it is animated.
        Animated,
    };
    // Without `parent` the visual keeps its present one, at first the RewardStage.
    virtual void UpdateVisual(const Reward& reward, float scale = 1, Transform* parent = nullptr,
                              Appearance appearance = Appearance::Animated);
    const Reward& reward() const { return _reward; }
    // Replaces the reward's own picture.
    void SetVisual(const Sprite* sprite);

    // The reward, which was granted unclaimed, is claimed when the visual arrives, or earlier if its screen
    // is destroyed.
    void ClaimOnArrival() { _isOwed = true; }

    // The visual appears where it is, or while it moves to `spawnPoint` in its parent's space.
    Tween AnimateSpawn();
    Tween AnimateSpawn(const Vec3& spawnPoint);

    // Flies to the counter of the topmost screen, or shrinks in place if that has none. These tasks end when
    // the reward has arrived or the visual is despawned.
    Task<> AnimateCollectToCounter();
    virtual Task<> AnimateCollect(Vec3 destination);
    Task<> AnimateCollect();

    // Also claims the reward if ClaimOnArrival was called. Calling it again does nothing.
    void Despawn();

protected:
    // The tween ends when the visual is despawned.
    Tween Run(Tween tween) { return tween.SetTarget(this); }
    void EnableVisuals();
    void StopGlowEffect(Seconds duration);
    // Claims the reward if ClaimOnArrival was called, and ends the tasks of AnimateCollect.
    void Arrive();
    // Prepares the visual for its next use. Overrides have to call this, too.
    virtual void Reset();
    // The topmost screen. Null if there is none, as between two scenes.
    UIScreen* FindScreen() const;

    AudioManager& _audioManager = inject;
    RewardVisualIcons& _icons = inject;

    RectTransform& _pivot = field("pivot");
    Image& _icon = field("icon");
    Label& _amount = field("amount");
    // The parent of the effects that fly out of the visual.
    RectTransform& _effectParent = field("effects");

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
    bool _isTaken = false;
    Vec3 _iconPlace{0}, _amountPlace{0};
};

} // namespace game
