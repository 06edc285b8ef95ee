/*
 * Chooses for each bundle between the shipped file and a downloaded one, and replaces downloads
 * when the server names another version. The choice rests on the catalog shipped with the game,
 * the database record of the download and the file in the cache. CurrentVersion() joins the three,
 * and loading, update checks and the cleanup at the start all go through it. A download passes
 * from a .part file through a check on another thread into the cache, and only then into the
 * database. Concurrent requests share one load of the catalog and one download per bundle.
 */
#include "app/bundles/AssetBundleManager.h"

#include "app/BuildData.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/data/Digest.h"
#include "engine/data/Json.h"
#include "engine/device/Folders.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"
#include "engine/text/Localization.h"

#include <algorithm>
#include <future>

namespace game {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view AssetBundleManagerTag = "AssetBundleManager";

constexpr std::string_view RemoteCatalogFile = "remote_catalog.json";
constexpr std::string_view LastCheckedKey = "last_checked_time";
constexpr std::chrono::days RemoteCatalogLife(3);
constexpr auto RemoteCatalogTimeout = 5s;
// Both limits go to HttpClient as LargestAnswer: 1 << 20 is 1,048,576 and 100 << 20 is
// 104,857,600.
constexpr std::size_t LargestCatalog = 1 << 20;
constexpr std::size_t LargestBundle = 100 << 20;

// A missing file gives nothing without a word in the log, as on a first start. Only a file that
// can't be parsed is logged.
template <class Catalog> std::optional<Catalog> ReadCatalog(const fs::path& file)
{
    const std::optional<std::string> text = ReadFile(file);
    if (!text)
        return std::nullopt;
    Result<Catalog> catalog = FromJson<Catalog>(*text, file.string());
    if (catalog)
        return std::move(*catalog);
    Log::E(AssetBundleManagerTag, catalog.Error());
    return std::nullopt;
}

// An entry that is dropped here looks like a bundle the server doesn't have, so Update() refuses
// it and the device keeps its version.
std::optional<RemoteCatalog> ReadRemoteCatalog(const fs::path& file)
{
    std::optional<RemoteCatalog> catalog = ReadCatalog<RemoteCatalog>(file);
    // A negative version is invalid: -1 would mean ClientCatalog::NotShipped.
    if (catalog)
        std::erase_if(catalog->Entries, [](const RemoteCatalog::Entry& entry) { return entry.Version < 0; });
    return catalog;
}

// SHA-256 of the downloaded file. Empty if the file isn't a sound bundle of this version.
std::string Check(const std::string& name, const fs::path& file, int version, const fs::path& shipped)
{
    return BundleStore::IsSound(name, file, version, shipped) ? Sha256(ReadFile(file).value_or("")) : "";
}

} // namespace

void AssetBundleManager::Initialize()
{
    // The cache and the client catalog must be set before ForgetReplacedBundles(), because
    // CurrentVersion() reads both.
    _cache.emplace(_folders.Cache / "bundles");
    _clientCatalog =
        ReadCatalog<ClientCatalog>(_folders.Content / "client_catalog.json").value_or(ClientCatalog());
    ForgetReplacedBundles();
    Launch(LoadRemoteCatalog());
}

// The second try can't recurse further: Forget() removes the record, so CurrentVersion() falls
// back to the built-in version. That leads to the shipped file, or to NotShipped, where FindFile()
// gives nothing.
Task<bool> AssetBundleManager::LoadAssetBundle(std::string name)
{
    if (IsBundleLoaded(name)) {
        Log::W(AssetBundleManagerTag, "Trying to load {} bundle but its already loaded.", name);
        co_return true;
    }
    const std::optional<fs::path> file = FindFile(name);
    if (!file)
        co_return false;
    const bool isShipped = file->parent_path() == _folders.Content;
    // The record exists here: FindFile() only points into the cache when CurrentVersion() has
    // taken the version from that record. Shipped files have no digest to compare.
    const std::string digest =
        isShipped ? "" : _databaseManager.Global().Find<DownloadedBundle>(name)->Digest;
    if (co_await _bundles.Load(name, *file, digest)) {
        for (const TextTable* texts : _bundles.FindAll<TextTable>(name))
            _localization.Add(*texts);
        co_return true;
    }

    // Deletes a damaged download and tries again with the shipped bundle.
    if (isShipped)
        co_return false;
    Forget(name);
    co_return co_await LoadAssetBundle(name);
}

