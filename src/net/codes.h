// The operations of the protocol, as far as this prototype asks for them.
#pragma once
#include <cstdint>

namespace pelagor {

enum class OperationCode : std::uint8_t {
    upgrade_player_skill = 26,
    get_player_reward_properties = 43,
    exec_harvest = 48,
    Buy_backpack_cell = 86
};

}  // namespace pelagor
