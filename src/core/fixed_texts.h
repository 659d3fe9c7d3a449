// Texts, formats and bytes that the game, its tables, its packs and its files have agreed on. The tools that write
// tables and packs read them here too. A text that is not given is empty everywhere.
#pragma once
#include <cstdint>
#include <string_view>

namespace pelagor {

// Codes: "14-01-0005" is 14010005. Attributes are named with their group: "15-02-0013" is attribute 20013.
inline constexpr char CodeSeparator = '-';

inline constexpr char ListSeparator = ',';  // "14010005,30"
inline constexpr char SwitchOn = '1';       // in a row of switches: "1101"

// Marked texts: "[@99-01-001003]" shows a message, "[#03-03-0001 * 100]" an attribute, here times a hundred.
inline constexpr std::string_view OpenMark = "[", CloseMark = "]";
inline constexpr char MessageMark = '@', AttributeMark = '#';
inline constexpr std::string_view FormulaVariable = "x";  // takes the attribute's place when the formula is computed

// Conditions: "@13:2001 >= 3 AND NOT @7 < 50%". Blanks are taken out.
inline constexpr char ConditionMark = '@', PercentageMark = '%';
inline constexpr std::string_view AndWord = "AND", OrWord = "OR", NotWord = "NOT";

// What a model does: sets of events, in each event a chain of nodes (ListSeparator), in each node parallel ones ('|').
inline constexpr char ActionSetSeparator = '/', ActionEventSeparator = ';';

// Dates. A text of exactly 12 characters has the short form.
inline constexpr std::string_view ShortDateFormat = "yyyyMMddHHmm", LongDateFormat = "yyyy-MM-dd HH:mm:ss";
inline constexpr std::string_view DayFormat = "yyyy-MM-dd", TimeFormat = "HH:mm:ss";  // the halves of the long form
inline constexpr std::string_view DefaultTime = "00:00:00";

// Packs of tables. A pack is called by its prefix and the version; its index has a suffix more.
inline constexpr int ConfigVersion = 2;
inline constexpr std::string_view BuiltInPackFolder = "Tables";
inline constexpr std::string_view BuiltInPack = "BuiltIn", ConfigPack = "Config", WavePack = "Wave";
inline constexpr std::string_view PackIndexSuffix = "_Index", TableSuffix = ".json";
inline constexpr std::string_view MessageTableName = "GameMessage", StageWavePrefix = "StageWave_";
inline constexpr std::uint8_t PackMask = 0xA6;

// Assets that belong to a code: "14-01-0005@icon".
inline constexpr std::string_view IconSuffix = "@icon", SkinSuffix = "@skin", BustSuffix = "@bust";
inline constexpr std::string_view SoldierPortalName = "Portal_door@skin";
inline constexpr std::string_view FightMapContainerLeadName = "FightMapContainer_";

// The player's files.
inline constexpr std::uint8_t UserDataMask = 0x5C;  // also over "BYTE.JSON" documents of the entrance servers
inline constexpr std::string_view CommonMailFile = "Mail_{0}_{1}.dat";  // of a player on a server
inline constexpr std::string_view ToolMailFile = "ToolMail_{0}_{1}.dat";

// Names that servers send as Base64 of UTF-16.
inline constexpr std::string_view Base64Marker = "b64:";

// The six bytes of a UserID, which names a player on a server. 0 to 3 is that byte of the player's id, masked with
// UserIdMask; ByteKey is the lowest byte, masked with UserIdKeyMask; ByteServer is the server's id, masked with the
// lowest byte. Websites outside the game read these, so they must stay as they are.
enum UserIdByte : std::int8_t { ByteEmpty = -1, ByteServer = -2, ByteKey = -3 };
inline constexpr std::int8_t UserIdLayout[6] = {ByteKey, 2, ByteServer, 1, 3, ByteEmpty};
inline constexpr std::uint8_t UserIdMask = 0x6B, UserIdKeyMask = 0xC5;

}  // namespace pelagor
