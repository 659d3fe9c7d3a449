#include "engine/pictures/shapes.h"

#include "base/json.h"
#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"

namespace pelagor {

static std::vector<Vec3> scattered(int count, Vec3 size, int seed, std::vector<Vec3> places) {
    if (places.empty()) places.emplace_back();
    std::vector<Vec3> copies;
    for (Vec3 place : places) {
        Random random{std::uint64_t(seed)};
        for (int i = 0; i < count; ++i) {
            Vec3 part{random.between(-0.5f, 0.5f), random.between(0, 1), random.between(-0.5f, 0.5f)};
            copies.push_back(place + part * size);
        }
    }
    return copies;
}

bool Shape::parse(Shape& shape, std::string_view text) {
    shape = {};
    shape.text = text;
    auto words = split(trim(text), " ");
    shape.kind = words[0];
    std::vector<float> numbers, scatter;
    auto triple = [&] {
        numbers.resize(3);
        return Vec3(numbers[0], numbers[1], numbers[2]);
    };
    std::string word = "size";
    for (size_t i = 1; i <= words.size(); ++i) {
        if (i < words.size())
            if (auto number = parseNumber<float>(words[i])) {
                numbers.push_back(*number);
                continue;
            }
        if (word == "size") shape.size = numbers;
        else if (word == "at") shape.at.push_back(triple());
        else if (word == "scatter" && numbers.size() == 5) scatter = numbers;
        else if (word == "turn") shape.turn = triple();
        else if (word == "scale" && numbers.size() == 1) shape.scale = numbers[0];
        else if (word == "round" && numbers.size() == 1) shape.round = numbers[0];
        else if (word == "rough" && numbers.size() == 1) shape.rough = numbers[0];
        else if (word == "coast" && numbers.size() == 1) shape.coast = numbers[0];
        else if (word == "glows" && numbers.empty()) shape.glows = true;
        else if (word == "soft" && numbers.empty()) shape.soft = true;
        else if (word == "sides" && numbers.size() == 1) shape.sides = int(numbers[0]);
        else if (Color tint; numbers.empty() && Color::parse(tint, word)) shape.tint = word;
        else return false;
        numbers.clear();
        if (i < words.size()) word = words[i];
    }
    if (!scatter.empty()) shape.at = scattered(int(scatter[0]), {scatter[1], scatter[2], scatter[3]}, int(scatter[4]), shape.at);
    return true;
}

std::shared_ptr<void> AssetKind<ShapeGroups>::read(const std::string& bytes, const std::string&) {
    auto all = std::make_shared<ShapeGroups>();
    for (auto& group : Json::parse(bytes).items) readJson(group, typeOf<Shapes>, &all->groups[group.name]);
    return all;
}

}  // namespace pelagor
