// The log: one line a fact, from any thread. It goes to the console, unless a sink takes its place.
#pragma once
#include <functional>
#include <string>
#include <vector>

namespace pelagor {

enum class LogLevel { Debug, Information, Warning, Error };

void log(LogLevel level, std::string line);
inline void logDebug(std::string line) { log(LogLevel::Debug, std::move(line)); }
inline void logInfo(std::string line) { log(LogLevel::Information, std::move(line)); }
inline void logWarning(std::string line) { log(LogLevel::Warning, std::move(line)); }
inline void logError(std::string line) { log(LogLevel::Error, std::move(line)); }

// Takes the place of the console. It is called under the log's lock: one line at a time, and it must not log.
using LogSink = std::function<void(LogLevel, const std::string&)>;
void setLogSink(LogSink sink);
void logToConsole(LogLevel level, const std::string& line);

// Collects what is logged while it lives, in place of the console: for tests that expect a complaint.
class LogCapture {
public:
    LogCapture();
    ~LogCapture();
    std::vector<std::string> lines;
    bool has(std::string_view part) const;

private:
    LogSink before_;
};

void logCaught(const char* what);  // for a catch block: logs what was thrown
// Runs a callback of the game; what it throws is logged, and the frame goes on.
template <class F> void guarded(const char* what, F&& f) {
    try { f(); } catch (...) { logCaught(what); }
}

}  // namespace pelagor
