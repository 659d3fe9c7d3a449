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

std::optional<std::string> readFile(const std::string& path) {
    int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    struct stat facts{};
    std::optional<std::string> content;
    if (::fstat(file, &facts) == 0 && S_ISREG(facts.st_mode)) {
        content.emplace(std::size_t(facts.st_size), '\0');
        std::size_t have = 0;
        while (have < content->size()) {
            ssize_t more = ::read(file, content->data() + have, content->size() - have);
            if (more <= 0) break;
            have += std::size_t(more);
        }
        if (have < content->size()) content.reset();  // half a file is no file
    }
    ::close(file);
    return content;
}

bool writeFile(const std::string& path, std::string_view content, Access access) {
    if (readFile(path) == content) return true;  // nothing to write: this succeeds on a full disk, too
    std::error_code ignored;
    if (auto folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder, ignored);
    std::string fresh = path + ".new" + std::to_string(::getpid());
    int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, access == Access::Owner ? 0600 : 0644);
    bool good = file >= 0;
    for (std::size_t done = 0; good && done < content.size();) {
        auto n = ::write(file, content.data() + done, content.size() - done);
        good = n > 0;
        if (good) done += std::size_t(n);
    }
    good = good && ::fsync(file) == 0;  // before the rename: a power cut must not leave an empty file in place of the old one
    if (file >= 0) good = ::close(file) == 0 && good;
    good = good && std::rename(fresh.c_str(), path.c_str()) == 0;
    if (!good) {
        logError(path + ": not written, " + std::strerror(errno));
        ::unlink(fresh.c_str());
    }
    return good;
}

FileLock::FileLock(const std::string& path, Patience patience) {
    std::error_code ignored;
    fs::create_directories(fs::path(path).parent_path(), ignored);
    file_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    hasOther_ = file_ >= 0 && ::flock(file_, LOCK_EX | (patience == Tries ? LOCK_NB : 0)) != 0 && errno == EWOULDBLOCK;
}
FileLock::~FileLock() {
    if (file_ >= 0) ::close(file_);
}

bool isPlainName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

std::optional<std::string> pathUnder(const std::string& folder, std::string_view relative) {
    auto path = fs::path(relative).lexically_normal();
    if (relative.empty() || path.is_absolute() || *path.begin() == ".." || path == "." || relative.find('\0') != relative.npos) return {};
    return (fs::path(folder) / path).string();
}

}  // namespace pelagor
