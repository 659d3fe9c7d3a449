#include "core/global_state.h"

#include "base/base64.h"
#include "core/clock.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"

namespace pelagor {

std::string GlobalState::EntranceServer1_URL() { return PGGameMessage::GetMessage(PGGlobalParams::EntranceServer); }

static char userIdByte(int kind, int member, int server) {
    auto byte = [&](int index) { return std::uint8_t(std::uint32_t(member) >> 8 * index); };
    switch (kind) {
        case ByteEmpty: return '\0';
        case ByteServer: return char(server ^ byte(0));
        case ByteKey: return char(byte(0) ^ UserIdKeyMask);
        default: return char(byte(kind) ^ UserIdMask);
    }
}

void GlobalState::SetMemberID(int id) {
    std::string bytes;
    for (int kind : UserIdLayout) bytes += userIdByte(kind, id, GameServerID);
    UserID = toBase64(bytes);
    MemberID = id;
}

void GlobalState::SetServerTime(std::int64_t serverTicks) {
    syncedAt_ = PGTime::RealtimeSinceStartup();
    syncedTicks_ = serverTicks;
    aheadOfServer_ = DateTime::utcNow().ticks() - serverTicks;  // in UTC: summer time may begin while somebody plays
}

DateTime GlobalState::CurrentServerTime() const {
    auto now = syncedTicks_ ? DateTime::utcNow() : DateTime::localNow();
    return DateTime::of(now.ticks() - aheadOfServer_);
}

float GlobalState::GetClientShiftTimeOnServer(std::int64_t serverTicks, float interval) const {
    // While the machine slept, the game's clock stood still.
    constexpr float noticed = 10;  // seconds
    float passed = syncedTicks_ ? float(CurrentServerTime() - DateTime::of(syncedTicks_)) : 0;
    float slept = passed - (PGTime::RealtimeSinceStartup() - syncedAt_);
    float lost = slept > noticed ? slept : 0;

    auto secondsBeforeSync = float((syncedTicks_ - serverTicks) / DateTime::ticksPerSecond);
    return interval - secondsBeforeSync + syncedAt_ - lost;
}

}  // namespace pelagor
