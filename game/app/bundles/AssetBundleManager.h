#pragma once

#include "app/bundles/BundleCatalog.h"
#include "engine/Forward.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"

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

// Loads and unloads bundles, and finds their assets by key. Bundles come with the game or from the server,
// which also has newer versions of some.
class AssetBundleManager : public Initializable {
public:
    void Initialize() override;

    // Loads a bundle from this device and adds its texts to Localization. False, with a line in the log, if
    // it is missing or damaged. If the bundle is already being loaded, waits for that load.
    Task<bool> LoadAssetBundle(std::string name);
    // False if the bundle isn't loaded. Its assets stay valid, but their pictures turn transparent unless
    // `pictures` is Keep.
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

    // Whether the bundle is on this device, shipped or downloaded.
    bool IsBundleDownloaded(std::string_view name) const;
    // Whether it comes with the game and never changes.
    bool IsBundleLocal(std::string_view name) const
    {
        return FindBundle(_clientCatalog.Entries, name) == nullptr;
    }
    // Whether this device has the server's newest version. False while the server's catalog is unknown.
    bool IsBundleUpToDate(std::string_view name) const;

    // Downloads the server's newest version, which the next load of the bundle uses. False if there is none
    // or the download fails.
    Task<bool> DownloadAndUpdateAssetBundle(std::string name);

private:
    // File from which the bundle is loaded. Nothing, with a line in the log, if it has to be downloaded
    // first.
    std::optional<std::filesystem::path> FindFile(std::string_view name) const;
    int CurrentVersion(const ClientCatalog::Entry& entry) const;
    void ForgetReplacedBundles();
    // Deletes the downloaded versions of the bundle and their record in the database.
    void Forget(const std::string& name);
    static void LogMissing(std::string_view key);

    Task<> LoadRemoteCatalog();
    Task<> FetchRemoteCatalog();
    // Downloads the version that the server's catalog names.
    Task<bool> Update(std::string name);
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
    // The server's catalog as last received.
    std::optional<RemoteCatalog> _remoteCatalog;
    enum class CatalogAge {
        // The catalog may be out of date, or there is none.
        Old,
        // An earlier start of the game has fetched the catalog, some days ago at most.
        Recent,
        New,
    };
    CatalogAge _remoteCatalogAge = CatalogAge::Old;
    bool _isLoadingRemoteCatalog = false;
    Completion _remoteCatalogLoaded;
    std::set<std::string> _downloads;
};

} // namespace game
