// The picture book: its pictures are studied, and enhance the island in groups. Cells of a group count from 1.
#pragma once
#include "requests/request.h"

namespace pelagor::DMServerHandler {

int SetIlluToAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done);
int RemoveIlluFromAsmCell(int asmid, int asmCellIndex, int illuid, Callback<> done);
int ResearchIllu(int illuid, Callback<int> done);  // hears the progress to the next level, in percent

}  // namespace pelagor::DMServerHandler
