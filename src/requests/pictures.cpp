#include "requests/pictures.h"

#include "data/data_center.h"
#include "data/player_illustrations.h"

namespace pelagor::DMServerHandler {

static void bindPicture(int asmid, int asmCellIndex, int illuid) {
    data().PlayerIllus.SetAsmCellIllu(asmid, asmCellIndex - 1, illuid);
    data().RefreshEnhancements();
}

int SetIlluToAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done) {
    return request(ask::bindPicture(asmid, asmCellIndex, illuid), done, [=](Done) { bindPicture(asmid, asmCellIndex, illuid); });
}

int RemoveIlluFromAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done) {
    return request(ask::removePicture(asmid, asmCellIndex, illuid), done, [=](const std::vector<PropertyQtyVo>& left) {
        constexpr int none = -1;
        data().UpdatePropertyQuantities(left);
        bindPicture(asmid, asmCellIndex, none);
    });
}

int ResearchIllu(int illuid, Callback<int> done) {
    return request(ask::studyPicture(illuid), done, [=](const StudiedPicture& studied) {
        data().UpdatePropertyQuantities(studied.Left);
        data().PlayerIllus.UpdateIlluResearch(illuid, studied.Points.value_or(-1), studied.Level);
        data().RefreshEnhancements();
        return studied.Points.value_or(0);
    });
}

}  // namespace pelagor::DMServerHandler
