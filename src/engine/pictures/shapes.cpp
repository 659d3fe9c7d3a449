/*
 * Turns the written form of shapes into their fields. The text is cut into words, each word takes
 * the numbers that follow it, and each such part sets one field. Scattered copies wait until all
 * the other parts are applied, because they need the whole list of places. Files of shape groups
 * are read into the same type, name by name.
 */
#include "engine/pictures/shapes.h"

#include "base/json.h"
#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"

#include <span>

namespace pelagor {

static Vec3 vectorOf(std::vector<float> numbers) {
    // Missing numbers become 0 and surplus ones are dropped, so "at 2" means 2 0 0.
    numbers.resize(3);
    return {numbers[0], numbers[1], numbers[2]};
}

// `numbers` are those of "scatter": how many copies, the size of each box, and the seed.
static std::vector<Vec3> scattered(const std::vector<float>& numbers, std::vector<Vec3> places) {
    int count = int(numbers[0]), seed = int(numbers[4]);
    Vec3 size{numbers[1], numbers[2], numbers[3]};
    // Without any "at" there is still one box, at the origin.
    if (places.empty()) places.emplace_back();

    std::vector<Vec3> copies;
    for (Vec3 place : places) {
        // Starts anew from the same seed at each place; one generator for all would fill each box
        // differently.
        Random random{std::uint64_t(seed)};
        for (int i = 0; i < count; ++i) {
            // The place is the middle of the box's floor: a size of 4 3 4 reaches from -2 to 2
            // across and from 0 to 3 upward.
            Vec3 part{random.between(-0.5f, 0.5f), random.between(0, 1), random.between(-0.5f, 0.5f)};
            copies.push_back(place + part * size);
        }
    }
    return copies;
}

// Sets what a word says together with the numbers behind it; false if it means nothing.
static bool apply(Shape& shape, const std::string& word, const std::vector<float>& numbers) {
    if (word == "size") shape.size = numbers;
    else if (word == "at") shape.at.push_back(vectorOf(numbers));
    else if (word == "turn") shape.turn = vectorOf(numbers);
    else if (word == "scale" && numbers.size() == 1) shape.scale = numbers[0];
    else if (word == "round" && numbers.size() == 1) shape.round = numbers[0];
    else if (word == "rough" && numbers.size() == 1) shape.rough = numbers[0];
    else if (word == "coast" && numbers.size() == 1) shape.coast = numbers[0];
    else if (word == "sides" && numbers.size() == 1) shape.sides = int(numbers[0]);
    else if (word == "glows" && numbers.empty()) shape.glows = true;
    else if (word == "soft" && numbers.empty()) shape.soft = true;
    else if (Color tint; numbers.empty() && Color::parse(tint, word)) shape.tint = word;
    else return false;
    return true;
}

// When this returns false, the shape has already lost its old content and may be partly filled.
bool Shape::parse(Shape& shape, std::string_view text) {
    shape = {};
    shape.text = text;
    auto words = split(trim(text), " ");
    shape.kind = words[0];

    struct Part { std::string word; std::vector<float> numbers; };
    std::vector<Part> parts{{"size", {}}};  // the numbers right behind the kind
    // "box 2 1.5 2 wall round 0.1" becomes size with 2 1.5 2, wall without numbers, and round with
    // 0.1.
    for (auto& word : std::span(words).subspan(1)) {
        if (auto number = parseNumber<float>(word)) parts.back().numbers.push_back(*number);
        else parts.push_back({word, {}});
    }

    const Part* scatter = nullptr;  // counts from all places, also from those behind it
    for (auto& part : parts) {
        if (part.word == "scatter" && part.numbers.size() == 5) scatter = &part;
        else if (!apply(shape, part.word, part.numbers)) return false;
    }
    // The copies replace the places, which were only the boxes to fill.
    if (scatter) shape.at = scattered(scatter->numbers, shape.at);
    return true;
}

std::shared_ptr<void> AssetKind<ShapeGroups>::read(const std::string& bytes, const std::string&) {
    auto all = std::make_shared<ShapeGroups>();
    for (auto& group : Json::parse(bytes).items) readJson(group, typeOf<Shapes>, &all->groups[group.name]);
    return all;
}

}  // namespace pelagor
