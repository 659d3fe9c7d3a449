// Where the tables' files come from. Several tables read from one source at the same time.
#pragma once
#include <optional>
#include <string>

namespace pelagor {

class TableSource {
public:
    virtual ~TableSource() = default;
    virtual std::optional<std::string> Read(const std::string& fileName) const = 0;  // none when there is no such file
};

}  // namespace pelagor
