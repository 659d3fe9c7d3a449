/*
 * Runs the web client against a real server on this machine, which listens in a thread of its own.
 * A request goes on in the background, and finished() keeps calling runPosted() until it is done,
 * since callbacks are delivered there. The tests cover bodies and headers, kinds of failure, local
 * files, and requests whose asker, handle or client goes away before the answer comes.
 */
#include "base/files.h"
#include "base/main_thread.h"
#include "platform/http.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <future>
#include <thread>

namespace pelagor {
namespace {

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        auto leadsTo = [](const std::string& address) {
            return [address](const httplib::Request&, httplib::Response& answer) { answer.set_redirect(address); };
        };
        server.Get("/list.json", [](const httplib::Request&, httplib::Response& answer) {
            answer.set_header("Date", "Mon, 01 Jan 2024 00:00:00 GMT");
            answer.set_content(std::string("a\0b", 3), "application/json");
        });
        server.Get("/moved", leadsTo("/list.json"));
        server.Get("/trap", leadsTo("file:///etc/hostname"));
        server.Get("/slow", [this](const httplib::Request&, httplib::Response& answer) {
            // The future can be taken only once, so a test may ask for /slow a single time.
            gate.get_future().wait();
            answer.set_content("late", "text/plain");
        });

        // The port is bound before the thread starts, so root is known by then. The constructor
        // returns only when the server runs, so no request comes too early.
        root = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        serving = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~HttpTest() override {
        web = nullptr;  // the server waits for open lines
        server.stop();
        serving.join();
        forgetPosted();
    }

    const HttpRequest& finished(std::shared_ptr<const HttpRequest> request) {
        // Waits at least five seconds before giving up, with a millisecond or more for each round.
        // The request is then put into kept, or the returned reference could outlive it.
        for (int i = 0; i < 5000 && !request->done; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            runPosted(0);
        }
        EXPECT_TRUE(request->done);
        kept.push_back(request);
        return *request;
    }

    httplib::Server server;
    std::promise<void> gate;
    std::string root;
    std::thread serving;
    std::vector<std::shared_ptr<const HttpRequest>> kept;
    std::unique_ptr<HttpClient> web = webClient();
};

TEST_F(HttpTest, GetsBodiesAndHeaders) {
    for (auto path : {"/list.json", "/moved"}) {
        auto& answer = finished(web->get(root + path));
        EXPECT_EQ(answer.body, std::string("a\0b", 3));
        EXPECT_EQ(answer.headers.at("date"), "Mon, 01 Jan 2024 00:00:00 GMT");
        EXPECT_TRUE(!answer.failed() && answer.error.empty() && answer.status == 200 && answer.arrived == 3);
    }
    auto& head = finished(web->head(root + "/list.json"));
    EXPECT_EQ(head.body, "");
    EXPECT_EQ(head.headers.at("date"), "Mon, 01 Jan 2024 00:00:00 GMT");
}

TEST_F(HttpTest, TellsFailuresApart) {
    auto& missing = finished(web->get(root + "/missing"));
    EXPECT_TRUE(missing.httpError && !missing.networkError && missing.status == 404 && !missing.error.empty());
    // All four count as network errors, the first even though a server did answer: its redirect
    // leads to a file address, which isn't followed.
    const std::string unreachable[] = {root + "/trap", "http://127.0.0.1:1/", "file:///etc/hostname", "/no/such/file"};
    for (auto& address : unreachable) {
        auto& answer = finished(web->get(address));
        EXPECT_TRUE(answer.networkError && !answer.httpError) << address;
        EXPECT_TRUE(!answer.error.empty() && answer.body.empty()) << address;
    }
}

TEST_F(HttpTest, AProxyIsNotAskedForThisMachine) {
    // If this proxy were used, the request would fail instead of giving 200.
    setenv("http_proxy", "http://127.0.0.1:1", 1);  // where no server listens
    EXPECT_EQ(finished(web->get(root + "/list.json")).status, 200);
    unsetenv("http_proxy");
}

TEST_F(HttpTest, ReadsLocalFiles) {
    // The space and the %20 show that a path is used as it stands and not decoded like a web
    // address.
    auto name = "pelagor http test%20 " + std::to_string(getpid());
    auto path = (std::filesystem::temp_directory_path() / name).string();
    ASSERT_TRUE(writeFile(path, "local"));
    EXPECT_EQ(finished(web->get(path)).body, "local");
    std::filesystem::remove(path);
}

TEST_F(HttpTest, ARequestEndsWithoutItsAsker) {
    struct Asker : Living { void OnAnswer() { ADD_FAILURE(); } };
    auto asker = std::make_unique<Asker>();
    int answers = 0;
    // A weak pointer doesn't keep the request alive, so the test can see when the client lets go
    // of it.
    std::weak_ptr<const HttpRequest> left = web->get(root + "/list.json", bind(asker.get(), &Asker::OnAnswer));
    auto slow = web->get(root + "/slow", always([&](const HttpRequest& request) {
        answers += request.body == "late";
    }));

    // The asker goes before runPosted() can deliver the answer. Its request still has to end,
    // without a call to OnAnswer and without waiting for the slow one.
    asker = nullptr;
    for (int i = 0; i < 5000 && !left.expired(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        runPosted(0);
    }
    EXPECT_TRUE(left.expired());
    EXPECT_FALSE(slow->done);

    gate.set_value();
    finished(slow);
    EXPECT_EQ(answers, 1);
}

TEST_F(HttpTest, NobodyWaitsForWhatIsForgottenOrEndless) {
    // Changed by the server's threads and read by the test, hence atomic.
    std::atomic<int> open = 0;
    server.Get("/endless", [&](const httplib::Request&, httplib::Response& answer) {
        ++open;
        auto more = [](size_t, httplib::DataSink& sink) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return sink.write("more", 4);
        };
        answer.set_chunked_content_provider("application/octet-stream", more, [&](bool) { --open; });
    });
    auto& tooLong = finished(web->get(root + "/endless", {}, 100));
    EXPECT_TRUE(tooLong.networkError);
    EXPECT_EQ(tooLong.error, "longer than 100 bytes");

    auto held = web->get(root + "/endless");
    while (held->arrived < 8) std::this_thread::yield();  // the server doesn't say how long it will be
    // Giving up the handle of a request without a callback has to stop the transfer; the server
    // then ends its answer and lowers open.
    held.reset();
    for (int i = 0; i < 5000 && open > 0; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(open, 0);
}

TEST_F(HttpTest, TheClientGoesWithoutWaiting) {
    auto slow = web->get(root + "/slow");
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    auto start = std::chrono::steady_clock::now();
    web = nullptr;
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));  // a silent server has 30
    EXPECT_FALSE(slow->done);
    // Lets the handler return; the destructor joins the server's thread and would otherwise wait
    // for it without end.
    gate.set_value();
}

}  // namespace
}  // namespace pelagor
