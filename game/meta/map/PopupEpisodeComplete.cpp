/*
 * Runs two independent tasks once the popup is on screen: four particle effects start in turn over
 * one second, while a title plays, holds for half a second and fades out. Neither task dismisses
 * the popup, and a touch on the blocker doesn't either.
 */
#include "engine/Frame.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/popups/Popup.h"
#include "ui/text/TypeWriter.h"

namespace game {

// The title and the fireworks over a city that has just been finished. Stays until the map is unloaded.
class PopupEpisodeComplete : public Popup {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0,
                .ShowType = AttentionShowType::Default,
                .Priority = AttentionPriorities::EpisodeFinished,
                .Group = AttentionGroup::EpisodeFinished,
                .Layer = AttentionLayers::Home,
                .ShouldLockInputWhileInQueue = true,
                .RequiresInput = false};
    }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }
    Task<> RequestDismissOnBlockerTouch() override { return {}; }

protected:
    void OnShown() override
    {
        // Both are launched rather than awaited, so the title doesn't wait for the last firework.
        Launch(PlayFireworks());
        Launch(ShowTitle());
    }

private:
    Task<> ShowTitle()
    {
        co_await _title.Play();
        co_await Delay(500ms);
        co_await _title.FadeTo(0, 0.4s);
    }

    Task<> PlayFireworks()
    {
        // Play isn't awaited here. Only the delays space the starts, at 0, 400, 700 and 1000 ms,
        // so the effects may overlap.
        _topLeft.Play();
        co_await Delay(400ms);
        _topRight.Play();
        co_await Delay(300ms);
        _bottomLeft.Play();
        co_await Delay(300ms);
        _bottomRight.Play();
    }

    TypeWriter& _title = field("title");
    ParticleGraphic& _topLeft = field("topLeft");
    ParticleGraphic& _topRight = field("topRight");
    ParticleGraphic& _bottomLeft = field("bottomLeft");
    ParticleGraphic& _bottomRight = field("bottomRight");
};

REGISTER_COMPONENT(PopupEpisodeComplete, Popup);

} // namespace game
