/*
 * Asks a list of web addresses in turn for a JSON list of servers, and reports the first usable
 * answer, or the last address's failure when none gives one. The two public functions differ in
 * what they pick: one takes the entry of a single client version, the other gathers all versions.
 * Each describes this in a Question and passes it to ask. From there a Lookup goes round: askNext
 * sends, hear receives, entryIn decodes and chooses, and fail moves on to the next address.
 */
#include "net/entrance.h"

#include "base/json.h"
#include "base/log.h"
#include "base/main_thread.h"
#include "base/text.h"
#include "core/cipher.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "net/url_parser.h"

#include <algorithm>
#include <functional>
#include <optional>

namespace pelagor {

namespace {

constexpr double patience = 3000;  // milliseconds for each address
// Together with HttpFailed, 103, these are reported in the same field as a server's own Status.
enum Failure { timedOut = 101, noEntry = 102 };

// ID is compared with the client's version, so several entries may share one. IP can hold more
// than one address; URLParser takes it apart.
struct Struct_ServerIP {
    int ID = 0;
    std::string IP;
    int Status = 0;
    std::string Message;
    static const Fields fields;
};
const Fields Struct_ServerIP::fields{FIELDS(Struct_ServerIP, ID, IP, Status, Message)};

struct Data_ServerIP {
    std::vector<Struct_ServerIP> Datas;
    static const Fields fields;
};
const Fields Data_ServerIP::fields{FIELDS(Data_ServerIP, Datas)};

// What one lookup needs to know. When choose gives none, the answer counts as unusable and the
// next address is asked. The web client is held by reference and must outlive the lookup.
template <class Found> struct Question {
    HttpClient& web;
    std::vector<std::string> urls;
    std::string timedOut, noEntry;  // what is said then
    std::function<std::optional<Found>(const std::vector<Struct_ServerIP>&)> choose;
    std::function<void(const Found&)> found;
    std::function<void(int status, const std::string& message)> failed;  // of the last address
};

// Asks one address after the other. Its own callbacks keep it alive until the last one has answered or run out of time.
template <class Found> struct Lookup : std::enable_shared_from_this<Lookup<Found>> {
    const Question<Found> question;
    std::size_t asked = 0;
    int status = 0;
    std::string message;
    Appointment timeUp;

    explicit Lookup(Question<Found> question) : question(std::move(question)) {}

    void askNext() {
        if (asked == question.urls.size()) return question.failed(status, message);

        auto& url = question.urls[asked];
        // Numbers the attempts from 1, so the address in use is urls[asked - 1]: during the first
        // attempt asked is 1 and the address is urls[0].
        auto attempt = ++asked;
        auto self = this->shared_from_this();
        // Set before the request goes out, because an answer counts only while this timer is
        // pending.
        timeUp = after(patience, always([self] { self->fail(timedOut, self->question.timedOut); }));

        // If address 1 runs out of time, asked becomes 2. A late answer to attempt 1 then fails
        // the comparison and can't be taken for the answer of address 2.
        auto answered = [self, attempt](const HttpRequest& answer) {
            if (attempt == self->asked && self->timeUp.pending()) self->hear(answer);  // else it comes too late
        };
        question.web.get(url, always(answered));
    }

    void hear(const HttpRequest& answer) {
        // Ends the attempt: the timer can't fail it any more, and a second answer to it would be
        // ignored.
        timeUp.cancel();
        if (answer.failed()) return fail(EnteranceServerRequest_Status::HttpFailed, answer.error);

        auto entry = entryIn(answer.body, question.urls[asked - 1]);
        if (entry) question.found(*entry);
        else fail(noEntry, question.noEntry);
    }

    // Takes the document by value, since unmasking changes it in place. Whether it is masked shows
    // only in the address, where upper and lower case don't matter. A document that doesn't parse
    // is logged and gives none, like one without a fitting entry.
    std::optional<Found> entryIn(std::string document, const std::string& url) const {
        bool isMasked = lowerCase(url).find("byte.json") != url.npos;
        if (isMasked) ApplyMask(document, UserDataMask);

        try {
            return question.choose(fromJson<Data_ServerIP>(document).Datas);
        } catch (const DataError& problem) {
            logError(url + ": " + problem.what());
            return {};
        }
    }

    // Keeps only the latest failure. If address 1 times out (101) and address 2, the last, has no
    // fitting entry (102), the caller hears of 102.
    void fail(int why, const std::string& text) {
        status = why;
        message = text;
        askNext();
    }
};

template <class Found> void ask(Question<Found> question) {
    // The shared pointer made here is needed for shared_from_this, and ends with this line; after
    // that the callbacks hold the lookup.
    std::make_shared<Lookup<Found>>(std::move(question))->askNext();
}

}  // namespace

// The first entry of the version counts, whatever stands in it.
void EnteranceServerRequest_Status::GetFrontServerIPs(HttpClient& web, int version,
                                                      const std::vector<std::string>& urls, Callback callback) {
    using Status = Data_FrontServer_Status;
    auto choose = [version](const std::vector<Struct_ServerIP>& servers) -> std::optional<Status> {
        auto entry = std::ranges::find(servers, version, &Struct_ServerIP::ID);
        if (entry == servers.end()) return {};

        Status status{entry->Status, entry->Message, URLParser::ParseMultiUrl(entry->IP)};
        // An entry without an address counts as none, whatever its Status, so the next address is
        // asked.
        return status.IPs.empty() ? std::nullopt : std::optional(status);
    };
    auto failed = [callback](int status, const std::string& message) { callback({status, message, {}}); };

    ask<Status>({.web = web,
                 .urls = URLParser::RebuildURLList(urls),
                 .timedOut = PGGameMessage::GetMessage(Message::ServersTimedOut),
                 .noEntry = PGGameMessage::GetMessage(Message::ServersMakeNoSense),
                 .choose = choose,
                 .found = callback,
                 .failed = failed});
}

void EnteranceServerRequest::GetFrontServerIPs(HttpClient& web, const std::vector<std::string>& urls,
                                               Callback callback) {
    auto choose = [](const std::vector<Struct_ServerIP>& servers) -> std::optional<Data_FrontServer> {
        Data_FrontServer all;
        // Entries with the same ID add up: IDs 5, 5 and 6 give two addresses under 5 and one under
        // 6. An empty list gives none and leads to the next address.
        for (auto& server : servers) all.Items[server.ID].push_back(URLParser::GetRandomURL(server.IP));
        return all.Items.empty() ? std::nullopt : std::optional(all);
    };
    auto found = [callback](const Data_FrontServer& all) { callback("", all); };
    // The caller gets only the text here; the number of the failure is dropped.
    auto failed = [callback](int, const std::string& message) { callback(message, {}); };

    ask<Data_FrontServer>({.web = web,
                           .urls = URLParser::RebuildURLList(urls),
                           .timedOut = "前置伺服器 要求等候逾時 !!",
                           .noEntry = "前置伺服器 Json 資料不正確 !!",
                           .choose = choose,
                           .found = found,
                           .failed = failed});
}

}  // namespace pelagor
