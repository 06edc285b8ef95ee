#pragma once

#include "board/sorting/SortingSnapController.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/graphics/HoleOverlay.h"

namespace game {

// Dims the view, so that a great moment stands out. Several may ask for it at once: each gives it back, and
// it ends with the last one.
class GameplayBackgroundDarkener : public Initializable {
public:
    void Initialize() override;

    // Everything below the top of that layer, or with Floor only what lies below the layer. The colour's
    // alpha is how dark it gets.
    void DarkenGameplay(const Color& color, Seconds duration, SortingLayer layer,
                        SnappingType type = SnappingType::Ceiling);
    void RemoveDarkening(Seconds duration);
    // Through a hole that opens there.
    void RemoveDarkening(Vec2 center, Seconds duration);

    // Only the cells, not what lies on them.
    void DarkenBoardBackground(float alpha, Seconds duration);
    void RemoveBoardDarkening(Seconds duration);

private:
    struct Shade {
        HoleOverlay* Overlay = nullptr;
        int Users = 0;
    };
    Shade MakeShade(const char* name) const;

    Container& _container = inject;
    SortingSnapController& _snaps = inject;
    Transform& _levelRoot = inject;

    Shade _gameplay;
    Shade _boardBackground;
};

} // namespace game
