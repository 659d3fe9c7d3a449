// Authors write tables in a short form: attributes by number, series of rows as one, texts where they belong. The game
// reads the long one. content/README.md has the rules.
#pragma once
#include "base/json.h"

#include <map>

namespace pelagor {

class ShortForm {
public:
    explicit ShortForm(Json& messages) : messages_(messages) {}  // takes up the texts that the tables hold
    void expand(Json& table);

private:
    void moveTexts(Json& json);

    Json& messages_;
    std::map<std::string, std::string> codes_;  // of the texts that were moved
};

}  // namespace pelagor
