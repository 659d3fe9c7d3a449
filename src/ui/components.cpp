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
    registerComponent<StaticCanvas>("StaticCanvas");
    registerComponent<UI_DebugMessage>("UI_DebugMessage");
    registerComponent<MonoUI_Dialog_Center>("MonoUI_Dialog_Center");
    registerComponent<MonoUI_Dialog_System>("MonoUI_Dialog_System");
    registerComponent<MonoUI_Dialog_Marquee>("MonoUI_Dialog_Marquee");
    registerComponent<MonoUI_ConnectHold>("MonoUI_ConnectHold");
    registerComponent<MonoUI_ConnectHold_Center>("MonoUI_ConnectHold_Center");
    registerComponent<MonoUI_LineMarquee>("MonoUI_LineMarquee");
    registerComponent<SimpleClick>("SimpleClick");
    registerComponent<ButtonStayLongPress>("ButtonStayLongPress");
    registerComponent<ButtonLongPress>("ButtonLongPress");
    registerComponent<ButtonDoublePress>("ButtonDoublePress");
    registerComponent<ExecuteEventParents>("ExecuteEventParents");
    registerComponent<MonoUI_SpriteRender_Click>("MonoUI_SpriteRender_Click");
    registerComponent<MonoUI_LoopSize>("MonoUI_LoopSize");
    registerComponent<MonoUI_Image_EnvelopeParent>("MonoUI_Image_EnvelopeParent");
    registerComponent<SpriteRenderer_EnvelopeParent>("SpriteRenderer_EnvelopeParent");
    registerComponent<MonoUI_TxtNumber>("MonoUI_TxtNumber");
    registerComponent<MonoUI_TxtNumber_NowMax>("MonoUI_TxtNumber_NowMax");
    registerComponent<MonoUI_PlayerPowerAnimation>("MonoUI_PlayerPowerAnimation");
    registerComponent<UIToolbar_Description>("UIToolbar_Description");
    registerComponent<Mono_SimpleDescription>("Mono_SimpleDescription");
    registerComponent<ICustomUIDropdownItem>("ICustomUIDropdownItem");
    registerComponent<CustomUIDropdown>("CustomUIDropdown");
    registerComponent<ScrollRect_ElasticClamped>("ScrollRect_ElasticClamped");
    registerComponent<ScrollBoundary>("ScrollBoundary");
    registerComponent<HorizontalScrollSnap>("HorizontalScrollSnap");
    registerComponent<GridLayoutGroup_Auto>("GridLayoutGroup_Auto");
    registerComponent<GridLayoutGroup_ExpandSpace>("GridLayoutGroup_ExpandSpace");
    registerComponent<GridLayoutGroup_ExpandSpace1>("GridLayoutGroup_ExpandSpace1");
    registerComponent<HorizontalLayoutGroup_Limit>("HorizontalLayoutGroup_Limit");
    registerComponent<HorizontalLayoutGroup_AverageWidth>("HorizontalLayoutGroup_AverageWidth");
    registerComponent<Get_HyperLink>("Get_HyperLink");
    registerComponent<UpdateGetLink>("UpdateGetLink");
    registerComponent<webViewInit>("webViewInit");
    registerComponent<UI3D_SceneTexture>("UI3D_SceneTexture");
    registerComponent<RT_Raycast>("RT_Raycast");
    registerComponent<CanvansPolygon>("CanvansPolygon");
    registerComponent<CanvasSortOrder>("CanvasSortOrder");
    registerComponent<AlwaysCanvansCenter>("AlwaysCanvansCenter");
    registerComponent<Hole>("Hole");
    registerComponent<UI_PolygonBtn>("UI_PolygonBtn");
    registerComponent<UI_TextEdit>("UI_TextEdit");
    registerComponent<OBJ_RoleModelCell>("OBJ_RoleModelCell");
    registerComponent<Mono_SwingModelHandler>("Mono_SwingModelHandler");
    registerComponent<TapParticle>("TapParticle");
    registerComponent<uiAni_PopEffect>("uiAni_PopEffect");
    registerComponent<Billboard>("Billboard");
    registerComponent<CameraPoint>("CameraPoint");
    registerComponent<ObjectShake>("ObjectShake");
    registerComponent<RandomLoopAnimator>("RandomLoopAnimator");
    registerComponent<Animator_MonsterPortalCtrl>("Animator_MonsterPortalCtrl");
    registerComponent<Animator_Portal_Door>("Animator_Portal_Door");
    registerComponent<GetChild_EffectsSize>("GetChild_EffectsSize");
    registerComponent<AudioPlay>("AudioPlay");
    registerComponent<AdjustColor>("AdjustColor");
    registerComponent<PathColose>("PathColose");
    registerComponent<GetChildWorld>("GetChildWorld");
    registerComponent<Mono_ChangeMaterialsColor>("Mono_ChangeMaterialsColor");
    registerComponent<MonoUI_txtTitle>("MonoUI_txtTitle");
    registerComponent<Mono_Animation>("Mono_Animation");
    registerComponent<Mono_Animation_Window>("Mono_Animation_Window");
    registerComponent<Mono_EmptyScene_SceneLoader>("Mono_EmptyScene_SceneLoader");
    registerComponent<MonoUI_Loading>("MonoUI_Loading");
    registerComponent<MonoUI_LoadingWait>("MonoUI_LoadingWait");
    registerComponent<MonoUI_SignIn_Logo>("MonoUI_SignIn_Logo");
}

}  // namespace pelagor
