/*
 * Presents the rewards of a won level. OnPreShow puts the parts into their starting state, then
 * Present plays streak, bet and obstacle bar, and only after that may a touch lead on. The stored
 * winnings already contain the bet, so ShowAmounts first divides it out and shows the whole once
 * the bet's number has hit the money. _newObstacle decides the way out: straight to the map, or
 * through the obstacle's popup, which then leads there itself.
 */
#include "level_scene/popups/LevelWinRewardsPopup.h"

#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/CommonModel.h"
#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "level_scene/popups/NewItemUnlockedPopup.h"
#include "level_scene/start/GameplayObstaclesList.h"
#include "level_scene/streak/WinStreakPanel.h"
#include "liveops/BaseLiveopsController.h"
#include "liveops/LiveopsManager.h"
#include "meta/prelevel/PreLevelMoneyWidget.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/GoalIcons.h"
#include "ui/kit/Punch.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ProgressBar.h"

#include <algorithm>
#include <utility>

namespace game {

REGISTER_COMPONENT(LevelWinRewardsPopup, Popup);

// Each streak is celebrated once.
static constexpr std::string_view StreakShownKey = "last_played_level_win_win_streak";

// How many gains fit beside each other in full size. With more, all of them shrink.
static constexpr float GainsInFullSize = 4.3f;

// The bar keeps a gap until the obstacle is reached, so that it isn't taken for full.
static float GetPart(int done, int total)
{
    // 3 of 5 gives 0.6 - 0.02 = 0.58, and 5 of 5 gives exactly 1. The comparison comes first, so 0
    // of 0 is never divided.
    return done == total ? 1 : static_cast<float>(done) / static_cast<float>(total) - 0.02f;
}

Task<> LevelWinRewardsPopup::OnPopulated()
{
    // Read once from the layout, because PlayBet moves _bet and needs its resting place.
    _betPlace = _bet.LocalPosition();
    return {};
}

Task<> LevelWinRewardsPopup::OnPreShow()
{
    _title.SetText(_localization.Format("level_win_title", _lastPlayedLevelData.LevelNo));
    const int bet = _lastPlayedLevelData.CurrentBetMultiplier;
    _money.PlayMoneyAnimation(1, 1);
    _betText.SetText(fmt::format("<size=90%>X</size>{}", bet));
    _bet.object().SetActive(false);
    _betBadge.SetSprite(_betLooks.at(static_cast<std::size_t>(bet - 1)).Badge);
    // PlayBet leaves the badge far aside and the number over the money, so both return to their
    // origin inside _bet before each show.
    _betBadge.transform().SetLocalPosition(Vec3(0));
    _betText.transform().SetLocalPosition(Vec3(0));
    _betText.transform().SetLocalScale(1);
    ShowAmounts(1);
    ShowNextObstacle();
    _winStreak.object().SetActive(false);
    _touchHint.SetActive(false);
    _canSkip = false;
    return {};
}

// Shows money, energy, XP and tokens as they would be with this bet.
void LevelWinRewardsPopup::ShowAmounts(int bet)
{
    const int wholeBet = _lastPlayedLevelData.CurrentBetMultiplier;
    const Color color = _betLooks.at(static_cast<std::size_t>(bet - 1)).Text;
    // Multiplies before it divides, because these are integers: 300 won with a bet of 3 show as
    // 300 * 1 / 3 = 100 at first and as 300 at the end.
    _moneyText.SetText(GroupDigits(_lastPlayedLevelData.WonMoneyAmount * bet / wholeBet));
    _moneyText.SetTint(color);

    const std::vector<LiveOpsProgressData>& liveops = _liveopsManager.GetLiveOpsProgressDataOnLevelWin();
    std::vector<int> amounts{_lastPlayedLevelData.WonEnergyAmount, _lastPlayedLevelData.WonXPAmount};
    for (const LiveOpsProgressData& progress : liveops) {
        // The size of amounts is the slot of the next gain, so the first event gets slot 2. Events
        // beyond the last slot get no icon, and the resize below cuts them off.
        if (amounts.size() < _gains.size())
            _gains[amounts.size()].Icon.SetSprite(progress.Liveops->Picture("token"));
        amounts.push_back(progress.Progress);
    }
    amounts.resize(_gains.size());

    for (std::size_t i = 0; i < _gains.size(); ++i) {
        const int amount = amounts[i] * bet / wholeBet;
        _gains[i].Icon.object().SetActive(amount > 0);
        _gains[i].Count.SetText(std::to_string(amount));
        _gains[i].Count.SetTint(color);
    }
    // Counts the whole winnings, not the scaled ones, so that the row keeps its size when the bet
    // is applied. Four gains give a scale of 1, five give 4.3 / 5 = 0.86.
    const auto shown =
        static_cast<float>(std::ranges::count_if(amounts, [](int amount) { return amount > 0; }));
    _gainsRow.SetLocalScale(GainsInFullSize / std::max(shown, GainsInFullSize));
}

// The player's level is already the next one.
void LevelWinRewardsPopup::ShowNextObstacle()
{
    const int level = _commonModel.CurrentLevelIndex();
    const auto next = _obstacles.FindNext(level);
    _nextObstacle.SetActive(next.has_value());
    _newObstacle.reset();
    if (!next)
        return;
    // FindNext includes the given level, so equal levels mean that this win has led right up to
    // the obstacle.
    if (next->Level == level)
        _newObstacle = next->ItemId;
    _nextIcon.SetSprite(_obstacleIcons.Find(next->ItemId));
    const int last = _obstacles.GetLastUnlockLevel(level);
    // The bar starts where it stood before the win. With obstacles in levels 5 and 10 and the
    // player now at 8, it shows 2 of 5, and ComeNearerToNextObstacle fills it to 3.
    _nextBar.Show(level - last - 1, next->Level - last);
    _nextBar.SetPart(GetPart(level - last - 1, next->Level - last));
}

Task<> LevelWinRewardsPopup::Present()
{
    _moneyEffect.Play();
    ShowStreak();
    if (_lastPlayedLevelData.CurrentBetMultiplier > 1)
        co_await PlayBet();
    co_await ComeNearerToNextObstacle();
    co_await Delay(250ms);
    _touchHint.SetActive(true);
    _canSkip = true;
}

void LevelWinRewardsPopup::ShowStreak()
{
    const int streak = _commonModel.CurrentWinStreak();
    if (streak == 0 || streak == _userPrefs.GetInt(StreakShownKey)) {
        _winStreak.MoveIn(streak);
        return;
    }
    // Stored before the animation starts, so that leaving in the middle of it doesn't bring it
    // back next time.
    _userPrefs.SetInt(StreakShownKey, streak);
    Launch(_winStreak.MoveInAndUnlock(streak));
}

Task<> LevelWinRewardsPopup::PlayBet()
{
    constexpr float aside = 1000;
    _bet.object().SetActive(true);
    _bet.SetLocalPosition(_betPlace + Vec3(aside, 0, 0));
    co_await _bet.LocalMoveTo(_betPlace, 0.5s);
    co_await Delay(100ms);

    // The number leaves its badge and hits the money.
    Transform& number = _betText.transform();
    _betBadge.transform().LocalMoveXTo(aside, 0.2s, Ease::InQuad).SetDelay(0.1s);
    number.LocalMoveXTo(-60, 0.3s, Ease::OutSine);
    // Both tweens of the number last 0.3s, so awaiting one is enough. The badge, delay included,
    // takes just as long.
    co_await number.ScaleTo(1.7f, 0.3s, Ease::OutSine);
    number.ScaleTo(1, 0.3s, Ease::InExpo);
    co_await number.MoveTo(_moneyText.transform().Position(), 0.3s, Ease::InExpo);
    _bet.object().SetActive(false);

    const int bet = _lastPlayedLevelData.CurrentBetMultiplier;
    _betEffect.Play();
    _money.PlayMoneyAnimation(1, bet);
    ShowAmounts(bet);
    Punch(_moneyText.transform(), 0.3f);
    for (const Gain& gain : _gains)
        Punch(gain.Count.transform(), 0.2f);
}

Task<> LevelWinRewardsPopup::ComeNearerToNextObstacle()
{
    if (!_nextObstacle.IsActive())
        co_return;
    const int level = _commonModel.CurrentLevelIndex();
    _audioManager.PlayOnce("sfx_item_progress_bar_fill");
    co_await Delay(200ms);
    const int last = _obstacles.GetLastUnlockLevel(level);
    _nextBar.CountTo(level - last, 0s);
    // FindNext has a result here, because ShowNextObstacle activates _nextObstacle only if it
    // found one for this level.
    _nextBar.FillTo(GetPart(level - last, _obstacles.FindNext(level)->Level - last), 0.2s);
    Image& fill = _nextBar.Fill();
    fill.GlowTo({.Brightness = 1.5f}, 0.05s).Then(Tween::Pause(0.1s)).Then(fill.GlowTo({}, 0.05s));
    if (!_newObstacle)
        co_return;
    _audioManager.PlayOnce("sfx_item_progress_bar_completion");
    _nextEffect.Play();
    Punch(_nextObstacle.transform(), 0.2f);
}

Task<> LevelWinRewardsPopup::RequestDismissOnBlockerTouch()
{
    // The exchange lets a single touch through, even if another comes while the first is still
    // being handled.
    if (!std::exchange(_canSkip, false))
        co_return;
    if (_newObstacle && co_await PresentObstacle(*_newObstacle)) {
        // GoToMeta isn't called here: the obstacle's popup does it through OnDismissed when the
        // player closes it.
        co_await Dismiss();
        co_return;
    }
    co_await Dismiss();
    GoToMeta();
}

// False where the obstacle's popup can't be had.
Task<bool> LevelWinRewardsPopup::PresentObstacle(int obstacle)
{
    _winStreak.MoveOut();
    const Popup* const popup = co_await _popupManager.ShowAsyncAndStart(
        "new_item_unlocked", NewItemUnlockedPopupData{.ItemId = obstacle,
                                                      .IsRevealed = true,
                                                      .IconStart = _nextIcon.transform().Position(),
                                                      .IconStartSize = _nextIcon.Rectangle().Size(),
                                                      .OnDismissed = [this] { GoToMeta(); }});
    co_return popup != nullptr;
}

void LevelWinRewardsPopup::GoToMeta()
{
    _sceneManager.TryLoadScene(SceneType::Meta);
}

} // namespace game
