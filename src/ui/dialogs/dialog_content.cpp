/*
 * Makes the content of a message window that fits the given type, as a screen under the parent.
 */
#include "ui/dialogs/dialog_content.h"

#include "ui/dialogs/rising_lines.h"

namespace pelagor {

Ref<IUI_DialogContent> IUI_DialogContent::Create(Object* parent, ENUM_DialogContentType type) {
    using enum ENUM_DialogContentType;
    switch (type) {
        case Normal: return CreateScreen<UI_DialogContent_Normal>(parent);
        case ClickConfirm: return CreateScreen<UI_DialogContent_ClickConfirm>(parent);
        case ButtomToTopLineMarquee: return CreateScreen<UI_DialogContent_BottomToTopLineMarquee>(parent);
    }
    // Reached only by a value that names none of the types; the caller gets an empty Ref.
    return {};
}

}  // namespace pelagor
