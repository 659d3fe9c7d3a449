// The game's texts that code asks for, by name. content/messages.json has them under 9900000000 and this number:
//
//     UIWin_DialogSystem::Dialog_Center(Message::NotEnoughPluck);
//     UIWin_DialogSystem::Ask({Message::SignOutTitle, Message::SignOut}, …);
//
// Where several follow each other, one for each thing of a list, the first has a name: Message::SceneTitles + int(scene).
#pragma once
#include "base/code_names.h"

namespace pelagor {

PG_CODES(Message, int,
    // the line to the servers; a title, then the text
    LineException = 1000, LineNotConnected = 1002, LineNotSecure = 1004, LineSendError = 1010, LineReceiveError = 1020, LineClosed = 1024,
    LineFull = 1026, LineSignInAgain = 1028, LineMoved = 1030, LineIslandUnknown = 1032, LineIslandOutOfReach = 1034,
    LineIslandNotReady = 1036, LineSecured = 1038, LineNotSecured = 1040,
    NoConnection = 1201, NoAnswer = 1202, StillAnswering = 1203, NoAnswerForLong = 1204, FightCannotGoOn = 1205, FilmBrokeOff = 1206,
    NothingBought = 1207,
    NewDay = 1208, NoFileList = 1209, AccountNotConnected = 1212, ServersTimedOut = 1213, ServersMakeNoSense = 1214, WayIsBlocked = 1220,
    NotRemembered = 1223, NoWordOfFilm = 1224, NoWordFromHome = 1225,
    Refused = 10000,  // a refusal with a text of its own has it this much further on

    // after a defeat
    SendHeroes = 1226, TakeAlong = 1227, TellStories = 1228, WinEasierStage = 1229, MindWhatFlies = 1230, MindWhatDigs = 1231,
    MindWhatHaunts = 1232, UseSoulStones = 1233, GrowShip = 1234, GrowTower = 1235, GoRoundBoiler = 1236,
    MindOtherPaths = 1240, StormStood = 1237, StormLongest = 1238, StormNeverLonger = 1239,

    // the way in
    SignIn = 100011, CreateAccount = 100015, EnterAccount = 100016, EnterPassword = 100017, RepeatPassword = 100018,
    PasswordsDiffer = 100019,
    FileOf = 100022, PartOfFile = 100023, Unpacking = 100024, NewFilesTitle = 100025, NewFiles = 100026, FetchAnewTitle = 100030,
    FetchAnew = 100031, LeaveGameTitle = 100032, LeaveGame = 100033, WakingIsland = 100034, IslandAsleep = 100035,
    IslandNotLoadedTitle = 100036,
    IslandNotLoaded = 100037, PlayerNumber = 100039, Version = 100041, AccountKinds = 100042, ConfirmButton = 100047, CancelButton = 100048,
    EnterName = 100049, GuestTitle = 100050, Guest = 100051, AllDownloaded = 100052, SetOutTitle = 100053, SetOut = 100054,
    WentWrongTitle = 100055, WentWrong = 100056, ServerName = 100060, NameTooLong = 100066, NoNetworkTitle = 100067, NoNetwork = 100068,
    NewVersionTitle = 100069, NewVersion = 100070, DownloadBrokeOffTitle = 100073, DownloadBrokeOff = 100074, TryAgainButton = 100075,
    CloseGameButton = 100076, StayButton = 100077,

    // sounds: each text names a recording
    ClickSound = 900000, StoneTapSound = 9000000, StoneSetSound = 9000001, HomeTapSound = 9000002, DefeatSound = 9000003,
    VictorySound = 9000004,
    UnpackedSound = 9000005, PlayerGainsSound = 9000006, TeamShownSound = 9000007, SoldierGainsSound = 9000008, RewardShownSound = 9000009,
    RecycleSound = 9000019, FlyHomeSound = 9000020, PurifiedSound = 9000132, CloudSound = 9000133, ClearedTreeSound = 9000134,

    // heroes and what they can
    Fighters = 1000001, Archers = 1000002, Assassins = 1000003, Strikers = 1000004, Guardians = 1000005, Wizards = 1000006,
    Power = 1000013, Costs = 1000026, Life = 1000027, Damage = 1000028, Bursts = 1000030, Dodging = 1000032, Armour = 1000033,
    Aim = 1000036, About = 1003049, Strikes = 1003050, ComesIn = 1003051, Speed = 1003052,
    SkillChance = 1003012, SkillRests = 1003013, SkillWhen = 1003014, SkillDoes = 1003015, SkillWhom = 1003053,
    OpensWithStar = 1003039, StrikeNumber = 1003044, StrikeWithStar = 1003045, LearntAllForStar = 1003046, LearntAll = 1003047,
    GoesOnWithStar = 1003048,
    FilterOwned = 1003055, FilterAll = 1003056, FilterElement = 1003057, Water = 1003058, Fire = 1003059, Earth = 1003060, Wind = 1003061,
    FilterTrade = 1003062,
    TakeThisTeam = 1003000, ReadyToSail = 1003001, NobodyAboard = 1003063, StoriesTime = 1003064, FullAlready = 1003065,
    TeamIsEmpty = 2000001, TrickNeedsMore = 2000003, TalentNeedsMore = 2000004,
    StarNeedsMore = 2000005, TooFewStories = 2000055, OnlyBelowPlayerLevel = 2000056, StoryTimeTitle = 2000057, StoryTime = 2000058,
    NextStarTitle = 2000059, NextStar = 2000060,

    // towers
    TrickLevel = 1013000, NextTrickLevel = 1013001, LastTrickLevel = 1013005, FromTowerLevel = 1013009, TowerTrickNeedsMore = 2000018,
    TowerNeedsMore = 2000019,

    // the island
    SceneTitles = 1001000, PowerTitle = 1001102, PowerParts = 1001103, SkipStoryTitle = 2000079,
    SkipStory = 2000080, BuildingOutput = 1000044, ShipDelivery = 1000045, ShipRoom = 1000048, ScrapRounds = 1000052,

    // lessons
    ShowRoundTitle = 7020040, ShowRound = 7020041, LookMyselfButton = 7020042, ShowMeButton = 7020043, SkipLessonTitle = 7020044,
    SkipLesson = 7020045,

    // its buildings
    GatherAll = 1007000, LevelNeeded = 1007001, AmountNeeded = 1007003, GatherSome = 1007013, OwnLevel = 1007023, AboutOwnLevel = 1007025,
    IdeaKnown = 1007033, IdeaOpensWith = 1007034, BuildingNeedsMore = 2000011, IdeaNeedsMore = 2000030, IdeaIsNew = 2000091,
    BuildingHasGrown = 2000051, HurryTitle = 2000068, Hurry = 2000069, HurryNeedsMoreTitle = 2000070, HurryNeedsMore = 2000071,

    // map and fights
    ChestStates = 1002005, StarGiftStates = 1002008, HeroesSent = 1004000, HeroesLost = 1004001, Immune = 5010000, Blocked = 5010001,
    NobodyOnBoard = 2000012, NotEnoughPluck = 2000049, NotByNightYet = 2000081,

    // the fairground
    OpenEveryDay = 1014001, ActivityLevel = 1014009, OpenSinceNow = 1014010, OpenForGood = 1014011, OpenAllYear = 1014012,
    FromLevelOn = 1014013, StormDays = 1014014, FreeGoes = 1014035, AboutFreeGoes = 1014036, NoRankYet = 1014037, LetInFromLevel = 2000031,
    ActivityOpensAtLevel = 2000032, ActivityClosed = 2000033, TakeTicketTitle = 2000034, TakeTicket = 2000035, NoTicket = 2000036,
    NoGoesLeft = 2000037, OtherAtticTitle = 2000047, OtherAttic = 2000048, StormRests = 2000052,

    // films
    WatchButton = 1001101, WatchFilm = 2000062, FilmSeenToday = 2000063, FilmsSeenToday = 2000064, FilmIsWoundBack = 2000065,
    NoFilm = 2000066,

    // the attic
    GoHomeButton = 1014038, TakeBreakButton = 1014039, LadderTitle = 2000038, Ladder = 2000039, AtticFightTitle = 2000040,
    AtticFight = 2000041, SecondChance = 2000042, LeaveAtticTitle = 2000043, LeaveAttic = 2000044, AtticFloor = 2000045,
    SecondChanceTitle = 2000050, LastFloorTitle = 2000082, LastFloor = 2000083,

    // what one has, or hasn't
    Gained = 2000009, GainedWithIcon = 2000010, OpensAtLevel = 2000022, ClosedForNow = 2000023, NoRoomInBackpack = 2000027,
    RunningLowTitle = 2000028, RunningLow = 2000029,

    // trade; titles by kind and tab
    ExchangeMenus = 1005100, ExchangeMarks = 1005200, StoreMenus = 1009100, StoreMarks = 1009200,
    NotEnoughGems = 2000020, NotEnoughShells = 2000021, NoRoomForPurchase = 2000026, GuestsCannotPayTitle = 2000085,
    GuestsCannotPay = 2000086, TillIsClosed = 1211, PaidNotDelivered = 1218,

    // backpack
    NotToBeUsed = 1006002, LowestLevel = 1006003, HighestLevel = 1006004, NotForSale = 1006005, ForSale = 1006006, CannotBeSold = 1006016,
    ComesAlong = 1006022, WaitedTooLong = 1006023, MorePockets = 1006025, StaysOneDay = 1006030, StaysDays = 1006031,
    StaysOneHour = 1006032, StaysHours = 1006033, StaysMinutes = 1006034, WorkIsShorter = 1006035, HowMany = 1010000,
    NothingIsMarked = 2000002, NoRoomForWhatWaits = 2000013, TrickIsKnown = 2000024, HeroIsHere = 2000025, NoMorePockets = 2000061,
    TooFewGemsForPockets = 2000067, PocketsSewnOn = 2000084,

    // the picture book
    NoteNeedsLevel = 1008003, YouAreWiser = 1008012, PictureLevel = 1008013, PlaceNeedsStars = 2000014, PlaceIsTaken = 2000015,
    TooFewNotes = 2000016, GlueNeedsMore = 2000017, ChapterOpensAfter = 2000046,

    // mail
    AllLetters = 1015001, TakeAllGifts = 1015004, Letters = 1015005, Parcels = 1015006, Notices = 1015007, LetterTooOld = 1015012,
    DaysLeft = 1015013, HoursLeft = 1015014, MinutesLeft = 1015015, PageNotLoadedTitle = 2000088, PageNotLoaded = 2000089,

    // settings
    HelpAddress = 1017014, GiftAddress = 1017015, FirstNameTitle = 2000053, FirstName = 2000054, NeedsThing = 2000072,
    NewNameTitle = 2000073,
    NewName = 2000074, SignOutTitle = 2000075, SignOut = 2000076, OpeningTitle = 2000077, Opening = 2000078, AccountConnected = 2000087,
    NumberCopied = 2000090)

constexpr Message operator+(Message first, int further) { return Message(int(first) + further); }

}  // namespace pelagor
