/*
 * Hands the created dialog over to the current screen and keeps only a listener, which completes
 * the step.
 */
#include "framework/BaseDialogViewController.hpp"

#include "app/Application.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/Dialog.hpp"

void BaseDialogViewController::onStart() {
    Dialog* dialog = app().screens().currentScreen()->addDialog(createDialog());
    dialog->removeEvent.addListener(this, [this] { complete(); });
}
