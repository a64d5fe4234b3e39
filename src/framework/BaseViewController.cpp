/*
 * Owns its child steps: addController stores and starts one, and its `completed` event leads back
 * to removeController, which destroys it.
 */
#include "framework/BaseViewController.hpp"

#include <algorithm>

void BaseViewController::addController(Owned<BaseViewController> child) {
    BaseViewController* added = child.get();
    added->completed.addListener<&BaseViewController::removeController>(this);
    // Stored before start(), as a child may complete within it, and removeController has to find
    // it here by then.
    _children.push_back(std::move(child));
    added->start();
}

void BaseViewController::removeController(BaseViewController* child) {
    const auto it = std::find_if(_children.begin(), _children.end(), [&](auto& c) { return c.get() == child; });
    if (it == _children.end()) return;
    const Owned<BaseViewController> ending = std::move(*it); // it may take others along
    _children.erase(it);
}

void BaseViewController::onDestroy() {
    while (!_children.empty()) {
        const Owned<BaseViewController> last = std::move(_children.back());
        _children.pop_back();
    }
}
