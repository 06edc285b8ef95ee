/*
 * Holds the behaviour that items share: health, callbacks, the reactions to spawning, dropping and
 * popping, and the return to the template's look. Awake records that look once, and ResetVisuals
 * restores it when the item goes back to the pool. Hits lower the health and tell the hit
 * callbacks; a pop or a despawn, whichever comes first, tells the others. Motions are left to the
 * visual root, and drawing order and masking to the visual parent.
 */
#include "board/items/Item.h"

#include "board/data/ItemKind.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/assets/ContentCheck.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <utility>

namespace game {

class Effect;

void Item::Awake()
{
    // Has to run before anything changes the parts, since what is recorded here is what every
    // later reset restores.
    RememberLooksBelow(transform());
    _animators = object().AllBelow<Animator>(/*alsoInactive*/ true);
    _skeletons = object().AllBelow<Skeleton>(/*alsoInactive*/ true);
}

void Item::CheckContent(ContentCheck& check)
{
    // The pool sets the id only in the game. Base templates like "match_item" have none and need no check.
    _id = ItemId::FindByName(object().Name()).value_or(0);
    if (_id == 0)
        return;
    // Empty names are allowed in the list and skipped.
    for (const std::string_view effect : RequiredEffects())
        if (!effect.empty())
            check.Expect<Effect>(effect);
}

ItemFeatures Item::Features() const
{
    return ItemKind::Of(_id).Features;
}

void Item::RememberLooksBelow(const Transform& parent)
{
    // Records the parts below the given one but not that one itself, so the item's own transform
    // is missing from the list and ResetVisuals handles it separately.
    for (Transform* const part : parent.Children()) {
        Look look{.Part = part,
                  .Position = part->LocalPosition(),
                  .Scale = part->LocalScale(),
                  .Angles = part->LocalAngles(),
                  .IsActive = part->object().IsActive(),
                  .Renderer = part->object().Find<SpriteRenderer>()};
        if (look.Renderer != nullptr) {
            look.Picture = look.Renderer->sprite();
            look.Tint = look.Renderer->Tint();
            look.glow = look.Renderer->glow();
        }
        _initialLooks.push_back(look);
        RememberLooksBelow(*part);
    }
}

void Item::ResetVisuals()
{
    // Animators and skeletons go first, so that whatever they write to the parts is overwritten by
    // the recorded look below.
    for (Animator* const animator : _animators)
        animator->Rebind();
    for (Skeleton* const skeleton : _skeletons)
        skeleton->ResetPose();
    _visualRoot.ResetVisuals();
    object().SetLayer(ObjectLayer::Default);
    _visualParent.ResetSorting();
    _visualParent.SetMaskInteraction(MaskInteraction::None);
    for (const Look& look : _initialLooks) {
        // Tweens are killed before the values are set; one that is still running would change them
        // again while the item lies in the pool. Transform, renderer and glow are separate
        // targets, so each needs its own call.
        Tween::Kill(look.Part);
        look.Part->SetLocalPosition(look.Position);
        look.Part->SetLocalScale(look.Scale);
        look.Part->SetLocalAngles(look.Angles);
        look.Part->object().SetActive(look.IsActive);
        if (look.Renderer == nullptr)
            continue;
        Tween::Kill(look.Renderer);
        Tween::Kill(&look.Renderer->glow());
        look.Renderer->SetSprite(look.Picture);
        look.Renderer->SetTint(look.Tint);
        look.Renderer->SetGlow(look.glow);
    }
    // The root gets fixed values, not recorded ones, and its position is left as it is.
    Tween::Kill(&transform());
    transform().SetLocalScale(1);
    transform().SetLocalAngles(Vec3(0));
}

void Item::ApplySpawnAttributes(const SpawnAttributes& attributes)
{
    // With a MaxHealth of 3, an InitialHealth of 2 stays 2, 5 is cut to 3, and 0 or less gives the
    // full 3.
    const int health = std::min(attributes.InitialHealth, MaxHealth());
    _currentHealth = health > 0 ? health : MaxHealth();
}

void Item::OnHit(const GridIndex&, const PopSource&)
{
    --_currentHealth;
    // Callbacks get the health after the hit: an item that starts with 2 reports 1, then 0. The
    // list is cleared only after the call, so the last hit is still reported.
    Call(_onHit, _currentHealth);
    if (_currentHealth == 0)
        _onHit.clear();
}

void Item::OnPopped(int poppedInstanceId)
{
    // The list is emptied before the calls, so the despawn that follows a pop doesn't tell the
    // same callbacks again. One that is added during the calls stays registered for the despawn.
    Call(std::exchange(_onPoppedOrDespawned, {}), poppedInstanceId);
}

void Item::OnDespawn()
{
    // Reaches those still waiting when the item leaves without popping, or who registered after
    // the pop.
    Call(std::exchange(_onPoppedOrDespawned, {}), _poolInstanceId);
    // Whatever is left here would carry over to the next use of the object.
    _onHit.clear();
    _isFullyVisible = false;
}

// While the item enters the board, only its part inside the board is visible.
void Item::OnSpawn(SpawnSource)
{
    _visualParent.SetMaskInteraction(MaskInteraction::VisibleInsideMask);
}

void Item::OnEnteredBoard()
{
    object().SetActive(true);
}

void Item::OnBecameFullyVisible()
{
    // Lifts the mask that OnSpawn has set, so the item can be drawn beyond the board's edge from
    // now on.
    _visualParent.SetMaskInteraction(MaskInteraction::None);
    _isFullyVisible = true;
}

void Item::OnDropStarted()
{
    _visualRoot.PlayOnDropStartedSquish();
}

void Item::OnStoppedWhileDropping(StopReason reason, Vec2 contactVelocity)
{
    _visualRoot.PlayStoppedWhileDropping(reason, contactVelocity);
}

void Item::OnDropFinished(Vec2 contactVelocity, bool)
{
    _visualRoot.PlayOnDropFinishedSquish(contactVelocity);
}

void Item::OnWrongTap()
{
    _visualRoot.PlayWrongTapAnimation();
}

Vec3 Item::GetHitPosition(int) const
{
    // One point serves every flight here; kinds with several points override this and use the
    // number.
    return transform().Position();
}

void Item::AddOnHitCallback(const void* owner, Callback callback)
{
    _onHit.push_back({owner, std::move(callback)});
}

void Item::RemoveOnHitCallback(const void* owner)
{
    // Removes every registration of the owner, not just the latest.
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

// Takes a copy, since callbacks may add and remove others.
void Item::Call(Registrations registrations, int number)
{
    // Because of the copy, a callback that is removed during the round still runs in it, and one
    // that is added waits for the next.
    for (const Registration& registration : registrations)
        registration.callback(*this, number);
}

} // namespace game
