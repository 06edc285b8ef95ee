/*
 * Shows one piece of game content on a hidden screen and saves pictures of it. main turns the
 * short command line into Options and opens the screen, then Show sets up a Stage and picks the
 * way: popups go through the PopupManager, scenes are opened as a whole, and the rest is made from
 * templates and shown alone. Bundles must be loaded before templates are looked up. A
 * std::logic_error on the map is taken to mean that a level is needed, so ShowAlone and ShowPopup
 * open one and try again.
 */
#include "tools/show/Stage.h"
#include "tools/show/States.h"

#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/assets/BundleIndex.h"
#include "engine/assets/BundleStore.h"
#include "engine/data/Archive.h"
#include "engine/device/Folders.h"
#include "engine/graphics/Camera.h"
#include "engine/runtime/ErrorCounter.h"
#include "engine/runtime/PictureTaker.h"
#include "engine/scene/Object.h"
#include "engine/scene/TemplateExpander.h"
#include "engine/ui/Canvas.h"
#include "liveops/popups/LiveopsPopup.h"
#include "tools/pack/Files.h"
#include "tools/show/BundleMap.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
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
    // Starts as an object, since a bundle without pictures would otherwise give null as the
    // children.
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

// A template that isn't packed yet. Those that it uses are.
Json ReadDraft(const std::filesystem::path& file)
{
    // emplace leaves an entry that exists as it is. So the draft, which goes in first, can't be
    // replaced by a packed template, and where two archives hold the same key, the one read first
    // wins.
    std::map<std::string, Json> templates{
        {"", tools::ReadJson(file)}
    };
    for (const auto& bundle : std::filesystem::directory_iterator(BundleStore::ShippedFolder())) {
        const std::optional<Archive> archive =
            bundle.is_regular_file() && IsAssetName(bundle.path().filename().string())
                ? Archive::Open(bundle.path())
                : std::nullopt;
        if (!archive)
            continue;
        for (const std::string& name : archive->Names())
            if (const AssetType* type = AssetType::OfFile(name);
                type != nullptr && type->Tag == TagOf<Template>() && name != BundleIndex::FileName)
                templates.emplace(type->KeyOf(name), Json::parse(archive->Read(name).value()));
    }
    return engine::TemplateExpander(templates).Expand("");
}

// The packed template or, for a draft or all pictures of a bundle, one that is made in `made`.
const Template& FindTemplate(BundleStore& store, const std::string& name, const Json& draft,
                             std::optional<Template>& made)
{
    // A draft wins over everything, and a template over a bundle of the same name. The result may
    // refer to `made`, so the caller has to keep that alive as long as the template is in use.
    if (!draft.is_null())
        return made.emplace(name, draft, store);
    if (const auto* const packed = store.Find<Template>(name))
        return *packed;
    if (store.IsLoaded(name))
        return made.emplace(name, MakeSheet(store, name), store);
    throw std::runtime_error("There is no template and no bundle '" + name + "'.");
}

// Makes a copy, and a canvas or a camera for it unless the template has its own.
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

// Shows the object on the map or, if its components need services that only a level has, in a level.
template <class Make> Object& ShowAlone(tools::Stage& stage, Make make)
{
    // `make` may run twice, first with the services of the map and then with those of a level, so
    // it must not rely on what its first run left behind. Other logic errors, such as
    // std::out_of_range, lead to the second try as well.
    try {
        Object& object = make(stage.Services());
        stage.HideAllBut(object);
        Screen::SetBackground(Color::FromHex(0x8DC6EC));
        return object;
    } catch (const std::logic_error&) {
        // This also ends the recursion below after one more call.
        if (stage.IsInLevel())
            throw;
    }
    stage.OpenLevel();
    return ShowAlone(stage, make);
}

