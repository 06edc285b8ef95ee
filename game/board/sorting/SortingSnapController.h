#pragma once

#include "board/sorting/SortingLayer.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

#include <array>

namespace game {

enum class SnappingType { Floor, Ceiling };

// Gives out orders above (Ceiling) or below (Floor) those of all cells of a layer, from the outermost one
// inwards. Starts again when the board comes to rest.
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
