/*
 * Opens each bundle from the nearest place that has it whole: shipped with the game, kept on this
 * device, or the server. Initialize comes first, since it fills local_, on which the later steps
 * depend. GetManifest then gets the server's list, DownloadAssetBundles opens what differs from
 * the open bundles, and InitialInventory lists the assets by name. These long steps are routines
 * that wait from frame to frame and report through a shared result. What is open lies in
 * assetBundles_, whose uses are counted regularly to find bundles that can be reopened.
 */
#include "account/bundles/bundle_manager.h"

#include "account/bundles/bundle_cryptor.h"
#include "base/files.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/compression.h"
#include "core/number_format.h"
#include "core/user_data.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace pelagor {

using enum BundleErrorCode;

constexpr auto manifestName = "Manifest.json";
constexpr double unusedFor = 600;  // seconds beyond this run, before a downloaded file goes

static std::string joined(const std::string& folder, const std::string& name) {
    return folder + (folder.ends_with('/') ? "" : "/") + name;
}

// The list of the last download that was completed. It lies in the folder of the enciphered
// bundles, so ClearCach deletes it along with them.
static std::string cachedManifestPath() { return PGEncBundleDownload::FolderPath() + "/CachedManifest.json"; }
static std::optional<AssetbundleBuildManifest> cachedManifest() {
    return AssetbundleBuildManifest::TryParse(readFile(cachedManifestPath()).value_or(""));
}

void BundleManager::Setup(const std::string& localFolder, std::unique_ptr<HttpClient> web) {
    auto helper = stage().create("_BundleManager");
    stage().survive(helper);
    Instance = helper->add<BundleManager>(localFolder, std::move(web));
}

BundleManager::BundleManager(const std::string& localFolder, std::unique_ptr<HttpClient> web)
    : localURL_(localFolder), web_(std::move(web)), cache_(UserFilePath("BundleCache").value_or("")) {
    // The key is shared by all of BundleCryptor, and has to be there before Initialize opens the
    // first enciphered bundle.
    auto key = readFile(joined(localFolder, "BundleKey")).value_or("");
    BundleCryptor::Key = parseNumber<std::uint32_t>(key).value_or(0);
}

void BundleManager::update() {
    if (loads_.empty()) return;

    // Taken off the queue before it runs, so that a load may queue others, and one that throws
    // isn't tried again in the next frame.
    auto load = std::move(loads_.front());
    loads_.pop_front();
    load();
}

// ---- which bundles are in use ----

void BundleManager::created() {
    on(stage().sceneLoaded, &BundleManager::keepScene);
    schedule(&BundleManager::countUses, untilNextCount, untilNextCount);
}

// Holding the scene's roots makes its bundle count as used while the scene is there. countUses
// lets go of them once the scene is gone.
void BundleManager::keepScene(Ref<Scene> scene) {
    for (auto& [name, bundle] : assetBundles_)
        if (auto roots = bundle.container->load<Json>(scene->name)) {
            scenes_.emplace_back(scene, roots);
            return;
        }
}

static void logCounts(const std::map<std::string, int>& counts) {
    std::string lines = "Bundle RefCounts";
    for (auto& [name, count] : counts) lines += "\nName : " + name + " - " + numberText(count);
    logInfo(lines);
}

void BundleManager::countUses() {
    if (download_) return;  // which opens bundles itself

    std::erase_if(scenes_, [](auto& kept) { return !kept.first; });
    // A bundle's uses count for every bundle in its Dependencies: when one with 2 uses and one
    // with 3 both need a third, that one gets 5.
    std::map<std::string, int> counts;
    for (auto& [name, bundle] : assetBundles_)
        for (auto& needed : bundle.info.Dependencies) counts[needed] += bundle.container->uses();

    auto before = std::exchange(bundleRefCounts_, counts);
    if (ShowDebugGUI && before != counts) logCounts(counts);

    std::vector<std::string> unused;
    // Only a fall from some uses to none counts, so a bundle that was never used, or was reopened
    // already, isn't reopened at every count. A dependency may also name a bundle that isn't open,
    // hence the find.
    for (auto& [name, count] : before)
        if (count > 0 && counts[name] == 0 && assetBundles_.find(name)) unused.push_back(name);
    if (AutoReloadBundle && !unused.empty()) download_ = start(reloadBundles(unused));  // so a real download ends it
}

// The names are taken by value, because the routine goes on after countUses has returned and its
// list is gone. When a bundle can't be opened again, the old one simply stays.
Routine BundleManager::reloadBundles(std::vector<std::string> names) {
    for (auto& name : names) {
        auto sources = sourcesOf(assetBundles_.get(name).info);
        BundleAsyncOperation result;
        co_await openBundle(result, sources);
    }
}

// ---- opening a bundle ----

