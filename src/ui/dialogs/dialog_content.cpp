#include "ui/dialogs/dialog_content.h"

#include "ui/dialogs/rising_lines.h"

namespace pelagor {

Ref<IUI_DialogContent> IUI_DialogContent::Create(Object* parent, ENUM_DialogContentType type) {
    switch (type) {
        case ENUM_DialogContentType::Normal: return CreateScreen<UI_DialogContent_Normal>(parent);
        case ENUM_DialogContentType::ClickConfirm: return CreateScreen<UI_DialogContent_ClickConfirm>(parent);
        case ENUM_DialogContentType::ButtomToTopLineMarquee: return CreateScreen<UI_DialogContent_BottomToTopLineMarquee>(parent);
    }
    return {};
}

}  // namespace pelagor
