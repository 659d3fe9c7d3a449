// Brings the game's bundles up to date and opens them: those that came with the game, newer ones that are kept from the
// last time, and what the server has beyond that.
// Once they are listed, everybody finds their assets by name, see engine/objects/assets.h.
#pragma once
#include "account/bundles/bundle_operation.h"
#include "account/bundles/encrypted_store.h"
#include "base/ordered_map.h"
#include "engine/objects/stage.h"
#include "engine/objects/versioned_cache.h"
#include "platform/http.h"

#include <deque>
#include <functional>
#include <map>

namespace pelagor {

class BundleManager : public Component {
public:
    static inline Ref<BundleManager> Instance;  // outlives all scenes
    static void Setup(const std::string& localFolder, std::unique_ptr<HttpClient> web = webClient());
    BundleManager(const std::string& localFolder, std::unique_ptr<HttpClient> web);

    BundleWork<> Initialize();
    BundleWork<AssetbundleBuildManifest> GetManifest(const std::string& remoteURL);

    // Tells whether an open bundle was replaced.
    // With hardUnload the old one takes its models and screens along, and the new one waits for InitialInventory.
    BundleWork<> DownloadAssetBundles(const AssetbundleBuildManifest& manifest, bool hardUnload = false);
    void Stop_DownloadCoroutine() { download_->stop(); }  // its work stays unfinished
    std::int64_t GetDownloadSize(const AssetbundleBuildManifest& manifest) const;
    int GetDownloadCount(const AssetbundleBuildManifest& manifest) const;

    // An asset of one bundle, by whatever name it has there: also of one that isn't listed. None when it isn't open.
    template <class T> Asset<T> Load(const std::string& bundle, std::string_view asset) const {
        auto container = Bundle(bundle);
        return container ? container->load<T>(asset) : nullptr;
    }
    // The same without holding up a frame: each of the next ones loads one asset. Without a bundle's name, the asset is
    // looked for in all listed bundles.
    template <class T> BundleWork<Asset<T>> LoadAsync(const std::string& bundle, const std::string& asset) {
        return soon<T>([this, bundle, asset] { return Load<T>(bundle, asset); });
    }
    template <class T> BundleWork<Asset<T>> LoadAsync(const std::string& asset) {
        return soon<T>([this, asset] { return stage().assets.template load<T>(asset); });
    }
    template <class T> std::vector<Asset<T>> LoadAll(const std::string& bundle) const {
        auto container = Bundle(bundle);
        return container ? container->loadAll<T>() : std::vector<Asset<T>>();
    }
    bool IsAssetExist(const std::string& bundle, const std::string& file) const;  // "data/Shapes.json"

    // For the authors of bundles.
    static inline bool LogMessages = false;       // says what is downloaded, and which names two bundles share
    static inline bool UseAssetDatabase = false;  // no bundles: all comes from the folders that they are made of
    static inline bool ShowDebugGUI = false;      // logs how many uses each bundle has, when that changes
    mutable std::string DownloadMsg;              // a line for each bundle that the last GetDownloadSize has counted

    // Reopens a bundle once neither it nor one that needs it is in use, which frees all that was loaded from it.
    static inline bool AutoReloadBundle = false;

    void InitialInventory();  // lists the assets of all open bundles
    std::shared_ptr<Container> Bundle(const std::string& name) const {  // also one that isn't listed
        return assetBundles_.get(name).container;
    }
    void ClearCach();  // closes all bundles, and deletes what was downloaded

private:
    void created() override;
    void update() override;
    void destroyed() override { close(false); }
    void keepScene(Ref<Scene> scene);
    void countUses();
    void checkNames() const;
    Routine reloadBundles(std::vector<std::string> names);
    template <class T> BundleWork<Asset<T>> soon(std::function<Asset<T>()> load) {
        auto result = std::make_shared<BundleResult<Asset<T>>>();
        loads_.push_back([result, load = std::move(load)] {
            result->Result = load();
            result->Done(BundleErrorCode::Success);
        });
        return result;
    }

    struct Source {  // of a bundle: where it can be had
        enum Place { Shipped, Kept, Server } place;
        BundleInfo bundle;
        std::string address;
    };
    using Sources = std::vector<Source>;
    template <class T = bool> using Result = std::shared_ptr<BundleResult<T>>;

    Routine runInitialize(Result<> result);
    Routine runManifest(Result<AssetbundleBuildManifest> result);
    Routine runDownload(Result<> result, AssetbundleBuildManifest manifest, bool hardUnload);
    bool endsWithoutServer(BundleAsyncOperation& result) const;
    Routine openBundle(BundleAsyncOperation& result, const Sources& sources, bool hardUnload = false);
    std::shared_ptr<Container> openWhole(const Source& source, const std::string& content);
    void exchange(const BundleInfo& bundle, std::shared_ptr<Container> container, bool hardUnload);
    void close(bool endsObjects);

    using KeptManifest = std::optional<AssetbundleBuildManifest>;
    Sources sourcesAtStart(const BundleInfo& shipped, const KeptManifest& cached) const;
    Sources sourcesOf(const BundleInfo& bundle) const;
    bool isOnDevice(const BundleInfo& bundle) const { return sourcesOf(bundle).size() > 1; }  // the last is the server
    std::optional<std::string> findKept(const BundleInfo& bundle) const;

    static constexpr float untilNextCount = 5;
    std::map<std::string, int> bundleRefCounts_;
    std::vector<std::pair<Ref<Scene>, Asset<Json>>> scenes_;  // that came from bundles

    struct LoadedBundle {
        BundleInfo info;
        std::shared_ptr<Container> container;
    };
    OrderedMap<std::string, LoadedBundle> assetBundles_;
    std::optional<AssetbundleBuildManifest> local_;  // of what came with the game; none before that is open
    std::string localURL_, remoteURL_;
    std::unique_ptr<HttpClient> web_;
    VersionedCache cache_;
    PGEncBundleDownload encrypted_;
    Ref<Running> initialize_, download_;
    std::deque<std::function<void()>> loads_;
};

}  // namespace pelagor