// False where the popup belongs to another scene.
bool TryShowPopup(tools::Stage& stage, const std::string& id, const std::string& data)
{
    Container& scene = stage.Game().Scene();
    // The id is kept for SetData below, where a popup of a liveops gets it unless --with brought
    // data.
    const std::string liveops = stage.IsInLevel() ? "" : stage.BeginLiveopsOf(id);
    const std::string key = "popup_" + id;
    if (const BundleStore& store = scene.Get<BundleStore>(); !store.HasKey(key) && !store.IsLoaded(key)) {
        // A popup has a bundle of its own, or shares that of another popup. The rest come with the levels.
        const std::string bundle = tools::BundleMap().FindBundleOf(key);
        // In a level the popup is asked for even if its bundle is another one. On the map the
        // answer is false, and ShowPopup opens a level.
        if (bundle.starts_with("popup_"))
            stage.LoadBundles({bundle});
        else if (!stage.IsInLevel())
            return false;
    }
    const Task<game::Popup*> load = scene.Get<game::PopupManager>().GetPopup(id);
    if (!stage.Game().WaitUntil([&] { return load.IsFinished(); }))
        throw std::runtime_error("The popup isn't ready after ten seconds.");
    game::Popup* const popup = load.Result();
    if (popup == nullptr)
        throw std::runtime_error("There is no popup '" + id + "'.");
    if (!data.empty()) {
        // The data may name pictures of other bundles.
        stage.LoadBundles(tools::BundleMap::TextsIn(Json::parse(data)));
        popup->ReadData(data);
    } else if (dynamic_cast<game::LiveopsPopup*>(popup) != nullptr) {
        popup->SetData(game::LiveopsPopupData{.LiveopsId = liveops});
    }
    auto& attentions = scene.Get<game::AttentionManager>();
    if (popup->Properties().Layer.value_or(attentions.ActiveLayer()) != attentions.ActiveLayer())
        return false;
    // On the map the headquarters lands first, and some popups wait for that.
    if (!stage.IsInLevel() &&
        !stage.Game().WaitUntil([&] { return !attentions.HasAnyActiveAttention(attentions.ActiveLayer()); }))
        throw std::runtime_error("The map doesn't come to rest.");
    attentions.AddAndStart(*popup);
    return true;
}

// Both false and a std::logic_error on the map lead to the level. A std::runtime_error, such as
// the one for an unknown popup, ends the attempt at once and goes up to main.
void ShowPopup(tools::Stage& stage, const std::string& id, const std::string& data)
{
    try {
        if (TryShowPopup(stage, id, data))
            return;
    } catch (const std::logic_error&) {
        // The popup may need a level.
        if (stage.IsInLevel())
            throw;
    }
    stage.OpenLevel();
    // The board comes in.
    stage.Game().RunFrames(150);
    if (!TryShowPopup(stage, id, data))
        throw std::runtime_error("The popup '" + id + "' is shown neither on the map nor in a level.");
}

// Moments of a clip beside each other, from its start to its end.
Screen::Picture TakeStrip(const Object& object, const std::string& clip)
{
    constexpr int moments = 8;
    // Stays null if the object has neither a Skeleton nor an Animator. The index below is then -1,
    // just as for an unknown clip. A Skeleton is preferred where there are both.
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
    // Eight moments have seven gaps between them. A clip of 1.4 s gives steps of 0.2 s, so the
    // first picture is at 0 and the last at 1.4 s.
    const Seconds step(animation->Clips()[static_cast<std::size_t>(index)].Length / (moments - 1));

    std::vector<Screen::Picture> parts;
    // The first moment runs one frame of no length, so that the start is drawn before its picture
    // is taken. Each later one runs frames that add up to one step: if LongestDelta were 0.1 s, a
    // step of 0.25 s would take 0.1, 0.1 and 0.05 s.
    for (int i = 0; i < moments; ++i) {
        // A longer step takes several frames, since a frame lasts LongestDelta at most.
        for (Seconds left = i > 0 ? step : Seconds(0); left >= Seconds(0); left -= Time::LongestDelta)
            Frame::Run(std::min(left, Time::LongestDelta));
        parts.push_back(Screen::TakePicture());
    }
    return SideBySide(parts);
}

// Frames are counted from 1 at this call, so the frames that the stage took to get ready don't
// count. `wanted` must not be empty, because std::ranges::max needs at least one element; main
// checks that. For 20-60/10 the loop runs 60 frames and tells PictureTaker of each.
void TakePictures(tools::Stage& stage, const std::vector<Options::Picture>& wanted)
{
    PictureTaker pictures(wanted);
    for (int frame = 1; frame <= std::ranges::max(wanted, {}, &Options::Picture::Last).Last; ++frame) {
        stage.Game().RunFrames(1);
        pictures.OnFrame(frame);
    }
}

constexpr const char* usage =
    R"(Shows people who make content what it looks like:

  show NAME PICTURE.png [WIDTH HEIGHT] [options]

NAME is a template, a scene or popup among them, or a bundle, all of whose pictures are shown.
NAME:CLIP shows how a clip of the template goes, NAME,NAME:states all poses of templates or all that is in
bundles. FILE.json is a template that isn't packed yet.

  --with JSON         What a popup is told: '{"Title": "Hello", "Icon": "NoConnection"}'
  --level N           The player has come to this level, else to level 10
  --picture-at N:FILE Another frame than the 30th; '20-60/10:FILE' puts every tenth of them side by side
)";

constexpr Option ownOptions[] = {
    {"--with",  "JSON", ""},
    {"--level", "N",    ""}
};

