// Rows of the configuration tables as their JSON files hold them; the keys of the files stand in rows.cpp.
//
// A table file is one object with one list of rows. Tables read it row by row, so the object itself has no record here.
// An optional stands where an absent list or record means something else than an empty one.
#pragma once
#include "base/fields.h"
#include "engine/objects/geometry.h"

namespace pelagor {

// ---- Entities: roles, skills, goods, buildings … are all a list of numbered attributes ----

// The value grows by UpgardVal at BeginLevel and every LevelInterval levels after it, up to EndLevel.
struct AttrUpgarde_XML {
    int BeginLevel = 0, EndLevel = 0, LevelInterval = 0;
    float UpgardVal = 0;
    static const Fields fields;
};

struct AttrValue_XML {
    std::string Value, Desc, DataFlag, Data;
    std::vector<AttrUpgarde_XML> UpgradeItems;
    static const Fields fields;
};

struct Attribute_XML {
    std::string Code, Name, Value, Desc;
    std::vector<AttrValue_XML> Vals;
    std::vector<AttrUpgarde_XML> UpgradeItems;
    static const Fields fields;
};

// Only its attributes count; the rest is there for the authors of the tables.
struct Family_XML {
    std::string Code;
    int ID = 0;
    std::string Type;
    int MasterID = 0;
    std::string Name, Desc, Attr_Strength, Attr_Switch;
    std::vector<Attribute_XML> Attrs;
    static const Fields fields;
};

// ---- What is gained and needed ----

struct GainProperty_XML {
    std::string Code;
    int Qty = 0, MinQty = 0, MaxQty = 0, Probability = 0, Order = 0;
    static const Fields fields;
};

// The same for the world map, activities and the step mine, which write their numbers as texts.
struct GainProp_XML {
    std::string Code, Name, Probability, Qty, Min_qty, Max_qty, Accu_max_qty, Category;
    static const Fields fields;
};

struct UpgradeNeedProperty_XML {
    std::string Code;
    int Quantity = 0;
    static const Fields fields;
};

// ---- World map and activities ----

struct Stage_XML {
    int ID = 0;
    std::string Code, Name, UIDesc;  // the code is area, line and number of the stage: "1-2-5"
    int AssemblyID = 0;
    std::string AssemblyCode, SceneCode;
    int DefaultStatus = 0, ActionCost = 0, Order = 0;
    std::string EntryThingsCode;
    int EntryThingsQty = 0;
    std::vector<GainProp_XML> GainProperties;
    static const Fields fields;
};

struct Line_XML {
    std::string Code;  // area and number of the line
    int ID = 0;
    std::string Name;
    std::vector<Stage_XML> Items;
    std::vector<GainProp_XML> GainRewards;
    static const Fields fields;
};

struct StarRewards_XML {
    int StarNum = 0;
    std::string GainThingsCode;
    int GainQty = 0;
    static const Fields fields;
};

struct StepMineProp_XML {
    std::string ThingsCode, Name;
    int Qty = 0, Allocate = 0;
    static const Fields fields;
};

struct StepMine_XML {
    int Stairs = 0, Row = 0, Column = 0;
    std::vector<StepMineProp_XML> Properties;
    static const Fields fields;
};

struct Area_XML {
    std::string Type, Name, AreaAssetName;  // the type is the area's number
    int DefaultStatus = 0;
    std::string RuleInfo;
    int ReleaseFrequency = 0;
    std::string ReleaseStartDate, ReleaseStartTime, ReleaseEndDate, ReleaseEndTime;
    int LimitedPlayerLevel = 0;
    std::optional<StepMine_XML> StepMine;
    std::vector<Line_XML> Items;
    std::vector<StarRewards_XML> StarRewardItems;
    static const Fields fields;
};

struct StepMineRewardPoint_XML {
    int Value = 0;
    std::vector<GainProp_XML> Items;
    static const Fields fields;
};

struct StepMineReward_XML {
    std::vector<StepMineRewardPoint_XML> Items;
    static const Fields fields;
};

struct SurvivalRankRewardRank_XML {
    int StartRank = 0, EndRank = 0;
    std::vector<GainProp_XML> Items;
    static const Fields fields;
};

struct SurvivalRankReward_XML {
    std::vector<SurvivalRankRewardRank_XML> Items;
    static const Fields fields;
};

struct Activity_XML {
    std::string Code;
    int Category = 0;
    std::string Name, IconName, EntryIconName;
    int TagNo = 0, ReleaseFrequency = 0;
    std::string ReleaseStartDate, ReleaseStartTime, ReleaseEndDate, ReleaseEndTime;
    int LimitedPlayerLevel = 0;
    std::string RuleInfo;
    int MaxEntryTimes = 0;
    std::string PointCode;
    std::optional<StepMineReward_XML> StepMineReward;
    std::optional<SurvivalRankReward_XML> SurvivalRankReward;
    std::vector<Area_XML> Items;
    static const Fields fields;
};

// ---- Battles; times are milliseconds ----

struct WarShip_XML {
    std::string BattletowerCode;
    int Phase = 0, Level = 0;
    std::string SkillCollection;  // "05-01-0001,3;05-01-0002,1": codes and levels
    static const Fields fields;
};

struct StageWaveAssembly_XML {
    std::string RelWaveGroupCode;
    int Cycle = 0, NextInterval = 0, Order = 0;
    static const Fields fields;
};

struct StageCaculateStars_XML {
    int SpendTime = 0, DieQty = 0, GenerateSoldierQty = 0, DeductStar = 0;
    static const Fields fields;
};

// What one stage sends against the player: a file of its own.
struct StageWaveAssemblyContainer_XML {
    std::optional<WarShip_XML> Warship;
    std::vector<StageWaveAssembly_XML> StageWaveAssemblys;
    std::vector<StageCaculateStars_XML> StageCaculateStars;
    static const Fields fields;
};

struct RelWaveCondition_XML {
    int RelCode = 0;
    static const Fields fields;
};

struct Wave_XML {
    int BeginTime = 0, FloatTime = 0;
    std::string RelWaveMonsterCode;
    int SpawnerPoint = 0;
    std::vector<RelWaveCondition_XML> RelWaveConditions;
    static const Fields fields;
};

struct WaveGroup_XML {
    std::string Code;
    int LimitTime = 0;
    std::vector<Wave_XML> Waves;
    static const Fields fields;
};

struct WaveMonster_XML {
    std::string RoleCode;
    int Phase = 0, Level = 0;
    std::string SkillCollection;
    int BeginningDelay = 0, DispatchInterval = 0, Quantity = 0;
    static const Fields fields;
};

struct WaveMonsterGroup_XML {
    std::string Code;
    std::vector<WaveMonster_XML> WaveMonsters;
    static const Fields fields;
};

struct WaveCondition_XML {
    int Code = 0;
    std::string Value;
    static const Fields fields;
};

struct AICard_XML {
    int Index = 0;
    std::string DispatchCondition, AbortDispatchCondition;
    static const Fields fields;
};

struct AITroop_XML {
    int Index = 0;
    std::string TowerCannonCondition, SupplyShipCondition, CommonDispatchCondition;
    std::optional<std::vector<AICard_XML>> AICards;
    static const Fields fields;
};

struct FightCardSet_XML {
    int Index = 0;
    std::string RoleCode;
    int RoleLevel = 0;
    std::string SkillsParams;
    static const Fields fields;
};

struct FightCardAssembly_XML {
    int Index = 0;
    std::string Caption, StageCode, BattletowerCode;
    int BattletowerLevel = 0;
    std::string BattletowerSkillsParams;
    int SupplyMaxLevel = 0, SupplyMaxResources = 0, SupplyInitialResources = 0;
    int SupplyArrivedCycleTime = 0, SupplyOneLotResources = 0, SupplyUpgradeNeedResources = 0;
    int SupplyUpgradeChange_MaxResources = 0, SupplyUpgradeChange_OneLotResources = 0;
    int SupplyUpgradeChange_ArrivedCycleTime = 0, SupplyUpgradeChange_UpgradeNeedResources = 0;
    std::vector<FightCardSet_XML> Sets;
    static const Fields fields;
};

struct SoldierEnhanceAttr_XML {
    std::string Code, Name;
    int AttrCategory = 0;
    static const Fields fields;
};

struct SoldierEnhanceCalcAttr_XML {
    std::string Code, Name;
    int ValType = 0;
    float Value = 0;
    static const Fields fields;
};

struct SoldierLevelEnhance_XML {
    int Level = 0, SuccessProp = 0, FailProp = 0;
    std::string NeedGoodsCode;
    int NeedGoodsQty = 0;
    std::string SuccessNeedGoodsCode;
    int SuccessNeedGoodsQty = 0;
    std::vector<SoldierEnhanceAttr_XML> Attrs;
    std::vector<SoldierEnhanceCalcAttr_XML> CalcAttrs;
    static const Fields fields;
};

struct SoldierEnhance_XML {
    std::string RoleCode;
    std::vector<SoldierLevelEnhance_XML> Levels;
    static const Fields fields;
};

struct CoefficientAttr_XML {
    std::string Code, Name;
    float Value = 0;
    static const Fields fields;
};

struct Coefficients_XML {
    std::string Name;
    std::vector<CoefficientAttr_XML> Items;
    static const Fields fields;
};

// ---- What upgrades cost and bring ----

struct UpgradeNeedLevel_XML {
    int Level = 0, NeedPoint = 0;
    int LimitedPlayerLevel = 0, LimitedOwnerPhase = 0, LimitedBySubGrp = 0, LimitedSubGrpLevel = 0;
    std::string UpgradeDesc, Desc;
    int UpgradeTime = 0;
    std::vector<UpgradeNeedProperty_XML> Properties;
    static const Fields fields;
};

struct UpgradeNeedType_XML {
    std::string Code;
    std::vector<UpgradeNeedLevel_XML> Levels;
    static const Fields fields;
};

struct VisualUpgradeNeedType_XML {
    std::string Code, Name;
    int Phase = 0;
    std::string FirstVisualCode, NextVisualCode, ExchangeSourceCode;
    std::vector<UpgradeNeedProperty_XML> Properties;
    static const Fields fields;
};

struct UpgradeEnhanceAttr_XML {
    std::string Code, Name, ReceiveCode;
    int ValueType = 0;
    float Value = 0;
    static const Fields fields;
};

struct UpgradeEnhanceLevel_XML {
    int Level = 0, TargetGroup = 0, TargetType = 0;
    std::string TargetCode;
    std::vector<UpgradeEnhanceAttr_XML> Attrs;
    static const Fields fields;
};

struct UpgradeEnhanceType_XML {
    std::string Code;
    std::vector<UpgradeEnhanceLevel_XML> Levels;
    static const Fields fields;
};

// ---- Texts, switches, economy ----

struct GameMessage_XML {
    std::string Code, Content;
    static const Fields fields;
};

struct GlobalParam_XML {
    int ID = 0;
    std::string Name, Value, Desc;
    static const Fields fields;
};

struct UILimited_XML {
    int ID = 0, PlayerLevel = 0, Open = 0;
    static const Fields fields;
};

struct MusicFileXML {
    std::string FileName;
    int MaxVolume = 0;
    static const Fields fields;
};

struct SceneMusicXML {
    std::string Code, SubGroup, Name;
    std::vector<MusicFileXML> Items;
    static const Fields fields;
};

// One line of a story, and what is seen meanwhile: a picture, or one or two persons with their moods: "Pip glum".
struct StoryLine_XML {
    std::string Film;                 // a screen asset
    std::string Plays, Loops;         // the animation that it plays once, and the one that follows without end
    std::string Left, Right, Speaks;  // "right": the one on the right speaks, otherwise the one on the left
    std::vector<float> Shakes;        // seconds at which the speaker does
    std::string Say;
    bool Adds = false;                // to the line before, which stays
    bool Waits = false;               // until the animation calls for the words
    float Lasts = 0;                  // seconds; 0: until the player goes on
    Vec2 BoxStart, BoxEnd;            // between which sizes the box of its words grows; 0: as the screen has it
    static const Fields fields;
};

struct Story_XML {
    std::string Code;
    std::vector<StoryLine_XML> Lines;
    static const Fields fields;
};

struct SvrCode_Subgroup_XML {
    int Code = 0;
    std::string Name;
    static const Fields fields;
};
using SvrCode_Model_XML = SvrCode_Subgroup_XML;

struct SvrCode_Group_XML {
    int Code = 0;
    std::string Name;
    std::vector<SvrCode_Subgroup_XML> Subgroups;
    std::vector<SvrCode_Model_XML> Models;
    static const Fields fields;
};

struct AD_XML {
    int Code = 0;
    std::string Name;
    int Category = 0, LimitPlayTimes = 0, AllLimitPlayTimes = 0, WaitNext = 0, CalcFreq = 0;
    std::string Desc;
    std::vector<GainProperty_XML> GainProperties;
    static const Fields fields;
};

struct Bag_XML {
    std::string Code, Name;
    int Category = 0;
    std::vector<GainProperty_XML> GainProps;
    static const Fields fields;
};

struct Mail_XML {
    int Code = 0, Category = 0;
    std::string Sender, Subject, Content;
    std::vector<GainProperty_XML> GainProperties;
    static const Fields fields;
};

}  // namespace pelagor
