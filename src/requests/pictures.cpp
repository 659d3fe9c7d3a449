/*
 * Puts pictures into groups, takes them out and studies them. Each of these can change what the
 * island gains, so the enhancements are worked out anew after the data has changed.
 */
#include "requests/pictures.h"

#include "data/data_center.h"
#include "data/player_illustrations.h"

namespace pelagor::DMServerHandler {

static void bindPicture(int asmid, int asmCellIndex, int illuid) {
    // Screens and server count cells from 1, the player's data from 0: cell 1 is stored at index
    // 0.
    Data().PlayerIllus.SetAsmCellIllu(asmid, asmCellIndex - 1, illuid);
    Data().RefreshEnhancements();
}

int SetIlluToAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done) {
    auto question = ask::BindPicture(asmid, asmCellIndex, illuid);
    return RequestForLatest(question, done, [=](Done) { bindPicture(asmid, asmCellIndex, illuid); });
}

int RemoveIlluFromAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done) {
    auto question = ask::RemovePicture(asmid, asmCellIndex, illuid);
    return RequestForLatest(question, done, [=](const std::vector<PropertyQtyVo>& left) {
        constexpr int none = -1;
        Data().UpdatePropertyQuantities(left);
        bindPicture(asmid, asmCellIndex, none);
    });
}

int ResearchIllu(int illuid, Callback<int> done) {
    return RequestForLatest(ask::StudyPicture(illuid), done, [=](const StudiedPicture& studied) {
        Data().UpdatePropertyQuantities(studied.Left);
        // Missing points reach the data as -1, which can't be mistaken for a real 0, while the
        // screen gets 0 percent.
        Data().PlayerIllus.UpdateIlluResearch(illuid, studied.Points.value_or(-1), studied.Level);
        Data().RefreshEnhancements();
        return studied.Points.value_or(0);
    });
}

}  // namespace pelagor::DMServerHandler
