#pragma once

#include "app/bundles/BundleCatalog.h"
#include "engine/Forward.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleStore.h"

namespace engine {
class Clock;
class HttpClient;
struct Folders;
} // namespace engine

namespace game {

class GlobalPrefs;
struct BuildData;

// Everything that the game shows and plays comes through it: from the bundles that are loaded now, by key.
// Bundles come with the game or from the server, which also has newer versions of some.
class AssetBundleManager {
public:
    // Before the first bundle is loaded. Doesn't wait for the server.
    Task<> Initialize();

    // False, with a line in the log, where there is no such bundle. Those who load one that is being loaded
    // wait for the same.
    Task<bool> LoadAssetBundle(std::string name);
    // False where it isn't loaded.
    bool UnloadAssetBundle(std::string_view name,
                           BundleStore::Pictures pictures = BundleStore::Pictures::Free);
    bool IsBundleLoaded(std::string_view name) const { return _bundles.IsLoaded(name); }

    // An asset of the loaded bundles, which stays valid. Null, with a line in the log, where none has it.
    template <class T> T* LoadAsset(std::string_view key)
    {
        T* asset = _bundles.Find<T>(key);
        if (asset == nullptr)
            LogMissing(key);
        return asset;
    }
    bool ContainsKey(std::string_view key) const { return _bundles.HasKey(key); }

    // Whether it can be loaded without the server.
    bool IsBundleDownloaded(std::string_view name) const;
    // Whether it comes with the game and never changes.
    bool IsBundleLocal(std::string_view name) const { return _clientCatalog.Find(name) == nullptr; }
    // Whether the server has no newer version. False until the server's catalog is there.
    bool IsBundleUpToDate(std::string_view name) const;

    // Gets the server's version, unless the device has it. It counts from the next load on. The answer is
    // whether there was something new; without the server it is false.
    Task<bool> DownloadAndUpdateAssetBundle(std::string name);

private:
    static void LogMissing(std::string_view key);

    void ChooseClientCatalog();
    void MergeClientCatalog(ClientCatalog shipped);
    void KeepShippedBundles();
    bool FallBackToShipped(ClientCatalog::Entry& entry) const;
    void WriteClientCatalog() const;

    Task<> LoadRemoteCatalog();
    Task<> FetchRemoteCatalog();
    bool ReadRemoteCatalog();
    bool IsRemoteCatalogOld() const;

    std::filesystem::path FileOf(std::string_view bundle) const;
    std::string AddressOf(std::string_view file) const;

    BuildData& _buildData = inject;
    BundleStore& _bundles = inject;
    Clock& _clock = inject;
    Folders& _folders = inject;
    GlobalPrefs& _globalPrefs = inject;
    HttpClient& _http = inject;

    std::filesystem::path _shippedFolder = BundleStore::ShippedFolder();
    std::optional<BundleCache> _cache;
    ClientCatalog _clientCatalog;
    std::optional<RemoteCatalog> _remoteCatalog;
    Task<> _remoteCatalogLoad;
};

} // namespace game
