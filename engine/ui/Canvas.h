#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/ui/CanvasContents.h"

namespace engine {

// Shows the rectangles below it. On the screen it covers all of it, scaled from a reference size, and the
// world positions of its objects are pixels. In the world it is a renderer like others, as large as its
// rectangle. Canvases inside others can be lifted out of the order of the tree.
class Canvas : public Renderer {
public:
    using TransformType = RectTransform;
    enum class Place { Screen, World };
    void SetPlace(Place place);

    RectTransform& Rectangle() const { return static_cast<RectTransform&>(transform()); }

    // What a unit of the canvas is in its world: pixels on the screen.
    float ScaleFactor() const { return Root().Rectangle().WorldScale().x; }
    // Whether the scale follows the screen's width (0), its height (1) or something between.
    float Match() const;
    static constexpr Vec2 ReferenceSize{1284, 2778};
    static float ScaleFor(Vec2 screenSize, float match, Vec2 referenceSize = ReferenceSize);

    // The outermost canvas.
    const Canvas& Root() const;
    bool IsRoot() const { return &Root() == this; }

    // Inside another: then it has its own layer and order.
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides) { _overridesSorting = overrides; }

    // From pixels of the screen to its world positions.
    Vec2 ToWorld(Vec2 position) const;

    struct Hit {
        Graphic* graphic;
        DrawOrder Order;
        int Sequence;
    };
    // All touch targets at a point of the screen, the topmost first.
    static void FindHits(Vec2 position, std::vector<Hit>& hits);

    void Draw(DrawList& list, std::int16_t view) override;
    Rect Bounds() const override { return Rectangle().WorldRect(); }

    // For the frame: fits the canvases to the screen and lays out what has changed. Then all are drawn.
    static void Prepare();
    static void DrawAll(DrawList& list);

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    void FitScreen();
    static void FollowScreen();

    Place _place = field("place", Place::Screen);
    Vec2 _referenceSize = field("reference", ReferenceSize);
    float _match = field("match", 0.0f);
    // Another match counts on screens whose height is less than so many times their width.
    float _squatBelow = field("squatBelow", 0.0f);
    float _squatMatch = field("squatMatch", 1.0f);
    bool _overridesSorting = field("overridesSorting", false);
    CanvasContents _contents;
};

} // namespace engine
