/*
 * Tests how bundles are updated, with a map in memory as the web, and then the screen that leads
 * players through it. Bundles keeps one manifest of what is shipped and one of what is served;
 * begin writes both out and starts a new manager, update runs all steps, and said reads a text
 * back. asked hands over the noted requests and empties the list, so each check sees only those
 * since the last one. DownloadScreen does the same by pressing buttons.
 */
#include "account/bundles/bundle_cryptor.h"
#include "account/bundles/bundle_manager.h"
#include "account/bundles/download_handler.h"
#include "account/bundles/slideshow.h"
#include "base/files.h"
#include "core/compression.h"
#include "engine/objects/container_file.h"
#include "tests/account/account_fixture.h"
#include "ui/scene/scene_state_controller.h"

using namespace pelagor;

namespace {

// The web as a map. Files of this machine are the real ones.
struct ToyWeb : HttpClient {
    // Lives outside ToyWeb, because begin hands a new ToyWeb to each manager while pages, date and
    // notes have to outlast it.
    struct Pages : std::map<std::string, std::string> {
        std::string date = "Thu, 31 Dec 2026 13:30:02 GMT";
        std::string asked;  // the last letters of each address
        std::string stuck;  // the end of an address that never answers
        std::shared_ptr<HttpRequest> waiting;  // for that answer
    };
    explicit ToyWeb(Pages& pages) : pages(pages) {}

    // Answers at once, except for the stuck address: its unfinished request is kept in waiting,
    // where a test can let bytes arrive. A page or file that isn't there becomes a network error
    // with an empty body.
    std::shared_ptr<const HttpRequest> get(const std::string& address, Then, std::int64_t) override {
        auto request = std::make_shared<HttpRequest>();
        bool web = address.starts_with("http://");
        if (web) pages.asked += address.substr(address.rfind('/') + 1) + " ";
        // Any address ends with an empty text, so without the last condition an empty stuck would
        // hold up all web requests.
        if (web && address.ends_with(pages.stuck) && !pages.stuck.empty()) return pages.waiting = request;
        auto page = pages.find(address);
        auto content = web ? (page == pages.end() ? std::nullopt : std::optional(page->second)) : readFile(address);
        request->body = content.value_or("");
        request->networkError = !content;
        request->headers["date"] = pages.date;
        request->done = true;
        return request;
    }
    std::shared_ptr<const HttpRequest> head(const std::string& address, Then then) override {
        auto answer = get(address, then, documentSize);
        // Takes back the note that get has just made, so that asked lists fetched bodies only. For
        // a name of 13 letters the last 14 go, the space included.
        pages.asked.erase(pages.asked.size() - 1 - address.size() + address.rfind('/') + 1);
        return answer;
    }
    Pages& pages;
};

struct Bundles : AccountTest {
    ToyWeb::Pages web;
    // remote starts as a copy, so both lists have the same target and build time until a test
    // changes one.
    AssetbundleBuildManifest shipped{.BuildTarget = "Toy", .BuildTime = 100}, remote = shipped;
    std::string local = folder + "/localbundles", server = "http://toy/Toy/";

    Bundles() {
        // The key stands in memory, where make encrypts with it, and in the shipped file.
        BundleCryptor::Key = 77;
        writeFile(local + "/BundleKey", "77");
    }

    std::vector<std::pair<std::string, std::string>> along;  // files that lie in each bundle, too

    // A bundle that holds the texts of its own name and of what it shall say.
    std::string make(AssetbundleBuildManifest& manifest, const std::string& name, const std::string& says) {
        BundleInfo info{.BundleName = name};
        auto files = along;
        // The text is named by what precedes the first underscore: Tables_Enc holds
        // texts/Tables.txt, while Own and Own_Enc both hold texts/Own.txt.
        files.emplace_back("texts/" + name.substr(0, name.find('_')) + ".txt", says);
        auto bytes = packFiles(files);
        bytes = info.IsEncrypted() ? BundleCryptor::EncryptBundle(bytes) : Compress(bytes);
        // Hash and size describe the bytes as they are delivered, so they are taken after packing.
        info.Hash = ContentHash(bytes);
        info.Size = std::ssize(bytes);
        // A new version replaces the old entry but goes to the end of the list, so serving a
        // bundle again changes the order.
        std::erase_if(manifest.BundleInfos, [&](auto& other) { return other.BundleName == name; });
        manifest.BundleInfos.push_back(info);
        return bytes;
    }
    void ship(const std::string& name, const std::string& says) {
        writeFile(local + "/" + name, make(shipped, name, says));
    }
    // Changes the bundle's page and the list in memory; the served Manifest.json follows only with
    // the next begin, or when a test writes it.
    void serve(const std::string& name, const std::string& says) { web[server + name] = make(remote, name, says); }

