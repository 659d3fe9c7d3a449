/*
 * Checks what the game writes to the player's folder: lists and records, settings with their index
 * of players, and the log. The fixture makes a folder for this process, names it in PGGlobal as
 * the place for all user files, and takes both down afterwards. Some tests go through the game's
 * own loading and saving, others write broken files beside it and look at what the next load makes
 * of them. The settings are static stores that outlive a test, so they have to be let go between
 * tests.
 */
#include "base/files.h"
#include "core/game_log.h"
#include "core/global_state.h"
#include "core/settings.h"
#include "core/user_data.h"
#include "engine/objects/stage.h"

#include <gtest/gtest.h>

#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <thread>

using namespace pelagor;
namespace fs = std::filesystem;

namespace {

struct Mail {
    int ID = 0;
    std::string Subjet;
    // Saving and loading go by this list of fields, so a member left out of it would not come back
    // from a file.
    static const Fields fields;
};
const Fields Mail::fields{FIELDS(Mail, ID, Subjet)};

// While it lives no byte can be written to any file.
struct FullDisk {
    rlimit before;
    FullDisk() {
        std::signal(SIGXFSZ, SIG_IGN);  // so that writing fails instead
        ::getrlimit(RLIMIT_FSIZE, &before);
        // Just the soft limit falls to 0. The hard one stays as it was, since a process without
        // privileges could not raise it again and the destructor's reset would fail.
        rlimit none{0, before.rlim_max};
        ::setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { ::setrlimit(RLIMIT_FSIZE, &before); }
};

struct PlayerFiles : testing::Test {
    std::string folder = testing::TempDir() + "pelagor_core_" + std::to_string(::getpid());

    PlayerFiles() {
        fs::create_directories(folder);
        PGGlobal.ApplicationPersistentDataPath = folder;
    }
    ~PlayerFiles() override {
        // The stores go first, while the path is still set and the folder exists, because
        // releasing them can write settings that were not saved yet.
        PGPlayerPrefs::Release();
        PGPlayerPrefs_WithPlayer::SignOut();
        PGGlobal = {};
        fs::remove_all(folder);
    }

