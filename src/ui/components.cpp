/*
 * Makes components of the user interface known by listing their classes in REGISTER.
 * RegisterScreenParts is the way in: it calls the functions for focus, sounds and story, then the
 * two local ones for general parts and for things in the world, and last registers dialogs,
 * waiting covers and loading marks itself. A class can stand in a list only if one of the headers
 * above declares it. UIMenu_DialogWindow is not listed, since CreateNewScreen makes it by its
 * class.
 */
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

// Assets refer to the classes by these names, so the spelling counts, odd ones such as
// CanvansPolygon included.
static void registerParts() {
    REGISTER(Mono_Animation, Mono_Animation_Window, MonoUI_TxtNumber, MonoUI_TxtNumber_NowMax, MonoUI_txtTitle);
    REGISTER(SimpleClick, MonoUI_SpriteRender_Click, Hole, UI_PolygonBtn, Get_HyperLink, UpdateGetLink);
    REGISTER(ButtonStayLongPress, ButtonLongPress, ButtonDoublePress, LatePresses, ExecuteEventParents);
    REGISTER(ICustomUIDropdownItem, CustomUIDropdown, UI_TextEdit, CanvansPolygon, TapParticle, uiAni_PopEffect);
    REGISTER(ScrollRect_ElasticClamped, ScrollBoundary, HorizontalScrollSnap);
    REGISTER(GridLayoutGroup_Auto, GridLayoutGroup_ExpandSpace, GridLayoutGroup_ExpandSpace1);
    REGISTER(HorizontalLayoutGroup_Limit, HorizontalLayoutGroup_AverageWidth);
    REGISTER(MonoUI_LineMarquee, MonoUI_LoopSize);
    REGISTER(MonoUI_Image_EnvelopeParent, SpriteRenderer_EnvelopeParent, AlwaysCanvansCenter);
}

static void registerWorld() {
    REGISTER(OBJ_RoleModelCell, Mono_SwingModelHandler, UI3D_SceneTexture, RT_Raycast, Billboard, CameraPoint);
    REGISTER(ObjectShake, RandomLoopAnimator, Animator_MonsterPortalCtrl, Animator_Portal_Door, GetChild_EffectsSize);
    REGISTER(AudioPlay, AdjustColor, PathColose, GetChildWorld, Mono_ChangeMaterialsColor);
    REGISTER(statusPlay, AnimatorPlay);
}

void RegisterScreenParts() {
    // Focus, sounds and story have functions of their own; a new component of theirs belongs there
    // and not in the lists below.
    RegisterFocus();
    RegisterSounds();
    RegisterStory();
    registerParts();
    registerWorld();

    REGISTER(StaticCanvas, CanvasSortOrder, UI_DebugMessage);
    REGISTER(MonoUI_Dialog_Center, MonoUI_Dialog_System, MonoUI_Dialog_Marquee, webViewInit);
    // The base MonoUI_ConnectHold and its child MonoUI_ConnectHold_Center both stand here, because
    // each has an asset of its own.
    REGISTER(MonoUI_ConnectHold, MonoUI_ConnectHold_Center, UIToolbar_Description, Mono_SimpleDescription);
    REGISTER(MonoUI_PlayerPowerAnimation);
    REGISTER(Mono_EmptyScene_SceneLoader, MonoUI_Loading, MonoUI_LoadingWait, MonoUI_SignIn_Logo);
}

}  // namespace pelagor
