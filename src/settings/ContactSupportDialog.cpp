#include "settings/ContactSupportDialog.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "framework/ImageUtil.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/SupportMail.hpp"
#include "sound/SoundManager.hpp"

namespace {

constexpr ContactSupportDialog::Problem PROBLEMS[] = {{"contact_support_problem1", "con_supp_mail_descr2_andr", true},
                                                      {"contact_support_problem2", "con_supp_mail_descr3"},
                                                      {"contact_support_problem3", "con_supp_mail_descr4"},
                                                      {"contact_support_problem4", "con_supp_mail_descr1"}};

void tell(Outcome outcome) {
    Screen* screen = app().screens().currentScreen();
    const bool isSent = outcome == Outcome::done;
    if (screen)
        screen->addDialog(make<OKInfoDialog>(getText(isSent ? "contact_support_sent" : "contact_support_problem_2"),
                                             isSent ? "MailSendPopupIconMc" : "ErrorMailSendPopupIconMc"));
}

} // namespace

void ContactSupportDialog::onMake() {
    CloseInfoDialog::onMake();
    setSize(1052, 1130);
    createBlackBack();
    createDialog();
    addPart(ImageUtil::createStaticMovie("ContactSupportDialogIcon_static", app().uiLib()), {526, -6});
    addText(getText("contact_support_title"), {526, 206}, {.size = 84, .maxWidth = 900, .vertical = "center"});
    double y = 366;
    for (const Problem& problem : PROBLEMS) {
        addButton(problem.topic, {526, y}, {.color = ButtonImagesData::BLUE, .maxTextWidth = 680, .width = 800},
                  Action<>(this, [this, &problem] { write(problem); }));
        y += 186;
    }
    createCloseButton();
    present({});
}

void ContactSupportDialog::write(const Problem& problem) {
    app().snd().playSound("ClickS");
    startDestroy();
    const AppData& data = app().data();
    std::string description = getText(problem.description);
    if (problem.asksForOrder) { // its last sentence leads to that page
        const std::string& page = Config::CONFIG.payments;
        description =
            page.empty() ? description.substr(0, description.rfind(". ") + 1) : description + " " + page + ".";
        description += "\nGoogle Order Number:";
    }
    const int level = data.levelNum == -1 ? data.maxDoneLevel : data.levelNum;
    SupportMail::send({.title = getText("con_supp_mail_title"),
                       .reason = getText(problem.topic),
                       .description = description,
                       .deleteText = getText("con_supp_mail_not_delete"),
                       .data = {{"Player ID", data.playerId},
                                {"Level", std::to_string(level)},
                                {"MaxDoneLevel", std::to_string(data.maxDoneLevel)}}},
                      &app(), &tell);
}
