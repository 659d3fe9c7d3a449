// Files from the web or the disk. Requests run in the background. One without a callback is cancelled once its caller
// lets go of it.
//
//     web->get("https://example.org/list.json", bind(this, &Lookup::OnAnswer));
#pragma once
#include "base/delegate.h"

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>

namespace pelagor {

struct HttpAnswer {
    int status = 0;
    std::string body;
    std::map<std::string, std::string> headers;  // by name in lower-case letters
    bool networkError = false;                   // no whole answer came
    bool httpError = false;                      // the answer is a refusal: status 400 and above
    std::string error;                           // what went wrong; empty when nothing did

    bool failed() const { return networkError || httpError; }
};

// The answer is set on the main thread, at one go.
struct HttpRequest : HttpAnswer {
    bool done = false;
    // Bytes of the body so far. There is no total: servers may leave it out, or state a wrong one.
    std::atomic<std::int64_t> arrived = 0;
};

class HttpClient {
public:
    using Then = Delegate<void(const HttpRequest&)>;

    virtual ~HttpClient() = default;  // cancels what still runs
    static constexpr std::int64_t documentSize = 16 << 20;  // no list or table of the game comes near it

    // The address may also be the path of a local file. `then` is called once, on the main thread. A body from the web
    // with more than `longest` bytes is an error, because a packed one could unpack to a thousand times what was sent.
    virtual std::shared_ptr<const HttpRequest> get(const std::string& address, Then then = {},
                                                   std::int64_t longest = documentSize) = 0;
    virtual std::shared_ptr<const HttpRequest> head(const std::string& address, Then then = {}) = 0;
};

std::unique_ptr<HttpClient> webClient();

}  // namespace pelagor
