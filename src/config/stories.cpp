/*
 * Copies each story's row whole and resolves the messages in its lines once, so readers get
 * finished text.
 */
#include "config/stories.h"

#include "config/reading/code_table_load.h"
#include "config/reading/marked_text.h"

namespace pelagor {

template class CodeTable<Story_XML, SO_DB_AnimationSetting>;

void SO_DB_AnimationSetting::SetupData(const Story_XML& row) {
    static_cast<Story_XML&>(*this) = row;
    for (auto& line : Lines) line.Say = ResolveMessages(line.Say);
}

}  // namespace pelagor
