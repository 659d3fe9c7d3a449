/*
 * Reads and replaces whole files, holds locks between processes, and checks names and relative
 * paths before they are used. Failures come back as empty results or false rather than exceptions
 * from the system calls. A write goes to a fresh file beside the target and is renamed over it at
 * the end, so readers find either the old content or the new.
 */
#include "base/files.h"

#include "base/log.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

namespace pelagor {

namespace fs = std::filesystem;

static std::optional<std::string> readAll(int file) {
    // Folders, pipes and devices are refused, as their size says nothing about what can be read.
    struct stat facts{};
    if (::fstat(file, &facts) != 0 || !S_ISREG(facts.st_mode)) return {};

    std::string content(std::size_t(facts.st_size), '\0');
    std::size_t have = 0;
    while (have < content.size()) {
        ssize_t more = ::read(file, content.data() + have, content.size() - have);
        // Zero means that the file has shrunk since its size was taken.
        if (more <= 0) return {};  // half a file is no file
        have += std::size_t(more);
    }
    return content;
}

std::optional<std::string> readFile(const std::string& path) {
    int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);  // so that a pipe doesn't keep it waiting
    if (file < 0) return {};

    auto content = readAll(file);
    ::close(file);
    return content;
}

static bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        ssize_t done = ::write(file, content.data(), content.size());
        if (done <= 0) return false;
        content.remove_prefix(std::size_t(done));
    }
    return true;
}

bool writeFile(const std::string& path, std::string_view content, Access access) {
    if (readFile(path) == content) return true;  // nothing to write: this succeeds on a full disk, too

    // An error here needs no check of its own, because opening the file below then fails.
    std::error_code ignored;
    auto folder = fs::path(path).parent_path();
    if (!folder.empty()) fs::create_directories(folder, ignored);

    // The process number keeps two processes from writing into the same fresh file. It lies in the
    // target's folder because a rename cannot cross file systems.
    std::string fresh = path + ".new" + std::to_string(::getpid());
    int mode = access == Access::Owner ? 0600 : 0644;
    int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode);
    bool good = file >= 0 && writeAll(file, content);

    // Before the rename: a power cut must not leave an empty file in place of the old one.
    good = good && ::fsync(file) == 0;
    // The close stands before the && so that it runs after a failed write, too; its own error also
    // counts.
    if (file >= 0) good = ::close(file) == 0 && good;
    good = good && std::rename(fresh.c_str(), path.c_str()) == 0;
    if (good) return true;

    logError(path + ": not written, " + std::strerror(errno));
    ::unlink(fresh.c_str());
    return false;
}

FileLock::FileLock(const std::string& path, Patience patience) {
    std::error_code ignored;
    fs::create_directories(fs::path(path).parent_path(), ignored);
    file_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);

    int way = patience == Tries ? LOCK_EX | LOCK_NB : LOCK_EX;
    bool isRefused = file_ >= 0 && ::flock(file_, way) != 0;
    // Only a lock held elsewhere sets this. If the file can't be opened, or flock fails otherwise,
    // it stays false.
    hasOther_ = isRefused && errno == EWOULDBLOCK;
}
FileLock::~FileLock() {
    // Closing the descriptor gives up the lock; the file itself stays on disk.
    if (file_ >= 0) ::close(file_);
}

bool isPlainName(std::string_view name) {
    // The length is given because the zero character would otherwise end the literal.
    constexpr std::string_view forbidden("/\\\0", 3);
    bool isFolder = name == "." || name == "..";
    return !name.empty() && !isFolder && name.find_first_of(forbidden) == name.npos;
}

std::optional<std::string> pathUnder(const std::string& folder, std::string_view relative) {
    if (relative.empty() || relative.find('\0') != relative.npos) return {};

    // Normalising comes first, so that inner steps back cancel out: "a/../b" becomes "b" and
    // passes, while "a/../../b" becomes "../b" and is refused. "a/.." becomes ".", the folder
    // itself, which is refused as well.
    auto path = fs::path(relative).lexically_normal();
    bool leadsOut = path.is_absolute() || *path.begin() == "..";
    if (leadsOut || path == ".") return {};
    return (fs::path(folder) / path).string();
}

}  // namespace pelagor
