/*
 * Names status codes through a switch generated from their list, with one text for any other
 * value.
 */
#include "platform/realtime_peer.h"

namespace pelagor {

std::string_view nameOf(ClientStatusCode status) {
    switch (status) {
#define STATUS(Name, code) case ClientStatusCode::Name: return #Name;
        PG_CLIENT_STATUSES(STATUS)
#undef STATUS
    }
    return "unknown status";
}

}  // namespace pelagor
