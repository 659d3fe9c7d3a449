/*
 * Fetches web addresses and local files without holding up the main thread. A request is queued
 * under a lock; one worker thread takes it, runs the web transfers side by side in a curl multi
 * handle and reads local files directly. Curl's callbacks fill the Transfer as data comes. At its
 * end the answer is judged and posted to the main thread, which moves it into the request shared
 * with the caller, marks it done and calls back. While the worker lives, others may touch the
 * multi handle only to wake it.
 */
#include "base/awaited.h"
#include "base/files.h"
#include "base/main_thread.h"
#include "base/text.h"
#include "platform/http.h"

#include <curl/curl.h>

#include <mutex>
#include <thread>
#include <vector>

namespace pelagor {

namespace {

// One request on its way: the worker fills the answer and gives the whole back to the main thread.
struct Transfer {
    std::string address;
    bool headOnly;
    HttpClient::Then then;
    std::int64_t longest = HttpClient::documentSize;
    bool calls = bool(then);  // whether it has a callback: asked here, as only the main thread may
    std::shared_ptr<HttpRequest> request = std::make_shared<HttpRequest>();
    HttpAnswer answer;
    Awaited end{};
    // Curl writes its message here through a plain pointer, so the Transfer must outlive its
    // handle.
    char problem[CURL_ERROR_SIZE] = "";
};
using TransferPtr = std::shared_ptr<Transfer>;

void finish(TransferPtr transfer) {
    post([transfer = std::move(transfer)] {
        auto& request = *transfer->request;
        // Replaces only the answer part of the request. The done mark follows it, so whoever sees
        // the mark finds the answer complete.
        static_cast<HttpAnswer&>(request) = std::move(transfer->answer);
        request.done = true;
        transfer->then(request);
    });
}

// A head request reads the file too, to learn whether that works, but leaves the body empty.
void readLocalFile(Transfer& transfer) {
    auto content = readFile(transfer.address);
    transfer.answer.networkError = !content;
    if (!content) transfer.answer.error = transfer.address + " can't be read";
    else if (!transfer.headOnly) transfer.answer.body = std::move(*content);
}

// Curl unpacks before it calls this, so the limit counts unpacked bytes. With a limit of 100 and
// 90 held, 10 more are taken, but 20 more make 110 and are refused whole.
std::size_t onBody(const char* data, std::size_t, std::size_t size, Transfer* transfer) {
    auto& body = transfer->answer.body;
    if (std::ssize(body) + std::int64_t(size) > transfer->longest) return 0;  // ends the transfer
    body.append(data, size);
    transfer->request->arrived = std::ssize(body);
    return size;
}

// Curl calls this once for each header line. Only the first colon splits, so values may contain
// more of them. Names are kept in lower case, and of a repeated header the last value stays.
std::size_t onHeader(const char* data, std::size_t, std::size_t size, Transfer* transfer) {
    auto& headers = transfer->answer.headers;
    std::string_view line(data, size);
    auto colon = line.find(':');
    if (line.starts_with("HTTP/")) {
        headers.clear();  // those of a redirect don't count
    } else if (colon != line.npos) {
        auto name = lowerCase(line.substr(0, colon));
        headers[name] = trim(line.substr(colon + 1));
    }
    return size;
}

// A count of 1 means that only the transfer still holds the request: the caller has let go of it.
// Without a callback nobody would learn the answer then. A transfer with a callback runs on
// regardless.
int onProgress(Transfer* transfer, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    bool forgotten = !transfer->calls && transfer->request.use_count() == 1;
    return forgotten;  // ends the transfer
}

// Whether the address is on this very machine. Then no proxy may be asked: it would look on its own machine.
bool isHere(const std::string& address) {
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    char* host = nullptr;
    curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0);
    curl_url_get(parts.get(), CURLUPART_HOST, &host, 0);

    // The host stays null when the address can't be parsed; the name is then empty and counts as
    // elsewhere.
    std::string name = host ? lowerCase(host) : "";
    curl_free(host);
    return name == "localhost" || name == "[::1]" || name.starts_with("127.");
}

// The handle keeps plain pointers into the transfer, which must therefore neither move nor die
// before the handle is cleaned up. The entry in running_ sees to that.
CURL* handleFor(Transfer& transfer) {
    CURL* handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(handle, CURLOPT_URL, transfer.address.c_str());
    curl_easy_setopt(handle, CURLOPT_NOBODY, long(transfer.headOnly));
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    if (isHere(transfer.address)) curl_easy_setopt(handle, CURLOPT_PROXY, "");  // whatever the environment says
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");  // whatever the library can unpack

    // A redirect must lead neither to local files nor from a secure address to an open one.
    bool isSecure = lowerCase(transfer.address).starts_with("https:");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);

