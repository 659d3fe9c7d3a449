#include "requests/pictures.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_illustrations.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

static void bindPicture(int asmid, int asmCellIndex, int illuid) {
    data().PlayerIllus.SetAsmCellIllu(asmid, asmCellIndex - 1, illuid);
    data().RefreshEnhancements();
}

int SetIlluToAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done) {
    return request(apply_atlas_to_cell, {PGGlobal.PlayerID, asmid, asmCellIndex, illuid}, Needs(1), done,
                   [=](const Reply&) { bindPicture(asmid, asmCellIndex, illuid); });
}

int RemoveIlluFromAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done) {
    return request(remove_atlas_from_cell, {PGGlobal.PlayerID, asmid, asmCellIndex, illuid}, Needs(2), done, [=](const Reply& reply) {
        constexpr int none = -1;
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(1));
        bindPicture(asmid, asmCellIndex, none);
    });
}

int ResearchIllu(int illuid, Callback<int> done) {
    return request(player_research_atlas, {PGGlobal.PlayerID, illuid}, Needs(4), done, [=](const Reply& reply) {
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(1));
        data().PlayerIllus.UpdateIlluResearch(illuid, reply.find<int>(2).value_or(-1), reply.find<int>(3).value_or(-1));
        data().RefreshEnhancements();
        return reply.get<int>(2);
    });
}

}  // namespace pelagor::DMServerHandler
