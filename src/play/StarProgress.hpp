#pragma once

// The bar of the collected tiles, with a star where each of the three is earned.

#include "framework/View.hpp"

class Image;
class Goals;

class StarProgress : public View {
public:
    StarProgress(Container& parent, const Goals& goals) : _parent(parent), _goals(goals) {}
    void update();

private:
    void onMake() override;
    void light(int star);

    Container& _parent;
    const Goals& _goals;
    Ref<Image> _fill;
    std::vector<Ref<Image>> _stars;
    int _litCount = 0;
};
