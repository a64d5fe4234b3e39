#include "map/AllLevelsDoneDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/services/Services.hpp"
#include "play/Confetti.hpp"
#include "sound/SoundManager.hpp"

void AllLevelsDoneDialog::onMake() {
    Dialog::onMake();
    const auto close = Action<>::of<&AllLevelsDoneDialog::onClose>(this);
    setSize(1008, 1120);
    createBlackBack();
    createDialog(false);
    createTitle(getText("congrats_all_levels"));
    addText(getText("all_done_levels_1"), {504, 150}, {.size = 56, .maxWidth = 800});
    for (const char* movie : {"dialog_shine", "AllLevelDoneIcon"})
        clock().add(addPart(ImageUtil::createLoopPlayMovie(movie, app().uiLib()), {504, 490}).get());
    addTextBox(getText("all_done_levels_2"), {104, 740, 800, 160}, {.size = 56});
    addOkButton({504, 1020}, close);
    app().snd().playSound("AllLevelsDoneS");
    Main::instance().services().notifications->cancelAll(); // there is nothing to come back for
    Confetti::rain(*this, 0.5, 40);
    present(close);
}
