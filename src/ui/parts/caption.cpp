/*
 * Fills the Text on its own object once, at creation; a MarkedHashLong set later changes nothing
 * shown.
 */
#include "ui/parts/caption.h"

#include "core/game_message.h"
#include "engine/screens/controls.h"

namespace pelagor {

const Fields MonoUI_txtTitle::fields{FIELDS(MonoUI_txtTitle, MarkedHashLong)};
void MonoUI_txtTitle::created() { object()->get<Text>()->text = PGGameMessage::GetMessage(MarkedHashLong); }

}  // namespace pelagor