    void begin() {
        // Only the manager goes. Downloaded files stay in the folder, so this is like starting the
        // game again.
        if (BundleManager::Instance) stage().destroy(BundleManager::Instance->object());
        writeFile(local + "/Manifest.json", toJson(shipped));
        web[server + "Manifest.json"] = toJson(remote);
        BundleManager::Setup(local, std::make_unique<ToyWeb>(web));
    }
    // Gives up after 100 steps, 5 seconds of stage time, and returns the code as it stands, so
    // work that doesn't end can't hang the test.
    template <class T> std::string wait(const BundleWork<T>& work) {
        for (int i = 0; i < 100 && !work->IsDone(); ++i) stage().step(0.05f);
        return std::string(NameOf(work->ErrorCode));
    }
    std::string update() {  // all of it, as the screen does
        begin();
        auto& bundles = *BundleManager::Instance;
        wait(bundles.Initialize());
        auto manifest = bundles.GetManifest("http://toy");
        if (auto code = wait(manifest); code != "Success") return code;
        auto code = wait(bundles.DownloadAssetBundles(manifest->Result));
        // Runs after a failed download, too, so that tests can see what is usable then. Without a
        // manifest it isn't reached.
        bundles.InitialInventory();
        return code;
    }
    // A missing asset gives an empty text, so in joined expectations it simply drops out.
    std::string said(const char* name) {
        auto text = stage().assets.load<TextAsset>(name);
        return text ? text->text : "";
    }
    std::string asked() { return std::exchange(web.asked, ""); }
};

}  // namespace

TEST_F(Bundles, OnlyWhatIsNewIsFetched) {
    ship("Pictures", "old pictures");
    ship("Sounds_Enc", "sounds");
    serve("Pictures", "new pictures");
    serve("Sounds_Enc", "sounds");
    serve("Tables_Enc", "tables");
    serve("Own_NREAD", "own");
    EXPECT_EQ(update(), "Success");
    // Sounds_Enc isn't fetched, since what is shipped has the same content. Pictures differ, and
    // the other two aren't shipped at all.
    EXPECT_EQ(asked(), "Manifest.json Pictures Tables_Enc Own_NREAD ");
    // Own_NREAD adds nothing here: its text isn't found by name among the stage's assets, only
    // through the bundle itself. The lower-case names show that case doesn't matter.
    EXPECT_EQ(said("Pictures") + said("sounds") + said("tables") + said("Own"), "new picturessoundstables");
    EXPECT_EQ(BundleManager::Instance->Bundle("Own_NREAD")->load<TextAsset>("Own")->text, "own");

    EXPECT_EQ(update(), "Success");
    // Head requests leave no note, so an empty list means that no body was fetched, not even that
    // of the manifest.
    EXPECT_EQ(asked(), "");  // nothing has changed since that date
    EXPECT_EQ(said("Pictures") + said("Tables"), "new picturestables");

    web.date = "Fri, 01 Jan 2027 00:00:00 GMT";
    serve("Tables_Enc", "newer");
    EXPECT_EQ(update(), "Success");
    EXPECT_EQ(asked(), "Manifest.json Tables_Enc ");
    EXPECT_EQ(said("Tables"), "newer");

    // Dated a day ahead, the shipped build is newer than what was downloaded, so its Pictures have
    // to win without any download.
    shipped.BuildTime = DateTime::utcNow().ticks() + DateTime::ticksPerDay;  // a newer game
    ship("Pictures", "newest pictures");
    begin();
    EXPECT_EQ(wait(BundleManager::Instance->Initialize()), "Success");
    BundleManager::Instance->InitialInventory();
    EXPECT_EQ(said("Pictures"), "newest pictures");

    BundleManager::Instance->ClearCach();
    EXPECT_EQ(said("Pictures"), "");
    EXPECT_FALSE(std::filesystem::exists(folder + "/AssetBundle"));
}

