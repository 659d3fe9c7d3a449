/*
 * Keeps each version of a file as folder/name/version and uses the file's own write time as the
 * record of its last use. There is no index: markUsed() renews that time and dropUnused() compares
 * it.
 */
#include "engine/objects/versioned_cache.h"

#include "base/files.h"

#include <filesystem>

namespace pelagor {

namespace fs = std::filesystem;

// Both parts become path segments, so both must be plain; otherwise find() and keep() fail without
// touching the disk.
std::optional<std::string> VersionedCache::path(const std::string& name, const std::string& version) const {
    if (!isPlainName(name) || !isPlainName(version)) return {};
    return folder_ + '/' + name + '/' + version;
}

std::optional<std::string> VersionedCache::find(const std::string& name, const std::string& version) const {
    auto file = path(name, version);
    std::error_code error;
    return file && fs::is_regular_file(*file, error) ? file : std::nullopt;
}

bool VersionedCache::keep(const std::string& name, const std::string& version, const std::string& content) {
    auto file = path(name, version);
    return file && writeFile(*file, content);
}

void VersionedCache::markUsed(const std::string& name, const std::string& version) {
    std::error_code error;
    if (auto file = find(name, version)) fs::last_write_time(*file, fs::file_time_type::clock::now(), error);
}

// With 3600 seconds, files last marked over an hour ago go.
void VersionedCache::dropUnused(double seconds) {
    std::error_code error;
    std::chrono::duration<double> longest(seconds);
    auto oldest = fs::file_time_type::clock::now() - std::chrono::duration_cast<fs::file_time_type::duration>(longest);
    for (fs::recursive_directory_iterator at(folder_, error), end; !error && at != end; at.increment(error)) {
        // Kept apart from the walk's own error, so one file that can't be read or removed doesn't
        // end the loop.
        std::error_code kept;
        if (at->is_regular_file(kept) && at->last_write_time(kept) < oldest) fs::remove(*at, kept);
    }
}

// A folder that doesn't exist counts as cleared.
bool VersionedCache::clear() {
    std::error_code error;
    fs::remove_all(folder_, error);
    return !error;
}

}  // namespace pelagor
