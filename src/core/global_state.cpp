#include "core/global_state.h"

#include "base/base64.h"
#include "core/clock.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"

namespace pelagor {

std::string GlobalState::EntranceServer1_URL() { return PGGameMessage::GetMessage(PGGlobalParams::EntranceServer); }

void GlobalState::SetMemberID(int id) {
    auto byte = [&](int index) { return std::uint8_t(std::uint32_t(id) >> 8 * index); };
    std::string bytes;
    for (int kind : UserIdLayout) {
        if (kind >= 0) bytes += char(byte(kind) ^ UserIdMask);
        else if (kind == ByteKey) bytes += char(byte(0) ^ UserIdKeyMask);
        else bytes += kind == ByteServer ? char(GameServerID ^ byte(0)) : '\0';
    }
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
    constexpr float noticed = 10;  // seconds that the game's clock has stood still, because the machine slept
    float passed = syncedTicks_ ? float(CurrentServerTime() - DateTime::of(syncedTicks_)) : 0;
    float slept = passed - (PGTime::RealtimeSinceStartup() - syncedAt_);
    return interval - float((syncedTicks_ - serverTicks) / DateTime::ticksPerSecond) + syncedAt_ - (slept > noticed ? slept : 0);
}

}  // namespace pelagor
