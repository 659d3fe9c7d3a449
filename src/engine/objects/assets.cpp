/*
 * Finds files by folder and name, reads them into assets and decides how long these stay. A
 * container stands for a folder, whose files are read from disk when needed, or for one packed
 * file whose bytes it keeps in memory. Either way add() enters each file in the index, find()
 * looks it up there, and read() fills its asset through the reader it is given. Assets goes
 * through the built-in container and the added ones, and kept_ holds objects that outlive their
 * container.
 */
#include "engine/objects/assets.h"

#include "base/files.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/objects/container_file.h"
#include "engine/objects/object_files.h"
#include "engine/objects/original.h"

#include <algorithm>
#include <filesystem>

namespace pelagor {

std::shared_ptr<void> AssetKind<Object>::read(const std::string& bytes, const std::string& file) {
    auto json = Json::parse(bytes);
    if (json.items.size() != 1) throw DataError("not one object");

    std::shared_ptr<Object> object = makeTree(json.items.front(), file);
    // An unregistered component only causes a line in the log; the tree is still handed out.
    for (auto& component : allBelow<Component>(object.get(), Among::All)) {
        bool isRegistered = component->kind().attach;
        if (isRegistered) continue;
        auto place = file + ": " + component->object()->name();
        logError(place + " has components that aren't registered: its copies lack them");
    }
    return object;
}

// ---- a folder ----

Container::Container(const std::string& folder) : path_(folder) {
    std::vector<std::string> names;
    // With an error code nothing is thrown: a folder that can't be opened gives an empty
    // container, and a later error ends the list with the names found so far.
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator at(folder, error), end; !error && at != end; at.increment(error))
        if (at->is_regular_file(error)) names.push_back(at->path().lexically_relative(folder).generic_string());

    // The order on disk isn't fixed. Sorted, the same file wins each time when two have the same
    // key.
    std::ranges::sort(names);
    for (auto& name : names) add(std::move(name), {});
}

// ---- one file ----

std::shared_ptr<Container> Container::open(const std::string& name, std::string bytes) {
    std::shared_ptr<Container> made(new Container);
    made->path_ = name;
    // Moved in before unpacking, so that views into the bytes stay valid as long as the container
    // lives.
    made->bytes_ = std::move(bytes);

    try {
        for (auto& [file, content] : packedFiles(made->bytes_)) made->add(file, content);
        return made;
    } catch (const DataError& error) {
        logError(name + ": " + error.what());
        return nullptr;
    }
}

std::shared_ptr<Container> Container::open(const std::string& path) {
    if (auto bytes = readFile(path)) return open(path, std::move(*bytes));
    logError(path + ": can't be read");
    return nullptr;
}

// ---- both ----

static std::string keyOf(std::string_view folder, std::string_view name) {
    // Folder "Models" and name "ui/Hero" give "models/hero". Without a slash, rfind() + 1 wraps to
    // 0 and the whole name stays.
    name = name.substr(name.rfind('/') + 1);
    return lowerCase(std::string(folder) + '/' + std::string(name));
}

void Container::add(std::string name, std::string_view bytes) {
    // index_ points to this entry, so the entries must not move when files_ grows.
    auto& file = files_.emplace_back(File{std::move(name), bytes, {}, {}});
    auto withoutExtension = std::string_view(file.name).substr(0, file.name.rfind('.'));
    index_.emplace(keyOf(file.folder(), withoutExtension), &file);  // the first of a name stays
}

std::vector<std::string> Container::names(std::string_view folder) const {
    std::vector<std::string> names;
    for (auto& file : files_)
        if (folder.empty() || file.folder() == folder) names.push_back(file.name);
    return names;
}

int Container::uses() const {
    auto isUsed = [](const File& file) {
        auto object = file.object();
        // For anything but an object, the file's own pointer counts as one, so above 1 someone
        // else holds the asset too.
        return object ? object->get<Original>()->hasCopies() : file.asset.use_count() > 1;
    };
    return int(std::ranges::count_if(files_, isUsed));
}

Container::File* Container::find(std::span<const std::string_view> folders, std::string_view name) {
    // An earlier folder wins over a later one that has the same name.
    for (auto folder : folders) {
        auto found = index_.find(keyOf(folder, name));
        if (found != index_.end()) return found->second;
    }
    return nullptr;
}

void Container::read(File& file, const std::type_info& type, Reader* reader) {
    bool isFolder = bytes_.empty();
    std::string where = path_ + '/' + file.name;
    // Set before reading, so a failed read leaves the type with no asset, and never the old asset
    // under a new type.
    file.type = &type;
    file.asset = nullptr;

    try {
        auto bytes = isFolder ? readFile(where) : std::string(file.bytes);
        if (!bytes) throw DataError("can't be read");

        file.asset = reader(*bytes, where);
        auto object = file.object();
        if (object && !isFolder) object->add<Original>();
    } catch (const std::exception& error) {
        logError(where + ": " + error.what());
    }
}

// ---- everything at hand ----

void Assets::keepObjects(const Container& container) {
    for (auto& file : container.files_)
        if (auto object = file.object()) kept_.push_back(object);
}

void Assets::add(std::shared_ptr<Container> container) {
    if (!std::ranges::count(added_, container)) added_.push_back(std::move(container));
}

void Assets::remove(const Container& container, bool endsObjects) {
    auto at = std::ranges::find(added_, &container, &std::shared_ptr<Container>::get);
    if (at == added_.end()) return;

    // Must come before the erase, which may end the container along with its objects, and with it
    // the reference passed in.
    if (!endsObjects) keepObjects(container);
    added_.erase(at);
}

void Assets::replace(const Container& old, std::shared_ptr<Container> container) {
    auto at = std::ranges::find(added_, &old, &std::shared_ptr<Container>::get);
    if (at == added_.end()) return;

    // If anything in the old container is in use, all its loaded objects are kept, not just the
    // used ones. The new container takes the same place in the order.
    if (old.uses() > 0) keepObjects(old);
    *at = std::move(container);
}

template <class F> void Assets::eachFile(const F& use) {
    for (auto& file : builtIn.files_) use(file);
    for (auto& container : added_)
        for (auto& file : container->files_) use(file);
}

std::vector<Ref<Object>> Assets::loadedObjects() {
    std::vector<Ref<Object>> all;
    for (auto& object : kept_) all.push_back(object.get());
    eachFile([&](auto& file) {
        if (auto object = file.object()) all.push_back(object.get());
    });
    return all;
}

void Assets::releaseUnused() {
    eachFile([](auto& file) {
        // A count of 1 means that only the file holds the asset; 0 means nothing is loaded.
        // Objects stay in any case, as their use doesn't show in this count.
        if (file.asset.use_count() != 1 || file.object()) return;
        file.asset = nullptr;
        file.type = nullptr;
    });
}

}  // namespace pelagor
