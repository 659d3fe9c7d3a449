// Files that came from outside, by name and version. Each is kept until it has been unused for a while.
#pragma once
#include <optional>
#include <string>

namespace pelagor {

class VersionedCache {
public:
    explicit VersionedCache(std::string folder) : folder_(std::move(folder)) {}

    // Where that version lies. None when it isn't held, and for names that would lead elsewhere.
    std::optional<std::string> find(const std::string& name, const std::string& version) const;
    bool keep(const std::string& name, const std::string& version, const std::string& content);
    void markUsed(const std::string& name, const std::string& version);
    void dropUnused(double seconds);  // for so long
    bool clear();

private:
    std::optional<std::string> path(const std::string& name, const std::string& version) const;
    std::string folder_;
};

}  // namespace pelagor