std::optional<std::string> BundleManager::findKept(const BundleInfo& bundle) const {
    return bundle.IsEncrypted() ? encrypted_.Find(bundle) : cache_.find(bundle.BundleName, bundle.Hash);
}

// Where the bundle can be had, the nearest source first.
BundleManager::Sources BundleManager::sourcesOf(const BundleInfo& bundle) const {
    // GetDownloadSize and GetDownloadCount come through here as well, so they too need a finished
    // Initialize.
    if (!local_) throw std::logic_error("BundleManager is not initialized");

    Sources sources;
    auto shipped = local_->Find(bundle.BundleName);
    bool isShipped = shipped && *shipped == bundle;
    if (isShipped) sources.push_back({Source::Shipped, bundle, joined(localURL_, bundle.BundleName)});
    if (auto kept = findKept(bundle)) sources.push_back({Source::Kept, bundle, *kept});
    // The server is always last and always there. isOnDevice and runDownload rely on this: a
    // single source means that the bundle is missing here.
    sources.push_back({Source::Server, bundle, joined(remoteURL_, bundle.BundleName)});
    return sources;
}

// A newer version that is kept comes before the one that came with the game.
BundleManager::Sources BundleManager::sourcesAtStart(const BundleInfo& shipped, const KeptManifest& cached) const {
    Sources sources;
    auto newer = cached ? cached->Find(shipped.BundleName) : nullptr;
    auto kept = newer ? findKept(*newer) : std::nullopt;
    if (kept) sources.push_back({Source::Kept, *newer, *kept});
    // The server is no source at the start, so the game can open its bundles without a network.
    // When the kept version turns out damaged, the shipped one takes its place.
    sources.push_back({Source::Shipped, shipped, joined(localURL_, shipped.BundleName)});
    return sources;
}

// Opens what a source has sent; none when that is damaged. What comes from the server is stored for the next time,
// but a full disk is no reason to do without it now.
std::shared_ptr<Container> BundleManager::openWhole(const Source& source, const std::string& content) {
    auto& bundle = source.bundle;
    // The check is for the content as it was sent, before it is deciphered or decompressed. It is
    // stored in that form too, so the same check works when it is read back.
    if (!bundle.IsThis(content)) {
        logError(source.address + ": damaged");
        return nullptr;
    }

    auto plain = bundle.IsEncrypted() ? BundleCryptor::DecriptBundle(content) : content;
    if (!plain) return nullptr;

    std::shared_ptr<Container> container;
    auto open = [&] { container = Container::open(bundle.BundleName, Decompress(std::move(*plain))); };
    guarded(source.address.c_str(), open);
    if (!container || source.place != Source::Server) return container;

    if (bundle.IsEncrypted()) encrypted_.Keep(bundle, content);
    else cache_.keep(bundle.BundleName, bundle.Hash, content);
    return container;
}

// Opens the bundle from the first source that has it whole.
Routine BundleManager::openBundle(BundleAsyncOperation& result, const Sources& sources, bool hardUnload) {
    // Done is called only on failure, because callers open many bundles with one result: after
    // each they ask IsDone() to see whether to stop.
    auto failure = NetworkError;
    for (auto& source : sources) {
        // At least 1, so that an empty bundle doesn't lead to a division by zero below. With 50 of
        // 200 bytes the progress is 0.25.
        double size = double(std::max<std::int64_t>(source.bundle.Size, 1));
        auto request = web_->get(source.address, {}, source.bundle.Size);
        while (!request->done) {
            result.Progress = float(double(request->arrived) / size);
            if (!result.CurrentlyLoadingFromCache) result.Progress_UI = result.Progress;
            co_await nextFrame();
        }

        if (request->failed()) logError(source.address + ": " + request->error);
        auto container = request->failed() ? nullptr : openWhole(source, request->body);
        if (!container && source.place == Source::Kept) logError("下載清單有檔案資料，但卻找不到實體檔案");
        if (container) {
            exchange(source.bundle, container, hardUnload);
            co_return;
        }
        // Content that is right but can't be opened points to the key, anything else to the way
        // here. The last source that was tried decides what is reported.
        failure = source.bundle.IsThis(request->body) ? OtherKey : NetworkError;
    }
    result.Done(failure);
}

void BundleManager::exchange(const BundleInfo& bundle, std::shared_ptr<Container> container, bool hardUnload) {
    // A soft exchange puts the new container in the old one's place in the listing, a hard one
    // removes the old with its objects. A bundle that wasn't open before is not listed here: that
    // is left to InitialInventory.
    if (auto old = assetBundles_.find(bundle.BundleName)) {
        if (hardUnload) stage().assets.remove(*old->container, true);
        else stage().assets.replace(*old->container, container);
    }
    assetBundles_.set(bundle.BundleName, {bundle, container});
}

// ---- what is on this device ----

