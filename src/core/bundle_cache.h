// Downloaded bundles, kept on the device by name and version.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace pelagor {

class Container;

// What a bundle's version is called: 32 digits that its bytes give.
std::string contentHash(std::string_view bytes);

class BundleCache {
public:
    explicit BundleCache(std::string folder) : folder_(std::move(folder)) {}

    bool has(std::string_view name, std::string_view hash) const;
    std::shared_ptr<Container> open(std::string_view name, std::string_view hash);  // none when it isn't held, or no longer whole

    // Takes what was fetched. None when it isn't that very version. On a full disk the bundle opens all the same.
    std::shared_ptr<Container> keep(std::string_view name, std::string_view hash, std::string bytes);

    // Opening and keeping count as use.
    void markUsed(std::string_view name, std::string_view hash) const;
    void dropUnused(double seconds) const;
    std::int64_t size() const;  // in bytes
    bool clear() const;

private:
    std::string pathOf(std::string_view name, std::string_view hash) const;  // empty for names that are none
    std::string folder_;
};

}  // namespace pelagor
