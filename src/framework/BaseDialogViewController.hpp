#pragma once

#include "framework/BaseViewController.hpp"

class Dialog;

// A step that is one dialog on the current screen, and over when that has closed.
class BaseDialogViewController : public BaseViewController {
protected:
    virtual Owned<Dialog> createDialog() = 0;
    void onStart() override;
};
