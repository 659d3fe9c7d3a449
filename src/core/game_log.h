// Where the log goes while the game runs: all of it to "log.txt", warnings and errors to the console, information and
// errors to the panel on the screen, if there is one.
#pragma once
#include "base/log.h"
#include "engine/screens/controls.h"

#include <cstdio>
#include <deque>
#include <memory>
#include <string>
#include <thread>

namespace pelagor {

// Takes the log over while it lives. Made on the main thread.
class PGEngineDebugeBridge {
public:
    PGEngineDebugeBridge();
    ~PGEngineDebugeBridge() { setLogSink(nullptr); }
    PGEngineDebugeBridge(const PGEngineDebugeBridge&) = delete;

    void LogFile(const std::string& message);  // to the file alone
    bool AddTimeStamp = true;                  // off for files that tools compare

private:
    void write(LogLevel level, const std::string& line);

    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file_;
    std::thread::id mainThread_ = std::this_thread::get_id();
};

// Shows the latest lines of the log as the text of its object. Only one panel at a time gets them.
class UI_DebugMessage : public Component {
public:
    static inline Ref<UI_DebugMessage> Instance;
    Ref<Button> BtnClearMsg;
    Ref<Toggle> TglMsgVisible;
    static const Fields fields;

    void created() override;
    void AddMsg(const std::string& line);

private:
    void show();

    std::deque<std::string> lines_;
};

}  // namespace pelagor
