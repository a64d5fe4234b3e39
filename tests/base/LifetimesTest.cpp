/*
 * Tests objects that may end at any moment, together with the links, actions and event listeners
 * that still point at them. Lamps write into one log owned by the fixture, and comparing that text
 * checks both which calls happened and in what order. Ended objects are released by
 * Object::freeDestroyed, which the fixture calls after each test before it expects that none are
 * left.
 */
#include "base/Action.hpp"
#include "base/EventSender.hpp"

#include <gtest/gtest.h>
#include <string>

namespace {

struct Lamp : Object {
    explicit Lamp(std::string& log) : log(log) {}
    void onDestroy() override { log += "off "; }
    void shine() { log += "shine "; }
    // Writes "s1 " for a dispatch(1) with a living sender and "-1 " when the sender is null.
    void hear(Lamp* sender, const int& n) { log += (sender ? "s" : "-") + std::to_string(n) + " "; }
    EventSender<Lamp, int> event{this};
    std::string& log;
};

struct LifetimesTest : testing::Test {
    void TearDown() override {
        Object::freeDestroyed();
        EXPECT_EQ(Object::count, 0);
    }
    std::string log;
};

TEST_F(LifetimesTest, OwnerEndsItOnceAndLinksForget) {
    auto lamp = make<Lamp>(log);
    Link<Lamp> link = lamp.get();
    Action<> shine = Action<>::of<&Lamp::shine>(lamp.get());
    EXPECT_EQ(shine, Action<>::of<&Lamp::shine>(lamp.get()));
    shine();
    // The owner still holds the lamp here, but the link is already false and the action does
    // nothing. The later reset adds no second "off ".
    lamp->destroy();
    EXPECT_FALSE(link);
    shine();
    lamp.reset();
    EXPECT_EQ(log, "shine off ");
}

TEST_F(LifetimesTest, LinksKnowOnlyTheirOwnObject) {
    const Link<Lamp> old = make<Lamp>(log).get(); // gone at once
    Object::freeDestroyed();
    const auto next = make<Lamp>(log); // perhaps in the same place
    const Link<Lamp> link = next.get();
    EXPECT_FALSE(old);
    EXPECT_TRUE(link);
    next->destroy();
    EXPECT_FALSE(link);
    EXPECT_FALSE(Link<Lamp>(next.get())) << "it has ended";
}

TEST_F(LifetimesTest, ActionMayDestroyItsHolder) {
    struct Button : Object {
        Action<> tap;
    };
    auto lamp = make<Lamp>(log);
    auto button = make<Button>();
    button->tap = Action<>(lamp.get(), [&] {
        // This destroys the action that is just running, so the lambda and its captures have to
        // outlive the button until the last line has written to the log.
        button.reset();
        Object::freeDestroyed();
        log += "still here ";
    });
    button->tap();
    EXPECT_EQ(log, "still here ");
}

TEST_F(LifetimesTest, FailingMakeLeavesNothing) {
    struct Broken : Object {
        void onMake() override { throw 1; }
    };
    EXPECT_THROW(make<Broken>(), int);
    struct Unborn : Object {
        explicit Unborn(Link<Unborn>& seen) {
            // The link is taken before the constructor throws, so it must turn false although make
            // never returned an object.
            seen = this;
            throw 1;
        }
    };
    Link<Unborn> seen;
    EXPECT_THROW(make<Unborn>(seen), int);
    EXPECT_FALSE(seen);
}

TEST_F(LifetimesTest, ListenersHearInOrderAndOnce) {
    auto bell = make<Lamp>(log), a = make<Lamp>(log), b = make<Lamp>(log);
    bell->event.addListener<&Lamp::hear>(a.get());
    bell->event.addListener<&Lamp::hear>(a.get());
    bell->event.listenOnce<&Lamp::hear>(a.get());
    bell->event.listenOnce(b.get(), [&] {
        log += "once ";
        // Permanent listeners go first, then the once ones until none are left. So "added " still
        // belongs to dispatch(1) and stands before "s2 ".
        bell->event.listenOnce(b.get(), [&] { log += "added "; });
    });
    bell->event.dispatch(1);
    bell->event.dispatch(2);
    EXPECT_EQ(log, "s1 s1 once added s2 ");
}

TEST_F(LifetimesTest, NewcomerInTheMemoryOfAForgottenOneIsHeard) {
    auto bell = make<Lamp>(log);
    for (int i = 0; i < 3; ++i) {
        auto guest = make<Lamp>(log);
        // A repeated listener counts once, so an entry left by a freed guest at the same address
        // could swallow the new one.
        bell->event.addListener<&Lamp::hear>(guest.get());
        bell->event.dispatch(i);
        guest.reset();
        Object::freeDestroyed();
    }
    EXPECT_EQ(log, "s0 off s1 off s2 off ");
}

TEST_F(LifetimesTest, OnceListenerMayRingAgain) {
    auto bell = make<Lamp>(log), a = make<Lamp>(log);
    // A once listener is taken out before it is called, or this inner dispatch would call it again
    // without end.
    bell->event.listenOnce(a.get(), [&] { bell->event.dispatch(2); });
    bell->event.listenOnce<&Lamp::hear>(a.get());
    bell->event.dispatch(1);
    EXPECT_EQ(log, "s2 ");
}

TEST_F(LifetimesTest, ChangesDuringDispatch) {
    auto bell = make<Lamp>(log), a = make<Lamp>(log), gone = make<Lamp>(log);
    bell->event.addListener(a.get(), [&] {
        log += "first ";
        bell->event.removeListener<&Lamp::hear>(a.get()); // still heard this time
        gone.reset();                                     // not heard any more
        // Listeners added during a dispatch wait for the next one, so the log has no "late ".
        bell->event.addListener(a.get(), [&] { log += "late "; });
    });
    bell->event.addListener<&Lamp::hear>(a.get());
    bell->event.addListener<&Lamp::hear>(gone.get());
    bell->event.dispatch(1);
    EXPECT_EQ(log, "first off s1 ");
}

TEST_F(LifetimesTest, SenderDestroyedByListener) {
    auto bell = make<Lamp>(log), a = make<Lamp>(log);
    // The permanent listener after this one still hears, with a null sender, but the once listener
    // and the second dispatch stay silent.
    bell->event.addListener(a.get(), [&] { bell->destroy(); });
    bell->event.addListener<&Lamp::hear>(a.get());
    bell->event.listenOnce<&Lamp::hear>(a.get());
    bell->event.dispatch(1);
    bell->event.dispatch(2);
    EXPECT_EQ(log, "off -1 ");
    EXPECT_FALSE(bell->event.isListened());
}

} // namespace
