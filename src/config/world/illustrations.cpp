/*
 * Puts illustrations and assemblies into the cells of chapters and gathers the enhancements that
 * they bring. For the configured chapters, IlluChapterTable::Make reads a row and then fills the
 * cells from the two other tables. For a player's chapter, SetupData fills them from what the
 * player owns, with the configured chapter as a pattern. AttachEnhanceSets has to come after that
 * and before DeliverEnhance, which hands on the sets that were attached.
 */
#include "config/world/illustrations.h"

#include "base/log.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"

#include <climits>

namespace pelagor {

template class CodeTable<Family_XML, Data_Illu>;
template class CodeTable<Family_XML, Data_IlluAsm>;
template class CodeTable<Family_XML, Data_IlluChapter>;

using enum AttrKind;

// An entry with two attributes stands for the whole range between them, so the order of the
// numbers in IlluAttr matters: an attribute put inside a range gets the kind of that range.
const AttrSchema IlluAttrs{
    .Thing = "illustration",
    .Attrs = {{IlluAttr::Code, IlluAttr::StarLevel, Int},
              {IlluAttr::Icon_Small, IlluAttr::Icon_Large, Message},
              {IlluAttr::Name, IlluAttr::UIDesc, Message},
              {IlluAttr::FirstLockInfo, IlluAttr::LastLockInfo, Message},
              {IlluAttr::FirstLockCondition, IlluAttr::LastLockCondition, Int},
              {IlluAttr::CurrentLevel, IlluAttr::AsmEnabled, Float}}};

const AttrSchema IlluAsmAttrs{
    .Thing = "assembly",
    .Attrs = {{IlluAsmAttr::Code, IlluAsmAttr::Cell4_StarLimited, Int},
              {IlluAsmAttr::Cell1_BindedIlluID, IlluAsmAttr::EnhancedEnabled, Int}}};

const AttrSchema IlluChapterAttrs{
    .Thing = "chapter",
    .Attrs = {{IlluChapterAttr::Code, Int},
              {IlluChapterAttr::OpenedByStageCode, Text},
              {IlluChapterAttr::Order, Int},
              {IlluChapterAttr::Name, Message},
              {IlluChapterAttr::Info, Text},
              {IlluChapterAttr::UIDesc, Message},
              {IlluChapterAttr::FirstIlluCell, IlluChapterAttr::LastIlluCell, Int},
              {IlluChapterAttr::FirstAsmCell, IlluChapterAttr::LastAsmCell, Int}}};

int Data_Illu::GetLockCondition(ENUM_IlluLockConditionType type) const {
    // A condition that isn't set gives INT_MAX rather than 0, so it can't be mistaken for one that
    // is easily met.
    return Attrs.Has(int(type)) ? Attrs.Whole(int(type)) : INT_MAX;
}

// ---- Assemblies ----

constexpr int cellsOfAssembly = 4;
static bool isCell(int cell) { return cell >= 0 && cell < cellsOfAssembly; }

// Cells count from 0, and the attributes of the four cells have to be numbered one after another:
// cell 2 reads firstAttr + 2. The result is -1 both for a cell outside 0 to 3 and for an attribute
// that isn't set.
int Data_IlluAsm::ofCell(int firstAttr, int cell) const {
    if (!isCell(cell) || !Attrs.Has(firstAttr + cell)) return -1;
    return Attrs.Whole(firstAttr + cell);
}

void Data_IlluAsm::SetCellBindedIlluID(int cell, int id) {
    // A cell outside 0 to 3 is ignored, as its number would hit an attribute that means something
    // else.
    if (isCell(cell)) Attrs.Set(IlluAsmAttr::Cell1_BindedIlluID + cell, id);
}

// A cell is in use when its star limit is above 0, and each cell in use needs a bound
// illustration. With limits 3, 0, 2, 0 the cells 0 and 2 must be bound, while 1 and 3 don't
// matter. An assembly without any cell in use isn't enabled.
bool Data_IlluAsm::EnhancedEnabled() const {
    bool hasCells = false;
    for (int cell = 0; cell < cellsOfAssembly; ++cell) {
        bool isThere = GetCellStarLimitedNum(cell) > 0;
        if (!isThere) continue;
        if (GetCellBindedIlluID(cell) < 0) return false;
        hasCells = true;
    }
    return hasCells;
}

// ---- Chapters ----

template <class Thing> using Cells = std::map<int, std::shared_ptr<Thing>>;

// Goes through the cells in the order of their numbers and gives the first match, or null. If two
// cells hold the same code or ID, the lower cell wins.
template <class Thing, class F> static std::shared_ptr<Thing> first(const Cells<Thing>& cells, F fits) {
    auto at = std::ranges::find_if(cells, [&](auto& cell) { return fits(cell.first, *cell.second); });
    return at == cells.end() ? nullptr : at->second;
}

std::shared_ptr<Data_Illu> Data_IlluChapter::GetRelatedIllu(ENUM_RelatedIlluCellAttrType cell) const {
    return first(Illus, [=](int at, auto&) { return at == int(cell); });
}
std::shared_ptr<Data_IlluAsm> Data_IlluChapter::GetRelatedIlluAsm(ENUM_RelatedIlluAsmCellAttrType cell) const {
    return first(Asms, [=](int at, auto&) { return at == int(cell); });
}
std::shared_ptr<Data_Illu> Data_IlluChapter::GetIlluByID(int id) const {
    return first(Illus, [=](int, auto& illu) { return illu.ID == id; });
}
std::shared_ptr<Data_IlluAsm> Data_IlluChapter::GetIlluAsmByID(int id) const {
    return first(Asms, [=](int, auto& assembly) { return assembly.ID == id; });
}
std::shared_ptr<Data_Illu> Data_IlluChapter::GetRelatedIlluByCode(int code) const {
    return first(Illus, [=](int, auto& illu) { return illu.Code() == code; });
}
std::shared_ptr<Data_IlluAsm> Data_IlluChapter::GetRelatedIlluAsmByCode(int code) const {
    return first(Asms, [=](int, auto& assembly) { return assembly.Code() == code; });
}

// The codes come from the chapter's own attributes, so these have to be read first. A cell whose
// code isn't in the tables gets no entry, so the maps hold no null from here and loops over them
// need no check.
void Data_IlluChapter::BuildFromTables(const IllustrationCollection& illus, const IlluAsmTable& asms) {
    constexpr int illuCells = 5, asmCells = 4;
    for (int i = 0; i < illuCells; ++i) {
        auto cell = IndexToRelatedIlluCellAttrType(i);
        auto illu = illus.GetIllu(GetRelatedIlluCode(cell));
        // The key is the cell's enum value, not the index `i`; GetRelatedIllu compares with the
        // same value.
        if (illu) Illus[int(cell)] = illu;
    }

    for (int i = 0; i < asmCells; ++i) {
        auto cell = IndexToRelatedIlluAsmCellAttrType(i);
        auto assembly = asms.GetIlluAsm(GetRelatedIlluAsmCode(cell));
        if (assembly) Asms[int(cell)] = assembly;
    }
}

// What the tables don't have in this chapter goes into its first cell, if that is free.
template <class Thing>
static void addOwned(Cells<Thing>& cells, const std::vector<EntityVo>& entities, const Cells<Thing>& configured,
                     int firstCell, const std::string& chapter) {
    // `configured` has to be a different map than `cells`, or its entries would be gone before the
    // search below.
    cells.clear();
    for (auto& entity : entities) {
        auto thing = std::make_shared<Thing>();
        int cell = firstCell;

        int code = CodeDataToInt(entity.TypeCode);
        auto known = std::ranges::find_if(configured, [=](auto& entry) { return entry.second->Code() == code; });
        if (known != configured.end()) {
            cell = known->first;
            // The configured attributes go in before the player's data, so that they can't
            // overwrite what SetupData sets afterwards.
            thing->AssignAttr(*known->second);
        }
        thing->SetupData(entity);

        // The first thing in a cell stays. Two owned things that are both unknown to the
        // configured chapter want the same first cell, so the second is logged and left out.
        bool isFree = cells.try_emplace(cell, thing).second;
        if (!isFree)
            logError("Chapter " + chapter + ": cell " + std::to_string(cell) + " is taken, " + entity.TypeCode +
                     " is left out");
    }
}

void Data_IlluChapter::SetupData(const PlayerAtlasSectionVo& section, const Data_IlluChapter* configured) {
    if (configured) Attrs.Share(configured->Attrs);

    // An empty chapter stands in when none is configured. Nothing is known then, so all things
    // head for the first cell of their kind and one of each kind finds room.
    const Data_IlluChapter empty;
    const auto& known = configured ? *configured : empty;
    addOwned(Illus, section.Atlas, known.Illus, IlluChapterAttr::FirstIlluCell, Name());
    addOwned(Asms, section.Atlas_sets, known.Asms, IlluChapterAttr::FirstAsmCell, Name());
}

void Data_IlluChapter::AttachEnhanceSets(const UpgradeEnhanceTable& illuSets, const IlluAsmEnhanceTable& asmSets) {
    // The sets of an illustration depend on its level at this moment, so after a change of level
    // this has to be called again. Those of an assembly are looked up by code alone.
    for (auto& [cell, illu] : Illus) illu->RefEnhanceSets = illuSets.GetEnhanceSets(illu->Code(), illu->CurrentLevel());
    for (auto& [cell, assembly] : Asms) assembly->RefEnhanceSetsList = asmSets.GetEnhanceSetsList(assembly->Code());
}

void Data_IlluChapter::DeliverEnhance(IEnhanceReceiver& receiver, ENUM_PGGroupType group) const {
    EnhanceSetsList sets;
    // An illustration without sets is skipped, so no null gets into the list.
    for (auto& [cell, illu] : Illus)
        if (illu->RefEnhanceSets) sets.push_back(illu->RefEnhanceSets);

    for (auto& [cell, assembly] : Asms) {
        // An assembly adds all of its sets or none, depending on whether its cells in use are
        // bound.
        if (!assembly->EnhancedEnabled()) continue;
        auto& more = assembly->RefEnhanceSetsList;
        sets.insert(sets.end(), more.begin(), more.end());
    }
    DeliverEnhanceSets(sets, group, receiver);
}

// Make looks things up in both other tables, so they are registered as dependencies of this one.
IlluChapterTable::IlluChapterTable(const IllustrationCollection& illus, const IlluAsmTable& asms)
    : CodeTable("types", {.Codes = Refused::ZeroOrLess}), illus_(illus), asms_(asms) {
    AddDependency(illus);
    AddDependency(asms);
}

std::shared_ptr<Data_IlluChapter> IlluChapterTable::Make(const Family_XML& row) const {
    auto chapter = std::make_shared<Data_IlluChapter>();
    // This has to come before BuildFromTables, which reads the codes of the cells from the
    // attributes set here.
    chapter->SetupData(row);
    chapter->BuildFromTables(illus_, asms_);
    return chapter;
}

std::vector<std::shared_ptr<Data_IlluChapter>> IlluChapterTable::GetChapterList() const {
    auto chapters = All();
    // Sorts a list of its own, not the table. Chapters with the same Order stay in the sequence in
    // which All() gave them.
    std::ranges::stable_sort(chapters, {}, &Data_IlluChapter::Order);
    return chapters;
}

}  // namespace pelagor