BundleWork<> BundleManager::Initialize() {
    auto result = std::make_shared<BundleResult<bool>>();
    // A second call ends the first routine, whose result then never finishes.
    initialize_->stop();
    initialize_ = start(runInitialize(result));
    return result;
}

Routine BundleManager::runInitialize(Result<> result) {
    // An empty list is enough to count as initialized, and no bundle is opened.
    if (UseAssetDatabase) local_.emplace();
    if (local_) co_return result->Done(Success);

    close(false);
    auto request = web_->get(joined(localURL_, manifestName));
    while (!request->done) co_await nextFrame();
    if (request->failed()) co_return result->Done(NetworkError);
    auto shipped = AssetbundleBuildManifest::TryParse(request->body);
    if (!shipped) co_return result->Done(ManifestParseError);

    auto cached = cachedManifest();
    // The kept list's BuildTime is the moment its download was completed, see runDownload. A game
    // built at 700 therefore beats a list completed at 500, and its own bundles are opened.
    if (cached && cached->BuildTime <= shipped->BuildTime) cached.reset();  // the game itself was updated since

    result->TotalCount = int(shipped->BundleInfos.size());
    result->CurrentlyLoadingFromCache = true;
    for (auto& bundle : shipped->BundleInfos) {
        ++result->CurrentCount;
        auto sources = sourcesAtStart(bundle, cached);
        co_await openBundle(*result, sources);
        if (result->IsDone()) co_return;
    }

    // Set only when all bundles are open, so after a failure Initialize can be called again and
    // starts over.
    local_ = std::move(shipped);
    result->Done(Success);
}

void BundleManager::InitialInventory() {
    for (auto& [name, bundle] : assetBundles_)
        if (!bundle.info.IsNotRead()) stage().assets.add(bundle.container);
    if (LogMessages) checkNames();
}

// Reports names that two bundles have, because by such a name only one of the two assets is found.
void BundleManager::checkNames() const {
    std::map<std::string, std::string> owners;  // of the names that the bundles before have
    for (auto& [name, bundle] : assetBundles_) {
        if (bundle.info.IsNotRead()) {
            logWarning(name + "不讀");
            continue;
        }

        for (auto& file : bundle.container->names()) {
            // Folder, extension and case don't count: "data/Shapes.json" and "ui/shapes.txt" are
            // both "shapes". The first bundle with a name stays its owner, and each later one is
            // reported against it.
            auto asset = std::filesystem::path(file).stem().string();
            auto [owner, isNew] = owners.try_emplace(lowerCase(asset), name);
            if (!isNew) logError("重複資源:" + asset + ",Old BundleName:" + owner->second + ",New BundleName:" + name);
        }
    }
}

bool BundleManager::IsAssetExist(const std::string& bundle, const std::string& file) const {
    auto container = Bundle(bundle);
    return container && std::ranges::count(container->names(), file) > 0;
}

void BundleManager::close(bool endsObjects) {
    // A running download would go on opening bundles into the list that is emptied here.
    download_->stop();
    for (auto& [name, bundle] : assetBundles_) stage().assets.remove(*bundle.container, endsObjects);
    assetBundles_.clear();
}

void BundleManager::ClearCach() {
    close(true);
    // Without this, Initialize would report success at once although no bundle is open any more.
    local_.reset();
    logInfo(std::string("ClearCache:") + (cache_.clear() ? "True" : "False"));
    std::error_code error;
    std::filesystem::remove_all(PGEncBundleDownload::FolderPath(), error);
    encrypted_ = {};
}

// ---- what the server has ----

// Reads a date like "Thu, 31 Dec 2026 13:30:02 GMT". 0 for anything else: then the kept list isn't relied on.
static std::int64_t ticksOf(const std::string& date) {
    constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
    auto month = date.size() == 29 && date.ends_with(" GMT") ? months.find(date.substr(8, 3)) : months.npos;
    if (month == months.npos) return 0;

    // Each month takes three letters, so "Dec" at 33 gives 33 / 3 + 1 = 12, and the example
    // becomes "31 12 2026 13:30:02".
    auto inNumbers = date.substr(5, 3) + std::to_string(month / 3 + 1) + date.substr(11, 14);
    auto time = DateTime::parse(inNumbers, "dd M yyyy HH:mm:ss");
    return time ? time->ticks() : 0;
}

BundleWork<AssetbundleBuildManifest> BundleManager::GetManifest(const std::string& remoteURL) {
    auto result = std::make_shared<BundleResult<AssetbundleBuildManifest>>();
    // The server has a folder for each build target, and only local_ knows which is ours.
    // sourcesOf uses this address too, so it must be set before anything is downloaded.
    if (local_) remoteURL_ = joined(remoteURL, local_->BuildTarget);
    start(runManifest(result));
    return result;
}

