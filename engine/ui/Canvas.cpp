/*
 * Fits canvases to the screen, draws them and finds the graphics under a point. Enabled canvases
 * stand in one list, which drawing, fitting and hit tests go through. DrawAll first prepares sizes
 * and layouts and then draws the canvases in screen space; those in world space are registered as
 * renderers instead. Only a root canvas draws and is searched for hits.
 */
#include "engine/ui/Canvas.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/ui/Layout.h"
#include "engine/ui/SafeArea.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

REGISTER_COMPONENT(Canvas, Renderer);

namespace {

// In the order in which they were enabled. Canvases with equal sorting order are drawn in this order.
std::vector<Canvas*>& Canvases()
{
    // Never freed, so canvases can still leave the list while static objects are destroyed at
    // exit.
    static auto& canvases = *new std::vector<Canvas*>;
    return canvases;
}

// Canvases are fitted again when this changes.
struct ScreenShape {
    Vec2 Size{0};
    Rect SafeArea;

    bool operator==(const ScreenShape&) const = default;
};

// Maps a camera's world to pixels.
glm::mat4 ScreenFrom(const glm::mat4& projection)
{
    // Shifts -1..1 to 0..2 and then scales by half the screen: at a width of 1000, x = -1 becomes
    // 0 and x = 1 becomes 1000.
    const Vec3 half(Screen::Size() / 2.0f, 1);
    return glm::translate(glm::scale(glm::mat4(1), half), Vec3(1, 1, 0)) * projection;
}

} // namespace

float Canvas::ScaleFor(Vec2 screenSize, float match, Vec2 referenceSize)
{
    // Mixes the logarithms, so that doubling and halving cancel out: scales of 4 and 1 with a
    // match of 0.5 give 2, not 2.5. A match of 0 follows the width, 1 the height. Both sizes must
    // be positive.
    const Vec2 scale = screenSize / referenceSize;
    return std::exp2(glm::mix(std::log2(scale.x), std::log2(scale.y), std::clamp(match, 0.0f, 1.0f)));
}

void Canvas::SetSpace(Space space)
{
    _space = space;
    if (IsEnabledInTree()) {
        // Only a world canvas is registered with Renderer, so a change of space has to go through
        // both steps. It also moves the canvas to the end of the list, behind others of equal
        // sorting order.
        OnDisable();
        OnEnable();
    }
}

float Canvas::Match() const
{
    const Vec2 screen = Screen::Size();
    return screen.y < screen.x * _squatBelow ? _squatMatch : _match;
}

const Canvas& Canvas::Root() const
{
    const Canvas* root = this;
    // Goes all the way up instead of stopping at the first canvas, so the outermost one wins.
    for (const RectTransform* one = &Rectangle(); one != nullptr; one = one->ParentRectangle())
        if (one->Parts.Canvas != nullptr)
            root = one->Parts.Canvas;
    return *root;
}

void Canvas::FitScreen()
{
    if (!IsRoot())
        return;
    if (_space == Space::Screen) {
        const Vec2 screen = Screen::Size();
        const float scale = ScaleFor(screen, Match(), _referenceSize);
        RectTransform& rectangle = Rectangle();
        // With a screen of 2000 by 1000 and a scale of 2, the canvas is 1000 by 500 units large
        // and still covers all pixels. The position is that of the pivot, hence the product below.
        rectangle.SetLocalScale(scale);
        rectangle.SetSize(screen / scale);
        rectangle.SetPosition(Vec3(screen * rectangle.Pivot(), 0));
    }
    for (SafeArea* area : object().AllBelow<SafeArea>(/*alsoInactive*/ true))
        area->Apply();
}

void Canvas::FollowScreen()
{
    static ScreenShape known;
    const ScreenShape now{Screen::Size(), Screen::SafeArea()};
    if (now == known)
        return;
    known = now;
    for (Canvas* canvas : Canvases())
        canvas->FitScreen();
}

void Canvas::Awake()
{
    // Root finds canvases through this pointer. It stays set while the canvas is disabled and is
    // cleared only in OnDestroy.
    Rectangle().Parts.Canvas = this;
    FitScreen();
}

void Canvas::OnEnable()
{
    if (_space == Space::World)
        Renderer::OnEnable();
    Canvases().push_back(this);
    // FollowScreen reaches only enabled canvases, so the screen may have changed unnoticed since
    // this one was disabled.
    FitScreen();
    Rectangle().PartsChanged();
}

void Canvas::OnDisable()
{
    Renderer::OnDisable();
    std::erase(Canvases(), this);
    Rectangle().PartsChanged();
}

void Canvas::OnDestroy()
{
    Rectangle().Parts.Canvas = nullptr;
}

Vec2 Canvas::ToWorld(Vec2 position) const
{
    const Canvas& root = Root();
    const Camera* camera = root._space == Space::World ? Camera::Seeing(root.object().Layer()) : nullptr;
    return camera != nullptr ? Vec2(camera->ToWorld(position)) : position;
}

void Canvas::Draw(DrawList& list, std::int16_t view)
{
    if (!IsRoot())
        return;
    _contents.Update(*this, OrderIn(view));
    const glm::mat4* projection = list.FindView(view);
    _contents.Draw(list, projection != nullptr ? ScreenFrom(*projection) : glm::mat4(1));
}

// Also runs in frames that aren't drawn, since code may read positions.
void Canvas::Prepare()
{
    // Comes before the layout, since fitting changes the sizes that layouts build on.
    FollowScreen();
    LayoutGroup::LayOutChanged();
}

void Canvas::DrawAll(DrawList& list)
{
    Prepare();
    for (Canvas* canvas : Canvases())
        if (canvas->_space == Space::Screen)
            canvas->Draw(list, DrawOrder::ScreenView);
}

// Exists for its initializer, which hands DrawAll to the screen at program start.
[[maybe_unused]] static const bool isDrawn = Screen::AttachSource(&Canvas::DrawAll);

void Canvas::FindHits(Vec2 position, std::vector<Hit>& hits)
{
    hits.clear();
    for (Canvas* canvas : Canvases()) {
        if (!canvas->IsRoot())
            continue;
        std::int16_t view = DrawOrder::ScreenView;
        if (canvas->_space == Space::World) {
            const Camera* camera = Camera::Seeing(canvas->object().Layer());
            if (camera == nullptr)
                continue;
            view = camera->Depth();
        }
        // Brings the contents up to date here too, so hits don't depend on the canvas having been
        // drawn before.
        canvas->_contents.Update(*canvas, canvas->OrderIn(view));
        canvas->_contents.VisitTargets(canvas->ToWorld(position),
                                       [&](Graphic& graphic, const DrawOrder& order) {
                                           hits.push_back({&graphic, order, static_cast<int>(hits.size())});
                                       });
    }
    // Puts the topmost hit first. With equal order the one visited later wins; as each sequence
    // number occurs once, no two hits tie.
    std::ranges::sort(hits, [](const Hit& a, const Hit& b) {
        return a.Order != b.Order ? a.Order > b.Order : a.Sequence > b.Sequence;
    });
}

} // namespace engine
