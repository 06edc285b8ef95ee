/*
 * Gives each new cell of jam its part in the goal, its flow and its seeds.
 * CreateCreationTransaction shows the flow for JamCreationTransaction::Duration, and OnSpawn
 * delays the seeds by the same time, so the two have to stay in step.
 */
#include "obstacles/jam/Jam.h"

#include "board/transactions/GoalCollectTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Random.h"
#include "engine/scene/Transform.h"
#include "obstacles/jam/JamCreationTransaction.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(Jam, Item);

Transaction* Jam::CreateSpawnCollectTransaction(const ItemData& itemData)
{
    return &_tm.CreateTransaction<GoalCollectTransaction>("Jam").SetData(itemData);
}

Transaction* Jam::CreateCreationTransaction(const GridIndex& cell)
{
    return &_tm.CreateTransaction<JamCreationTransaction>("Jam").SetData(cell);
}

// The seeds rise when the jam has spread over the cell.
void Jam::OnSpawn(SpawnSource spawnSource)
{
    TileableObstacle::OnSpawn(spawnSource);
    const int choice = SideRandom::Range(0, static_cast<int>(_seedPictures.size()));
    _seeds.SetSprite(_seedPictures[static_cast<std::size_t>(choice)]);
    // The seeds start invisible and at three quarters of their size. After the 300 ms of the flow
    // they are opaque at 500 ms and full-sized at 1300 ms.
    _seeds.SetTint(White.WithAlpha(0));
    _seeds.transform().SetLocalScale(0.75f);
    _seeds.FadeTo(1, 0.2s).SetDelay(JamCreationTransaction::Duration);
    _seeds.transform().ScaleTo(1, 1s, Ease::OutCubic).SetDelay(JamCreationTransaction::Duration);
}

void Jam::OnGoalCompleted()
{
    _audioManager.PlayOnceVoiceOver("sfx_jam_goal_complete", 0s, 0.1f);
}

void Jam::ResetVisuals()
{
    Tween::Kill(&_seeds);
    TileableObstacle::ResetVisuals();
}

} // namespace game
