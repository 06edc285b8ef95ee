#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/ui/CanvasContents.h"

namespace engine {

// Shows its child rectangles. With Space::Screen it covers the screen, scaled from a reference size, and the
// world positions of its objects are pixels. With Space::World it is a renderer like others, as large as its
// rectangle.
class Canvas : public Renderer {
public:
    using TransformType = RectTransform;
    enum class Space { Screen, World };
    void SetSpace(Space space);

    RectTransform& Rectangle() const { return static_cast<RectTransform&>(transform()); }

    // The length of a canvas unit in world space, which is pixels for a canvas of the screen.
    float ScaleFactor() const { return Root().Rectangle().WorldScale().x; }
    // Whether the scale follows the screen's width (0), its height (1) or something between.
    float Match() const;
    static constexpr Vec2 ReferenceSize{1284, 2778};
    static float ScaleFor(Vec2 screenSize, float match, Vec2 referenceSize = ReferenceSize);

    // The outermost canvas.
    const Canvas& Root() const;
    bool IsRoot() const { return &Root() == this; }

    // Whether a canvas inside another one has its own sorting layer and order.
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides) { _overridesSorting = overrides; }

    // Converts screen pixels to world positions.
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

    // Called once a frame: Prepare() fits the canvases to the screen and lays out what has changed, DrawAll()
    // draws them.
    static void Prepare();
    static void DrawAll(DrawList& list);

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    void FitScreen();
    static void FollowScreen();

    Space _space = field("space", Space::Screen);
    Vec2 _referenceSize = field("reference", ReferenceSize);
    float _match = field("match", 0.0f);
    // _squatMatch replaces _match on screens whose height is less than _squatBelow times their width.
    float _squatBelow = field("squatBelow", 0.0f);
    float _squatMatch = field("squatMatch", 1.0f);
    bool _overridesSorting = field("overridesSorting", false);
    CanvasContents _contents;
};

} // namespace engine
