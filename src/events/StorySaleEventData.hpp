#pragma once

// The story sale as the makers configure it: for some days three packs lie over a picture of theirs.

#include "base/TimeUtils.hpp"

#include <optional>
#include <string>
#include <vector>

template <class R> class Fields;

// Where a picture goes; design units.
struct SalePlace {
    double x = 0, y = 0, width = 0, height = 0;
    static const Fields<SalePlace>& fields();
};

struct SaleTexts {
    std::string title, descrTop, descrBottom, buttonFree;
    static const Fields<SaleTexts>& fields();
};

struct StorySaleEventData {
    int iteration = 0;          // another number is another sale
    int availableFromLevel = 0; // done
    std::string startTime, endTime;
    std::optional<double>
        duration; // hours for each player, from the day on which their game learns of it; below 0: to the end
    std::vector<SaleTexts> localization; // by language

    // Pictures by name: PNG files in the folders 4x and 2x of the address, which is one on the makers' server unless full.
    std::string iconName, imageName, decorName, decorSideName;
    std::string dataURL;
    bool isFullURL = false;
    std::string imagesRefreshData; // older ones are fetched again
    std::optional<SalePlace> iconData, decorTopData, decorSideData;

    bool isComplete() const; // else it's none
    static const Fields<StorySaleEventData>& fields();
};