    std::string at(const std::string& file) const { return folder + "/" + file; }
    // The text breaks off inside a string, as if writing had been interrupted, so it can't be read
    // as JSON.
    void damage(const std::string& file) { writeFile(at(file), "{\"keys\": [\"cut of"); }
    // Signs out before the user changes, so that even the same user gets a store that is set up
    // anew and values have to survive the change.
    static auto& signIn(const std::string& user) {
        PGPlayerPrefs_WithPlayer::SignOut();
        PGGlobal.UserID = user;
        return PGPlayerPrefs_WithPlayer::Instance();
    }
};

}  // namespace

TEST_F(PlayerFiles, ListsComeBackAsTheyWere) {
    EXPECT_FALSE(PGUserData::LoadFromFile<Mail>("mails/7.dat"));
    // The length is given because the text begins with a zero byte: one zero, one space and three
    // bytes of UTF-8 make 5. Without it the string would end up empty.
    const std::vector<Mail> written{{3, "Harvest"}, {4, std::string("\0 \xE5\xBF\xAB", 5)}};
    EXPECT_TRUE(PGUserData::SaveToFile("mails/7.dat", written));
    auto mails = PGUserData::LoadFromFile<Mail>(at("mails/7.dat"));
    ASSERT_TRUE(mails && mails->size() == 2);
    EXPECT_EQ((*mails)[0].ID, 3);
    EXPECT_EQ((*mails)[1].Subjet, std::string("\0 \xE5\xBF\xAB", 5));
    // The list is not stored as plain text.
    EXPECT_EQ(readFile(at("mails/7.dat"))->find("Harvest"), std::string::npos);

    // An empty list is a value of its own and comes back as such, unlike a missing file, which
    // gives no list at all.
    EXPECT_TRUE(PGUserData::SaveToFile("mails/7.dat", std::vector<Mail>()));
    mails = PGUserData::LoadFromFile<Mail>("mails/7.dat");
    EXPECT_TRUE(mails && mails->empty());
}

TEST_F(PlayerFiles, SingleRecordsAndTextsToo) {
    EXPECT_FALSE(PGUserData::LoadFromFile_Json<Mail>("one"));
    EXPECT_EQ(PGUserData::LoadFromFile("text"), "");
    PGUserData::SaveToFile_Json("one", Mail{3, "Harvest"});
    PGUserData::SaveToFile("text", "Three boats");
    PGUserData::SaveToPlayerPrefs("boats", "3 \n");
    EXPECT_EQ(PGUserData::LoadFromFile_Json<Mail>("one")->Subjet, "Harvest");
    EXPECT_EQ(PGUserData::LoadFromFile("text"), "Three boats");
    EXPECT_EQ(PGUserData::GetFromPlayerPrefs("boats"), "3 \n");
    EXPECT_EQ(PGUserData::GetFromPlayerPrefs("ships"), "");
}

TEST_F(PlayerFiles, ADamagedListIsSetAside) {
    LogCapture log;
    // The damaged file is renamed rather than deleted, so its contents can still be looked at and
    // the name is free for the next save.
    damage("list");
    EXPECT_FALSE(PGUserData::LoadFromFile<Mail>("list"));
    EXPECT_TRUE(log.has("list: set aside"));
    EXPECT_FALSE(fs::exists(at("list")));
    EXPECT_TRUE(fs::exists(at("list.bad")));
}

TEST_F(PlayerFiles, NamesFromOutsideStayInTheFolder) {
    EXPECT_EQ(UserFilePath("a/../b"), at("b"));
    EXPECT_EQ(UserFilePath(at("b")), at("b"));
    // The third name begins with the same letters as the folder, so comparing beginnings alone
    // would let it through. The fifth goes down one level and then up two.
    const std::string outside[] = {"../b", "/etc/passwd", folder + "2/b", at("../b"), "a/../../b", ""};
    for (auto& name : outside) EXPECT_FALSE(UserFilePath(name)) << name;
    LogCapture log;
    EXPECT_FALSE(PGUserData::SaveToFile("../b", std::vector<Mail>()));
    // Without a folder there is nowhere to save, and even a harmless name is refused.
    PGGlobal.ApplicationPersistentDataPath.clear();
    EXPECT_FALSE(PGUserData::SaveToFile("b", std::vector<Mail>()));
}

TEST_F(PlayerFiles, SettingsKeepTheirValuesAsTexts) {
    {
        PGPlayerPrefs_Base store(at("s"));
        EXPECT_EQ(store.GetInt("none", 7), 7);
        EXPECT_FALSE(store.HasKey("none"));
        store.SetInt("int", -5);
        store.SetFloat("float", 0.1f);
        store.SetFloat("third", 1 / 3.f);
        store.SetBool("bool", true);
        store.SetString("text", "True story");
        for (auto key : {"Stage_1", "Old_Stage_2", "Stage"}) store.SetInt(key, 1);
        // The word may stand anywhere in a key, so Old_Stage_2 goes as well. Of eight keys five
        // remain.
        store.DeleteContainsKey("Stage");
        store.Save();
    }
    PGPlayerPrefs_Base store(at("s"));
    EXPECT_EQ(store.GetKeyCount(), 5u);
    EXPECT_EQ(store.GetInt("int", 0), -5);
    EXPECT_EQ(store.GetString("float", ""), "0.1");
    // Floats are written with seven digits, which keeps 0.1 short. A third therefore returns as
    // 0.3333333 and not as the exact float that went in.
    EXPECT_EQ(store.GetFloat("third", 0), 0.3333333f);
    EXPECT_EQ(store.GetString("bool", ""), "True");
    // A text that is no number gives the default, not 0.
    EXPECT_EQ(store.GetInt("text", 9), 9);
    EXPECT_TRUE(store.GetBool("text", true));
    for (auto text : {"True", "true", "TRUE"}) {
        store.SetString("bool", text);
        EXPECT_TRUE(store.GetBool("bool", false)) << text;
    }
    // Four keys, three values: the second a is ignored, so the first value 1 stands, and c is
    // dropped because it has no value.
    writeFile(at("s"), R"({"keys": ["a", "b", "a", "c"], "values": ["1", "2", "3"]})");
    PGPlayerPrefs_Base uneven(at("s"));
    EXPECT_EQ(uneven.GetKeyCount(), 2u);
    EXPECT_EQ(uneven.GetInt("a", 0), 1);
}

TEST_F(PlayerFiles, AFullDiskLosesNoSetting) {
    LogCapture log;
    // Opens a second store on the same file, so it sees what is on disk and not what the running
    // store holds in memory.
    auto quality = [this] { return PGPlayerPrefs_Base(at("PlayerPrefs.json")).GetInt("Quality", 0); };
    PGPlayerPrefs::Instance().SetInt("Quality", 3);
    EXPECT_TRUE(PGPlayerPrefs::Instance().Save());
    {
        FullDisk disk;
        PGPlayerPrefs::Instance().SetInt("Quality", 4);
        EXPECT_FALSE(PGPlayerPrefs::Instance().Save());
        // A failed save leaves the old file whole. Had it been emptied before writing, the 3 would
        // be lost too.
        EXPECT_EQ(quality(), 3);
        signIn("mira").SetInt("Map", 12);  // the index can't be written either
        EXPECT_FALSE(PGPlayerPrefs_WithPlayer::Instance().Save());
    }
    // Releasing the store writes the 4 that could not be saved while the disk was full.
    PGPlayerPrefs::Release();
    EXPECT_EQ(quality(), 4);
    EXPECT_EQ(signIn("mira").GetInt("Map", 0), 12);
    EXPECT_EQ(signIn("ole").GetInt("Map", 0), 0);
}

TEST_F(PlayerFiles, EachPlayerHasSettingsOfTheirOwn) {
    writeFile(at("PlayerPrefs_mira.json"), R"({"keys": ["Map"], "values": ["5"]})");  // from an older version
    EXPECT_EQ(signIn("mira").GetInt("Map", 0), 5);
    signIn("mira").SetInt("Map", 6);
    // This user ID would be a path if it were used as a file name. Files carry numbers instead,
    // and the index tells which player has which.
    EXPECT_EQ(signIn("a/../b").GetInt("Map", 0), 0);
    signIn("a/../b").SetInt("Map", 7);
    EXPECT_EQ(signIn("mira").GetInt("Map", 0), 6);

    // The store follows the user ID even without a sign-out, so one player's values never appear
    // under another.
    PGGlobal.UserID = "a/../b";  // nobody has signed out
    EXPECT_EQ(PGPlayerPrefs_WithPlayer::Instance().GetInt("Map", 0), 7);
    EXPECT_TRUE(fs::exists(at("PGPlayerPrefs/PlayerPrefs_0.json")));
    EXPECT_TRUE(fs::exists(at("PGPlayerPrefs/PlayerPrefs_1.json")));

    LogCapture log;
    PGPlayerPrefs_WithPlayer::SignOut();
    // With the index lost, nobody knows whose files 0 and 1 are. New players get numbers not yet
    // taken, so the second of them lands on 3 and nobody inherits foreign settings.
    damage("PGPlayerPrefs/PlayerPrefs_UserDic.json");
    EXPECT_EQ(signIn("ole").GetInt("Map", 0), 0) << "someone else's settings";
    EXPECT_EQ(signIn("pia").GetInt("Map", 0), 0) << "someone else's settings";
    EXPECT_TRUE(fs::exists(at("PGPlayerPrefs/PlayerPrefs_3.json")));

    // An index entry that holds no number is reported, yet the player can go on setting and
    // reading values.
    writeFile(at("PGPlayerPrefs/PlayerPrefs_UserDic.json"), R"({"keys": ["mira"], "values": [" "]})");
    signIn("mira").SetInt("Map", 8);
    EXPECT_TRUE(log.has("名稱寫檔錯誤 : mira"));
    EXPECT_EQ(PGPlayerPrefs_WithPlayer::Instance().GetInt("Map", 0), 8);
}

TEST_F(PlayerFiles, TheLogGoesToFileAndPanel) {
    Stage theStage{CONTENT};
    auto made = std::make_unique<Object>("panel");
    made->add<Text>();
    made->add<UI_DebugMessage>()->BtnClearMsg = made->add<Button>();
    auto panel = theStage.enter(std::move(made));
    const std::string& shown = panel->get<Text>()->text;
    {
        PGEngineDebugeBridge bridge;
        for (int i = 1; i <= 26; ++i) logInfo("line " + std::to_string(i));
        // The panel keeps the last 25 lines, so of 26 the first has gone.
        EXPECT_TRUE(shown.starts_with("line 2\n") && shown.ends_with("line 26\n")) << shown;
        panel->get<Button>()->OnClick();
        logDebug("for developers");
        logWarning("not for the panel");
        // Debug lines, warnings and lines from other threads go to the file but not to the panel.
        std::thread([] { logInfo("from a worker"); }).join();
        EXPECT_EQ(shown, "");
        logError("for all");
        EXPECT_EQ(shown, "for all\n");
    }
    auto file = readFile(at("log.txt")).value_or("");
    // All 30 lines are in the file: 26 numbered ones, then one each from debug, warning, worker
    // and error. Clearing the panel took nothing away here.
    EXPECT_EQ(std::ranges::count(file, '\n'), 30);
    EXPECT_TRUE(file.ends_with("] for all\n") && file.starts_with("["));
}
