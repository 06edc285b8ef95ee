#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

namespace engine {

// All graphics of a canvas in the order in which they are drawn. The tree is only searched again after it has
// changed. Opacity, clipping and sorting, which groups, masks and inner canvases pass on to their graphics,
// are computed in each Update().
class CanvasContents {
public:
    // Updates order, opacity and masks of all graphics. Call this before Draw() and VisitTargets().
    void Update(const Canvas& root, const DrawOrder& order);

    // `toPixels` turns world positions into pixels of the screen, in which graphics are clipped.
    void Draw(DrawList& list, const glm::mat4& toPixels);

    // Calls back for each graphic that a touch there hits, the backmost first.
    template <class Visit> void VisitTargets(Vec2 position, Visit visit) const
    {
        for (const Entry& entry : _entries)
            if (entry.graphic->IsTouchTarget() && IsHit(entry, position))
                visit(*entry.graphic, _scopes[entry.Scope].Order);
    }

private:
    // What all graphics within a canvas, CanvasGroup or RectMask have in common.
    struct Scope {
        const RectTransform* Rectangle;
        std::size_t Parent;
        DrawOrder Order;
        // The product of the groups' alphas, except that of Fading, which fades as a whole.
        float Alpha = 1;
        Scope* Fading = nullptr;
        std::int16_t FadeGroup = 0;
        // Includes the graphics of child scopes.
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