// "PICTURE.png 300 200 ..." is short for "--picture-at 30:PICTURE.png --size 300x200 ...".
Options ReadOptions(std::vector<std::string> arguments, int usualFrame)
{
    // Whatever stands before the first argument with two dashes is a name. With a usual frame of
    // 30, "a.png 300 200 --level 5" becomes "show --size=300x200 --level 5 --picture-at=30:a.png".
    // The size is read only if there are exactly three names, and "show" stands where the
    // program's name is expected.
    const auto isOption = [](const std::string& argument) { return argument.starts_with("--"); };
    const auto options = std::ranges::find_if(arguments, isOption);
    const std::vector<std::string> names(arguments.begin(), options);
    arguments.erase(arguments.begin(), options);
    arguments.insert(arguments.begin(), {"show", names.size() == 3 ? "--size=" + names[1] + "x" + names[2]
                                                                   : "--size=1284x2778"});
    if (!names.empty())
        arguments.push_back(fmt::format("--picture-at={}:{}", usualFrame, names[0]));
    // The pointers are taken once the list is complete, since a later push_back could move the
    // strings and leave them dangling.
    std::vector<const char*> pointers;
    for (const std::string& argument : arguments)
        pointers.push_back(argument.c_str());
    return Options::Parse(static_cast<int>(pointers.size()), pointers.data(), ownOptions);
}

// A packed thing, or several with commas between them, or a template that isn't packed yet.
void ShowContent(tools::Stage& stage, const std::string& name, const std::string& clip,
                 const Options& options)
{
    const Json draft = name.ends_with(".json") ? ReadDraft(name) : Json();
    std::vector<std::string> shown = tools::BundleMap::TextsIn(draft);
    std::istringstream list(name);
    for (std::string one; std::getline(list, one, ',');)
        shown.push_back(one);
    BundleStore& store = stage.LoadBundles(std::move(shown));
    if (clip == "states") {
        ShowAlone(stage,
                  [&](Container& services) -> Object& { return tools::ShowStates(name, store, services); });
        TakePictures(stage, options.Pictures);
        return;
    }
    // Holds a template made from a draft or a bundle. It has to outlive `content` and the lambda,
    // which may run a second time in a level.
    std::optional<Template> made;
    const Template& content = FindTemplate(store, name, draft, made);
    const Object& object =
        ShowAlone(stage, [&](Container& services) -> Object& { return Place(content, services); });
    // A strip takes its moments from the clip, so just the file of the first picture counts and
    // its frame number is ignored.
    if (clip.empty())
        TakePictures(stage, options.Pictures);
    else
        static_cast<void>(TakeStrip(object, clip).Save(options.Pictures.front().File));
}

void Show(std::string name, const Options& options)
{
    std::string clip;
    // "cook:idle" is split at the first colon into the name "cook" and the clip "idle".
    if (const std::size_t colon = name.find(':'); colon != std::string::npos) {
        clip = name.substr(colon + 1);
        name.resize(colon);
    }
    tools::Stage stage(options.FindNumber("--level").value_or(10));
    // The stage has begun with the screen of a test.
    Screen::Resize(options.Width, options.Height);
    // The game begins with that scene.
    if (name != "loader_scene")
        stage.OpenMap();
    // A popup with a clip is shown like any other template, since TakeStrip needs the object
    // itself.
    const bool isPopup = name.starts_with("popup_") && clip.empty() && name != "popup_manager";
    if (!isPopup && !name.ends_with("_scene")) {
        ShowContent(stage, name, clip, options);
        return;
    }
    const std::string* const data = options.Find("--with");
    if (isPopup)
        ShowPopup(stage, name.substr(6), data != nullptr ? *data : "");
    else if (name == "game_scene")
        stage.OpenLevel();
    TakePictures(stage, options.Pictures);
}

} // namespace

int main(int count, char** arguments)
try {
    if (count < 3) {
        fmt::print(stderr, "{}", usage);
        return 2;
    }
    // Made before anything is opened or shown, so that errors counted on the way turn the result
    // into 1 even if the picture was saved.
    const ErrorCounter errors;
    // The game begins with that scene, but not for long.
    const int usualFrame = arguments[1] == std::string_view("loader_scene") ? 3 : 30;
    const Options options = ReadOptions({arguments + 2, arguments + count}, usualFrame);
    if (options.Pictures.empty())
        throw std::runtime_error("Where shall the picture go? Name a file.png.");
    if (!Screen::Open({.Title = arguments[1],
                       .Width = options.Width,
                       .Height = options.Height,
                       .mode = Screen::Mode::Hidden}))
        return 1;
    Show(arguments[1], options);
    return errors.Count() == 0 ? 0 : 1;
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
