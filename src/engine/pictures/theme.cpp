#include "engine/pictures/theme.h"

#include "base/json.h"
#include "base/log.h"
#include "engine/pictures/font.h"
#include "engine/pictures/shapes.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/looks.h"

namespace pelagor {

void Theme::load(const std::string& content) {
    finishMeshes();  // they read the tints
    auto path = content + "/theme.json";
    auto file = Json::read(path);
    if (auto* tints = file.find("tints"))
        for (auto& tint : tints->items)
            if (!Color::parse(tints_[tint.name], tint.text)) logError(path + ": tints." + tint.name + ": not a colour: " + tint.text);
    if (auto* inks = file.find("inks"))
        for (auto& ink : inks->items) {
            Color written, drawn;
            if (Color::parse(written, ink.name) && Color::parse(drawn, ink.text)) inks_[written.text()] = drawn;
            else logError(path + ": inks." + ink.name + ": not a colour: " + ink.text);
        }
    if (auto* list = file.find("fonts")) guarded(path.c_str(), [&] {
        FontList chosen;
        readJson(*list, typeOf<FontList>, &chosen);
        fonts().load(std::move(chosen));
    });
    if (auto* sizes = file.find("sizes"))
        for (auto& size : sizes->items) sizes_[size.name] = float(size.number());
    if (auto* frames = file.find("frames"))
        for (auto& frame : frames->items)
            guarded((path + ": " + frame.name).c_str(), [&] {
                auto* whole = this->frame(frame.name.substr(0, frame.name.find(':')));  // a state says only what it changes
                FrameStyle style = whole ? *whole : FrameStyle();
                readJson(frame, typeOf<FrameStyle>, &style);
                frames_[frame.name] = style;
            });
    sprites().load(content + "/sprites.json");
    looks().load(content + "/looks.json");
}

std::optional<Color> Theme::tint(std::string_view name) const {
    auto found = tints_.find(name);
    return found == tints_.end() ? std::nullopt : std::optional(found->second);
}

Color Theme::ink(Color letter) const {
    auto found = inks_.find(letter.with(1).text());
    return found == inks_.end() ? letter : found->second.with(letter.a);
}

float Theme::size(std::string_view name) const {
    auto found = sizes_.find(name);
    return found == sizes_.end() ? 32 : found->second;
}

const FrameStyle* Theme::frame(std::string_view name) const {
    auto found = frames_.find(name);
    return found == frames_.end() ? nullptr : &found->second;
}

Theme& theme() {
    static Theme theme;
    return theme;
}

}  // namespace pelagor
