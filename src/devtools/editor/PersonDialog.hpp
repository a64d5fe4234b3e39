#pragma once

// Who is drawing levels here: their server keeps it with each of them.

#include "ui/Dialog.hpp"

class CheckBoxElement;

class PersonDialog : public Dialog {
public:
    explicit PersonDialog(Action<> reopen) : _reopen(std::move(reopen)) {} // the current screen

private:
    void onMake() override;
    void onSave();
    void showError();

    const Action<> _reopen;
    CheckBoxElement* _selected = nullptr;
    std::string _name; // of the selected one
    Ref<TextField> _error;
};
