#include "battle/effect/status_effects.h"

#include "tests/battle/role/role_fixture.h"

namespace pelagor {
namespace {

// What a role shows, by name, and where.
struct Shown : IStatusEffectView {
    struct Image : IUI_SkillStatusEffectImage {
        Shown& all;
        std::string name;
        Image(Shown& all, std::string name) : all(all), name(std::move(name)) {}
        ~Image() override { all.images.erase(name); }
        void UpdatePosition(Vec3 position, int order) override { all.images[name] = {position, order}; }
    };
    std::map<std::string, std::pair<Vec3, int>> images;
    Color tint{0, 0, 0, 0};

    std::unique_ptr<IUI_SkillStatusEffectImage> ShowStatusEffect(const SkillStatusEffect& effect,
                                                                 Vec3 position) override {
        if (effect.ImageName == "missing") return nullptr;
        images[effect.ImageName] = {position, -1};
        return std::make_unique<Image>(*this, effect.ImageName);
    }
    void TintBody(Color color) override { tint = color; }
    std::string names() const {
        std::string all;
        for (auto& [name, place] : images) all += name + " ";
        return all;
    }
};

class StatusEffects : public RoleTest {
protected:
    Shown shown;
    SkillStatusEffectTable table{shown};
    BattleTransformProxy body{context.Clock};

    StatusEffects() {
        body.Position = {1, 2, 3};
        body.Height = 4;
    }
    ISkill& skill(std::string looks) {
        auto data = std::make_shared<Data_Skill>();
        data->SetupData(family({{SkillAttr::Code, "5070001"}, {SkillAttr::StatusEffects, std::move(looks)}}));
        return *context.Make<ISkill>(context, data, nullptr);
    }
};

TEST_F(StatusEffects, StandWhereTheyBelong) {
    table.Add(skill("0:a|0:missing|0:b|1:c,0,0,0,1|3:d|20:e,0,0,0,1|21:f,0,0,0,1|22:g,0,0,0,1|1:toofew"), body);
    const Vec3 head{1, 7, 3}, center{1, 4, 3};

    for (bool hasMoved : {false, true}) {
        Vec3 way(hasMoved ? 10.0f : 0.0f, 0, 0);
        const std::map<std::string, Vec3> expected{
            {"a", head + way}, {"b", head + way}, {"c", center + way}, {"d", head + way},
            {"e", center},     {"f", {1, 0, 3}},  {"g", {1, 2, 3}}};  // these go with the body
        ASSERT_EQ(shown.images.size(), expected.size());
        for (auto& [name, place] : expected) EXPECT_EQ(shown.images[name].first, place) << name;
        body.Position = Vec3(11, 2, 3);
        table.UpdatePositions(body);
    }
    EXPECT_EQ(shown.images["b"].second, 2);  // the missing one keeps its place
}

TEST_F(StatusEffects, AreSharedAndEndWithTheLastSkill) {
    auto &first = skill("0:star|2:1,0,0,1"), &second = skill("0:star|0:moon"), &third = skill("2:0,0,1,1");
    table.Add(first, body);
    table.Add(first, body);
    table.Add(second, body);
    table.Add(third, body);
    EXPECT_EQ(shown.names(), "moon star ");
    EXPECT_EQ(shown.tint, Color(0, 0, 1, 1));

    table.Remove(first);
    EXPECT_EQ(shown.names(), "moon star ");
    EXPECT_EQ(shown.tint, Color(0, 0, 1, 1));
    table.Add(first, body);
    EXPECT_EQ(shown.tint, Color(1, 0, 0, 1));
    table.Remove(first);
    EXPECT_EQ(shown.tint, Color(0, 0, 1, 1));

    table.Remove(third);
    EXPECT_EQ(shown.tint, Color());
    table.Remove(third);
    table.Remove(second);
    EXPECT_EQ(shown.names(), "");

    table.Add(first, body);
    table.Clear();
    EXPECT_EQ(shown.names(), "");
    EXPECT_EQ(shown.tint, Color());
}

}  // namespace
}  // namespace pelagor
