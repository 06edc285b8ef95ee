/*
 * Lays out templates and sprites side by side in one picture, each with its name below, and sets
 * up a camera that sees them. ShowStates turns a list of names into places on a Shelf, runs a
 * frame and lets the Shelf arrange them. A template with several poses gets a place for each.
 * Sizes are reckoned in pixels from the upper left corner and turned into world units only when
 * something is placed. LookAt is the simpler way, for a single object that stays where it is.
 */
#include "tools/show/States.h"

#include "board/effects/Effect.h"
#include "engine/Frame.h"
#include "engine/animation/Skeleton.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

namespace tools {

using namespace engine;

namespace {

// In pixels.
constexpr float cell = 130, largeCell = 454, gap = 8, textHeight = 18;
// The scale between the layout and the world: a cell of 130 pixels is 1.3 units wide.
constexpr float pixelsPerUnit = 100;

// Clips that only say how something is, not how it moves.
std::vector<std::string> PosesOf(const Object& object)
{
    std::vector<std::string> poses;
    const auto* const skeleton = object.FindBelow<Skeleton>();
    // Clips without tracks are left out explicitly, because all_of is true for an empty list.
    // Without a skeleton there are no poses.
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
    // Stays empty if there is neither a sprite nor a graphic below, so that callers can tell this
    // from a rectangle of size zero.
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

// The game fills some empty objects of a template when it knows the player. Here, those that are named like
// another template, "plate_3" like "plate", get that one. False if there are none.
bool Furnish(const Object& object, BundleStore& store, Container& container)
{
    int order = 0;
    for (int i = 0; i < object.transform().ChildCount(); ++i) {
        Transform& place = object.transform().Child(i);
        std::string name = place.object().Name();
        const auto* shown = store.Find<Template>(name);
        // The full name is tried first. For "plate_3" the last other character is the "e" at 4, so
        // erasing from 5 leaves "plate". A name of only digits and underscores is not shortened,
        // as nothing would be left.
        if (shown == nullptr && name.find_last_not_of("0123456789_") != std::string::npos)
            shown = store.Find<Template>(name.erase(name.find_last_not_of("0123456789_") + 1));
        // Only places without children and with at most one component count as empty; the others
        // keep what they have.
        if (place.ChildCount() > 0 || place.object().Components().size() > 1 || shown == nullptr)
            continue;
        // Lifts each furnished place above the one before: in the third, a renderer with order 5
        // gets 305.
        order += 100;
        for (Renderer* renderer : shown->Make(container, &place).AllBelow<Renderer>())
            renderer->SetSortingOrder(renderer->SortingOrder() + order);
    }
    return order > 0;
}

// Collects places below one root and arranges them in rows. Call Add for everything first and
// Arrange once at the end, since Arrange sets the size of the picture from all the places. It
// holds only references to the objects, so they outlast it.
class Shelf {
public:
    Shelf(BundleStore& store, Container& container)
        : _store(store), _container(container), _root(Object::Make(container, "states")),
          _camera(Object::Make<Camera>(container, "camera", &_root.transform()))
    {
    }

    Object& Root() { return _root; }

    void Add(const Template& shown)
    {
        // The object made to read the poses stays on the shelf as the first place. With the poses
        // "idle", "open" and "shut", a template "door" gets the places "door idle", "open" and
        // "shut".
        const std::vector<std::string> poses = PosesOf(Make(shown));
        if (!poses.empty())
            _places.back().Name += " " + poses.front();
        // Begins at 1 because the first pose has its place already. Make adds a place at the end,
        // so back() is the one just made.
        for (std::size_t i = 1; i < poses.size(); ++i) {
            Make(shown).FindBelow<Skeleton>()->Freeze(poses[i], 1);
            _places.back().Name = poses[i];
        }
    }

    void Add(const Sprite& sprite, const std::string& name)
    {
        Object::Make<SpriteRenderer>(_container, "picture", &MakePlace(name)).SetSprite(&sprite);
    }

    // Shrinks all to the size of their places, fills the rows with them, and makes the picture as high as
    // they are.
    void Arrange()
    {
        const float pictureWidth = Screen::Size().x;
        Vec2 corner(gap);
        float rowHeight = 0;
        for (const Place& place : _places) {
            // Furnishing comes before measuring, so that what it adds counts for the bounds.
            const bool isFurnished = place.Shown != nullptr && Furnish(*place.Shown, _store, _container);
            const std::optional<Rect> bounds = BoundsOf(place.transform.object());
            // Effects show something only while they play.
            if (!bounds || (place.Shown != nullptr && place.Shown->Find<game::Effect>() != nullptr))
                continue;
            const float largest = isFurnished ? largeCell : cell;
            Vec2 size = bounds->Size() * pixelsPerUnit;
            // Enlarges by half at most. Bounds of 2.6 by 1.3 units are 260 by 130 pixels; in a
            // cell of 130 the scale is min(1.5, 0.5, 1) = 0.5, which gives 130 by 65.
            const float scale = std::min({1.5f, largest / size.x, largest / size.y});
            size *= scale;
            // The name needs some room, too.
            const float width = std::max(size.x, cell);
            // Begins a new row if this place would reach into the right margin. The old row's
            // height includes the line for the names.
            if (corner.x + width > pictureWidth - gap) {
                corner = {gap, corner.y + rowHeight + gap};
                rowHeight = 0;
            }
            place.transform.SetLocalScale(scale);
            // The bounds were taken before scaling, so their centre is scaled, too, and
            // subtracted. This puts the middle of what is seen, not the origin of the object, into
            // the middle of the cell.
            place.transform.SetPosition(ToWorld(corner + Vec2(width, size.y) / 2.0f) -
                                        Vec3(bounds->Center() * scale, 0));
            Write(place.Name, corner + Vec2(width / 2, size.y + textHeight / 2), width);
            corner.x += width + gap;
            rowHeight = std::max(rowHeight, size.y + textHeight);
        }

        const Vec2 picture(pictureWidth, corner.y + rowHeight + gap);
        Screen::Resize(static_cast<int>(picture.x), static_cast<int>(picture.y));
        // The camera's size is half the visible height in units: a picture 600 pixels high needs
        // 3. With the camera in the middle of the picture, the upper left corner lies at the
        // world's origin.
        _camera.SetSize(picture.y / 2 / pixelsPerUnit);
        _camera.transform().SetPosition(ToWorld(picture / 2.0f));
    }

private:
    struct Place {
        Transform& transform;
        std::string Name;
        // Null for a picture.
        Object* Shown = nullptr;
    };

    Transform& MakePlace(const std::string& name)
    {
        // The reference is to the object's own transform and not into _places, so it stays valid
        // when the vector grows.
        return _places.emplace_back(Object::Make(_container, "place", &_root.transform()).transform(), name)
            .transform;
    }

    // `point` is in pixels from the upper left corner of the picture.
    static Vec3 ToWorld(Vec2 point) { return Vec3(point.x, -point.y, 0) / pixelsPerUnit; }

    void Write(const std::string& text, Vec2 middle, float width)
    {
        auto& canvas = Object::Make<Canvas>(_container, "name", &_root.transform());
        canvas.SetSpace(Canvas::Space::World);
        // Lets the label below be measured in pixels, like the rest of the layout.
        canvas.transform().SetLocalScale(1 / pixelsPerUnit);
        canvas.transform().SetPosition(ToWorld(middle));
        const Template label(
            "name",
            {
                {"RectTransform", {{"size", {width, textHeight}}}                                        },
                {"Label",         {{"text", text}, {"size", 13}, {"smallestSize", 6}, {"font", "nunito"}}}
        },
            _store);
        label.Make(_container, &canvas.transform());
    }

    Object& Make(const Template& shown)
    {
        Transform& place = MakePlace(shown.Name());
        Object& object = shown.Make(_container, &place);
        // Templates with a RectTransform belong to the UI and need a canvas above them. It is put
        // between place and object, and scaled so that their pixels fit the world units of the
        // other places.
        if (dynamic_cast<RectTransform*>(&object.transform()) != nullptr) {
            auto& canvas = Object::Make<Canvas>(_container, "canvas", &place);
            canvas.SetSpace(Canvas::Space::World);
            canvas.transform().SetLocalScale(1 / pixelsPerUnit);
            object.transform().SetParent(&canvas.transform(), Placement::KeepLocal);
        }
        _places.back().Shown = &object;
        return object;
    }

    BundleStore& _store;
    Container& _container;
    Object& _root;
    Camera& _camera;
    std::vector<Place> _places;
};

} // namespace

void LookAt(const Object& object)
{
    auto& camera = Object::Make<Camera>(object.container(), "camera");
    // If nothing is visible, a square of two units around the origin is shown instead.
    const Rect bounds = BoundsOf(object).value_or(Rect{Vec2(-1), Vec2(1)});
    camera.transform().SetPosition(Vec3(bounds.Center(), 0));
    // Half the height would fit exactly, so 0.7 leaves a margin: 2 units of height give a size of
    // 1.4, which shows 2.8. Wide objects are fitted by their width: 4 by 1 at an aspect of 2
    // counts as 2 high.
    camera.SetSize(std::max(bounds.Size().y, bounds.Size().x / Camera::Aspect()) * 0.7f);
}

Object& ShowStates(const std::string& names, BundleStore& store, Container& container)
{
    Shelf shelf(store, container);
    std::set<const void*> seen;
    // Notes the assets in the template's own fields, so that sprites already seen in it don't get
    // a place of their own.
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
        // A name that is no template is used to ask the store for keys. All templates among them
        // come before the sprites, because `seen` has to be complete for these keys when the
        // sprites are chosen.
        for (const std::string& key : store.Keys(name))
            if (const auto* const shown = store.Find<Template>(key))
                add(*shown);
        for (const std::string& key : store.Keys(name))
            if (const auto* const sprite = store.Find<Sprite>(key);
                sprite != nullptr && !seen.contains(sprite))
                shelf.Add(*sprite, key);
    }
    // Lets animations begin.
    Frame::Run(16ms);
    shelf.Arrange();
    return shelf.Root();
}

} // namespace tools
