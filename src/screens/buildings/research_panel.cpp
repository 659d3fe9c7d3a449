/*
 * Runs the board of ideas: a strip of crafts, a grid of cells and the text on the idea in focus.
 * Choosing a craft resets the focus and calls Refresh, which builds the records anew, fills the
 * cells and ends in showFocusCellSimple. Clicking a cell only moves focus_ and redraws the text.
 * Cells, records and focus_ share one numbering, in which place 0 is the first idea, and the
 * research window is handed whichever idea is in focus.
 */
#include "screens/buildings/research_panel.h"

#include "base/numbers.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "ui/cells.h"
#include "ui/rectangles.h"
#include "ui/sounds/ui_sounds.h"
#include "ui/tints.h"

namespace pelagor {

using enum ENUM_TechnologyResearchType;

static std::string levelText(const Data_Tech& tech) { return "LV" + numberText(tech.CurrentLevel()); }
static Color levelColor(const DataUI_Building_Technology& idea) { return idea.IsMaxLevel() ? LastLevelTint : Color(); }

void UI_Building_Technology::Initial() {
    // A toggle also reports when it is switched off, as happens when another is chosen; only the
    // switching on counts as a click.
    on(toggle_Main->OnChange, [this](bool isChosen) { if (isChosen) OnClick(); });
}

void UI_Building_Technology::SetData(const std::optional<DataUI_Building_Technology>& data) {
    toggle_Main->interactable = data.has_value();
    focusLockMain_->SetIsLock(data && data->IsLock);
    img_Icon->object()->setOn(data.has_value());
    // An empty place has no record, so it must leave before the lines below read one.
    if (!data) {
        img_Sheet->sprite = "empty";
        txt_Level->text = txt_Name->text = "";
        return;
    }

    img_Icon->sprite = data->Icon();
    txt_Name->text = data->Tech->Name();
    txt_LockNum->text = "Lv " + numberText(data->Tech->UnlockLevel());
    txt_Level->text = data->IsLock ? "" : levelText(*data->Tech);
    txt_Level->color = levelColor(*data);
}

void UI_Building_Technology::SetFocus() {
    // Lives until the end of the method and so covers the call below.
    SilentControls silent;
    toggle_Main->setAgain();
}

void UIMenu_BuildingResearch::Initial() {
    // The window has to exist before a tab is selected, because onTabEvent leads through Refresh
    // to showFocusCellSimple, which uses it.
    uiToolbar_ = CreateScreen<UIToolbar_BuildingResearch>(GetTopmostCanvas(object())->object());
    uiToolbar_->Hide();
    on(uiToolbar_->OnResearch, &UIMenu_BuildingResearch::OnResearch);
    on(btn_Research->OnClick, [this] { uiToolbar_->Show(); });

    tabs_ = ScreenOver<ToggleStrip>(child("obj_Groups").object);
    on(tabs_->OnSelect, &UIMenu_BuildingResearch::onTabEvent);
    tabs_->Use({{int(Major), "toogle_Tab_Main"},
                {int(Fighter), "toogle_Tab_Fighter"},
                {int(Archer), "toogle_Tab_Archer"},
                {int(Assassin), "toogle_Tab_Assassin"},
                {int(Striker), "toogle_Tab_Striker"},
                {int(Guardan), "toogle_Tab_Guardan"},
                {int(Wizard), "toogle_Tab_Wizard"}});
    tabs_->Select(int(Major));
}

// Each visit to the board begins with the ideas that help everybody.
void UIMenu_BuildingResearch::Show() {
    // Has to be asked before the base class shows the panel. A further call while the board is on
    // view keeps the chosen craft.
    if (!IsVisible()) tabs_->Select(int(Major));
    IUserInterface::Show();
}

void UIMenu_BuildingResearch::onTabEvent(int) {
    // Reset before Refresh, which already draws the text for the idea in focus; an old place might
    // lie beyond the new craft's ideas.
    focus_ = 0;
    Refresh();
    if (!data_.empty() && !cells_.empty()) cells_[0]->SetFocus();
}

void UIMenu_BuildingResearch::onCellClickEvent(int place) {
    focus_ = place;
    showFocusCellSimple();
}

// Leaves focus_ alone, so a redraw after a change in the data keeps the same place chosen.
void UIMenu_BuildingResearch::Refresh() {
    constexpr std::size_t places = 8;  // the empty ones are seen, too
    auto craft = ENUM_TechnologyResearchType(tabs_->Selected());
    data_ = BuildResearchData(*info_, craft);
    std::vector<std::optional<DataUI_Building_Technology>> board(data_.begin(), data_.end());
    // Pads but never cuts: 5 ideas get 3 empty places, while 11 ideas keep all 11.
    board.resize(std::max(places, board.size()));

    int place = 0;
    auto fill = [&](UI_Building_Technology& cell, const std::optional<DataUI_Building_Technology>& idea) {
        cell.OnClick = bind(this, &UIMenu_BuildingResearch::onCellClickEvent, place++);
        cell.SetToggleGroup(obj_TechnologyBox->get<ToggleGroup>());
        cell.SetData(idea);
    };
    FillCells(cells_, obj_TechnologyBox, board, fill);

    showFocusCellSimple();
}

void UIMenu_BuildingResearch::showFocusCellSimple() {
    // The focus can point past the ideas, as when a craft has none; the text is then hidden and
    // nothing is read from data_.
    bool isIdea = focus_ < std::ssize(data_);
    obj_Text->setOn(isIdea);
    if (!isIdea) return;

    auto& idea = data_[std::size_t(focus_)];
    auto& tech = *idea.Tech;
    txt_Name->text = tech.Name();
    txt_Level->text = levelText(tech);
    txt_Level->color = levelColor(idea);
    txt_CurrentEffect->text = tech.UIDesc() + "\n<color=#a6e86a>" + idea.CurrentEffect;
    txt_Progress->text = PGGameMessage::GetMessage(Message::IdeaKnown) + idea.LevelsText();
    txt_UnlockCondition->text = PGGameMessage::GetMessage(Message::IdeaOpensWith) + idea.UnlockCondition;
    txt_UnlockCondition->object()->setOn(idea.IsLock);

    bool isMax = idea.IsMaxLevel();
    txtTitle_Max->setOn(isMax);
    btn_Research->object()->setOn(!idea.IsLock && !isMax);
    // The window is given its idea here, even while closed, because the research button merely
    // shows it. An idea at its last level has nothing left to research, so the window closes.
    if (isMax) uiToolbar_->Hide();
    else uiToolbar_->SetData(idea);
}

// Searches the chosen craft only. The place found in data_ also fits cells_, since the board
// starts with the ideas in the same order and has its empty places behind them.
Ref<Object> UIMenu_BuildingResearch::FindLockTechnology() const {
    auto locked = std::ranges::find(data_, true, &DataUI_Building_Technology::IsLock);
    if (locked == data_.end() || cells_.empty()) return {};
    return cells_[std::size_t(locked - data_.begin())]->object();
}

}  // namespace pelagor
