#include "board/items/Item.h"

#include "engine/Object.h"
#include "engine/Transform.h"

#include <algorithm>
#include <utility>

namespace game {

void Item::ApplySpawnAttributes(const SpawnAttributes& attributes)
{
    const int health = std::min(attributes.InitialHealth, MaxHealth());
    _currentHealth = health > 0 ? health : MaxHealth();
}

void Item::OnHit(const GridIndex&, const PopSource&)
{
    --_currentHealth;
    Call(_onHit, _currentHealth);
    if (_currentHealth == 0)
        _onHit.clear();
}

void Item::OnPopped(int poppedInstanceId)
{
    Call(std::exchange(_onPoppedOrDespawned, {}), poppedInstanceId);
}

void Item::OnDespawn()
{
    Call(std::exchange(_onPoppedOrDespawned, {}), _poolInstanceId);
    _onHit.clear();
    _isFullyVisible = false;
}

void Item::OnEnteredBoard()
{
    object().SetActive(true);
}

void Item::OnBecameFullyVisible()
{
    _isFullyVisible = true;
}

Vec3 Item::GetHitPosition(int) const
{
    return transform().Position();
}

void Item::AddOnHitCallback(const void* owner, Callback callback)
{
    _onHit.push_back({owner, std::move(callback)});
}

void Item::RemoveOnHitCallback(const void* owner)
{
    std::erase_if(_onHit, [owner](const Registration& registration) { return registration.Owner == owner; });
}

void Item::AddOnPoppedOrDespawnedCallback(const void* owner, Callback callback)
{
    _onPoppedOrDespawned.push_back({owner, std::move(callback)});
}

void Item::RemoveOnPoppedOrDespawnedCallback(const void* owner)
{
    std::erase_if(_onPoppedOrDespawned,
                  [owner](const Registration& registration) { return registration.Owner == owner; });
}

// On a copy, since they may add and remove others.
void Item::Call(Registrations registrations, int number)
{
    for (const Registration& registration : registrations)
        registration.callback(*this, number);
}

} // namespace game
