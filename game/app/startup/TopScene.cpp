/*
 * Points at the container of the top scene whenever that changes, and has that container own it,
 * so that End runs when the scene closes.
 */
#include "app/startup/TopScene.h"

#include "app/Signals.h"
#include "app/startup/BaseSceneController.h"
#include "engine/container/SignalBus.h"

namespace game {

void TopScene::Initialize()
{
    _bus.Subscribe(this, &TopScene::OnTopSceneChanged);
}

void TopScene::OnTopSceneChanged(const TopSceneChangedSignal& signal)
{
    _scene = signal.CurrentTopScene->Find<Container>();
    _scene->Own(*this);
}

} // namespace game
