#pragma once

// Stands before every level that is started from the map or after a result: its stars so far, its goals, and play. After a
// lost one, there may be one more move for an advertisement.

#include "play/PreLevelData.hpp"
#include "play/StarsTasksDialog.hpp"

class SpecialOfferBottomElement;

class PreLevelDialog : public StarsTasksDialog {
public:
    explicit PreLevelDialog(const PreLevelData& data);
    ~PreLevelDialog() override;

private:
    void onMake() override;
    bool canWatchForMove() const;
    void offerMove();
    void onDestroy() override;
    void onPlay();
    void onClose() override;

    const PreLevelData _data;
    Owned<SpecialOfferBottomElement> _offer;
};
