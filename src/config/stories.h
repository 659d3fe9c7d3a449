// What is told between the fights: the opening, and a scene for each island.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

namespace pelagor {

struct SO_DB_AnimationSetting : Story_XML {
    void SetupData(const Story_XML& row);
};

class StoryTable : public CodeTable<Story_XML, SO_DB_AnimationSetting> {
public:
    StoryTable() : CodeTable("stories") {}
    auto GetStory(const std::string& code) const { return Get(code); }
    auto GetAllStories() const { return All(); }
};

}  // namespace pelagor
