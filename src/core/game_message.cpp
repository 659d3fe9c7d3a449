#include "core/game_message.h"

#include "base/text.h"
#include "core/code_text.h"

#include <mutex>
#include <shared_mutex>

namespace pelagor {

// Never freed: tables may still load while the game ends.
static auto& lock = *new std::shared_mutex;
static auto& known = *new PGGameMessage::Texts;

std::string PGGameMessage::GetMessage(Message message, const std::vector<std::string>& values) {
    return fill(GetMessage(MessageBase + int(message)), values);
}

std::string PGGameMessage::GetMessage(std::int64_t code) {
    std::shared_lock reading(lock);
    auto text = known.find(code);
    return text == known.end() ? "" : text->second;
}

std::string PGGameMessage::GetMessage(std::string_view code) { return GetMessage(ParseLong(code)); }

void PGGameMessage::Add(Texts texts) {
    std::unique_lock writing(lock);
    texts.merge(known);  // takes over what the new ones don't say
    known.swap(texts);
}

}  // namespace pelagor
