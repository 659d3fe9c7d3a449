/*
 * Builds the player's chapters from the server's sections and the tables, and changes the
 * illustrations and assemblies inside them. Chapters are kept by code, while the things in them
 * are found by searching through all chapters. Changes come in by id or code through FindIllu and
 * FindIlluAsm, and ApplyTo passes on the enhancements that result.
 */
#include "data/player_illustrations.h"

#include "base/log.h"
#include "core/code_text.h"
#include "net/questions.h"

namespace pelagor {

void PlayerIlluManager::Request() {
    SendRequest(ask::GetPlayerAtlasSection(), Answer(bind(this, &PlayerIlluManager::onAtlasReply)));
}

bool PlayerIlluManager::onAtlasReply(const Reply& reply) {
    auto chapters = ask::GetPlayerAtlasSection.AnswerIn(reply);
    if (!chapters) return false;
    // Cleared only once the reply is known to be good, so a failed one leaves the old chapters in
    // place.
    chapters_.clear();
    AddChapters(*chapters);
    return true;
}

void PlayerIlluManager::AddChapters(const std::vector<PlayerAtlasSectionVo>& sections) {
    for (auto& section : sections) addChapter(section);
}

void PlayerIlluManager::addChapter(const PlayerAtlasSectionVo& section) {
    int code = CodeDataToInt(section.Code);
    if (code <= 0) return;
    auto configured = table_.GetChapter(code);
    // Only logged: the chapter is still added, with a null configuration, so SetupData has to cope
    // with that.
    if (!configured) logError("Chapter " + section.Code + " is not in the tables");

    auto chapter = std::make_shared<Data_IlluChapter>();
    chapter->SetupData(section, configured.get());
    // The chapter gets both enhancement tables before it can be found by others.
    chapter->AttachEnhanceSets(illuEnhances_, asmEnhances_);

    // The first of two chapters with one code stays, and the second is dropped.
    bool isNew = chapters_.tryAdd(code, chapter);
    if (!isNew) logError("Chapter " + section.Code + " " + chapter->Name() + " is there twice");
}

template <class Thing> using Way = std::shared_ptr<Thing> (Data_IlluChapter::*)(int) const;

// Each way is tried in all chapters before the next one.
template <class Thing, class Chapters>
static std::shared_ptr<Thing> find(const Chapters& chapters, int key, std::initializer_list<Way<Thing>> ways) {
    // An id in any chapter thus wins over a code in an earlier one. For key 7, an illustration
    // with id 7 in the last chapter is found before one with code 7 in the first.
    for (auto way : ways)
        for (auto& [code, chapter] : chapters)
            if (auto thing = ((*chapter).*way)(key)) return thing;
    return nullptr;
}

std::shared_ptr<Data_Illu> PlayerIlluManager::FindIllu(int idOrCode) const {
    return find<Data_Illu>(chapters_, idOrCode,
                           {&Data_IlluChapter::GetIlluByID, &Data_IlluChapter::GetRelatedIlluByCode});
}
std::shared_ptr<Data_IlluAsm> PlayerIlluManager::FindIlluAsm(int idOrCode) const {
    return find<Data_IlluAsm>(chapters_, idOrCode,
                              {&Data_IlluChapter::GetIlluAsmByID, &Data_IlluChapter::GetRelatedIlluAsmByCode});
}

void PlayerIlluManager::UpdateIlluResearch(int key, int researchProgress, int level) {
    auto illu = FindIllu(key);
    if (!illu) return;
    // Progress and level are independent: either can be left as it was while the other changes.
    if (researchProgress >= 0) illu->SetResearchProgress(float(researchProgress));

    if (level == -1) return;
    illu->SetCurrentLevel(level);
    // The enhancements depend on the level, so they must be fetched again with it, or ApplyTo
    // would pass on those of the old level.
    illu->RefEnhanceSets = illuEnhances_.GetEnhanceSets(illu->Code(), level);
}

void PlayerIlluManager::SetAsmCellIllu(int key, int cell, int illuId) {
    // Does nothing if no chapter has the assembly.
    if (auto assembly = FindIlluAsm(key)) assembly->SetCellBindedIlluID(cell, illuId);
}

void PlayerIlluManager::ApplyTo(IEnhanceReceiver& receiver, ENUM_PGGroupType group) const {
    for (auto& [code, chapter] : chapters_) chapter->DeliverEnhance(receiver, group);
}

}  // namespace pelagor
