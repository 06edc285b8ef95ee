#include "engine/Frame.h"
#include "engine/Object.h"
#include "engine/assets/BundleStore.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/text/Font.h"
#include "engine/text/Localization.h"
#include "engine/ui/Canvas.h"

#include <cstdio>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace {

using namespace engine;
using Json = nlohmann::ordered_json;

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

// Below a canvas or before a camera, where it doesn't bring its own.
void Place(const Template& shown, Container& container)
{
    Object& object = shown.Make(container);
    if (object.FindBelow<Canvas>() != nullptr || object.FindBelow<Camera>() != nullptr)
        return;
    if (dynamic_cast<RectTransform*>(&object.transform()) != nullptr)
        object.transform().SetParent(&Object::Make<Canvas>(container, "canvas").transform(),
                                     Placement::KeepLocal);
    else
        Object::Make<Camera>(container, "camera");
}

} // namespace

// Shows people who make content what it looks like.
int main(int count, char** arguments)
try {
    if (count != 3 && count != 5) {
        fmt::print(stderr, "show NAME PICTURE.png [WIDTH HEIGHT]\n"
                           "Takes a picture of the template NAME, or of all pictures of the bundle NAME.\n");
        return 2;
    }
    const std::string name = arguments[1];
    const int width = count == 5 ? std::stoi(arguments[3]) : 1284,
              height = count == 5 ? std::stoi(arguments[4]) : 2778;
    if (!Screen::Open({.Title = name, .Width = width, .Height = height, .mode = Screen::Mode::Hidden}))
        return 1;
    Screen::SetBackground(Color::FromHex(0x8DC6EC));

    Container container;
    BundleStore& store = container.Add<BundleStore>();
    container.Add<Localization>();
    container.Open();
    for (const auto& entry : std::filesystem::directory_iterator(BundleStore::ShippedFolder()))
        if (entry.is_regular_file() && IsAssetName(entry.path().filename().string()))
            store.LoadNow(entry.path().filename(), entry.path());
    Font::SetDefault(store.Find<Font>("lilita_one"));

    std::optional<Template> sheet;
    const Template* shown = store.Find<Template>(name);
    if (shown == nullptr && store.IsLoaded(name))
        shown = &sheet.emplace(name, MakeSheet(store, name), store);
    if (shown == nullptr) {
        fmt::print(stderr, "There is no template and no bundle '{}'.\n", name);
        return 1;
    }
    Place(*shown, container);
    // What moves has begun to.
    for (int i = 0; i < 30; ++i)
        Frame::Run(16ms);
    return Screen::TakePicture().Save(arguments[2]) ? 0 : 1;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
