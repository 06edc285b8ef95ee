#include "tools/show/States.h"

#include "engine/Frame.h"
#include "engine/Object.h"
#include "engine/Template.h"
#include "engine/animation/Skeleton.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace tools {

using namespace engine;

namespace {

// In pixels.
constexpr float cell = 130, gap = 8;
constexpr float pixelsPerUnit = 100;

// Clips that only say how something is, not how it moves.
std::vector<std::string> PosesOf(const Object& object)
{
    std::vector<std::string> poses;
    const auto* const skeleton = object.FindBelow<Skeleton>();
    for (const Animation::Clip& clip :
         skeleton != nullptr ? skeleton->animation().Clips() : std::span<const Animation::Clip>())
        if (!clip.Tracks.empty() &&
            std::ranges::all_of(clip.Tracks, [](const auto& track) { return track.Keys.size() == 1; }))
            poses.push_back(clip.Name);
    return poses;
}

// Around all that is seen of it, in world units.
std::optional<Rect> BoundsOf(const Object& object)
{
    std::optional<Rect> bounds;
    const auto add = [&](const Rect& rect) {
        bounds = bounds ? Rect{glm::min(bounds->Min, rect.Min), glm::max(bounds->Max, rect.Max)} : rect;
    };
    for (const SpriteRenderer* renderer : object.AllBelow<SpriteRenderer>())
        add(renderer->Bounds());
    for (const Graphic* graphic : object.AllBelow<Graphic>())
        add(graphic->DrawnRect());
    return bounds;
}

class Shelf {
public:
    Shelf(Container& container)
        : _container(container), _root(Object::Make(container, "states")), _size(Screen::Size())
    {
        Object::Make<Camera>(container, "camera", &_root.transform()).SetSize(_size.y / 2 / pixelsPerUnit);
    }

    Object& Root() { return _root; }

    void Add(const Template& shown)
    {
        const std::vector<std::string> poses = PosesOf(Make(shown, ""));
        for (std::size_t i = 1; i < poses.size(); ++i)
            Make(shown, poses[i]);
    }

    void Add(const Sprite& sprite)
    {
        Object::Make<SpriteRenderer>(_container, "picture", &MakePlace()).SetSprite(&sprite);
    }

    // Shrinks all to the size of their places and fills the rows with them.
    void Arrange()
    {
        Vec2 corner(gap);
        float rowHeight = 0;
        for (Transform* place : _places) {
            const std::optional<Rect> bounds = BoundsOf(place->object());
            if (!bounds)
                continue;
            const Vec2 size = bounds->Size() * pixelsPerUnit;
            const float scale = std::min({1.5f, cell / size.x, cell / size.y});
            if (corner.x + size.x * scale > _size.x - gap) {
                corner = {gap, corner.y + rowHeight + gap};
                rowHeight = 0;
            }
            const Vec2 middle = corner + size * scale / 2.0f - _size / 2.0f;
            place->SetLocalScale(scale);
            place->SetPosition(Vec3(Vec2(middle.x, -middle.y) / pixelsPerUnit - bounds->Center() * scale, 0));
            corner.x += size.x * scale + gap;
            rowHeight = std::max(rowHeight, size.y * scale);
        }
    }

private:
    Transform& MakePlace()
    {
        return *_places.emplace_back(&Object::Make(_container, "place", &_root.transform()).transform());
    }

    Object& Make(const Template& shown, const std::string& pose)
    {
        Transform& place = MakePlace();
        Object& object = shown.Make(_container, &place);
        if (dynamic_cast<RectTransform*>(&object.transform()) != nullptr) {
            auto& canvas = Object::Make<Canvas>(_container, "canvas", &place);
            canvas.SetPlace(Canvas::Place::World);
            canvas.transform().SetLocalScale(1 / pixelsPerUnit);
            object.transform().SetParent(&canvas.transform(), Placement::KeepLocal);
        }
        if (!pose.empty())
            object.FindBelow<Skeleton>()->Freeze(pose, 1);
        return object;
    }

    Container& _container;
    Object& _root;
    Vec2 _size;
    std::vector<Transform*> _places;
};

} // namespace

Object& ShowStates(const std::string& names, BundleStore& store, Container& container)
{
    Shelf shelf(container);
    std::set<const void*> seen;
    const auto add = [&](const Template& shown) {
        shelf.Add(shown);
        for (const Template::Part& part : shown.Parts())
            for (const FieldValue& value : part.Fields)
                seen.insert(value.Asset);
    };
    std::istringstream list(names);
    for (std::string name; std::getline(list, name, ',');) {
        if (const auto* const shown = store.Find<Template>(name)) {
            add(*shown);
            continue;
        }
        for (const std::string& key : store.Keys(name))
            if (const auto* const shown = store.Find<Template>(key))
                add(*shown);
        for (const std::string& key : store.Keys(name))
            if (const auto* const sprite = store.Find<Sprite>(key);
                sprite != nullptr && !seen.contains(sprite))
                shelf.Add(*sprite);
    }
    // What moves has begun to.
    Frame::Run(16ms);
    shelf.Arrange();
    return shelf.Root();
}

} // namespace tools
