#include "net/entrance.h"

#include "base/json.h"
#include "base/log.h"
#include "base/main_thread.h"
#include "base/text.h"
#include "core/cipher.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "net/url_parser.h"

#include <algorithm>

namespace pelagor {

namespace {

constexpr double Patience = 3000;  // milliseconds for each address
enum { TimedOut = 101, NoEntry = 102 };
constexpr int TimedOutMessage = 1213, NoEntryMessage = 1214;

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

// The first entry of the version counts, whatever stands in it.
Data_FrontServer_Status readEntry(const std::string& document, int version) {
    auto servers = fromJson<Data_ServerIP>(document).Datas;
    auto entry = std::ranges::find(servers, version, &Struct_ServerIP::ID);
    if (entry == servers.end()) return {};
    return {entry->Status, entry->Message, URLParser::ParseMultiUrl(entry->IP)};
}

// Lives as long as an answer or the end of its patience is to come.
struct Lookup : std::enable_shared_from_this<Lookup> {
    HttpClient& web;
    int version;
    std::vector<std::string> urls;
    EnteranceServerRequest_Status::Callback callback;
    Data_FrontServer_Status failure;  // of the last address
    std::size_t asked = 0;
    Appointment timeUp;

    Lookup(HttpClient& web, int version, std::vector<std::string> urls, EnteranceServerRequest_Status::Callback callback)
        : web(web), version(version), urls(std::move(urls)), callback(std::move(callback)) {}

    void askNext() {
        if (asked == urls.size()) return callback(failure);
        auto self = shared_from_this();
        auto attempt = ++asked;
        timeUp = after(Patience, always([self] { self->fail(TimedOut, PGGameMessage::GetMessage(TimedOutMessage)); }));
        web.get(urls[attempt - 1], always([self, attempt](const HttpRequest& answer) {
            if (attempt == self->asked && self->timeUp.pending()) self->hear(answer);  // else it comes too late
        }));
    }

    void hear(const HttpRequest& answer) {
        timeUp.cancel();
        if (answer.failed()) return fail(EnteranceServerRequest_Status::HttpFailed, answer.error);
        auto& url = urls[asked - 1];
        std::string document = answer.body;
        if (lowerCase(url).find("byte.json") != url.npos) applyMask(document, UserDataMask);
        Data_FrontServer_Status entry;
        try {
            entry = readEntry(document, version);
        } catch (const DataError& problem) {
            logError(url + ": " + problem.what());
        }
        if (entry.IPs.empty()) fail(NoEntry, PGGameMessage::GetMessage(NoEntryMessage));
        else callback(entry);
    }

    void fail(int status, std::string message) {
        failure = {status, std::move(message), {}};
        askNext();
    }
};

}  // namespace

void EnteranceServerRequest_Status::GetFrontServerIPs(HttpClient& web, int version, const std::vector<std::string>& urls, Callback callback) {
    std::make_shared<Lookup>(web, version, URLParser::RebuildURLList(urls), std::move(callback))->askNext();
}

}  // namespace pelagor
