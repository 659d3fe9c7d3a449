#include "ui/components.h"

#include "core/game_log.h"
#include "engine/pictures/trees.h"
#include "ui/animation.h"
#include "ui/canvas_widgets.h"
#include "ui/connect_hold.h"
#include "ui/counting_number.h"
#include "ui/description.h"
#include "ui/drop_down.h"
#include "ui/focus.h"
#include "ui/line_motion.h"
#include "ui/links.h"
#include "ui/power_popup.h"
#include "ui/presses.h"
#include "ui/role_model_cell.h"
#include "ui/root_canvas.h"
#include "ui/scene/loading_marks.h"
#include "ui/scene/scene_loader.h"
#include "ui/scene_texture.h"
#include "ui/scene_widgets.h"
#include "ui/scroll_extras.h"
#include "ui/settle_once.h"
#include "ui/simple_click.h"
#include "ui/small_parts.h"
#include "ui/small_windows.h"
#include "ui/spread_layouts.h"
#include "ui/swing_model.h"
#include "ui/toasts.h"
#include "ui/ui_sounds.h"

namespace pelagor {

void registerScreenParts() {
    registerFocus();
    registerSounds();
    REGISTER(StaticCanvas, UI_DebugMessage, MonoUI_Dialog_Center, MonoUI_Dialog_System, MonoUI_Dialog_Marquee, MonoUI_ConnectHold,
             MonoUI_ConnectHold_Center, MonoUI_LineMarquee, SimpleClick, ButtonStayLongPress, ButtonLongPress, ButtonDoublePress,
             ExecuteEventParents, MonoUI_SpriteRender_Click, MonoUI_LoopSize, MonoUI_Image_EnvelopeParent, SpriteRenderer_EnvelopeParent,
             MonoUI_TxtNumber, MonoUI_TxtNumber_NowMax, MonoUI_PlayerPowerAnimation, UIToolbar_Description, Mono_SimpleDescription,
             ICustomUIDropdownItem, CustomUIDropdown, ScrollRect_ElasticClamped, ScrollBoundary, HorizontalScrollSnap, GridLayoutGroup_Auto,
             GridLayoutGroup_ExpandSpace, GridLayoutGroup_ExpandSpace1, HorizontalLayoutGroup_Limit, HorizontalLayoutGroup_AverageWidth,
             Get_HyperLink, UpdateGetLink, webViewInit, UI3D_SceneTexture, RT_Raycast, CanvansPolygon, CanvasSortOrder, AlwaysCanvansCenter,
             Hole, UI_PolygonBtn, UI_TextEdit, OBJ_RoleModelCell, Mono_SwingModelHandler, TapParticle, uiAni_PopEffect, Billboard,
             CameraPoint, ObjectShake, RandomLoopAnimator, Animator_MonsterPortalCtrl, Animator_Portal_Door, GetChild_EffectsSize,
             AudioPlay, AdjustColor, PathColose, GetChildWorld, Mono_ChangeMaterialsColor, MonoUI_txtTitle, Mono_Animation,
             Mono_Animation_Window, Mono_EmptyScene_SceneLoader, MonoUI_Loading, MonoUI_LoadingWait, MonoUI_SignIn_Logo);
}

}  // namespace pelagor
