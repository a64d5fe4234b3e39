/*
 * Drives a Clock by hand, one STEP at a time, and checks when its calls and tweens run. Most tests
 * log the step number together with a word, so one string proves both the moment and the order.
 * Destroyed objects are freed after a step has ended. Owners, targets and even the clock itself
 * may go or change in the middle of things, and the tests hold the clock to that.
 */
#include "Fixture.hpp"
#include "platform/display/Container.hpp"
#include "platform/time/Clock.hpp"

namespace {

struct TimeTest : PlatformTest {
    void steps(int n) {
        for (; n > 0; --n) {
            clock->advanceTime(STEP);
            Object::freeDestroyed();
        }
    }
    std::function<void()> note(const char* text) {
        // The number is the outer clock's, also when the call belongs to another clock.
        return [this, text] { log += std::to_string(clock->stepCount()) + text + " "; };
    }
    Owned<Clock> clock = make<Clock>();
    Owned<Someone> me = make<Someone>();
    Ref<Container> box = make<Container>();
    std::string log;
};

TEST_F(TimeTest, CallsComeWhenTheyAreDue) {
    clock->call(me.get(), 0, note("soon"));
    clock->call(me.get(), 0.1, note("later"));
    clock->call(me.get(), 3 * STEP, note("twice"), 2);
    // The last argument counts the runs, and 0 means without end. This one comes in steps 2 and 4,
    // and is destroyed in step 5 before its third.
    const auto endless = clock->call(me.get(), 2 * STEP, note("endless"), 0);
    clock->call(me.get(), 5 * STEP, [&] { endless->destroy(); });
    // A call without delay made in step 2 waits for step 3 rather than running in the step that
    // made it.
    clock->call(me.get(), 2 * STEP, [&] { clock->call(me.get(), 0, note("within")); });
    steps(20);
    // 0.1 seconds are six steps, where "later" meets the second "twice"; calls due together run in
    // the order in which they were made.
    EXPECT_EQ(log, "1soon 2endless 3twice 3within 4endless 6later 6twice ");
}

TEST_F(TimeTest, CallsEndWithTheirOwnerAndErrorsEndNothingElse) {
    auto gone = make<Someone>();
    clock->call(gone.get(), 2 * STEP, note("never"));
    // The owner goes in step 1, so its call due in step 2 must not come.
    clock->call(me.get(), STEP, [&] { gone.reset(); });
    clock->call(me.get(), 2 * STEP, [] { throw std::runtime_error("oh"); });
    clock->call(me.get(), 2 * STEP, note("after"));
    steps(5);
    EXPECT_EQ(log, "2after ");
    EXPECT_EQ(errors, "oh\n");
}

TEST_F(TimeTest, ClockWithinAClockStopsAlone) {
    auto level = make<Clock>();
    clock->add(level.get());
    level->call(me.get(), 3 * STEP, note("level"));
    steps(2);
    clock->remove(level.get());
    steps(10);
    EXPECT_EQ(log, "");
    // Two steps passed before the removal and none while the clock was out. Its third falls into
    // the outer clock's step 2 + 10 + 1 = 13.
    clock->add(level.get());
    steps(1);
    EXPECT_EQ(log, "13level ");
    level.reset();
    // The outer clock still held the level when it was destroyed, and must step on without it.
    steps(1);
}

TEST_F(TimeTest, TweenMovesFromWhereThingsStandThen) {
    clock->tween(box.get(), 4 * STEP).delay(2 * STEP).moveTo(40, -8).fadeTo(0).onComplete(me.get(), note("done"));
    // Set after the tween was made, yet it counts: the start is read when the delay is over. A
    // quarter of the way from (20, 0) to (40, -8) is then (25, -2).
    box->setX(20);
    steps(2);
    EXPECT_EQ(box->x(), 20);
    steps(1);
    EXPECT_EQ(box->position(), (Point{25, -2}));
    EXPECT_FLOAT_EQ(box->alpha(), 0.75);
    EXPECT_TRUE(clock->hasTweens(box.get()));
    steps(10);
    EXPECT_EQ(box->position(), (Point{40, -8}));
    EXPECT_EQ(log, "6done ");
    EXPECT_FALSE(clock->hasTweens(box.get()));
    EXPECT_THROW(clock->tween(me.get(), 1).moveTo(1, 1), std::logic_error);
}

TEST_F(TimeTest, RemovedTweensDontComplete) {
    auto other = make<Container>();
    clock->tween(box.get(), 3 * STEP).moveTo(30, 0).onComplete(me.get(), note("removed"));
    clock->tween(other.get(), 3 * STEP).fadeTo(0).onComplete(me.get(), note("target gone"));
    // In its own last step.
    clock->tween(me.get(), STEP)
        .run([&](double) { clock->removeTweens(me.get()); })
        .onComplete(me.get(), note("itself"));
    steps(1);
    EXPECT_FALSE(clock->hasTweens(me.get()));
    clock->removeTweens(box.get());
    other->destroy();
    steps(10);
    EXPECT_EQ(log, "");
    // One of three steps towards 30 was done; removal leaves things where they stand and doesn't
    // jump to the end.
    EXPECT_EQ(box->x(), 10);
}

TEST_F(TimeTest, WhatATweenHoldsMayStartAnotherAsItEnds) {
    struct Chain : Object {
        explicit Chain(std::function<void()> end) : end(std::move(end)) {}
        void onDestroy() override { end(); }
        std::function<void()> end;
    };
    for (int i = 0; i < 5; ++i) {
        auto chain = std::make_shared<Owned<Chain>>(make<Chain>([&] {
            for (int k = 0; k < 20; ++k) clock->tween(me.get(), STEP).onComplete(me.get(), [&] { log += "+"; });
        }));
        // The tween's function is the last holder of the chain, so the end of the tween destroys
        // it. Its onDestroy then adds 20 tweens while the clock is still busy with the ended ones;
        // five chains make 100.
        clock->tween(me.get(), STEP).run([chain](double) {});
    }
    steps(3);
    EXPECT_EQ(log, std::string(100, '+'));
}

TEST_F(TimeTest, FailingTweenIsToldOnceAndOver) {
    clock->tween(me.get(), 1).run([](double) { throw std::runtime_error("oh"); }).onComplete(me.get(), note("over"));
    steps(10);
    EXPECT_EQ(errors, "oh\n");
    // The error ends the tween in its first step instead of after a second, and onComplete still
    // runs, so whoever waits for it goes on.
    EXPECT_EQ(log, "1over ");
}

TEST_F(TimeTest, FliesThroughPointsAtEvenSpeed) {
    for (const double curviness : {0.0, 1.0, 1.7}) {
        box->setPosition(0, 0);
        clock->tween(box.get(), 60 * STEP).flyThrough({{100, 100}, {200, 0}}, curviness);
        Point last;
        double shortest = 1e9, longest = 0, highest = 0, nearest = 1e9;
        for (int i = 0; i < 60; ++i) {
            steps(1);
            const double way = (box->position() - last).length();
            last = box->position();
            shortest = std::min(shortest, way), longest = std::max(longest, way);
            highest = std::max(highest, last.y);
            nearest = std::min(nearest, (last - Point{100, 100}).length());
        }
        EXPECT_EQ(last, (Point{200, 0}));
        EXPECT_LT(nearest, longest);
        // Two straight legs of 141.4 take 60 steps, about 4.7 each. A step across the sharp corner
        // may come out shorter, for which the extra 3 makes room.
        EXPECT_LT(longest, shortest * 1.2 + (curviness ? 0 : 3)) << curviness; // but where it turns sharply
        EXPECT_LT(highest, 101);
    }
}

} // namespace
