/*
 * Hands each line to one sink, which is the console until setLogSink() or a LogCapture replaces
 * it. One mutex covers both the call and the replacing, so a sink is never swapped while it runs.
 */
#include "base/log.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <mutex>
#include <utility>

namespace pelagor {

namespace {

std::mutex& lock() {
    static auto& mutex = *new std::mutex;  // workers may log while the statics go
    return mutex;
}

LogSink& sink() {
    static auto& sink = *new LogSink(logToConsole);
    return sink;
}

}  // namespace

void logToConsole(LogLevel level, const std::string& line) {
    constexpr const char* names[] = {"", "", "warning: ", "error: "};
    std::fprintf(stderr, "%s%s\n", names[int(level)], line.c_str());
}

void log(LogLevel level, std::string line) {
    std::lock_guard guard(lock());
    sink()(level, line);
}

void setLogSink(LogSink next) {
    std::lock_guard guard(lock());
    sink() = next ? std::move(next) : LogSink(logToConsole);
}

LogCapture::LogCapture() {
    std::lock_guard guard(lock());
    // The sink holds the address of this object, so captures that overlap must end in reverse
    // order: each puts back what it found.
    before_ = std::exchange(sink(), [this](LogLevel, const std::string& line) { lines.push_back(line); });
}

LogCapture::~LogCapture() { setLogSink(std::move(before_)); }

bool LogCapture::has(std::string_view part) const {
    return std::any_of(lines.begin(), lines.end(), [&](auto& line) { return line.find(part) != std::string::npos; });
}

void logCaught(const char* what) {
    try {
        // Throws the current exception again to learn its type; outside a catch block this would
        // end the program.
        throw;
    } catch (const std::exception& e) {
        logError(std::string(what) + ": " + e.what());
    } catch (...) {
        logError(std::string(what) + ": unknown exception");
    }
}

}  // namespace pelagor
