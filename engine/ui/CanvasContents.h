#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

namespace engine {

// All graphics of a canvas in the order in which they are drawn. It walks the tree again only when that has
// changed; what the groups, masks and canvases inside give to them is found out each time.
class CanvasContents {
public:
    // The order of the canvas itself, and what of its world is seen.
    void Update(const Canvas& root, const DrawOrder& order);

    // Positions become pixels by the matrix.
    void Draw(DrawList& list, const glm::mat4& toPixels);

    // Calls back for each graphic that a touch there hits, the backmost first.
    template <class Visit> void VisitTargets(Vec2 position, Visit visit) const
    {
        for (const Entry& entry : _entries)
            if (entry.graphic->IsTouchTarget() && IsHit(entry, position))
                visit(*entry.graphic, _scopes[entry.Scope].Order);
    }

private:
    // What a part of the tree has in common.
    struct Scope {
        const RectTransform* Rectangle;
        std::size_t Parent;
        DrawOrder Order;
        // Without that of the outermost group that fades, which shows through as a whole.
        float Alpha = 1;
        Scope* Fading = nullptr;
        std::int16_t Fade = 0;
        // Below it.
        std::size_t GraphicCount = 0;
        bool BlocksTouches = true;
        // In world space.
        std::optional<Rect> Visible;
    };
    struct Entry {
        Graphic* graphic;
        std::size_t Scope;
    };

    void Collect(const RectTransform& rectangle, std::size_t scope);
    static void Enter(Scope& scope, const Scope& parent);
    bool IsHit(const Entry& entry, Vec2 position) const;

    std::vector<Scope> _scopes;
    std::vector<Entry> _entries;
    unsigned _treeVersion = 0;
};

} // namespace engine
