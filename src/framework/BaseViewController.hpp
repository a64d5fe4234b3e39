#pragma once

// One step of something that takes several: a question, a request, another question. It starts further steps as its
// children and tells its owner when it is over. A child ends when it has completed.

#include "base/EventSender.hpp"

class BaseViewController : public Object {
public:
    void start() { onStart(); }
    EventSender<BaseViewController> completed{this};

protected:
    virtual void onStart() {}
    virtual void onCompleted() { completed.dispatch(); }
    void complete() { onCompleted(); }

    // Starts it. Who wants to answer its completion while it still lives listens before.
    void addController(Owned<BaseViewController> child);
    void removeController(BaseViewController* child);
    void onDestroy() override; // the last child first

private:
    std::vector<Owned<BaseViewController>> _children;
};
