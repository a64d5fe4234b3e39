#pragma once

// A won level of the garden: the suns that it has brought, and how near the next chest is now.

#include "garden/BuildDialogs.hpp"

class BuildProgressBar;

class BuildCompleteDialog : public BuildBaseDialog {
public:
    ~BuildCompleteDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void onDialogShowEnd() override;
    void onNext();

    Owned<BuildProgressBar> _progressBar;
};
