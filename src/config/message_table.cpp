/*
 * Reads message rows into a map of its own and hands them to PGGameMessage, which is why Initial()
 * can use a temporary table.
 */
#include "config/message_table.h"

#include "base/json.h"
#include "config/reading/rows.h"
#include "core/code_text.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"

namespace pelagor {

bool GameMessageTable::Initial() {
    auto source = GameMessageStatics::CreateBuiltInPackSource();
    return GameMessageTable().LoadNow(*source, std::string(MessageTableName));
}

bool GameMessageTable::Load(const TableSource& source, const std::string& fileName) {
    auto text = source.Read(fileName);
    if (!text) return false;

    PGGameMessage::Texts read;
    // Of two rows with the same code, the later one counts.
    auto readMessage = [&](const GameMessage_XML& row) { read[ParseLong(row.Code)] = row.Content; };
    bool hasList = eachRow<GameMessage_XML>(*text, "Msgs", readMessage);
    // What was read is added even if false is returned.
    PGGameMessage::Add(std::move(read));
    return hasList;
}

}  // namespace pelagor