TEST_F(Bundles, DamagedFilesComeAnew) {
    ship("Pictures", "old");
    serve("Pictures", "new");
    serve("Tables_Enc", "tables");
    update();
    asked();
    LogCapture log;
    // Damages both stores: the encrypted bundle by its name, and whatever files lie below
    // BundleCache.
    writeFile(folder + "/AssetBundle/Tables_Enc", "PGBUNDLE damaged");
    for (auto& file : std::filesystem::recursive_directory_iterator(folder + "/BundleCache"))
        if (file.is_regular_file()) writeFile(file.path(), "damaged");
    EXPECT_EQ(update(), "Success");
    // The manifest is missing here because its date is the same; only the damaged bundles come
    // again.
    EXPECT_EQ(asked(), "Pictures Tables_Enc ");
    EXPECT_EQ(said("Pictures") + said("Tables"), "newtables");
}

TEST_F(Bundles, ADamagedListLocksNobodyOut) {
    serve("Tables_Enc", "tables");
    update();
    LogCapture log;
    auto kept = folder + "/AssetBundle/CachedManifest.json", list = readFile(kept).value();
    // Changes one bit in the first letter of the hash, so that the kept list asks for content the
    // server doesn't have.
    list[list.find(remote.BundleInfos[0].Hash)] ^= 1;
    writeFile(kept, list);
    // The first try goes by the damaged list and fails; the second can only succeed because that
    // failure drops the kept list.
    EXPECT_EQ(update(), "NetworkError");
    EXPECT_EQ(update(), "Success");
    EXPECT_EQ(said("Tables"), "tables");
}

TEST_F(Bundles, AFailedDownloadLeavesWhatWasThere) {
    ship("Pictures", "pictures");
    serve("Pictures", "pictures");
    serve("Tables_Enc", "tables");
    serve("Waves_Enc", "waves");
    LogCapture log;
    auto whole = web[server + "Waves_Enc"];
    // A missing first byte, one byte too many, and nothing at all.
    for (auto broken : {whole.substr(1), whole + "x", std::string()}) {
        web[server + "Waves_Enc"] = broken;
        EXPECT_EQ(update(), "NetworkError");
        // Tables_Enc arrived whole, so it can be used although the update failed.
        EXPECT_EQ(said("Tables") + said("Waves"), "tables");
        // While no list is kept, the next update fetches it again although the date is the same,
        // as the check after the loop shows.
        EXPECT_FALSE(std::filesystem::exists(folder + "/AssetBundle/CachedManifest.json"));
    }
    asked();
    web[server + "Waves_Enc"] = whole;
    EXPECT_EQ(update(), "Success");
    EXPECT_EQ(asked(), "Manifest.json Waves_Enc ");

    // A name that leads out of the folder spoils the whole list. The date changes with it, since
    // otherwise the kept list would be used.
    remote.BundleInfos[0].BundleName = "../../outside";
    web.date = "";
    EXPECT_EQ(update(), "ManifestParseError");
    // Empties the pages only; date, asked and stuck are members beside the map and stay.
    web.clear();
    EXPECT_EQ(wait(BundleManager::Instance->GetManifest("http://toy")), "NetworkError");
    std::filesystem::remove(local + "/Pictures");
    begin();
    // A manager that isn't initialized yet gives no manifest and throws when asked for a size.
    // Initialize then fails as well, because a shipped file is gone.
    EXPECT_EQ(wait(BundleManager::Instance->GetManifest("http://toy")), "NotInitialized");
    EXPECT_THROW(BundleManager::Instance->GetDownloadSize(remote), std::logic_error);
    EXPECT_EQ(wait(BundleManager::Instance->Initialize()), "NetworkError");
}

TEST_F(Bundles, APageOfTheNetworkIsNoList) {
    serve("Tables_Enc", "tables");
    EXPECT_EQ(update(), "Success");
    web.date = "";
    begin();
    wait(BundleManager::Instance->Initialize());
    // All of these arrive without a network error, even the empty one, so only reading them can
    // show that they hold no list of bundles.
    constexpr const char* pages[] = {"<html>Room number, please</html>", R"({"login": "Room number, please"})",
                                     R"({"BundleInfos": null})", R"({"BundleInfos": {}})", "[]", ""};
    for (auto page : pages) {
        web[server + "Manifest.json"] = page;
        EXPECT_EQ(wait(BundleManager::Instance->GetManifest("http://toy")), "ManifestParseError") << page;
    }
}

