#pragma once

// Stands before every level that is started from the map or after a result: its stars so far, its goals, and play. After a
// lost one, there may be one more move for an advertisement.

#include "play/PreLevelData.hpp"
#include "play/StarsTasksDialog.hpp"

class PreLevelDialog : public StarsTasksDialog {
public:
    explicit PreLevelDialog(const PreLevelData& data) : _data(data) {}

private:
    void onMake() override;
    bool canWatchForMove() const;
    void offerMove();
    void onPlay();
    void onClose() override;

    const PreLevelData _data;
};