    // A request is given up when no server answers for 15 seconds, or nothing comes for 30.
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 15L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, 30L);
    // Without this curl may use signals for timeouts, which don't go with several threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Lets the cleanup go on without waiting for a name lookup that still hangs.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);

    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, transfer.problem);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, onBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, onHeader);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, &transfer);
    // Curl calls no progress function unless this is turned off, and forgotten requests would then
    // run to their end.
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, onProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &transfer);
    return handle;
}

void judge(CURL* handle, CURLcode result, Transfer& transfer) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);

    auto& answer = transfer.answer;
    answer.status = int(status);
    answer.networkError = result != CURLE_OK;
    // To curl a 404 is a transfer that went well, so the status has to be looked at separately.
    answer.httpError = !answer.networkError && status >= 400;

    // This is how the refusal in onBody() comes back; naming the limit says more than curl's own
    // text.
    if (result == CURLE_WRITE_ERROR) answer.error = "longer than " + std::to_string(transfer.longest) + " bytes";
    else if (answer.networkError) answer.error = *transfer.problem ? transfer.problem : curl_easy_strerror(result);
    else if (answer.httpError) answer.error = "HTTP status " + std::to_string(status);
}

class WebClient : public HttpClient {
public:
    WebClient() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        transfers_ = curl_multi_init();
        // Comes last, as the worker uses the multi handle at once.
        worker_ = std::thread(&WebClient::run, this);
    }
    // The flag is set before the wakeup, or the worker might go back to sleep for up to a second.
    // Once it is joined, running_ may be touched here. Transfers still running or waiting end
    // without their callback.
    ~WebClient() override {
        stopped_ = true;
        curl_multi_wakeup(transfers_);
        worker_.join();

        for (auto& [handle, transfer] : running_) {
            curl_multi_remove_handle(transfers_, handle);
            curl_easy_cleanup(handle);
        }
        curl_multi_cleanup(transfers_);
    }

    std::shared_ptr<const HttpRequest> get(const std::string& address, Then then, std::int64_t longest) override {
        return begin({address, false, std::move(then), longest});
    }
    std::shared_ptr<const HttpRequest> head(const std::string& address, Then then) override {
        return begin({address, true, std::move(then)});
    }

private:
    std::shared_ptr<const HttpRequest> begin(Transfer fresh) {
        auto transfer = std::make_shared<Transfer>(std::move(fresh));
        auto request = transfer->request;
        {
            std::lock_guard guard(lock_);
            waiting_.push_back(std::move(transfer));
        }
        // A wakeup that comes while the worker isn't polling makes its next poll return at once,
        // so a request queued at that moment doesn't wait.
        curl_multi_wakeup(transfers_);
        return request;
    }

    // Takes the whole list at once, so that the lock isn't held while transfers start.
    std::vector<TransferPtr> takeWaiting() {
        std::lock_guard guard(lock_);
        return std::exchange(waiting_, {});
    }

    void run() {
        while (!stopped_) {
            for (auto& transfer : takeWaiting()) start(std::move(transfer));

            int running = 0, left = 0;
            curl_multi_perform(transfers_, &running);
            // A message is no longer valid once its handle is removed, so end() gets the handle
            // and result by value.
            while (CURLMsg* message = curl_multi_info_read(transfers_, &left))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            // Sleeps until there is traffic, a curl timeout or a wakeup, but for a second at most.
            curl_multi_poll(transfers_, nullptr, 0, 1000, nullptr);
        }
    }

    // An address without "://", such as data/list.json, is a local path. It is read right here,
    // and the other transfers stand still meanwhile.
    void start(TransferPtr transfer) {
        if (transfer->address.find("://") == std::string::npos) {
            readLocalFile(*transfer);
            return finish(std::move(transfer));
        }

        CURL* handle = handleFor(*transfer);
        curl_multi_add_handle(transfers_, handle);
        running_[handle] = std::move(transfer);
    }

    // The order matters: judge() still needs the handle, and the extracted node keeps the transfer
    // alive until the handle that points into it is gone. Only then does the transfer go to the
    // main thread.
    void end(CURL* handle, CURLcode result) {
        auto node = running_.extract(handle);
        judge(handle, result, *node.mapped());
        curl_multi_remove_handle(transfers_, handle);
        curl_easy_cleanup(handle);
        finish(std::move(node.mapped()));
    }

    CURLM* transfers_;
    std::map<CURL*, TransferPtr> running_;  // the worker's own until it has ended
    std::mutex lock_;
    std::vector<TransferPtr> waiting_;
    std::atomic<bool> stopped_ = false;
    std::thread worker_;
};

}  // namespace

std::unique_ptr<HttpClient> webClient() { return std::make_unique<WebClient>(); }

}  // namespace pelagor