TEST_F(Bundles, ANewVersionKeepsItsPlaceAmongTheNames) {
    serve("Own", "first");
    serve("Own_Enc", "second");  // both hold a text of that name
    EXPECT_EQ(update(), "Success");
    serve("Own", "new");
    // Serving Own again has moved it behind Own_Enc; reversed, it is first again, as in the first
    // update. The new version then has to take the shared name "Own" from the old one.
    std::ranges::reverse(remote.BundleInfos);
    EXPECT_EQ(wait(BundleManager::Instance->DownloadAssetBundles(remote)), "Success");
    BundleManager::Instance->InitialInventory();
    EXPECT_EQ(said("Own"), "new");
}

TEST_F(Bundles, AuthorsHearWhichNamesTwoBundlesHave) {
    serve("Own", "first");
    serve("Own_Enc", "second");
    LogCapture log;
    BundleManager::LogMessages = true;
    EXPECT_EQ(update(), "Success");
    BundleManager::LogMessages = false;
    // Of two bundles with the same asset name the first one listed keeps it. The second text is
    // still reached by naming its bundle, as the next checks show.
    EXPECT_TRUE(log.has("重複資源:Own,Old BundleName:Own,New BundleName:Own_Enc"));
    auto& bundles = *BundleManager::Instance;
    EXPECT_EQ(bundles.Load<TextAsset>("Own_Enc", "own")->text, "second");
    EXPECT_TRUE(bundles.IsAssetExist("Own_Enc", "texts/Own.txt"));
    EXPECT_FALSE(bundles.Load<TextAsset>("Other", "own") || bundles.IsAssetExist("Other", "texts/Own.txt"));

    auto one = bundles.LoadAsync<TextAsset>("Own_Enc", "own"), listed = bundles.LoadAsync<TextAsset>("own");
    stage().step(0.05f);
    // With its bundle named, a load is done after one step; by the asset's name alone it takes
    // two.
    EXPECT_TRUE(one->IsDone() && !listed->IsDone());
    stage().step(0.05f);
    EXPECT_EQ(one->Result->text + " " + listed->Result->text, "second first");
}

TEST_F(Bundles, WhoeverHasAnAssetUsesItsBundle) {
    along = {{"models/Pot.json", R"({"Pot": {}})"}, {"scenes/Galley.json", R"({"Stove": {}})"}};
    serve("Own", "text");
    // The bundle names itself as a dependency, as SaysWhatABundleNeeds demands of the built lists.
    remote.BundleInfos[0].Dependencies = {"Own"};
    BundleManager::ShowDebugGUI = BundleManager::AutoReloadBundle = true;
    EXPECT_EQ(update(), "Success");
    auto first = BundleManager::Instance->Bundle("Own");
    LogCapture log;
    // Makes sure that the bundle hasn't been replaced while it was in use, then plays 12 seconds
    // for the next report of uses to reach the log.
    auto waitFor = [&](const char* uses) {
        EXPECT_EQ(BundleManager::Instance->Bundle("Own"), first);
        for (int i = 0; i < 12; ++i) stage().step(1);
        EXPECT_TRUE(log.has(uses)) << uses;
    };
    auto text = stage().assets.load<TextAsset>("Own");
    // Both pots share one use, which makes three with the text and the scene. That is why
    // destroying the first pot takes nothing off: the count falls to 2 through the text alone, and
    // to 1 with the second pot.
    auto pot = stage().instantiate("Pot"), another = stage().instantiate(pot);
    auto galley = stage().load("Galley");
    waitFor("Name : Own - 3");
    text.reset();
    stage().destroy(pot);
    waitFor("Name : Own - 2");
    stage().destroy(another);
    waitFor("Name : Own - 1");
    stage().unload(galley->scene);
    waitFor("Name : Own - 0");
    // Once nothing used it, the bundle was loaded anew: another object with the same content.
    EXPECT_NE(BundleManager::Instance->Bundle("Own"), first);
    EXPECT_EQ(said("Own"), "text");
    // Static switches would stay on for the tests that follow.
    BundleManager::ShowDebugGUI = BundleManager::AutoReloadBundle = false;
}

