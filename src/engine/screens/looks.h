// Named pieces of screens, from content/looks.json: a button, a card, a whole page. A screen's file takes one over and
// says only what is different:
//
//   "btn_Buy": { "like": "main button", "text": "Buy" }
//   "uiForm_Store": { "like": "page", "txt_Title": "Store", "uiToolbar_Goods": {} }
//
// What the file says itself wins. A child that the look has anywhere below is meant by its name; all others go where
// the look says "here", or else onto itself.
#pragma once
#include "base/json.h"

#include <map>

namespace pelagor {

class Looks {
public:
    void load(const std::string& path);
    Json dress(const Json& tree, const std::string& file) const;  // as if the file had written everything out

private:
    std::map<std::string, Json, std::less<>> looks_;
};

Looks& looks();

}  // namespace pelagor
