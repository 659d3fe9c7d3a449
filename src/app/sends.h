// A request as what a screen's event asks for: events have no use for its number.
//
//     handler.OnUpgrade = Sends<&DMServerHandler::UpgradePlayerBuilding>();
#pragma once

namespace pelagor {

template <auto Request> struct Sends {
    template <class... A> void operator()(const A&... args) const { Request(args...); }
};

}  // namespace pelagor
