#include "config/trade/property_tables.h"

#include "config/reading/code_table_load.h"
#include "core/code_text.h"
#include "core/game_message.h"

namespace pelagor {

template class CodeTable<Family_XML, Data_Goods>;
template class CodeTable<Family_XML, Data_Tech>;
template class CodeTable<Family_XML, Data_Stuff>;
template class CodeTable<Family_XML, Data_Building>;
template class CodeTable<Family_XML, Data_ADSExchange>;
template class CodeTable<UILimited_XML, Data_UILimit>;

bool GameMessageTable::Initial() {
    auto source = GameMessageStatics::CreateBuiltInPackSource();
    return GameMessageTable().LoadNow(*source, std::string(MessageTableName));
}

bool GameMessageTable::Load(const TableSource& source, const std::string& fileName) {
    auto text = source.Read(fileName);
    if (!text) return false;
    PGGameMessage::Texts read;
    bool found = eachRow<GameMessage_XML>(*text, "Msgs", [&](const GameMessage_XML& row) { read[ParseLong(row.Code)] = row.Content; });
    PGGameMessage::Add(std::move(read));
    return found;
}

}  // namespace pelagor
