/*
 * Ties the JSON keys of the configuration files to the members of the records in rows.h. Each
 * record has one static table of pairs, a key and a pointer to the member that takes its value.
 * Where a member is a list or an optional of another record, that record's own table names the
 * keys one level down, so the tables nest as the files do. The keys are the files' spelling and
 * often differ from the member names; a member can be renamed here alone, but a key only together
 * with the files.
 */
#include "config/reading/rows.h"

namespace pelagor {

// ---- Entities ----

const Fields AttrUpgarde_XML::fields{
    {"beg_lv", &AttrUpgarde_XML::BeginLevel}, {"end_lv", &AttrUpgarde_XML::EndLevel},
    {"diff_lv", &AttrUpgarde_XML::LevelInterval}, {"add_val", &AttrUpgarde_XML::UpgardVal}};

// The keys "remark_1" and "remark_2" fill DataFlag and Data, which their names don't tell. Value
// is a text even where it holds a number.
const Fields AttrValue_XML::fields{
    {"value", &AttrValue_XML::Value}, {"desc", &AttrValue_XML::Desc}, {"remark_1", &AttrValue_XML::DataFlag},
    {"remark_2", &AttrValue_XML::Data}, {"upgrade_add", &AttrValue_XML::UpgradeItems}};

// "upgrade_add" stands here and again in each entry of "vals": growth can belong to the attribute
// itself or to one of its values, and the two lists are separate.
const Fields Attribute_XML::fields{
    {"code", &Attribute_XML::Code}, {"name", &Attribute_XML::Name}, {"value", &Attribute_XML::Value},
    {"desc", &Attribute_XML::Desc}, {"vals", &Attribute_XML::Vals}, {"upgrade_add", &Attribute_XML::UpgradeItems}};

// "attr_val_category" goes to Attr_Strength, not to a member with a similar name. Below "attrs"
// the records nest three deep: attribute, value, upgrade.
const Fields Family_XML::fields{
    {"code", &Family_XML::Code}, {"id", &Family_XML::ID}, {"type", &Family_XML::Type},
    {"master_id", &Family_XML::MasterID}, {"name", &Family_XML::Name}, {"desc", &Family_XML::Desc},
    {"attr_val_category", &Family_XML::Attr_Strength}, {"attr_val_switch", &Family_XML::Attr_Switch},
    {"attrs", &Family_XML::Attrs}};

// ---- What is gained and needed ----

const Fields GainProperty_XML::fields{
    {"gain_type_code", &GainProperty_XML::Code}, {"qty", &GainProperty_XML::Qty},
    {"min_qty", &GainProperty_XML::MinQty}, {"max_qty", &GainProperty_XML::MaxQty},
    {"probability", &GainProperty_XML::Probability}, {"order", &GainProperty_XML::Order}};

// The code stands under "type" here, but under "gain_type_code" in GainProperty_XML, so the two
// records can't replace each other. The numbers are texts, and a member without a value is an
// empty text, not 0: convert with that in mind.
const Fields GainProp_XML::fields{
    {"type", &GainProp_XML::Code}, {"name", &GainProp_XML::Name}, {"probability", &GainProp_XML::Probability},
    {"qty", &GainProp_XML::Qty}, {"min_qty", &GainProp_XML::Min_qty}, {"max_qty", &GainProp_XML::Max_qty},
    {"accu_max_qty", &GainProp_XML::Accu_max_qty}, {"category", &GainProp_XML::Category}};

// Both UpgradeNeedLevel_XML and VisualUpgradeNeedType_XML hold a list of these under
// "need_properties", so a new key here reaches both.
const Fields UpgradeNeedProperty_XML::fields{
    {"code", &UpgradeNeedProperty_XML::Code}, {"qty", &UpgradeNeedProperty_XML::Quantity}};

// ---- World map and activities ----

const Fields Stage_XML::fields{
    {"id", &Stage_XML::ID}, {"code", &Stage_XML::Code}, {"name", &Stage_XML::Name}, {"desc", &Stage_XML::UIDesc},
    {"monster_assembly_id", &Stage_XML::AssemblyID}, {"monster_assembly_code", &Stage_XML::AssemblyCode},
    {"scene", &Stage_XML::SceneCode}, {"default_status", &Stage_XML::DefaultStatus}, {"power", &Stage_XML::ActionCost},
    {"order", &Stage_XML::Order}, {"entry_tool_type", &Stage_XML::EntryThingsCode},
    {"entry_tool_qty", &Stage_XML::EntryThingsQty}, {"gain_properties", &Stage_XML::GainProperties}};

// "gain_properties" here is the reward of the line; each stage in "stages" has its own under the
// same key.
const Fields Line_XML::fields{
    {"code", &Line_XML::Code}, {"id", &Line_XML::ID}, {"name", &Line_XML::Name}, {"stages", &Line_XML::Items},
    {"gain_properties", &Line_XML::GainRewards}};

// Holds one thing and its quantity directly, where stages and lines have a list of GainProp_XML.
const Fields StarRewards_XML::fields{
    {"qty", &StarRewards_XML::StarNum}, {"gain_property_type", &StarRewards_XML::GainThingsCode},
    {"gain_qty", &StarRewards_XML::GainQty}};

// Stands under a "gain_properties" key like GainProp_XML and also calls its code "type", but its
// quantity is a number and "allocate" is its own.
const Fields StepMineProp_XML::fields{
    {"type", &StepMineProp_XML::ThingsCode}, {"name", &StepMineProp_XML::Name}, {"qty", &StepMineProp_XML::Qty},
    {"allocate", &StepMineProp_XML::Allocate}};

// The list has the usual key but holds StepMineProp_XML, not GainProp_XML.
const Fields StepMine_XML::fields{
    {"stairs", &StepMine_XML::Stairs}, {"row", &StepMine_XML::Row}, {"column", &StepMine_XML::Column},
    {"gain_properties", &StepMine_XML::Properties}};

// Start and end of the release are four separate texts, dates apart from times; nothing is parsed
// here. "step_mine" fills an optional, so an area without a step mine differs from one whose mine
// has no properties.
const Fields Area_XML::fields{
    {"type", &Area_XML::Type}, {"name", &Area_XML::Name}, {"prefab", &Area_XML::AreaAssetName},
    {"default_status", &Area_XML::DefaultStatus}, {"rule", &Area_XML::RuleInfo},
    {"release_frequency", &Area_XML::ReleaseFrequency}, {"release_start_date", &Area_XML::ReleaseStartDate},
    {"release_start_time", &Area_XML::ReleaseStartTime}, {"release_end_date", &Area_XML::ReleaseEndDate},
    {"release_end_time", &Area_XML::ReleaseEndTime}, {"limited_by_player_lv", &Area_XML::LimitedPlayerLevel},
    {"step_mine", &Area_XML::StepMine}, {"lines", &Area_XML::Items}, {"stars", &Area_XML::StarRewardItems}};

// The value is a number, but the quantities in its rewards are texts, as GainProp_XML has them.
const Fields StepMineRewardPoint_XML::fields{{"value", &StepMineRewardPoint_XML::Value},
                                             {"gain_properties", &StepMineRewardPoint_XML::Items}};

// An object around a single list: "step_mine_reward" holds {"Points": [...]}, not the list itself.
// The capital belongs to the key, as JSON keys differ by case.
const Fields StepMineReward_XML::fields{{"Points", &StepMineReward_XML::Items}};

// Start and end stand beside one list of rewards, so a range of ranks needs its rewards written
// only once.
const Fields SurvivalRankRewardRank_XML::fields{
    {"start_rank", &SurvivalRankRewardRank_XML::StartRank}, {"end_rank", &SurvivalRankRewardRank_XML::EndRank},
    {"gain_properties", &SurvivalRankRewardRank_XML::Items}};

// Again an object around one list, with capitals and an underscore in its key.
const Fields SurvivalRankReward_XML::fields{{"Rank_List", &SurvivalRankReward_XML::Items}};

// The release keys and "limited_by_player_lv" are the same as in Area_XML, so an activity and each
// of its areas carry their own. Both rewards are optionals: an absent one is not the same as one
// with an empty list.
const Fields Activity_XML::fields{
    {"code", &Activity_XML::Code}, {"category", &Activity_XML::Category}, {"name", &Activity_XML::Name},
    {"icon_file", &Activity_XML::IconName}, {"entry_icon_file", &Activity_XML::EntryIconName},
    {"tag_no", &Activity_XML::TagNo}, {"release_frequency", &Activity_XML::ReleaseFrequency},
    {"release_start_date", &Activity_XML::ReleaseStartDate}, {"release_start_time", &Activity_XML::ReleaseStartTime},
    {"release_end_date", &Activity_XML::ReleaseEndDate}, {"release_end_time", &Activity_XML::ReleaseEndTime},
    {"limited_by_player_lv", &Activity_XML::LimitedPlayerLevel}, {"rule", &Activity_XML::RuleInfo},
    {"max_entry_times", &Activity_XML::MaxEntryTimes}, {"point_type", &Activity_XML::PointCode},
    {"step_mine_reward", &Activity_XML::StepMineReward}, {"survival_rank_reward", &Activity_XML::SurvivalRankReward},
    {"areas", &Activity_XML::Items}};

// ---- Battles ----

const Fields WarShip_XML::fields{
    {"type", &WarShip_XML::BattletowerCode}, {"phase", &WarShip_XML::Phase}, {"lv", &WarShip_XML::Level},
    {"skill_type_lv", &WarShip_XML::SkillCollection}};

// Names its wave group by a code and doesn't nest the waves; those stand in WaveGroup_XML.
// "sepa_time" is NextInterval here but DispatchInterval in WaveMonster_XML.
const Fields StageWaveAssembly_XML::fields{
    {"code", &StageWaveAssembly_XML::RelWaveGroupCode}, {"cycle", &StageWaveAssembly_XML::Cycle},
    {"sepa_time", &StageWaveAssembly_XML::NextInterval}, {"order", &StageWaveAssembly_XML::Order}};

const Fields StageCaculateStars_XML::fields{
    {"spend_time", &StageCaculateStars_XML::SpendTime}, {"die_qty", &StageCaculateStars_XML::DieQty},
    {"generate_soldier_qty", &StageCaculateStars_XML::GenerateSoldierQty},
    {"deduct_star", &StageCaculateStars_XML::DeductStar}};

// "caculate_stars" is how the files spell it; correcting it here alone would leave the list
// without its key. "warship" is optional, as a stage may have none.
const Fields StageWaveAssemblyContainer_XML::fields{
    {"warship", &StageWaveAssemblyContainer_XML::Warship},
    {"monster_constitute", &StageWaveAssemblyContainer_XML::StageWaveAssemblys},
    {"caculate_stars", &StageWaveAssemblyContainer_XML::StageCaculateStars}};

// One number, still wrapped in an object: "conditions" reads as [{"code": 3}], not [3]. The value
// that goes with a condition is not here but in WaveCondition_XML.
const Fields RelWaveCondition_XML::fields{{"code", &RelWaveCondition_XML::RelCode}};

// FloatTime is a whole number despite its name; its key is "rand_time". "monster_assembly" is a
// text code, so the monsters aren't nested in the wave.
const Fields Wave_XML::fields{
    {"begin_time", &Wave_XML::BeginTime}, {"rand_time", &Wave_XML::FloatTime},
    {"monster_assembly", &Wave_XML::RelWaveMonsterCode}, {"spawner_point", &Wave_XML::SpawnerPoint},
    {"conditions", &Wave_XML::RelWaveConditions}};

const Fields WaveGroup_XML::fields{
    {"code", &WaveGroup_XML::Code}, {"time", &WaveGroup_XML::LimitTime}, {"waves", &WaveGroup_XML::Waves}};

// The first four keys are those of WarShip_XML, but "type" goes to RoleCode here and to
// BattletowerCode there.
const Fields WaveMonster_XML::fields{
    {"type", &WaveMonster_XML::RoleCode}, {"phase", &WaveMonster_XML::Phase}, {"lv", &WaveMonster_XML::Level},
    {"skill_type_lv", &WaveMonster_XML::SkillCollection}, {"wait_time", &WaveMonster_XML::BeginningDelay},
    {"sepa_time", &WaveMonster_XML::DispatchInterval}, {"qty", &WaveMonster_XML::Quantity}};

const Fields WaveMonsterGroup_XML::fields{
    {"code", &WaveMonsterGroup_XML::Code}, {"monsters", &WaveMonsterGroup_XML::WaveMonsters}};

// The code is a number and the value a text, so the reader of a condition must convert the value
// itself.
const Fields WaveCondition_XML::fields{{"code", &WaveCondition_XML::Code}, {"value", &WaveCondition_XML::Value}};

// Both conditions are kept as plain texts; this table doesn't check how they are written.
const Fields AICard_XML::fields{
    {"index", &AICard_XML::Index}, {"dispatch_condition", &AICard_XML::DispatchCondition},
    {"abort_dispatch_condition", &AICard_XML::AbortDispatchCondition}};

// "ai_cards" is an optional list, so code that uses it must ask whether it is there before it goes
// through the cards. An empty list is a different case from none.
const Fields AITroop_XML::fields{
    {"index", &AITroop_XML::Index}, {"tower_cannon_condition", &AITroop_XML::TowerCannonCondition},
    {"supply_ship_condition", &AITroop_XML::SupplyShipCondition},
    {"common_dispatch_condition", &AITroop_XML::CommonDispatchCondition}, {"ai_cards", &AITroop_XML::AICards}};

// Roles and levels are called "role_code" and "role_lv" here, not "type" and "lv" as in
// WaveMonster_XML.
const Fields FightCardSet_XML::fields{
    {"index", &FightCardSet_XML::Index}, {"role_code", &FightCardSet_XML::RoleCode},
    {"role_lv", &FightCardSet_XML::RoleLevel}, {"skills_params", &FightCardSet_XML::SkillsParams}};

// The supply keys form two groups: starting values, and what an upgrade changes in them.
// "supply_upgrade_need_rsc" belongs to the first group in spite of its prefix; its change is
// "supply_upgrade_need_rsc_delta". Likewise "supply_upgrade_rsc_add" changes "supply_lot_rsc", and
// "supply_upgrade_unit_time" changes "supply_unit_time".
const Fields FightCardAssembly_XML::fields{
    {"index", &FightCardAssembly_XML::Index}, {"caption", &FightCardAssembly_XML::Caption},
    {"stage_code", &FightCardAssembly_XML::StageCode}, {"battletower_code", &FightCardAssembly_XML::BattletowerCode},
    {"battletower_lv", &FightCardAssembly_XML::BattletowerLevel},
    {"battletower_skills_params", &FightCardAssembly_XML::BattletowerSkillsParams},
    {"supply_max_upgrade", &FightCardAssembly_XML::SupplyMaxLevel},
    {"supply_max_rsc", &FightCardAssembly_XML::SupplyMaxResources},
    {"supply_init_rsc", &FightCardAssembly_XML::SupplyInitialResources},
    {"supply_unit_time", &FightCardAssembly_XML::SupplyArrivedCycleTime},
    {"supply_lot_rsc", &FightCardAssembly_XML::SupplyOneLotResources},
    {"supply_upgrade_need_rsc", &FightCardAssembly_XML::SupplyUpgradeNeedResources},
    {"supply_upgrade_max_rsc", &FightCardAssembly_XML::SupplyUpgradeChange_MaxResources},
    {"supply_upgrade_rsc_add", &FightCardAssembly_XML::SupplyUpgradeChange_OneLotResources},
    {"supply_upgrade_unit_time", &FightCardAssembly_XML::SupplyUpgradeChange_ArrivedCycleTime},
    {"supply_upgrade_need_rsc_delta", &FightCardAssembly_XML::SupplyUpgradeChange_UpgradeNeedResources},
    {"sets", &FightCardAssembly_XML::Sets}};

// Has a category but no value; the record with a value is SoldierEnhanceCalcAttr_XML.
const Fields SoldierEnhanceAttr_XML::fields{
    {"code", &SoldierEnhanceAttr_XML::Code}, {"name", &SoldierEnhanceAttr_XML::Name},
    {"attr_category", &SoldierEnhanceAttr_XML::AttrCategory}};

const Fields SoldierEnhanceCalcAttr_XML::fields{
    {"code", &SoldierEnhanceCalcAttr_XML::Code}, {"name", &SoldierEnhanceCalcAttr_XML::Name},
    {"val_type", &SoldierEnhanceCalcAttr_XML::ValType}, {"enhan_val", &SoldierEnhanceCalcAttr_XML::Value}};

// The two lists are easily swapped: "category_attrs" fills Attrs, while "attrs" fills CalcAttrs.
// The two keys for goods on success also put their "succ" in different places: "tool_type_succ",
// but "tool_succ_qty".
const Fields SoldierLevelEnhance_XML::fields{
    {"lv", &SoldierLevelEnhance_XML::Level}, {"succ_prob", &SoldierLevelEnhance_XML::SuccessProp},
    {"fail_prob", &SoldierLevelEnhance_XML::FailProp}, {"tool_type", &SoldierLevelEnhance_XML::NeedGoodsCode},
    {"tool_qty", &SoldierLevelEnhance_XML::NeedGoodsQty},
    {"tool_type_succ", &SoldierLevelEnhance_XML::SuccessNeedGoodsCode},
    {"tool_succ_qty", &SoldierLevelEnhance_XML::SuccessNeedGoodsQty},
    {"category_attrs", &SoldierLevelEnhance_XML::Attrs}, {"attrs", &SoldierLevelEnhance_XML::CalcAttrs}};

// Each entry of "levels" states its own "lv", so its place in the list need not be its level.
const Fields SoldierEnhance_XML::fields{
    {"type", &SoldierEnhance_XML::RoleCode}, {"levels", &SoldierEnhance_XML::Levels}};

// The value is a float, unlike the text in Attribute_XML, though the keys are the same.
const Fields CoefficientAttr_XML::fields{
    {"code", &CoefficientAttr_XML::Code}, {"name", &CoefficientAttr_XML::Name}, {"value", &CoefficientAttr_XML::Value}};

// One key is small and the other has a capital, in the same object.
const Fields Coefficients_XML::fields{{"name", &Coefficients_XML::Name}, {"Coefficients", &Coefficients_XML::Items}};

// ---- What upgrades cost and bring ----

const Fields UpgradeNeedLevel_XML::fields{
    {"lv", &UpgradeNeedLevel_XML::Level}, {"need_point", &UpgradeNeedLevel_XML::NeedPoint},
    {"player_lv", &UpgradeNeedLevel_XML::LimitedPlayerLevel},
    {"owner_visual_phase", &UpgradeNeedLevel_XML::LimitedOwnerPhase},
    {"limited_by_sub_gr", &UpgradeNeedLevel_XML::LimitedBySubGrp},
    {"limit_lv", &UpgradeNeedLevel_XML::LimitedSubGrpLevel}, {"upgrade_desc", &UpgradeNeedLevel_XML::UpgradeDesc},
    {"desc", &UpgradeNeedLevel_XML::Desc}, {"upgrade_time", &UpgradeNeedLevel_XML::UpgradeTime},
    {"need_properties", &UpgradeNeedLevel_XML::Properties}};

// Has the same shape as UpgradeEnhanceType_XML, but its "levels" hold costs and limits, and those
// of the other hold effects.
const Fields UpgradeNeedType_XML::fields{
    {"code", &UpgradeNeedType_XML::Code}, {"levels", &UpgradeNeedType_XML::Levels}};

// Has no list of levels: each record is one phase, which names the next by a code and carries its
// needs directly. "visual_lv" is the Phase, and "first_lv_code" the FirstVisualCode.
const Fields VisualUpgradeNeedType_XML::fields{
    {"code", &VisualUpgradeNeedType_XML::Code}, {"name", &VisualUpgradeNeedType_XML::Name},
    {"visual_lv", &VisualUpgradeNeedType_XML::Phase}, {"first_lv_code", &VisualUpgradeNeedType_XML::FirstVisualCode},
    {"next_visual_code", &VisualUpgradeNeedType_XML::NextVisualCode},
    {"exchange_source_code", &VisualUpgradeNeedType_XML::ExchangeSourceCode},
    {"need_properties", &VisualUpgradeNeedType_XML::Properties}};

// The keys of SoldierEnhanceCalcAttr_XML and one more, "get_type", which is a text, whereas
// "val_type" is a number.
const Fields UpgradeEnhanceAttr_XML::fields{
    {"code", &UpgradeEnhanceAttr_XML::Code}, {"name", &UpgradeEnhanceAttr_XML::Name},
    {"get_type", &UpgradeEnhanceAttr_XML::ReceiveCode}, {"val_type", &UpgradeEnhanceAttr_XML::ValueType},
    {"enhan_val", &UpgradeEnhanceAttr_XML::Value}};

// The target belongs to the level and not to the whole type, so it can change from one level to
// the next. Its group and type are numbers, its code a text.
const Fields UpgradeEnhanceLevel_XML::fields{
    {"lv", &UpgradeEnhanceLevel_XML::Level}, {"target_group", &UpgradeEnhanceLevel_XML::TargetGroup},
    {"target_type", &UpgradeEnhanceLevel_XML::TargetType}, {"target_code", &UpgradeEnhanceLevel_XML::TargetCode},
    {"attrs", &UpgradeEnhanceLevel_XML::Attrs}};

const Fields UpgradeEnhanceType_XML::fields{
    {"code", &UpgradeEnhanceType_XML::Code}, {"levels", &UpgradeEnhanceType_XML::Levels}};

// ---- Texts, switches, economy ----

const Fields GameMessage_XML::fields{{"Code", &GameMessage_XML::Code}, {"Content", &GameMessage_XML::Content}};

// The value is a text, so one list can hold parameters of different kinds; whoever uses one
// converts it.
const Fields GlobalParam_XML::fields{
    {"id", &GlobalParam_XML::ID}, {"name", &GlobalParam_XML::Name}, {"val", &GlobalParam_XML::Value},
    {"desc", &GlobalParam_XML::Desc}};

// "open" is a number, not a JSON true or false.
const Fields UILimited_XML::fields{
    {"id", &UILimited_XML::ID}, {"player_lv", &UILimited_XML::PlayerLevel}, {"open", &UILimited_XML::Open}};

const Fields MusicFileXML::fields{{"file_name", &MusicFileXML::FileName}, {"max_volume", &MusicFileXML::MaxVolume}};

// "files" is a list, so one scene can have several pieces of music, each with its own greatest
// volume.
const Fields SceneMusicXML::fields{
    {"code", &SceneMusicXML::Code}, {"sub_group", &SceneMusicXML::SubGroup}, {"name", &SceneMusicXML::Name},
    {"files", &SceneMusicXML::Items}};

// Here each key is its member's name with a small first letter, "boxStart" and "boxEnd" included.
// "shakes" is a list even for a single moment: [0.5].
const Fields StoryLine_XML::fields{
    {"film", &StoryLine_XML::Film}, {"plays", &StoryLine_XML::Plays}, {"loops", &StoryLine_XML::Loops},
    {"left", &StoryLine_XML::Left}, {"right", &StoryLine_XML::Right}, {"speaks", &StoryLine_XML::Speaks},
    {"shakes", &StoryLine_XML::Shakes}, {"say", &StoryLine_XML::Say}, {"adds", &StoryLine_XML::Adds},
    {"waits", &StoryLine_XML::Waits}, {"lasts", &StoryLine_XML::Lasts}, {"boxStart", &StoryLine_XML::BoxStart},
    {"boxEnd", &StoryLine_XML::BoxEnd}};

// The lines stand under "do". Their order counts, since a line with "adds" continues the one
// before it.
const Fields Story_XML::fields{{"code", &Story_XML::Code}, {"do", &Story_XML::Lines}};

// SvrCode_Model_XML is another name for this type, so a key added or changed here applies to
// models too. "Code" has a capital, "name" has none.
const Fields SvrCode_Subgroup_XML::fields{{"Code", &SvrCode_Subgroup_XML::Code}, {"name", &SvrCode_Subgroup_XML::Name}};

// "Sub_Groups" and "Models" are separate lists, but their entries are read with the same table.
const Fields SvrCode_Group_XML::fields{
    {"Code", &SvrCode_Group_XML::Code}, {"name", &SvrCode_Group_XML::Name},
    {"Sub_Groups", &SvrCode_Group_XML::Subgroups}, {"Models", &SvrCode_Group_XML::Models}};

// "function" fills Category. The rewards are GainProperty_XML, so their quantities are numbers and
// their code stands under "gain_type_code".
const Fields AD_XML::fields{
    {"code", &AD_XML::Code}, {"name", &AD_XML::Name}, {"function", &AD_XML::Category},
    {"limit_play_times", &AD_XML::LimitPlayTimes}, {"all_limit_play_times", &AD_XML::AllLimitPlayTimes},
    {"wait_next", &AD_XML::WaitNext}, {"calculate_freq", &AD_XML::CalcFreq}, {"desc", &AD_XML::Desc},
    {"gain_properties", &AD_XML::GainProperties}};

// Holds GainProperty_XML as adverts and mails do; entries copied from a stage or an activity, with
// "type" and texts for numbers, don't fit.
const Fields Bag_XML::fields{
    {"code", &Bag_XML::Code}, {"name", &Bag_XML::Name}, {"category", &Bag_XML::Category},
    {"gain_properties", &Bag_XML::GainProps}};

// The number under "id" goes to Code; this record has no "code" key.
const Fields Mail_XML::fields{
    {"id", &Mail_XML::Code}, {"category", &Mail_XML::Category}, {"sender", &Mail_XML::Sender},
    {"subject", &Mail_XML::Subject}, {"content", &Mail_XML::Content}, {"gain_properties", &Mail_XML::GainProperties}};

}  // namespace pelagor
