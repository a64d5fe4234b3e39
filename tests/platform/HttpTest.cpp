/*
 * Sends real requests to a WebPages server and checks what callers are told. A request belongs to
 * an owner object; http->wait() or step() moves it along, its reply goes into the inbox, and
 * inbox->deliver() calls the owner back. A callback therefore never runs inside the call that
 * asks, and finish() does both parts in that order. The tests rely on these rules for failures,
 * repeats, lost owners and a network that is switched off.
 */
#include "platform/net/Http.hpp"
#include "Fixture.hpp"
#include "WebPages.hpp"

namespace {

struct HttpTest : PlatformTest {
    void finish() { // as the driver does: time stands still while a request is out
        while (http->isBusy()) http->wait(0.05);
        inbox->deliver();
    }
    // The callback writes to locals by reference, which is sound only because finish() has
    // delivered the reply before this returns. Counting shows that it comes exactly once.
    Reply ask(Request request) {
        Reply answer;
        int answers = 0;
        http->send(me.get(), std::move(request), [&](const Reply& reply) {
            answer = reply;
            ++answers;
        });
        EXPECT_EQ(answers, 0) << "never inside the call that asks";
        finish();
        EXPECT_EQ(answers, 1);
        return answer;
    }

    WebPages server;
    Owned<Inbox> inbox = make<Inbox>();
    Owned<Network> network = make<Network>();
    Owned<Http> http = make<Http>(*inbox, *network);
    // Declared last and so destroyed first: the owner of the requests goes before the Http, the
    // network and the inbox that serve them.
    Owned<Someone> me = make<Someone>();
};

TEST_F(HttpTest, RepliesAsTheServerSays) {
    EXPECT_EQ(ask({.url = server.url + "/one"}).body, "hello from /one");
    EXPECT_EQ(ask({.url = server.url + "/moved"}).body, "hello from /new");
    const Reply missing = ask({.url = server.url + "/missing"});
    EXPECT_TRUE(missing.arrived());
    EXPECT_FALSE(missing.ok());
    EXPECT_EQ(missing.status, 404);
}

TEST_F(HttpTest, SendsMethodHeadersAndBody) {
    const auto check = [&](const std::string& method, const std::string& body) {
        finish();
        const std::string last = server.requests().back();
        EXPECT_EQ(last.substr(0, last.find("\r\n")), method + " /x HTTP/1.1");
        EXPECT_NE(last.find("X-App: 7\r\n"), std::string::npos);
        // The body starts after the empty line that ends the headers; 4 is the length of that
        // "\r\n\r\n".
        EXPECT_EQ(last.substr(last.find("\r\n\r\n") + 4), body);
    };
    const auto ignore = [](const Reply&) {};
    const std::string url = server.url + "/x", json = "{\"a\":\"ä\"}";
    http->get(me.get(), url, ignore, {{"X-App", "7"}});
    check("GET", "");
    http->post(me.get(), url, json, ignore, {{"X-App", "7"}});
    check("POST", json);
    http->put(me.get(), url, json, ignore, {{"X-App", "7"}});
    check("PUT", json);
    http->remove(me.get(), url, ignore, {{"X-App", "7"}});
    check("DELETE", "");
    const auto sent = http->takeRequests();
    ASSERT_EQ(sent.size(), 4u);
    EXPECT_EQ(sent[1].body, json);
    // Taking the list of requests also empties it.
    EXPECT_TRUE(http->takeRequests().empty());
}

TEST_F(HttpTest, FailsForGoodReasons) {
    // A limit is set low in the case that tests it, and the other requests keep the defaults. All
    // of them must end as a reply that has not arrived, without a part of a body.
    const std::pair<Request, const char*> cases[] = {
        {{.url = "http://127.0.0.1:1/"}, "nobody listens"},
        {{.url = server.url + "/silent", .idleTimeout = 0.1}, "idle"},
        {{.url = server.url + "/silent", .totalTimeout = 0.1}, "too long"},
        {{.url = server.url + "/large", .largestReply = 1000}, "too large"},
        {{.url = server.url + "/to-file"}, "led to a file"},
        {{.url = "file:///etc/hostname"}, "no web address"},
        {{.url = ""}, "no address"},
    };
    for (auto& [request, why] : cases) {
        const Reply reply = ask(request);
        EXPECT_FALSE(reply.arrived()) << why;
        EXPECT_EQ(reply.body, "") << why;
    }
}

TEST_F(HttpTest, EndsWithItsOwner) {
    for (bool isAnswered : {false, true}) {
        auto other = make<Someone>();
        http->get(other.get(), server.url + (isAnswered ? "/one" : "/silent"), [](const Reply&) { FAIL(); });
        // Steps until the reply has come in but does not deliver it, so it waits in the inbox when
        // the owner goes. In the other round the request itself is still out; it must end with its
        // owner and leave nothing busy.
        if (isAnswered)
            while (http->isBusy()) http->step();
        other.reset();
        EXPECT_FALSE(http->isBusy());
        http->step();
        inbox->deliver();
    }
}

// Whatever breaks off on a connection that was used before is repeated, but not what makes a new row.
TEST_F(HttpTest, NothingIsPostedTwice) {
    for (const auto& [method, times] : {std::pair{"POST", 1u}, {"PUT", 2u}}) {
        // Leaves a used connection open, for only on such a one is a broken request repeated. The
        // server then counts one POST but two PUTs, since a PUT can be done twice with the same
        // result.
        EXPECT_TRUE(ask({.url = server.url + "/stay"}).ok());
        EXPECT_FALSE(ask({.method = method, .url = server.url + "/hang-up", .body = "{}"}).arrived());
        EXPECT_EQ(server.requests(method).size(), times) << method;
    }
}

TEST_F(HttpTest, SwitchedOffMeansNoConnection) {
    bool isAnswered = false;
    http->get(me.get(), server.url + "/silent", [&](const Reply& reply) { isAnswered = !reply.arrived(); });
    // Gets the request under way before the network goes.
    http->step();
    network->switchOff(true);
    EXPECT_FALSE(network->isReachable());
    finish();
    EXPECT_TRUE(isAnswered) << "what is under way fails, too";
    EXPECT_FALSE(ask({.url = server.url + "/one"}).arrived());
    network->switchOff(false);
    EXPECT_TRUE(ask({.url = server.url + "/one"}).ok());
}

TEST_F(HttpTest, AnswersMayAskAgainAndFail) {
    std::string log;
    http->get(me.get(), server.url + "/one", [&](const Reply&) {
        // Asked from within the delivery, so it is still out when the first finish() returns and
        // needs the second one. The exception that follows is reported and does not take this
        // request back.
        http->get(me.get(), server.url + "/two", [&](const Reply& reply) { log = reply.body; });
        throw std::runtime_error("bad answer");
    });
    finish();
    EXPECT_EQ(errors, "bad answer\n");
    finish();
    EXPECT_EQ(log, "hello from /two");
}

} // namespace
