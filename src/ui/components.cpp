#include "ui/components.h"

#include "core/game_log.h"
#include "engine/objects/object_files.h"
#include "ui/canvas_order.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/description.h"
#include "ui/dialogs/small_windows.h"
#include "ui/dialogs/toasts.h"
#include "ui/parts/animation.h"
#include "ui/parts/caption.h"
#include "ui/parts/counting_number.h"
#include "ui/parts/drop_down.h"
#include "ui/parts/focus.h"
#include "ui/parts/hit_shapes.h"
#include "ui/parts/line_motion.h"
#include "ui/parts/links.h"
#include "ui/parts/pop_effect.h"
#include "ui/parts/presses.h"
#include "ui/parts/scroll_extras.h"
#include "ui/parts/simple_click.h"
#include "ui/parts/spread_layouts.h"
#include "ui/parts/strength_chart.h"
#include "ui/parts/tap_sparks.h"
#include "ui/parts/text_edit.h"
#include "ui/parts/whole_canvas.h"
#include "ui/player/power_popup.h"
#include "ui/root_canvas.h"
#include "ui/scene/loading_marks.h"
#include "ui/scene/scene_loader.h"
#include "ui/sounds/ui_sounds.h"
#include "ui/story/story.h"
#include "ui/world/growth_stages.h"
#include "ui/world/role_model_cell.h"
#include "ui/world/scene_texture.h"
#include "ui/world/scene_widgets.h"
#include "ui/world/settle_once.h"
#include "ui/world/swing_model.h"

namespace pelagor {

void RegisterScreenParts() {
    RegisterFocus();
    RegisterSounds();
    RegisterStory();
    REGISTER(StaticCanvas, UI_DebugMessage, MonoUI_Dialog_Center, MonoUI_Dialog_System, MonoUI_Dialog_Marquee, MonoUI_ConnectHold,
             MonoUI_ConnectHold_Center, MonoUI_LineMarquee, SimpleClick, ButtonStayLongPress, ButtonLongPress, ButtonDoublePress,
             LatePresses, ExecuteEventParents, MonoUI_SpriteRender_Click, MonoUI_LoopSize, MonoUI_Image_EnvelopeParent,
             SpriteRenderer_EnvelopeParent, MonoUI_TxtNumber, MonoUI_TxtNumber_NowMax, MonoUI_PlayerPowerAnimation, UIToolbar_Description,
             Mono_SimpleDescription, ICustomUIDropdownItem, CustomUIDropdown, ScrollRect_ElasticClamped, ScrollBoundary,
             HorizontalScrollSnap, GridLayoutGroup_Auto, GridLayoutGroup_ExpandSpace, GridLayoutGroup_ExpandSpace1,
             HorizontalLayoutGroup_Limit, HorizontalLayoutGroup_AverageWidth, Get_HyperLink, UpdateGetLink, webViewInit, UI3D_SceneTexture,
             RT_Raycast, CanvansPolygon, CanvasSortOrder, AlwaysCanvansCenter, Hole, UI_PolygonBtn, UI_TextEdit, OBJ_RoleModelCell,
             Mono_SwingModelHandler, TapParticle, uiAni_PopEffect, Billboard, CameraPoint, ObjectShake, RandomLoopAnimator,
             Animator_MonsterPortalCtrl, Animator_Portal_Door, GetChild_EffectsSize, AudioPlay, AdjustColor, PathColose, GetChildWorld,
             Mono_ChangeMaterialsColor, MonoUI_txtTitle, Mono_Animation, Mono_Animation_Window, Mono_EmptyScene_SceneLoader, MonoUI_Loading,
             MonoUI_LoadingWait, MonoUI_SignIn_Logo, statusPlay, AnimatorPlay);
}

}  // namespace pelagor
