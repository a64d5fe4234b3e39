/*
 * Starts the program at several window sizes and checks what it makes of each screen: its class,
 * the strips to keep free at the top and bottom, and the height that a banner takes. The second
 * test also feeds DeviceInfo by hand, after start() has set it up.
 */
#include "Fixture.hpp"

#include "framework/DeviceInfo.hpp"
#include "framework/DeviceUtils.hpp"

namespace {

struct DeviceTest : FrameworkTest {};

TEST_F(DeviceTest, KnowsItsScreen) {
    struct Case {
        int width, height;
        bool isPhone, isLong, hasNotch;
        double top, bottom; // stage units
    };
    // Safe zones are pixels scaled to a stage 1536 wide: for 1125 x 2436, 132 pixels give 132 *
    // 1536 / 1125 = 180.224.
    for (const Case& c : {Case{1080, 1920, true, true, false, 0, 0},
                          {800, 1280, true, false, false, 0, 0},
                          {1536, 2048, false, false, false, 0, 0},
                          {1125, 2436, true, true, true, 180.224, 139.264},
                          {2048, 2732, false, false, false, 0, 30}}) {
        start(c.width, c.height);
        SCOPED_TRACE(testing::Message() << c.width << " x " << c.height);
        EXPECT_EQ(DeviceInfo::isPhone(), c.isPhone);
        EXPECT_EQ(DeviceInfo::isPhoneLong(), c.isLong);
        EXPECT_EQ(DeviceInfo::isiPhoneX(), c.hasNotch);
        EXPECT_NEAR(DeviceInfo::safeZoneTop(), c.top, 1e-3);
        EXPECT_NEAR(DeviceInfo::safeZoneBottom(), c.bottom, 1e-3);
    }
}

TEST_F(DeviceTest, KeepsRoomForTheBanner) {
    start(1125, 2436);
    DeviceUtils::isBanner = true;
    const double unit = 1536.0 / 1125;
    EXPECT_NEAR(DeviceUtils::bannerHeight(), (90 + 102) * unit, 1e-3);
    DeviceInfo::init(1125, 2436, 600); // 650 of the advertisements' units high
    EXPECT_NEAR(DeviceUtils::bannerHeight(), (188 + 102) * unit, 1e-3);
    // Without a banner the 102 pixels of the safe zone remain. The switch outlives the test, so it
    // has to end as false.
    DeviceUtils::isBanner = false;
    EXPECT_NEAR(DeviceUtils::bannerHeight(), 102 * unit, 1e-3);
    DeviceInfo::initSafeZone(1125, 900); // a window wider than high shows all of its corners
    EXPECT_EQ(DeviceUtils::bannerHeight(), 0);
}

} // namespace