TEST(BundleList, SaysWhatABundleNeeds) {
    auto list = AssetbundleBuildManifest::TryParse(readFile(BUNDLES "/remote/Desktop/Manifest.json").value_or(""));
    ASSERT_TRUE(list);
    // Each bundle has to list itself exactly once among its dependencies.
    for (auto& bundle : list->BundleInfos) EXPECT_EQ(std::ranges::count(bundle.Dependencies, bundle.BundleName), 1);
}

TEST(BundleList, AllBuildsOfTheSameContentHaveTheSameKey) {
    auto settings = Json::read(CONTENT "/bundles.json");
    auto key = settings.find("BundleKey");
    ASSERT_TRUE(key) << "games and servers may be built on different machines";
    // The key has to come from the content's settings, so the file beside the built bundles must
    // repeat it.
    EXPECT_EQ(readFile(BUNDLES "/localbundles/BundleKey"), key->text);
}

// ---- the screen ----

namespace {

struct DownloadScreen : Bundles {
    struct Manager : IUIGameManager<SignInGameInfo, MonoUI_BundleDownloadHandler> {
        bool ended = false;
        void SetHandlerEvent(MonoUI_BundleDownloadHandler& handler) override {
            handler.OnDownloadEnd = bind(this, [this] { ended = true; });
        }
    } manager;
    Ref<Mono_SceneStateController> controller = escape->object()->add<Mono_SceneStateController>();

    DownloadScreen() {
        manager.Initial();
        PGGlobal.AssetsBundleRootURL = "http://toy?60";
        ship("Pictures", "pictures");
        serve("Pictures", "pictures");
        // make compresses only bundles that aren't encrypted, so these 3000 spaces stay large
        // enough for the size on the screen to be checked.
        serve("Tables_Enc", std::string(3000, ' '));
    }
    // begin has to come first, since the screen works with the manager it finds. The half second
    // lets it reach its first question or failure.
    void enter() {
        begin();
        pelagor::open("BundleDownload");
        play(0.5f);
    }
    // Searches all texts on the stage for a part of the wording, whichever dialog shows it.
    bool says(std::string_view part) {
        auto hasPart = [&](auto& text) { return text->text->find(part) != std::string::npos; };
        return std::ranges::any_of(stage().allOfKind<Text>(), hasPart);
    }
};

}  // namespace

TEST_F(DownloadScreen, AsksShowsProgressAndGoesOn) {
    enter();
    EXPECT_TRUE(says("3.0 KB to download"));
    // Set before the button is pressed, so that the download starts and then hangs. It is the only
    // file, since Pictures are the same as those shipped.
    web.stuck = "Tables_Enc";
    press("ui_DialogWindow_Button_0");
    play(1);
    EXPECT_EQ(text("txt_MainProgress"), "File 1 of 1");
    EXPECT_TRUE(stage().findAnywhere("uiToolbar_BundleDownload_Background"));

    LogCapture log;
    for (int second = 0; second < 6; ++second) {
        // Six seconds with 1500 more in each bring no warning; ten seconds with 500 in each do, so
        // a mere trickle counts as standing still.
        web.waiting->arrived += 1500;
        play(1);
    }
    EXPECT_FALSE(log.has("遠端5秒種無變化量"));
    for (int second = 0; second < 10; ++second) {
        web.waiting->arrived += 500;  // hardly moves
        play(1);
    }
    EXPECT_TRUE(log.has("遠端5秒種無變化量"));
    EXPECT_FALSE(manager.ended);
    // With nothing stuck any more, the second try is answered at once.
    web.stuck = "";
    press("ui_DialogWindow_Button_1");
    play(0.5f);
    EXPECT_TRUE(manager.ended);
}

