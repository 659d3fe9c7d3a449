#include "core/game_message.h"

#include "core/code_text.h"

#include <mutex>
#include <shared_mutex>

namespace pelagor {

static std::shared_mutex lock;
static PGGameMessage::Texts known;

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
