#pragma once

#include "app/bundles/BundleCatalog.h"
#include "engine/Completion.h"
#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleStore.h"

#include <set>

namespace engine {
class HttpClient;
struct Folders;
} // namespace engine

namespace game {

class DatabaseManager;
class DateProvider;
class GlobalPrefs;
struct BuildData;

// Everything that the game shows and plays comes through it: from the bundles that are loaded now, by key.
// Bundles come with the game or from the server, which also has newer versions of some.
class AssetBundleManager : public Initializable {
public:
    void Initialize() override;

    // With its texts for the player. False, with a line in the log, where there is no such bundle. Those who
    // load one that is being loaded wait for the same.
    Task<bool> LoadAssetBundle(std::string name);
    // False where it isn't loaded. What was loaded from it stays, but its pictures turn transparent unless
    // they are kept.
    bool UnloadAssetBundle(std::string_view name,
                           BundleStore::Pictures pictures = BundleStore::Pictures::Free);
    bool IsBundleLoaded(std::string_view name) const { return _bundles.IsLoaded(name); }

    // An asset of the loaded bundles. Null, with a line in the log, where none has it.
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
    bool IsBundleLocal(std::string_view name) const
    {
        return FindBundle(_clientCatalog.Entries, name) == nullptr;
    }
    // Whether the device has the server's version. False as long as nobody knows which one that is.
    bool IsBundleUpToDate(std::string_view name) const;

    // Gets the server's version for the next time that the bundle is loaded. True when there was a new one;
    // false, too, where the server can't be reached.
    Task<bool> DownloadAndUpdateAssetBundle(std::string name);

private:
    // Where it lies on the device.
    std::optional<std::filesystem::path> FindFile(std::string_view name) const;
    int CurrentVersion(const ClientCatalog::Entry& entry) const;
    void ForgetReplacedBundles();
    // What was downloaded of it.
    void Forget(const std::string& name);
    static void LogMissing(std::string_view key);

    Task<> LoadRemoteCatalog();
    Task<> FetchRemoteCatalog();
    Task<bool> Download(std::string name, int version);

    BuildData& _buildData = inject;
    BundleStore& _bundles = inject;
    DatabaseManager& _databaseManager = inject;
    DateProvider& _dateProvider = inject;
    Folders& _folders = inject;
    GlobalPrefs& _globalPrefs = inject;
    HttpClient& _http = inject;
    Localization& _localization = inject;

    std::optional<BundleCache> _cache;
    ClientCatalog _clientCatalog;
    // It may be an old one, while the server can't be reached.
    std::optional<RemoteCatalog> _remoteCatalog;
    bool _isRemoteCatalogNew = false;
    bool _isLoadingRemoteCatalog = false;
    Completion _remoteCatalogLoaded;
    std::set<std::string> _downloads;
};

} // namespace game