TEST_F(DownloadScreen, EveryFailureLeavesAWayOn) {
    LogCapture log;
    std::filesystem::remove(local + "/Pictures");
    auto manifest = std::exchange(web[server + "Manifest.json"], "");
    enter();
    EXPECT_TRUE(says("Its files may be missing"));
    ship("Pictures", "pictures");
    // Each try gets one step further: the shipped file is back, but now the list is missing.
    web.erase(server + "Manifest.json");
    press("ui_DialogWindow_Button_1");
    play(0.5f);
    EXPECT_TRUE(says("did not arrive"));
    web[server + "Manifest.json"] = toJson(remote);
    press("ui_DialogWindow_Button_1");
    play(0.5f);
    EXPECT_TRUE(says("to download"));

    // Pages and lists are unchanged, but the bundle was encrypted with another key, so it arrives
    // and can't be opened.
    BundleCryptor::Key = 78;  // of a game with other content
    press("ui_DialogWindow_Button_0");
    play(0.5f);
    EXPECT_TRUE(says("the same version"));
}

TEST_F(DownloadScreen, AnotherServerMayHaveWhatOneHasNot) {
    // Only the second server has pages in the map; requests to the first one become network
    // errors.
    PGGlobal.AssetsBundleRootURL = "http://down?99;http://toy?1";
    LogCapture log;
    enter();
    if (says("did not arrive")) press("ui_DialogWindow_Button_1");  // else the server that works was drawn first
    play(0.5f);
    EXPECT_TRUE(says("to download"));
}

TEST_F(DownloadScreen, WithoutAllFilesNobodyGetsIn) {
    update();
    LogCapture log;
    writeFile(folder + "/AssetBundle/Tables_Enc", "PGBUNDLE damaged");
    // Neither the folder nor the server has a usable file now; the good page is kept aside for the
    // last try.
    auto tables = std::exchange(web[server + "Tables_Enc"], "");
    enter();
    EXPECT_FALSE(manager.ended);
    back();  // the way out
    ASSERT_TRUE(says("Leave the game?"));
    // Going back once more closes the question, so that the failure's own button can be pressed.
    back();
    web[server + "Tables_Enc"] = tables;
    press("ui_DialogWindow_Button_1");
    play(0.5f);
    EXPECT_TRUE(manager.ended);
}

TEST_F(DownloadScreen, WhatTheServerReplacesMeanwhileIsFoundByTryingAgain) {
    enter();
    LogCapture log;
    // The screen has already read the older list, whose hash doesn't fit the new file, so the
    // download has to fail.
    serve("Tables_Enc", "newer tables");
    // enter isn't called again, so the test has to put the new list on the server itself.
    web[server + "Manifest.json"] = toJson(remote);
    web.date = "Fri, 01 Jan 2027 00:00:00 GMT";
    press("ui_DialogWindow_Button_0");  // yes, download the older files
    play(0.5f);
    EXPECT_FALSE(manager.ended);
    press("ui_DialogWindow_Button_1");
    play(0.5f);
    EXPECT_TRUE(manager.ended);
}

TEST_F(DownloadScreen, WithNothingToFetchNobodyIsAsked) {
    // Without a server address the shipped files are enough, and the screen ends without a press.
    PGGlobal.AssetsBundleRootURL = "";
    enter();
    EXPECT_TRUE(manager.ended);
}

TEST_F(AccountTest, PicturesChangeByThemselvesAndByHand) {
    pelagor::open("BundleDownload");
    auto* root = stage().activeScene()->roots[0].get();
    auto panel = findChild(root, UIToolbar_BundleDownload_Background::Asset, Among::All);
    panel->get<UIToolbar_BundleDownload_Background>()->Show();

    auto shown = [&] {
        auto image = findChild(panel, "img_BG_0")->get<Image>();
        EXPECT_EQ(image->object()->index(), 0);  // behind the next one
        return *image->sprite;
    };

    EXPECT_EQ(shown(), "Loading_Balloon");
    press("btn_Last");
    EXPECT_EQ(shown(), "Loading_Night");
    press("img_BG_1");  // nothing to hurry
    // By now the change to the next picture has begun, though Night still counts as shown. The
    // same press that did nothing before therefore completes it at once.
    play(5.5f);
    EXPECT_EQ(shown(), "Loading_Night");
    press("img_BG_1");
    EXPECT_EQ(shown(), "Loading_Balloon");
    // Left alone, the next picture comes within 6.2 seconds. The order is Night, Balloon, Harbour,
    // and going back from Balloon led to Night.
    play(6.2f);
    EXPECT_EQ(shown(), "Loading_Harbour");
}