bool AssetBundleManager::UnloadAssetBundle(std::string_view name, BundleStore::Pictures pictures)
{
    return _bundles.Unload(name, pictures);
}

void AssetBundleManager::LogMissing(std::string_view key)
{
    Log::E(AssetBundleManagerTag, "Asset with key, {}, can not be loaded.", key);
}

// The name becomes part of a path, so it is checked before anything else. A bundle without a
// catalog entry is taken from the shipped content. So is a download with the same version as the
// shipped bundle.
std::optional<fs::path> AssetBundleManager::FindFile(std::string_view name) const
{
    if (!IsAssetName(name)) {
        Log::E(AssetBundleManagerTag, "'{}' is no name of a bundle.", name);
        return std::nullopt;
    }
    const ClientCatalog::Entry* entry = FindBundle(_clientCatalog.Entries, name);
    const int version = entry != nullptr ? CurrentVersion(*entry) : 0;
    if (version == ClientCatalog::NotShipped) {
        Log::E(AssetBundleManagerTag, "Deleted by user from cache need to be download and load again. ({})",
               name);
        return std::nullopt;
    }
    return entry == nullptr || version == entry->BuiltInVersion ? _folders.Content / name
                                                                : _cache->FileOf(name, version);
}

// Downloaded bundles may be missing: the system clears the cache when it needs space.
int AssetBundleManager::CurrentVersion(const ClientCatalog::Entry& entry) const
{
    // A record counts only while its file is in the cache. A negative version is refused because
    // -1 would read as NotShipped.
    const Stored<DownloadedBundle> downloaded =
        _databaseManager.Global().Find<DownloadedBundle>(entry.BundleName);
    if (!downloaded || downloaded->Version < 0 || !_cache->Has(entry.BundleName, downloaded->Version))
        return entry.BuiltInVersion;
    // The server may go back to a version older than the shipped one. That only lasts until the next build of
    // the game.
    return downloaded->BuildNo == _clientCatalog.BuildNo
               ? downloaded->Version
               : std::max(downloaded->Version, entry.BuiltInVersion);
}

// Deletes downloaded bundles that a new build of the game has replaced or no longer needs.
void AssetBundleManager::ForgetReplacedBundles()
{
    Database& database = _databaseManager.Global();
    // For example, version 2 was downloaded under build 1 and build 2 ships version 3:
    // CurrentVersion() gives max(2, 3) = 3, which isn't 2, so the download goes. Records whose
    // file has vanished from the cache go too, unless their version equals the built-in one.
    for (const Stored<DownloadedBundle>& downloaded : database.All<DownloadedBundle>()) {
        const ClientCatalog::Entry* entry = FindBundle(_clientCatalog.Entries, downloaded->BundleName);
        if (entry != nullptr && CurrentVersion(*entry) == downloaded->Version)
            continue;
        Forget(downloaded->BundleName);
    }
}

void AssetBundleManager::Forget(const std::string& name)
{
    _cache->Clear(name);
    Database& database = _databaseManager.Global();
    if (const Stored<DownloadedBundle> downloaded = database.Find<DownloadedBundle>(name))
        database.Remove(downloaded);
}

bool AssetBundleManager::IsBundleDownloaded(std::string_view name) const
{
    const ClientCatalog::Entry* entry = FindBundle(_clientCatalog.Entries, name);
    return entry == nullptr || CurrentVersion(*entry) != ClientCatalog::NotShipped;
}

