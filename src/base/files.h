// Files that are replaced whole or not at all.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace pelagor {

std::optional<std::string> readFile(const std::string& path);  // none when it can't be read

enum class Access { Everybody, Owner };  // Owner is for files that hold a secret
// Makes missing folders. False, with the old file untouched, when the disk is full or the path can't be written.
bool writeFile(const std::string& path, std::string_view content, Access access = Access::Everybody);

// Keeps other programs, and other holders in this one, out of what the path stands for. The lock ends with this object,
// or with the program if that crashes.
class FileLock {
public:
    enum Patience { Waits, Tries };
    explicit FileLock(const std::string& path, Patience patience = Waits);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    // True when another holder has the lock. False also where files can't be locked, as there is no telling then.
    bool hasOther() const { return hasOther_; }

private:
    int file_;
    bool hasOther_;
};

// A file under the folder, for names that come from outside: none when the path would lead out of it.
std::optional<std::string> pathUnder(const std::string& folder, std::string_view relative);
bool isPlainName(std::string_view name);  // one file name: no folder, no "..", not empty

}  // namespace pelagor
