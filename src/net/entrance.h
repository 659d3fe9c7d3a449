// Where the game begins: the entrance servers tell each client version which entry servers it may use.
#pragma once
#include "platform/http.h"

#include <map>
#include <string>
#include <vector>

namespace pelagor {

struct Data_FrontServer_Status {
    int Status = 0;        // 0: come in. 101 to 103: no entrance server gave a usable answer
    std::string ErrorMsg;  // for the player; after HttpFailed for the log
    std::vector<std::string> IPs;
};

struct EnteranceServerRequest_Status {
    static constexpr int HttpFailed = 103;
    using Callback = Delegate<void(const Data_FrontServer_Status&)>;

    // Asks one address after the other until one answers; each may be a list of rated addresses. The callback is called
    // exactly once.
    static void GetFrontServerIPs(HttpClient& web, int clinetVerCode, const std::vector<std::string>& urlList,
                                  Callback callback);
};

// The servers of all versions, for a launcher that lets one choose. Of each list of addresses one is drawn.
struct Data_FrontServer {
    std::map<int, std::vector<std::string>> Items;  // by the version
};

struct EnteranceServerRequest {
    using Callback = Delegate<void(const std::string& error, const Data_FrontServer&)>;  // no error: there are servers
    static void GetFrontServerIPs(HttpClient& web, const std::vector<std::string>& urlList, Callback callback);
};

}  // namespace pelagor
