#pragma once

// One item of a reward on its flight to the counter; it may stand for several.

#include "framework/View.hpp"

class FlyingBonusParticle : public View {
public:
    static double SPEED();            // stage units a second
    static int flyingCount(int good); // counters leave it out, and so climb with every landing

    void create(std::string iconName, int addCount, double delay, Point start, std::optional<Point> end);
    virtual void addBonusByIconName();     // what the landing does
    void follow() { _isFollowing = true; } // another one that has rung
    EventSender<FlyingBonusParticle> onEndPosEvent{this};

protected:
    void onMake() override;
    void onDestroy() override;
    virtual void createParticleSound();
    virtual Ref<DisplayObject> createFlyingIcon();
    virtual void createDirection(); // the flight; ends with onEndPoint()
    void onEndPoint();

    std::string _iconName;
    int _addCount = 0; // until it has landed
    bool _isFollowing = false;
    Point _endPos;

private:
    static inline std::vector<FlyingBonusParticle*> _particles;
};
