#pragma once

#include "engine/assets/AssetType.h"
#include "engine/graphics/Sprite.h"
#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"

#include <filesystem>
#include <map>
#include <memory>
#include <unordered_map>

namespace engine {

class FrameClock;
struct BundleContent;

// Pictures that belong together, in their order: the faces of a die, the pieces of a jigsaw.
struct SpriteSheet {
    std::vector<Sprite*> Sprites;
};

// Any other file that the game reads by itself: levels, tables.
struct TextAsset {
    std::string Text;
};

// The bundles that are loaded, and their assets by key. An asset stays where it is as long as the store
// lives, whatever is unloaded, and the next load of its bundle finds it again: nothing that refers to it ever
// dangles.
class BundleStore : public AssetSource {
public:
    BundleStore();
    ~BundleStore();

    // The folder of the bundles that came with the program: "content" beside it, or further up if it isn't
    // installed.
    static std::filesystem::path ShippedFolder();

    // False, with a line in the log, where the file is missing or damaged, has another digest (SHA-256) than
    // expected or a key that is taken. A single damaged asset is logged and left out. While the bundle is
    // being loaded, further calls wait for that load.
    Task<bool> Load(std::string name, std::filesystem::path file, std::string digest = {});
    // Whether the file is that version of the bundle, whole, and still has at least half of the assets of an
    // older one. Can run on any thread.
    static bool IsSound(const std::string& name, const std::filesystem::path& file, int version,
                        const std::filesystem::path& older = {});
    // Loads the bundle before it returns. For tools and tests.
    bool LoadNow(const std::string& name, const std::filesystem::path& file);

    // Keep leaves the pictures visible where they are in use. Free frees their memory and makes them
    // transparent.
    enum class Pictures { Free, Keep };
    // False where there is no such bundle.
    bool Unload(std::string_view name, Pictures pictures = Pictures::Free);
    bool IsLoaded(std::string_view name) const;

    // Null, without a word, where there is none of that type. A broken asset is logged once.
    template <class T> T* Find(std::string_view key) { return static_cast<T*>(FindAsset(TagOf<T>(), key)); }
    void* FindAsset(TypeTag type, std::string_view key) override;
    bool HasKey(std::string_view key) const { return _loaded.contains(key); }
    // In alphabetical order.
    std::vector<std::string> Keys(std::string_view bundle) const;
    template <class T> std::vector<T*> FindAll(std::string_view bundle)
    {
        std::vector<T*> all;
        for (const std::string& key : Keys(bundle))
            if (T* asset = Find<T>(key))
                all.push_back(asset);
        return all;
    }

private:
    struct Asset;
    struct Assets;
    struct Bundle;

    Bundle& Get(const std::string& name);
    void Prepare(Bundle& bundle, BundleContent& content);
    static void Show(Bundle& bundle, BundleContent& content, std::size_t atlas);
    void Open(Bundle& bundle, BundleContent content);
    static void Hide(Bundle& bundle);
    void Make(std::string_view key, Asset& asset);

    FrameClock* _frameClock = inject;

    std::map<std::string, std::unique_ptr<Bundle>, std::less<>> _bundles;
    std::unordered_map<std::string_view, Asset*> _loaded;
    // The assets of earlier versions of bundles, to which pointers may still exist.
    std::vector<Assets> _outdated;
};

} // namespace engine