bool BundleManager::endsWithoutServer(BundleAsyncOperation& result) const {
    if (!local_) {
        logError("Do Initialize first");
        result.Done(NotInitialized);
    } else if (UseAssetDatabase) {
        result.Done(Success);
    }
    return result.IsDone();
}

Routine BundleManager::runManifest(Result<AssetbundleBuildManifest> result) {
    if (endsWithoutServer(*result)) co_return;

    auto address = joined(remoteURL_, manifestName);
    auto head = web_->head(address);
    while (!head->done) co_await nextFrame();
    if (head->failed()) co_return result->Done(NetworkError);

    auto date = head->headers.find("date");
    std::int64_t time = date == head->headers.end() ? 0 : ticksOf(date->second);
    auto cached = cachedManifest();
    // A time of 0 never matches, whether the date was unreadable or doubtCachedManifest has put it
    // into the list. Then the whole list is fetched.
    if (cached && time && cached->HeaderTime == time) {
        result->Result = std::move(*cached);
        co_return result->Done(Success);
    }

    auto request = web_->get(address);
    while (!request->done) co_await nextFrame();
    if (request->failed()) co_return result->Done(NetworkError);

    auto manifest = AssetbundleBuildManifest::TryParse(request->body);
    if (!manifest) co_return result->Done(ManifestParseError);

    // Travels with the list to DownloadAssetBundles, which writes both to disk for the comparison
    // above.
    manifest->HeaderTime = time;
    result->Result = std::move(*manifest);
    result->Done(Success);
}

std::int64_t BundleManager::GetDownloadSize(const AssetbundleBuildManifest& manifest) const {
    std::int64_t size = 0;
    DownloadMsg.clear();
    for (auto& bundle : manifest.BundleInfos) {
        if (isOnDevice(bundle)) continue;

        size += bundle.Size;
        DownloadMsg += bundle.BundleName + " 需要下載:" + SizeSuffix(bundle.Size) + "\n";
        if (LogMessages) logInfo(bundle.BundleName + " 需要下載");
    }
    return size;
}

int BundleManager::GetDownloadCount(const AssetbundleBuildManifest& manifest) const {
    auto isMissing = [this](auto& bundle) { return !isOnDevice(bundle); };
    return int(std::ranges::count_if(manifest.BundleInfos, isMissing));
}

// When files don't match the kept list, the list itself may be damaged: the next look asks for the server's.
static void doubtCachedManifest() {
    auto cached = cachedManifest();
    if (!cached) return;

    // The rest of the list stays as it is, so the next start can still find the kept bundles by
    // it.
    cached->HeaderTime = 0;
    writeFile(cachedManifestPath(), toJson(*cached, true));
}

BundleWork<> BundleManager::DownloadAssetBundles(const AssetbundleBuildManifest& manifest, bool hardUnload) {
    auto result = std::make_shared<BundleResult<bool>>();
    download_->stop();
    download_ = start(runDownload(result, manifest, hardUnload));
    return result;
}

// The manifest is a copy, since the caller's may be gone before the routine ends.
Routine BundleManager::runDownload(Result<> result, AssetbundleBuildManifest manifest, bool hardUnload) {
    if (endsWithoutServer(*result)) co_return;

    double begun = stage().realTime();
    result->TotalCount = int(manifest.BundleInfos.size());
    result->TotalCount_UI = GetDownloadCount(manifest);
    result->CurrentCount_UI = 0;

    for (auto& bundle : manifest.BundleInfos) {
        auto sources = sourcesOf(bundle);
        bool isMissing = sources.size() == 1;  // only the server has it
        ++result->CurrentCount;
        result->CurrentSize = bundle.Size;
        result->CurrentlyLoadingFromCache = !isMissing;

        auto open = assetBundles_.find(bundle.BundleName);
        // A bundle that is already open in this very version is left alone, but is still marked as
        // used below.
        if (!open || open->info != bundle) {
            if (isMissing) {
                ++result->CurrentCount_UI;
                result->Progress_UI = 0;
            }
            if (open) result->Result = true;
            co_await openBundle(*result, sources, hardUnload);
            if (result->IsDone()) co_return doubtCachedManifest();
        }

        cache_.markUsed(bundle.BundleName, bundle.Hash);
        co_await nextFrame();
    }

    // The limit grows with the length of this run: after 90 seconds it is 690, so what was marked
    // at the very beginning can't be dropped at the end.
    cache_.dropUnused(stage().realTime() - begun + unusedFor);
    // Replaces the server's build time by the present one, which runInitialize compares with that
    // of the shipped list. The file is written last, so a download that breaks off never passes
    // for a complete one.
    manifest.BuildTime = DateTime::utcNow().ticks();
    writeFile(cachedManifestPath(), toJson(manifest, true));
    result->Done(Success);
}

}  // namespace pelagor
