#pragma once

// Caption buttons with signs beside the caption: prices, rewards, advertisements, logins. They show what they are given;
// paying and granting is their owners' work. All stand around their middle; places are design units.

#include "ui/TexturedButton.hpp"

namespace FeatureButtons {

Ref<TexturedButton> createUseContinueButton(const std::string& txt, int cost, Action<> onTouched);
Ref<TexturedButton> createSpendCoinsButton(const std::string& price, Point pos, Action<> onTouched);

// Watch a film: for a move, for a diamond that the dialog shows, for a diamond.
Ref<TexturedButton> createRewardedAdPlayButton(Action<> onTouched);
Ref<TexturedButton> createRewardedAdWatchButton(Action<> onTouched);
Ref<TexturedButton> createRewardedAdFreeButton(Action<> onTouched);

// The social login; before the first one, with the diamonds that it brings.
Ref<TexturedButton> createFacebookConnectButton(std::optional<Point> pos, Action<> onTouched);
Ref<TexturedButton> createFacebookTextButton(std::optional<Point> pos, const std::string& txt, Action<> onTouched,
                                             int maxTextWidth = -1);

Ref<TouchButton> createPauseButton(Point pos, Action<> onTouched);

} // namespace FeatureButtons
