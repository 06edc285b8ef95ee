/*
 * Shows a streak on a row of grills and slides the strip in and out. Both ways in set up the
 * grills, the runner and the locked look through Show() before the strip moves, so the player
 * never sees an old state. Streaks count from one and grills from zero: streak 3 belongs to grill
 * 2.
 */
#include "level_scene/streak/WinStreakPanel.h"

#include "economy/WinStreakController.h"
#include "economy/WinStreakRewardData.h"
#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"

#include <array>

namespace game {

REGISTER_COMPONENT(WinStreakPanel);

namespace {

constexpr Seconds Sliding = 0.167s;
// Below the screen.
constexpr float Outside = -530;

constexpr Color LockedColor = Color::FromHex(0x5E6C8A);

constexpr std::array<std::string_view, 5> voices{"sfx_win_streak_streak5_var2", "sfx_win_streak_streak5_var3",
                                                 "sfx_win_streak_streak5_var4", "sfx_win_streak_streak5_var5",
                                                 "sfx_win_streak_streak5_var6"};

} // namespace

void WinStreakPanel::MoveIn(int streak)
{
    object().SetActive(true);
    Show(streak, WinStreakWidget::State::Reached);
    SlideIn();
}

// Needs a streak of at least 1. For streak 3 the first two grills appear as passed and the third
// is still closed when the strip comes in; then the third opens.
Task<> WinStreakPanel::MoveInAndUnlock(int streak)
{
    object().SetActive(true);
    Show(streak - 1, WinStreakWidget::State::Passed);
    // Show() has just put the runner under the previous grill, so it has to be moved on
    // afterwards.
    PutRunner(streak);
    co_await SlideIn();
    co_await Delay(200ms);
    if (streak == WinStreakRewardData::MaxStreak)
        _audioManager.PlayRandomVoiceOver(voices);
    co_await _grills[static_cast<std::size_t>(streak - 1)]->Open();
}

void WinStreakPanel::MoveOut()
{
    // A slide that is still running would pull the strip against this one. The panel stays active
    // until it is out of sight.
    Tween::Kill(&_strip);
    _strip.AnchoredMoveYTo(Outside, Sliding).OnComplete([this] { object().SetActive(false); });
}

Tween WinStreakPanel::SlideIn()
{
    Tween::Kill(&_strip);
    // Starts from below each time, even if the strip was still on its way out.
    _strip.SetAnchoredPosition({_strip.AnchoredPosition().x, Outside});
    return _strip.AnchoredMoveYTo(0, Sliding, Ease::OutBack(1.1f));
}

void WinStreakPanel::Show(int streak, WinStreakWidget::State last)
{
    const bool isUnlocked = _winStreakController.IsUnlocked();
    _lock.SetActive(!isUnlocked);
    _words.SetText(_localization.Find(isUnlocked ? "win_streak_panel" : "win_streak_panel_locked"));
    SetTint(isUnlocked ? White : LockedColor);
    // A locked panel shows no streak: all grills are closed and the runner is hidden.
    if (!isUnlocked)
        streak = 0;
    // With streak 3, grills 0 and 1 are passed, grill 2 gets `last`, 3 and 4 are ahead. With
    // streak 0 the first condition holds for all of them and `last` isn't used.
    for (int i = 0; i < static_cast<int>(_grills.size()); ++i)
        _grills[static_cast<std::size_t>(i)]->Show(i >= streak       ? WinStreakWidget::State::Ahead
                                                   : i == streak - 1 ? last
                                                                     : WinStreakWidget::State::Passed);
    PutRunner(streak);
}

void WinStreakPanel::PutRunner(int streak)
{
    _runner.object().SetActive(streak > 0);
    // There is no grill before the first, so index -1 must not be reached.
    if (streak == 0)
        return;
    const Transform& grill = _grills[static_cast<std::size_t>(streak - 1)]->transform();
    // Only x follows the grill; the runner keeps its own height.
    _runner.SetPosition(Vec3(grill.Position().x, _runner.Position().y, 0));
}

void WinStreakPanel::SetTint(const Color& tint)
{
    for (Image* const image : _background)
        image->SetTint(tint);
    for (WinStreakWidget* const grill : _grills)
        grill->SetTint(tint);
}

} // namespace game
