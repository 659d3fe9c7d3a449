/*
 * Joins named contents into one string and takes such a string apart again. The list holds sizes
 * but no positions, so contents must follow in the order of the list, and reading cuts them off
 * the front one by one. The parts returned are views into the caller's bytes, which have to
 * outlive them.
 */
#include "engine/objects/container_file.h"

#include "base/files.h"
#include "base/json.h"

namespace pelagor {

// A mark, the length of the list, the list as JSON, then the contents one after another.
constexpr std::string_view mark = "PGASSETS";
constexpr std::size_t lengthSize = 4;

namespace {

struct PackedFile {
    std::string name;
    std::int64_t size = 0;
    static const Fields fields;
};
struct PackedList {
    std::vector<PackedFile> files;
    static const Fields fields;
};
const Fields PackedFile::fields{FIELDS(PackedFile, name, size)};
const Fields PackedList::fields{FIELDS(PackedList, files)};

}  // namespace

std::string packFiles(const std::vector<std::pair<std::string, std::string>>& files) {
    PackedList list;
    for (auto& [name, content] : files) list.files.push_back({name, std::ssize(content)});
    std::string header = toJson(list);

    std::string packed(mark);
    // The lowest byte goes first, whatever the machine's own order: a header of 300 bytes is
    // written as 44, 1, 0, 0.
    for (std::size_t i = 0; i < lengthSize; ++i) packed += char(header.size() >> 8 * i);
    packed += header;
    for (auto& [name, content] : files) packed += content;
    return packed;
}

static std::uint32_t lengthIn(std::string_view bytes) {  // the lowest byte comes first
    std::uint32_t length = 0;
    // Without the step through uint8_t, a byte above 127 could count as negative and fill all
    // higher bits with ones.
    for (std::size_t i = 0; i < bytes.size(); ++i) length |= std::uint32_t(std::uint8_t(bytes[i])) << 8 * i;
    return length;
}

std::vector<std::pair<std::string, std::string_view>> packedFiles(std::string_view bytes) {
    // Cuts the next piece off the front of `bytes`, so the order of the calls is the layout of the
    // file.
    auto take = [&](std::uint64_t size) {  // a negative size is far too large
        if (size > bytes.size()) throw DataError("it ends too early");
        auto taken = bytes.substr(0, size);
        bytes.remove_prefix(size);
        return taken;
    };
    if (take(mark.size()) != mark) throw DataError("not a container");

    auto length = lengthIn(take(lengthSize));
    std::string header(take(length));
    auto list = fromJson<PackedList>(header);

    std::vector<std::pair<std::string, std::string_view>> files;
    for (auto& file : list.files) {
        if (!pathUnder(".", file.name)) throw DataError("a file can't be called \"" + file.name + '"');
        files.emplace_back(file.name, take(std::uint64_t(file.size)));
    }
    // Sizes of 3 and 5 need exactly 8 bytes after the list; a ninth is an error.
    if (!bytes.empty()) throw DataError("more follows than it lists");
    return files;
}

}  // namespace pelagor
