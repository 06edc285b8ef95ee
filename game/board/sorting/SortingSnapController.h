#pragma once

#include "board/sorting/SortingLayer.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"

#include <array>

namespace game {

enum class SnappingType { Floor, Ceiling };

// Gives out orders above or below all cells of a layer, until the board comes to rest: each one further
// inside, so that what was raised first lies highest.
class SortingSnapController : public Initializable {
public:
    void Initialize() override;

    int SnapLayer(SortingLayer layer, SnappingType type);
    void Reset() { _snaps = {}; }

private:
    SignalBus& _bus = inject;

    struct Snaps {
        int Floor = 0;
        int Ceiling = 0;
    };
    std::array<Snaps, static_cast<std::size_t>(SortingLayer::OverWorldCanvasUI) + 1> _snaps;
};

} // namespace game