// Versions are compared for equality, not order, so that the server can go back: with 2 on the
// device and 1 in the server's catalog, the bundle is out of date. A bundle that the server's
// catalog doesn't list isn't up to date either.
bool AssetBundleManager::IsBundleUpToDate(std::string_view name) const
{
    const ClientCatalog::Entry* entry = FindBundle(_clientCatalog.Entries, name);
    if (entry == nullptr)
        return true;
    const RemoteCatalog::Entry* newest = _remoteCatalog ? FindBundle(_remoteCatalog->Entries, name) : nullptr;
    return newest != nullptr && newest->Version == CurrentVersion(*entry);
}

// Tries with the catalog at hand and, if that one came from an earlier start, once more with a
// fresh one. A catalog fetched in this run isn't fetched again, so a failed download then simply
// gives false.
Task<bool> AssetBundleManager::DownloadAndUpdateAssetBundle(std::string name)
{
    if (_remoteCatalogAge == CatalogAge::Old)
        co_await LoadRemoteCatalog();
    // Kept from before Update(), which can suspend: another call may load a new catalog meanwhile.
    // The check below then skips a second load but still tries again with that catalog.
    const CatalogAge age = _remoteCatalogAge;
    if (co_await Update(name))
        co_return true;
    if (age != CatalogAge::Recent || IsBundleUpToDate(name) || IsBundleLoaded(name))
        co_return false;
    // The server has published something since it sent that catalog.
    if (_remoteCatalogAge == CatalogAge::Recent)
        co_await LoadRemoteCatalog();
    if (_remoteCatalogAge != CatalogAge::New)
        co_return false;
    co_return co_await Update(name);
}

// Also false if the bundle is up to date already, so false doesn't always mean a failure.
Task<bool> AssetBundleManager::Update(std::string name)
{
    if (!_remoteCatalog || IsBundleUpToDate(name))
        co_return false;
    const RemoteCatalog::Entry* newest = FindBundle(_remoteCatalog->Entries, name);
    if (newest == nullptr) {
        Log::E(AssetBundleManagerTag, "{} bundle couldn't found in remote catalog.", name);
        co_return false;
    }
    if (IsBundleLoaded(name)) {
        Log::E(AssetBundleManagerTag,
               "Download or update requested for {}, which is already loaded. Request ignored.", name);
        co_return false;
    }

    // Whoever inserts the name downloads. Others wait until it is erased, then judge by the
    // version on the device, since they don't see the result of that download.
    if (!_downloads.insert(name).second) {
        co_await Until([&] { return !_downloads.contains(name); });
        co_return IsBundleUpToDate(name);
    }
    // The version is passed by value: `newest` points into the catalog, which another call may
    // replace during the download.
    const bool isStored = co_await Download(name, newest->Version);
    _downloads.erase(name);
    co_return isStored;
}

Task<bool> AssetBundleManager::Download(std::string name, int version)
{
    const fs::path file = _folders.Cache / (name + ".part");
    const HttpResponse response = co_await _http.Send({.Address = _buildData.ContentServer + "/" + name,
                                                       .LargestAnswer = LargestBundle,
                                                       .SaveTo = file,
                                                       .Certificate = _buildData.ServerCertificate});
    if (!response.IsGood()) {
        Log::W(AssetBundleManagerTag, "{} can't be downloaded: {} {}", name, response.Status, response.Error);
        co_return false;
    }
    const fs::path shipped = _folders.Content / name;
    // The check reads and hashes a whole bundle, so it runs on another thread. It gets copies and
    // touches nothing of the manager; the coroutine only asks now and then whether it is ready.
    std::future<std::string> check =
        std::async(std::launch::async, &Check, name, file, version, exists(shipped) ? shipped : fs::path());
    co_await Until([&] { return check.wait_for(0s) == std::future_status::ready; });
    const std::string digest = check.get();
    if (digest.empty() || !_cache->Store(name, version, file, BundleCache::Original::Goes))
        co_return false;

    // The order matters: the record is written once the file is stored, and the older files go
    // last. If the game stops in between, the record still names a version whose file is there.
    _databaseManager.Global().Replace(DownloadedBundle{
        .BundleName = name, .Version = version, .BuildNo = _clientCatalog.BuildNo, .Digest = digest});
    _cache->Clear(name, version);
    Log::I(AssetBundleManagerTag, "{} has version {} now.", name, version);
    co_return true;
}

