/*
 * Displays the remaining moves, or a sign instead when they are infinite. Signals set the number
 * directly, while AddMoves() and ConvertToMoney() animate it without changing LevelStatusData.
 * Both end immediately in a level with infinite moves, where the number is hidden.
 */
#include "level_scene/hud/MoveCountWidget.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(MoveCountWidget);

void MoveCountWidget::Awake()
{
    _bus.Subscribe(this, &MoveCountWidget::OnMoveCountChanged);
    const bool isInfinite = _levelStatus.IsInfiniteMove();
    _count.object().SetActive(!isInfinite);
    _infiniteSign.SetActive(isInfinite);
    Show(_levelStatus.MoveCount());
}

void MoveCountWidget::Show(int moveCount)
{
    _count.SetText(std::to_string(moveCount));
}

void MoveCountWidget::OnMoveCountChanged(const MoveCountChangedSignal& signal)
{
    Show(signal.MoveCount);
}

Task<> MoveCountWidget::AddMoves(int moveCount)
{
    if (_levelStatus.IsInfiniteMove())
        co_return;
    // Remembered so that the label can go back after its flight and start from the same place at
    // the next purchase.
    const Vec3 start = _boughtMoves.LocalPosition();
    _boughtMoves.object().SetActive(true);
    _boughtMoves.SetLocalScale(0);
    co_await _boughtMoves.ScaleTo(1, 0.3s, Ease::OutBack(1));
    _boughtMoves.ScaleYTo(0.8f, 0.125s);
    co_await _boughtMoves.MoveTo(_count.transform().Position(), 0.25s, Ease::InBack(0.8f));
    _boughtMoves.object().SetActive(false);
    _boughtMoves.SetLocalPosition(start);

    // Depends on the bought moves not being in LevelStatusData yet. With 0 left and 5 bought it
    // counts from 0 to 5; if they had been added already, it would run from 5 to 10.
    const int before = _levelStatus.MoveCount();
    co_await _count.Count(before, before + moveCount, 0.15s);
}

Task<> MoveCountWidget::ConvertToMoney(int moveCount, int money, const Transform& target)
{
    if (moveCount == 0 || _levelStatus.IsInfiniteMove())
        co_return;
    _audioManager.PlayOnce("sfx_remaining_move_conversion");
    // 5 moves give a scale of 1.6, and from 10 on it stays at 2.
    const float largest = std::clamp(1.2f + 0.08f * static_cast<float>(moveCount), 1.2f, 2.0f);
    // 0.675 s is the sum of the next two phases, 0.15 s and 0.525 s, so the counter reaches zero
    // just when the money is at its largest. The flight takes another 0.45 s.
    _count.Count(moveCount, 0, 0.675s);
    _moneyText.Count(0, money, 0.675s, {.Prefix = "+"});
    _money.object().SetActive(true);
    // Has to precede the moves below, which are relative to the position at that time.
    _money.SetPosition(_count.transform().Position());
    _money.SetLocalScale(0);

    // The money leaves the counter, grows with the move count and flies off.
    _money.ScaleXTo(0.6f, 0.15s, Ease::OutSine);
    _money.ScaleYTo(0.7f, 0.15s, Ease::OutExpo);
    co_await _money.LocalMoveXTo(_money.LocalPosition().x - 170, 0.15s, Ease::InSine);
    Launch(Shake());
    _money.LocalMoveYTo(_money.LocalPosition().y + 25, 0.525s, Ease::Linear);
    co_await _money.ScaleTo(largest, 0.525s, Ease::OutQuint);
    _money.LocalRotateTo(Vec3(0, 0, 4), 0.3s);
    _money.ScaleTo(largest * Vec3(0.475f, 0.525f, 0.5f), 0.45s, Ease::InExpo);
    co_await _money.MoveTo(target.Position(), 0.45s, Ease::InExpo);
    _money.object().SetActive(false);
}

// Takes 0.36 s, less than the growth of the money that it accompanies. The first and last step
// cover 5 in 0.03 s and those between cover 10 in 0.06 s, so the speed is even, and the counter
// ends where it began.
Task<> MoveCountWidget::Shake()
{
    Transform& count = _count.transform();
    const float x = count.LocalPosition().x;
    co_await count.LocalMoveXTo(x + 5, 0.03s);
    for (const float aside : {-5.0f, 5.0f, -5.0f, 5.0f, -5.0f})
        co_await count.LocalMoveXTo(x + aside, 0.06s);
    co_await count.LocalMoveXTo(x, 0.03s);
}

} // namespace game
