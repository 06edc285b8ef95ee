#pragma once

#include "board/sorting/SortingSnapController.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/graphics/HoleOverlay.h"

namespace game {

// Dims the view, so that a great moment stands out. Every Darken call needs its Remove call; the last one
// makes the view light again.
class GameplayBackgroundDarkener : public Initializable {
public:
    void Initialize() override;

    // Darkens everything up to the top of the layer, or with Floor only what lies below the layer. The
    // colour's alpha is how dark it gets.
    void DarkenGameplay(const Color& color, Seconds duration, SortingLayer layer,
                        SnappingType type = SnappingType::Ceiling);
    void RemoveDarkening(Seconds duration);
    // The same, but through a hole that grows from the center. It closes again where other calls still need
    // the darkness.
    void RemoveDarkening(Vec2 center, Seconds duration);

    // Darkens only the cells, not what lies on them.
    void DarkenBoardBackground(float alpha, Seconds duration);
    void RemoveBoardDarkening(Seconds duration);
    // From 0, as light as usual, to 1, black. BoardBackground draws the board's ground accordingly.
    float BoardDarkness() const { return _boardDarkness; }

private:
    void CloseHole(Seconds duration);
    void FadeBoard(float darkness, Seconds duration);

    Container& _container = inject;
    SortingSnapController& _snaps = inject;
    Transform& _levelRoot = inject;

    HoleOverlay* _overlay = nullptr;
    // The hole while it opens.
    Tween _hole;
    int _users = 0;
    int _boardUsers = 0;
    float _boardDarkness = 0;
};

} // namespace game