// If the catalog is already being loaded, waits for that load.
Task<> AssetBundleManager::LoadRemoteCatalog()
{
    if (_isLoadingRemoteCatalog) {
        co_await _remoteCatalogLoaded;
        co_return;
    }
    // Both must be set before the first suspension, so that a call arriving during the fetch waits
    // for this load. The flag falls before Complete(), so a waiter that resumes can start a new
    // load.
    _isLoadingRemoteCatalog = true;
    _remoteCatalogLoaded.Reset();
    co_await FetchRemoteCatalog();
    _isLoadingRemoteCatalog = false;
    _remoteCatalogLoaded.Complete();
}

// The server is only asked every few days, unless its last catalog has proved to be out of date. If it
// doesn't answer, that catalog is used.
Task<> AssetBundleManager::FetchRemoteCatalog()
{
    if (_buildData.ContentServer.empty())
        co_return;
    const fs::path kept = _folders.Cache / RemoteCatalogFile;
    const Date now = _dateProvider.Now(), lastCheck = _globalPrefs.GetDate(LastCheckedKey);
    // A check at a time later than now means that the clock was set back, and doesn't count.
    // Otherwise a check 2 days ago is young, and one 3 days ago no longer is.
    const bool isYoung = lastCheck <= now && lastCheck > now - RemoteCatalogLife;
    // Only the first load of a run may use the kept file. Once the age is Recent, a further call
    // means that this catalog failed, so it goes to the server. An unreadable file leaves
    // _remoteCatalog empty and falls through to the request as well.
    if (isYoung && _remoteCatalogAge == CatalogAge::Old && exists(kept) &&
        (_remoteCatalog = ReadRemoteCatalog(kept))) {
        _remoteCatalogAge = CatalogAge::Recent;
        co_return;
    }

    // Fetched under another name, so that a broken answer never overwrites the kept catalog.
    const fs::path fetched = kept.string() + ".part";
    const HttpResponse response =
        co_await _http.Send({.Address = _buildData.ContentServer + "/" + std::string(RemoteCatalogFile),
                             .Timeout = RemoteCatalogTimeout,
                             .LargestAnswer = LargestCatalog,
                             .SaveTo = fetched,
                             .Certificate = _buildData.ServerCertificate});
    if (!response.IsGood()) {
        Log::W(AssetBundleManagerTag, "The server's catalog can't be had: {} {}", response.Status,
               response.Error);
    } else if ((_remoteCatalog = ReadRemoteCatalog(fetched))) {
        Log::I(AssetBundleManagerTag, "Remote catalog download succeed.");
        _remoteCatalogAge = CatalogAge::New;
        std::error_code problem;
        fs::rename(fetched, kept, problem);
        if (problem)
            Log::E(AssetBundleManagerTag,
                   "Encountered error while writing the cached remote catalog. Ignoring.");
        else
            _globalPrefs.SetDate(LastCheckedKey, _dateProvider.Now());
    }
    // An unreadable answer has emptied _remoteCatalog above. The kept file serves here whatever
    // its age, and _remoteCatalogAge stays as it was, so after an Old catalog the next download
    // asks the server again.
    if (!_remoteCatalog && exists(kept))
        _remoteCatalog = ReadRemoteCatalog(kept);
    if (!_remoteCatalog)
        Log::E(AssetBundleManagerTag, "Can not access to initial remote catalog.");
}

} // namespace game
