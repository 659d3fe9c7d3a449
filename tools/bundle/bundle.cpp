// Puts files into a container that the game can open. The part of a path behind "/./" becomes the name inside.
//
//     bundle home.bundle content/./screens content/./scenes/Home.json
#include "base/files.h"
#include "engine/container_file.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

using namespace pelagor;
namespace fs = std::filesystem;

int main(int count, char** arguments) {
    if (count < 3) return std::puts("bundle FILE FOLDER/./PART…"), 2;
    std::vector<std::pair<std::string, std::string>> files;
    for (std::string path : std::vector<std::string>(arguments + 2, arguments + count)) {
        auto dot = path.rfind("/./");
        fs::path root = dot == std::string::npos ? "." : path.substr(0, dot);
        auto add = [&](const fs::path& file) {
            auto content = readFile(file.string());
            if (content) files.emplace_back(file.lexically_normal().lexically_relative(root.lexically_normal()).generic_string(), std::move(*content));
            else std::fprintf(stderr, "%s: can't be read\n", file.c_str());
            return content.has_value();
        };
        if (!fs::is_directory(path) && !add(path)) return 1;
        if (fs::is_directory(path))
            for (auto& entry : fs::recursive_directory_iterator(path)) if (entry.is_regular_file() && !add(entry.path())) return 1;
    }
    std::ranges::sort(files);  // the same files always make the same container
    if (!writeFile(arguments[1], packFiles(files))) return std::fprintf(stderr, "%s: can't be written\n", arguments[1]), 1;
    std::printf("%s: %zu files\n", arguments[1], files.size());
}
