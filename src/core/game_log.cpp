#include "core/game_log.h"

#include "base/date_time.h"
#include "core/global_state.h"
#include "engine/objects/object_files.h"

namespace pelagor {

PGEngineDebugeBridge::PGEngineDebugeBridge()
    : file_(std::fopen((PGGlobal.ApplicationPersistentDataPath + "/log.txt").c_str(), "a"), std::fclose) {
    if (!file_) logWarning("log.txt: can't be written");
    setLogSink([this](LogLevel level, const std::string& line) { write(level, line); });
}

void PGEngineDebugeBridge::write(LogLevel level, const std::string& line) {
    bool isForPanel = level == LogLevel::Information || level == LogLevel::Error;
    bool isOnMainThread = std::this_thread::get_id() == mainThread_;
    if (isForPanel && isOnMainThread && UI_DebugMessage::Instance) UI_DebugMessage::Instance->AddMsg(line);

    if (level >= LogLevel::Warning) logToConsole(level, line);  // the rest is of no use to a player at a terminal
    LogFile(line);
}

void PGEngineDebugeBridge::LogFile(const std::string& message) {
    if (!file_) return;

    // One call, so that other threads' lines stay whole.
    std::string stamp = AddTimeStamp ? DateTime::localNow().text("[H:mm:ss] ") : "";
    std::fprintf(file_.get(), "%s%s\n", stamp.c_str(), message.c_str());
    std::fflush(file_.get());
}

const Fields UI_DebugMessage::fields{FIELDS(UI_DebugMessage, BtnClearMsg, TglMsgVisible)};

void UI_DebugMessage::created() {
    if (Instance) return;
    Instance = this;
    on(BtnClearMsg->OnClick, [this] {
        lines_.clear();
        show();
    });
    on(TglMsgVisible->OnChange, [this](bool visible) { object()->get<Text>()->setOn(visible); });
}

void UI_DebugMessage::AddMsg(const std::string& line) {
    constexpr std::size_t mostLines = 25;
    if (lines_.size() == mostLines) lines_.pop_front();
    lines_.push_back(line);
    show();
}

void UI_DebugMessage::show() {
    std::string all;
    for (auto& line : lines_) all += line + '\n';
    object()->get<Text>()->text = all;
}

}  // namespace pelagor
