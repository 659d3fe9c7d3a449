// What the game loads by name: its own content, and containers that were downloaded.
//
//     auto model = stage().assets.load<Object>("Knight@skin");             // lives only once copied
//     auto pictures = stage().assets.load<ScriptTable_SceneChange>(name);  // a record with fields
//
// A missing asset, and one of another kind, is none and no error.
#pragma once
#include "base/delegate.h"
#include "base/json.h"
#include "engine/objects/object.h"

#include <deque>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace pelagor {

struct TextAsset {
    std::string text;  // or any bytes
};

// How assets of a kind lie in their container: in which folders, and how the bytes of a file become one.
template <class T> struct AssetKind {  // any record with fields
    static constexpr std::string_view folders[] = {"data"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string&) {
        return std::make_shared<T>(fromJson<T>(bytes));
    }
};
template <> struct AssetKind<TextAsset> {
    static constexpr std::string_view folders[] = {"texts", "packs"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string&) {
        return std::make_shared<TextAsset>(bytes);
    }
};
template <> struct AssetKind<Object> {
    static constexpr std::string_view folders[] = {"screens", "models"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};
template <> struct AssetKind<Json> {  // a scene: its roots
    static constexpr std::string_view folders[] = {"scenes"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string&) {
        return std::make_shared<Json>(Json::parse(bytes));
    }
};

// Objects belong to their container; everything else lives as long as it is held.
template <class T> struct AssetHandle { using Type = std::shared_ptr<T>; };
template <> struct AssetHandle<Object> { using Type = Ref<Object>; };
template <class T> using Asset = typename AssetHandle<T>::Type;

// Assets that lie together: a folder, or one file that holds many.
class Container {
public:
    explicit Container(const std::string& folder);

    // None when the file is damaged, with a line in the log. tools/bundle makes such files.
    static std::shared_ptr<Container> open(const std::string& name, std::string bytes);
    static std::shared_ptr<Container> open(const std::string& path);

    std::vector<std::string> names(std::string_view folder = {}) const;  // "screens/uiForm_Store.json"
    int uses() const;  // how many of its assets are held, or have copies

    // By the name of the file, without folders and extension, whatever its case.
    template <class T> Asset<T> load(std::string_view name) {
        File* file = find(AssetKind<T>::folders, name);
        return file ? load<T>(*file) : nullptr;
    }
    template <class T> std::vector<Asset<T>> loadAll() {
        std::vector<Asset<T>> all;
        for (auto& file : files_)
            if (std::ranges::count(AssetKind<T>::folders, file.folder()))
                if (auto asset = load<T>(file)) all.push_back(asset);
        return all;
    }

private:
    friend class Assets;
    using Reader = std::shared_ptr<void>(const std::string& bytes, const std::string& file);
    struct File {
        std::string name;
        std::string_view bytes;  // a part of the container's `bytes_`; none in a folder
        std::shared_ptr<void> asset;
        const std::type_info* type = nullptr;

        std::string_view folder() const { return std::string_view(name).substr(0, name.find('/')); }
        std::shared_ptr<Object> object() const {
            return type && *type == typeid(Object) ? std::static_pointer_cast<Object>(asset) : nullptr;
        }
    };

    Container() = default;
    void add(std::string name, std::string_view bytes);
    File* find(std::span<const std::string_view> folders, std::string_view name);
    void read(File& file, const std::type_info& type, Reader* reader);
    template <class T> Asset<T> load(File& file) {
        if (!file.asset || *file.type != typeid(T)) read(file, typeid(T), &AssetKind<T>::read);

        auto asset = std::static_pointer_cast<T>(file.asset);
        if constexpr (std::is_same_v<T, Object>) return asset.get();
        else return asset;
    }

    std::string path_;                    // of the folder, or the name of the one file
    std::string bytes_;                   // of the one file; none for a folder
    std::deque<File> files_;
    std::map<std::string, File*> index_;  // "screens/uiform_store"
};

// Everything at hand. What is asked for is looked up in the added containers, the first one first, and then in the
// game's own content.
class Assets {
public:
    explicit Assets(const std::string& content) : builtIn(content) {}

    Container builtIn;
    void add(std::shared_ptr<Container> container);
    void remove(const Container& container, bool endsObjects);  // copies of its objects live on in any case

    // Puts the container in the old one's place among the others, if the old one was there.
    void replace(const Container& old, std::shared_ptr<Container> container);

    template <class T> Asset<T> load(std::string_view name) {
        for (auto& container : added_)
            if (auto asset = container->load<T>(name)) return asset;
        return builtIn.load<T>(name);
    }
    std::vector<Ref<Object>> loadedObjects();
    void releaseUnused();  // what isn't held any more; it is read again when it is asked for

private:
    void keepObjects(const Container& container);
    template <class F> void eachFile(const F& use);

    std::vector<std::shared_ptr<Container>> added_;
    std::vector<std::shared_ptr<Object>> kept_;  // of removed containers
};

}  // namespace pelagor
