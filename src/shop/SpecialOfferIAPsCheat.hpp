#pragma once

// For a store that looks through a new version: opens every starter pack and special offer, whenever it likes.

#include "ui/SpecialCheatDialog.hpp"

class SpecialOfferIAPsCheat : public SpecialCheatDialog {
public:
    SpecialOfferIAPsCheat() : SpecialCheatDialog("Special offers") {}

private:
    void onMake() override;
};
