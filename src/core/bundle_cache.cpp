/*
 * Keeps each version of a bundle as one file, whose name carries the hash of its contents. Bytes
 * are checked against that hash both when they come in and when they are read again, so a wrong or
 * damaged version is never opened. The time of a file tells when it was last used, and
 * dropUnused() goes by it. File system calls take an error code, so a missing file or folder
 * doesn't throw from them.
 */
#include "core/bundle_cache.h"

#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/assets.h"

#include <openssl/evp.h>

#include <filesystem>

namespace pelagor {

namespace fs = std::filesystem;

// The first 16 bytes of the SHA-256 digest, each as two small hexadecimal digits: 0x4F becomes
// "4f".
std::string contentHash(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE] = {};
    EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_sha256(), nullptr);
    std::string text;
    for (int i = 0; i < 16; ++i) for (int digit : {digest[i] >> 4, digest[i] & 15}) text += "0123456789abcdef"[digit];
    return text;
}

// A version is one file. When it was last used is the file's own time.
std::string BundleCache::pathOf(std::string_view name, std::string_view hash) const {
    // The hash must be exactly 32 hexadecimal digits. It goes into the path in small letters, so
    // both spellings find the same file. An empty path is no file, so has() then says no.
    bool sound = isPlainName(name) && hash.size() == 32 && hash.find_first_not_of("0123456789abcdefABCDEF") == hash.npos;
    return sound ? folder_ + '/' + std::string(name) + '.' + lowerCase(hash) : "";
}

bool BundleCache::has(std::string_view name, std::string_view hash) const {
    std::error_code none;
    return fs::is_regular_file(pathOf(name, hash), none);
}

std::shared_ptr<Container> BundleCache::open(std::string_view name, std::string_view hash) {
    if (!has(name, hash)) return nullptr;
    auto path = pathOf(name, hash);
    auto bytes = readFile(path);
    // The bytes are hashed before they move into the container. If they don't fit or the container
    // won't open, the file is removed, and has() no longer reports it.
    auto container = bytes && sameIgnoringCase(contentHash(*bytes), hash) ? Container::open(std::string(name), std::move(*bytes)) : nullptr;
    std::error_code error;
    if (container) markUsed(name, hash);
    else logWarning(path + ": damaged, so it must be fetched again"), fs::remove(path, error);
    return container;
}

std::shared_ptr<Container> BundleCache::keep(std::string_view name, std::string_view hash, std::string bytes) {
    auto path = pathOf(name, hash);
    if (path.empty() || !sameIgnoringCase(contentHash(bytes), hash)) return logError(std::string(name) + ": what came is not the version that was asked for"), nullptr;
    if (!writeFile(path, bytes)) logWarning(path + ": can't be kept");
    // Opened from memory, not from the file, so a failed write costs only the next download.
    return Container::open(std::string(name), std::move(bytes));
}

void BundleCache::markUsed(std::string_view name, std::string_view hash) const {
    std::error_code error;
    fs::last_write_time(pathOf(name, hash), fs::file_time_type::clock::now(), error);
}

// Visits the folder itself, not those below it, and stops at the first error. A folder that
// doesn't exist gives no rounds.
template <class F> static void eachFile(const std::string& folder, const F& use) {
    std::error_code error;
    for (fs::directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) use(*at);
}

void BundleCache::dropUnused(double seconds) const {
    // With 86400 seconds, files last used more than a day ago go.
    auto oldest = fs::file_time_type::clock::now() - std::chrono::duration_cast<fs::file_time_type::duration>(std::chrono::duration<double>(seconds));
    eachFile(folder_, [&](const fs::directory_entry& file) {
        std::error_code error;
        if (file.last_write_time(error) < oldest) fs::remove(file.path(), error);
    });
}

std::int64_t BundleCache::size() const {
    std::int64_t sum = 0;
    eachFile(folder_, [&](const fs::directory_entry& file) {
        std::error_code error;
        // On an error the size is the greatest number there is, so it mustn't reach the sum.
        if (auto size = file.file_size(error); !error) sum += std::int64_t(size);
    });
    return sum;
}

// The folder goes too. One that wasn't there counts as cleared.
bool BundleCache::clear() const {
    std::error_code error;
    fs::remove_all(folder_, error);
    return !error;
}

}  // namespace pelagor
