/*
 * Brings the game's bundles up to date in one routine that runs over many frames: it opens what
 * was shipped, gets the list of bundles from a server, has them downloaded and then raises
 * OnDownloadEnd. Each step starts a work in BundleManager and looks at it once a frame. A step
 * that fails opens a question through ask() and waits for asking_ to fall before it tries again,
 * so run() moves on only after success. findManifest() fills manifest_, which download() reads, so
 * it has to come first. Meanwhile watch() feeds the progress panel and stops a work that has
 * stalled.
 */
#include "account/bundles/download_handler.h"

#include "account/bundles/slideshow.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "net/url_parser.h"
#include "ui/escape_handler.h"
#include "ui/scene/scene_state_controller.h"

#include <algorithm>

namespace pelagor {

constexpr float patience = 5;             // seconds that a download may hardly move
constexpr float slowest = 1000;           // bytes a second
// Scaled by this, 0.9 of a bundle already fills the bar: 0.9 * 10 / 9 = 1.
constexpr float almostThere = 10.0f / 9;  // a bundle that has arrived must still be unpacked

static const std::vector<int> tryAgain{DataUI_DialogWindow_Button::CloseGame, DataUI_DialogWindow_Button::ReConnect};

void UIToolbar_BundleDownload_Progress::SetProgress(int current, int total, float progress) {
    // A work starts with a total of 0, by which the fill below can't be divided.
    if (!total) return;

    img_MainProgressMask->fill = float(current) / float(total);
    txt_MainProgress->text = PGGameMessage::GetMessage(Message::FileOf, {numberText(current), numberText(total)});

    // The scaled progress can pass 1: 0.95 * 10 / 9 is about 1.06 and shows as 100%, while 0.45
    // becomes 0.5 and shows as 50%.
    progress = std::clamp(progress, 0.0f, 1.0f);
    auto percent = numberText(std::lround(progress * 100)) + "%";
    img_SubProgressMask->fill = progress;
    txt_SubProgress->text = PGGameMessage::GetMessage(Message::PartOfFile, {percent});
}

void MonoUI_BundleDownloadHandler::created() {
    CreateScreen<UI_SignIn_PlayerInfo>(object());
    toolbar_Background = CreateScreen<UIToolbar_BundleDownload_Background>(object());
    toolbar_Progress = CreateScreen<UIToolbar_BundleDownload_Progress>(object());
    toolbar_Message = CreateScreen<UIToolbar_SignIn_Message>(object());

    toolbar_Background->Hide();
    toolbar_Progress->Hide();
    toolbar_Message->ShowMessage("");
}

void MonoUI_BundleDownloadHandler::SetupData(SignInGameInfo&) {
    InitialEnd();
    start(run());
}

// Without a server the game goes on with what came along.
Routine MonoUI_BundleDownloadHandler::run() {
    while (Mono_SceneStateController::Instance->IsLoading) co_await nextFrame();
    co_await openShipped();

    servers_ = URLParser::ParseMultiUrl(PGGlobal.AssetsBundleRootURL);
    // findManifest() takes the first server without looking, so it must not run on an empty list.
    if (!servers_.empty()) {
        co_await findManifest();
        co_await download();
    }

    toolbar_Background->Hide();
    toolbar_Progress->Hide();
    toolbar_Message->ShowMessage(PGGameMessage::GetMessage(Message::AllDownloaded));
    OnDownloadEnd();
}

Routine MonoUI_BundleDownloadHandler::openShipped() {
    toolbar_Message->ShowMessage(PGGameMessage::GetMessage(Message::Unpacking));
    for (;;) {
        auto work = BundleManager::Instance->Initialize();
        while (!work->IsDone()) co_await nextFrame();
        if (work->Succeeded()) co_return;

        logError("本地初始化失敗:" + std::string(NameOf(work->ErrorCode)));
        ask(Message::WayIsBlocked, tryAgain);
        while (asking_) co_await nextFrame();
    }
}

Routine MonoUI_BundleDownloadHandler::findManifest() {
    for (;;) {
        logDebug("遠端下載網址:" + servers_.front());
        auto work = BundleManager::Instance->GetManifest(servers_.front());
        // Servers A, B, C become B, C, A at each request, so the next try asks B, also when it
        // comes after a broken download. A single server is simply asked again.
        std::ranges::rotate(servers_, servers_.begin() + 1);  // this one may be down, or break off later
        while (!work->IsDone()) co_await nextFrame();
        manifest_ = work->Result;
        if (work->Succeeded()) co_return;

        logError("遠端初始化失敗:" + std::string(NameOf(work->ErrorCode)));
        ask(Message::NoFileList, tryAgain);
        while (asking_) co_await nextFrame();
    }
}

Routine MonoUI_BundleDownloadHandler::download() {
    auto& bundles = *BundleManager::Instance;
    auto size = bundles.GetDownloadSize(manifest_);
    // With nothing to fetch, the question and the panels are left out, but DownloadAssetBundles()
    // still runs.
    if (size > 0) {
        toolbar_Message->ShowMessage("");
        DialogText text(Message::NewFilesTitle, Message::NewFiles);
        text.Words = fill(text.Words, {SizeSuffix(size)});
        ask(text, {int(ENUM_DialogButtonType::Confirm)});
        while (asking_) co_await nextFrame();

        toolbar_Background->Show();
        toolbar_Progress->Show();
    }

    for (;;) {
        auto work = bundles.DownloadAssetBundles(manifest_);
        // watch() only gets a reference; `work` stays in this routine's frame and keeps the object
        // alive meanwhile.
        co_await watch(*work);
        if (work->Succeeded()) co_return;

        logError(std::string(NameOf(work->ErrorCode)));
        DialogText why(Message::DownloadBrokeOffTitle, Message::DownloadBrokeOff);
        if (work->ErrorCode == BundleErrorCode::OtherKey) why = Message::ServersOfOtherVersion;
        ask(why, tryAgain);
        while (asking_) co_await nextFrame();
        co_await findManifest();  // by now there may be other files, which never match the old list
    }
}

// Waits until the work is done, or stops it when a bundle has hardly moved for a while: packets come in bursts, so a
// single frame says nothing.
Routine MonoUI_BundleDownloadHandler::watch(const BundleAsyncOperation& work) {
    int bundle = 0;
    float before = 0, watched = 0;
    while (!work.IsDone()) {
        toolbar_Progress->SetProgress(work.CurrentCount_UI, work.TotalCount_UI, work.Progress_UI * almostThere);

        // Progress is a share of the present bundle, so it is turned into bytes to be measured
        // against a speed.
        float bytes = work.Progress * float(work.CurrentSize);
        watched += stage().unscaledFrameTime();
        bool isAnother = work.CurrentCount != bundle;
        bool isTimeUp = watched >= patience;
        // After 5 seconds at least 5000 bytes must have come. A bundle of 2,000,000 bytes that
        // went from 0.500 to 0.502 got 4000 and is stopped; at 0.503 it got 6000, and a new span
        // begins.
        bool hasMoved = bytes - before >= slowest * watched;
        if (isTimeUp && !isAnother && !hasMoved) {
            logError("遠端5秒種無變化量");
            // The work hasn't succeeded when this is reached, so download() goes on as after any
            // other failure: it asks the player and gets a new list.
            co_return BundleManager::Instance->Stop_DownloadCoroutine();
        }

        // Bytes of two bundles can't be compared, so a change of bundle starts a new span even
        // before the time is up.
        if (isAnother || isTimeUp) {  // watch anew
            bundle = work.CurrentCount;
            before = bytes;
            watched = 0;
        }
        co_await nextFrame();
    }
}

// Opens a question; `asking_` stays true until it is answered. Players who don't want to try again leave the game.
void MonoUI_BundleDownloadHandler::ask(const DialogText& text, const std::vector<int>& answers) {
    std::vector<DataUI_DialogWindow_Button::Ref> buttons;
    for (int answer : answers) buttons.push_back(DataUI_DialogWindow_Button::Preset(answer));

    // Set before the window opens: an answer that came during the opening would otherwise be
    // overwritten, and the routine would wait forever.
    asking_ = true;
    auto then = bind(this, &MonoUI_BundleDownloadHandler::answered);
    auto window = UIWin_DialogSystem::Dialog_Window(text, then, MustAnswer, buttons);
    MonoUI_System_EscapeHandler::Instance->Unblock(*window);  // the back key still asks whether to leave the game
}

void MonoUI_BundleDownloadHandler::answered(DataUI_DialogWindow_Button::Ref button) {
    // On leaving, `asking_` stays true, so the waiting routine doesn't start another try while the
    // game quits.
    if (button->Data == DataUI_DialogWindow_Button::CloseGame) Mono_SceneStateController::Instance->DoQuitGame();
    else asking_ = false;
}

}  // namespace pelagor
