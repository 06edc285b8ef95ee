#include "tools/show/BundleMap.h"
#include "tools/show/Stage.h"
#include "tools/show/States.h"

#include "engine/Frame.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/assets/BundleStore.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"
#include "tools/pack/Templates.h"

#include <cstdio>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <sstream>

namespace {

using namespace engine;
using tools::Json;

// All pictures of a bundle with their names.
Json MakeSheet(BundleStore& store, const std::string& bundle)
{
    Json cells = Json::object();
    for (const std::string& key : store.Keys(bundle))
        if (store.Find<Sprite>(key) != nullptr)
            cells[key] = {
                {"children",
                 {{"picture",
                   {{"RectTransform", {{"size", {170, 170}}, {"anchored", {0, 15}}}},
                    {"Image", {{"sprite", key}, {"preserveAspect", true}}}}},
                  {"name",
                   {{"RectTransform", {{"size", {196, 30}}, {"anchored", {0, -90}}}},
                    {"Label", {{"text", key}, {"size", 22}, {"smallestSize", 10}, {"font", "nunito"}}}}}}}
            };
    return {
        {"RectTransform", {{"anchorMin", {0, 0}}, {"anchorMax", {1, 1}}, {"size", {0, 0}}}},
        {"GridLayout",    {{"cell", {200, 215}}, {"padding", {42, 20, 42, 20}}}           },
        {"children",      cells                                                           }
    };
}

// A template that isn't packed yet, with those that it uses.
Json ReadDraft(const std::filesystem::path& file)
{
    std::map<std::string, Json> templates{
        {"", tools::ReadJson(file)}
    };
    for (const auto& entry : std::filesystem::recursive_directory_iterator(CONTENT_FOLDER "/bundles")) {
        const std::string name = entry.path().filename();
        const AssetType* type = AssetType::OfFile(name);
        if (type != nullptr && type->Tag == TagOf<Template>() && name != "bundle.json")
            templates.emplace(type->KeyOf(name), tools::ReadJson(entry.path()));
    }
    return tools::TemplateExpander(templates).Expand("");
}

// Below a canvas or before a camera, where it doesn't bring its own.
Object& Place(const Template& shown, Container& container)
{
    Object& object = shown.Make(container);
    if (object.Find<Canvas>() != nullptr || object.FindBelow<Camera>() != nullptr)
        return object;
    if (dynamic_cast<RectTransform*>(&object.transform()) != nullptr)
        object.transform().SetParent(&Object::Make<Canvas>(container, "canvas").transform(),
                                     Placement::KeepLocal);
    else
        tools::LookAt(object);
    return object;
}

// Moments of a clip beside each other, from its start to its end.
Screen::Picture TakeStrip(const Object& object, const std::string& clip)
{
    constexpr int moments = 8;
    const Animation* animation = nullptr;
    if (auto* skeleton = object.FindBelow<Skeleton>()) {
        animation = &skeleton->animation();
        skeleton->Play(clip);
    } else if (auto* animator = object.FindBelow<Animator>()) {
        animation = &animator->animation();
        animator->Play(clip);
    }
    const int index = animation != nullptr ? animation->FindClip(clip) : -1;
    if (index < 0)
        throw std::runtime_error("There is no clip '" + clip + "'.");
    const Seconds step(animation->Clips()[static_cast<std::size_t>(index)].Length / (moments - 1));

    Screen::Picture strip;
    for (int i = 0; i < moments; ++i) {
        // A frame takes no longer than that.
        for (Seconds left = i > 0 ? step : Seconds(0); left >= Seconds(0); left -= Time::LongestDelta)
            Frame::Run(std::min(left, Time::LongestDelta));
        const Screen::Picture moment = Screen::TakePicture();
        const std::size_t row = static_cast<std::size_t>(moment.Width) * 4;
        strip.Width = moment.Width * moments;
        strip.Height = moment.Height;
        strip.Pixels.resize(row * moments * static_cast<std::size_t>(moment.Height));
        for (std::size_t y = 0; y < static_cast<std::size_t>(moment.Height); ++y)
            std::copy_n(moment.Pixels.begin() + static_cast<std::ptrdiff_t>(y * row), row,
                        strip.Pixels.begin() +
                            static_cast<std::ptrdiff_t>((y * moments + static_cast<std::size_t>(i)) * row));
    }
    return strip;
}

} // namespace

// Shows people who make content what it looks like.
int main(int count, char** arguments)
try {
    if (count != 3 && count != 5) {
        fmt::print(stderr, "show NAME PICTURE.png [WIDTH HEIGHT]\n"
                           "Takes a picture of the template NAME, or of all pictures of the bundle NAME.\n"
                           "NAME:CLIP shows how a clip of the template goes.\n"
                           "NAME:states shows all poses of a template, or all that is in a bundle; there may "
                           "be more, separated by commas.\n"
                           "With a file FILE.json for a name it shows a template that isn't packed yet.\n");
        return 2;
    }
    std::string name = arguments[1], clip;
    if (const std::size_t colon = name.find(':'); colon != std::string::npos) {
        clip = name.substr(colon + 1);
        name.resize(colon);
    }
    const int width = count == 5 ? std::stoi(arguments[3]) : 1284,
              height = count == 5 ? std::stoi(arguments[4]) : 2778;
    if (!Screen::Open({.Title = name, .Width = width, .Height = height, .mode = Screen::Mode::Hidden}))
        return 1;
    Screen::SetBackground(Color::FromHex(0x8DC6EC));

    Json draft;
    std::vector<std::string> names;
    if (name.ends_with(".json")) {
        draft = ReadDraft(name);
        names = tools::BundleMap::TextsIn(draft);
    } else {
        std::istringstream list(name);
        for (std::string one; std::getline(list, one, ',');)
            names.push_back(one);
    }
    tools::Stage stage(names);
    BundleStore& store = stage.Bundles();
    if (clip == "states") {
        tools::ShowStates(name, store, stage.Scene());
        return Screen::TakePicture().Save(arguments[2]) ? 0 : 1;
    }
    std::optional<Template> made;
    const Template* shown = store.Find<Template>(name);
    if (name.ends_with(".json"))
        shown = &made.emplace(name, draft, store);
    else if (shown == nullptr && store.IsLoaded(name))
        shown = &made.emplace(name, MakeSheet(store, name), store);
    if (shown == nullptr) {
        fmt::print(stderr, "There is no template and no bundle '{}'.\n", name);
        return 1;
    }
    const Object& object = Place(*shown, stage.Scene());
    if (!clip.empty())
        return TakeStrip(object, clip).Save(arguments[2]) ? 0 : 1;
    // What moves has begun to.
    for (int i = 0; i < 30; ++i)
        Frame::Run(16ms);
    return Screen::TakePicture().Save(arguments[2]) ? 0 : 1;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
