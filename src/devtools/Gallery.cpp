/*
 * Keeps a table of named openers that show dialogs, buttons and animations with sample contents.
 * gallery() fills the table on its first call and hands out the same one afterwards;
 * openFromGallery() looks a name up and runs its opener. Dialogs are made directly, lone buttons
 * and elements are wrapped in a Showcase panel, and the two animators get a small host dialog that
 * closes itself when they finish. Openers run long after the table is filled, so they hold copies
 * of what they need. Some of them write to the live player data before they open anything.
 */
#include "devtools/Gallery.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/SavedEvents.hpp"
#include "eventui/ChestEventInfoDialogs.hpp"
#include "eventui/EventCompleteDialog.hpp"
#include "eventui/LevelUpDialogs.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "eventui/SafeEventDialog.hpp"
#include "eventui/SafeHowToPlay.hpp"
#include "eventui/WelcomeDialogChestEvent.hpp"
#include "framework/ImageUtil.hpp"
#include "friends/FriendsDialogs.hpp"
#include "garden/BuildNotices.hpp"
#include "map/AllLevelsDoneDialog.hpp"
#include "map/SmartDailyBonusDialog.hpp"
#include "play/CompleteDialog.hpp"
#include "play/DefeatDialog.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "play/LevelScreen.hpp"
#include "play/PauseDialog.hpp"
#include "play/PreLevelDialog.hpp"
#include "player/AppData.hpp"
#include "rules/BoardState.hpp"
#include "screens/ScreenManager.hpp"
#include "settings/AccountDeletionDialogs.hpp"
#include "settings/ClearProgressConfirmDialog.hpp"
#include "settings/ContactSupportDialog.hpp"
#include "settings/PromptDialogs.hpp"
#include "settings/RateUsDialogs.hpp"
#include "settings/SettingsDialog.hpp"
#include "shop/AdsDialogs.hpp"
#include "shop/BoostersDialog.hpp"
#include "shop/DiamondsDialog.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "store/IAPItemData.hpp"
#include "ui/BonusAnimator.hpp"
#include "ui/BoosterSlot.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/CharacterTextAnimator.hpp"
#include "ui/CheckBox.hpp"
#include "ui/CounterElement.hpp"
#include "ui/DiamondCounter.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/InfoDialogs.hpp"
#include "ui/LanguageButtons.hpp"
#include "ui/MoreGamesDialog.hpp"
#include "ui/PopUpDialog.hpp"
#include "ui/RewardBigIconElement.hpp"

namespace {

// A panel that shows one thing in its middle.
class Showcase : public CloseInfoDialog {
public:
    explicit Showcase(std::function<Ref<DisplayObject>()> make) : _make(std::move(make)) {}

protected:
    void onMake() override {
        CloseInfoDialog::onMake();
        setSize(1000, 800);
        createBlackBack();
        createDialog();
        createCloseButton();
        // The factory runs here, once for each panel, so a new opening shows a new object. The
        // point {500, 400} is half of the 1000 by 800 set above, and alignPivot() puts the
        // object's own middle on it; change the size and the point together.
        addPart(_make(), {500, 400})->alignPivot();
        present(Action<>::of<&Showcase::onClose>(this));
    }

private:
    std::function<Ref<DisplayObject>()> _make;
};

// How a level ended, with so many stars and goals.
const BoardState& sampleEnd(int stars, int tasks, bool isWon) {
    // One static state serves all calls: the reference stays valid after the return, but the next
    // call rewrites what it points to. The goals are cleared below for the same reason, or those
    // of the previous call would still be in the list.
    static BoardState state;
    static constexpr int KINDS[] = {5, TaskData::GIFT, 32, 36};
    state.levelScore = 9630 * stars;
    state.goals.starCount = stars;
    state.goals.taskCells.clear();
    // KINDS has four entries, so tasks must not go above 4. In a won level each goal ends with 25,
    // the same number as its second field. In a lost one only the first goal does, and the others
    // get 7 * i: four goals end with 25, 7, 14 and 21.
    for (int i = 0; i < tasks; ++i)
        state.goals.taskCells.push_back({KINDS[i], 25, false, isWon || i == 0 ? 25 : 7 * i});
    return state;
}

// Builds the offer for one sale type and look. Only the orange special offer gets the long prices
// in kr, which take more room than the dollar ones. Purple holds 300 diamonds, the other looks
// 110. The end is counted from the moment of the call, and the openers call this when they run, so
// a newly opened dialog has 23 hours and 41 minutes left.
IAPData sampleSale(IAPData::SaleType type, IAPData::PackType look) {
    const bool hasLongPrice = type == IAPData::SALE_SPECIAL_OFFER && look == IAPData::ORANGE;
    return {.saleType = type,
            .product = "fv_newstarter_" + std::to_string(look),
            .packType = look,
            .contents = {{DiamondId, look == IAPData::PURPLE ? 300 : 110}, {Bomb1Id, 3}, {Bomb2Id, 3}, {Bomb3Id, 3}},
            .discount = 38,
            .priceNew = hasLongPrice ? "1 299,00 kr" : "$14.99",
            .priceOld = hasLongPrice ? "2 599,00 kr" : "$23.99",
            .end = TimeUtils::now() + 23 * TimeUtils::HOUR + 41 * TimeUtils::MINUTE};
}

// Takes the contents from IAPItemData and makes up the rest. The product, such as fv_pack3 for
// pack 3, must be known there, because the result is dereferenced at once. Pack 5 alone has no
// text; the others get a fixed line with a translated one under it.
IAPData sampleDeal(int pack) {
    const std::string product = "fv_pack" + std::to_string(pack);
    return {.product = product,
            .contents = IAPItemData::getDataByProduct(product)->contents,
            .discount = 38,
            .priceNew = "$14.99",
            .priceOld = "$23.99",
            .end = TimeUtils::now() + TimeUtils::DAY,
            .text = pack == 5 ? "" : "Only today! Get it now!\n" + getText("extra_awesome_deal_txt")};
}

// Rewards that open over a dark screen and fly to their counters.
class RewardShow : public Dialog {
public:
    explicit RewardShow(std::vector<GiftBoosterData> gifts) : _gifts(std::move(gifts)) {}

protected:
    void onMake() override {
        Dialog::onMake();
        createBlackBack();
        createPanel();
        _counter = make<DiamondCounter>(Point{adaptSize(1064), adaptSize(18)}, false);
        addChild(_counter->content());
        // The animator is handed this dialog's content and panel, so createPanel() has to run
        // before this.
        _animator = make<BonusAnimator>(content(), _panel);
        _animator->EventBonusesEndFly.addListener(this, [this] {
            _animator->hideBoosters();
            startDestroy();
        });
        _animator->showBoosters();
        _animator->onSelectedPanel();
        // The places depend on the number of gifts, and gift i starts from place i, so there must
        // be at least as many places as gifts.
        const auto& places = BonusAnimator::REWARD_ELEMENTS_POSITIONS(int(_gifts.size()));
        for (size_t i = 0; i < _gifts.size(); ++i) _gifts[i].startPos = places[i];
        // The flight starts after a delay of 0.7, when the boosters have already been shown.
        // _gifts is read only then, with the start positions that were filled in above.
        addDelayedCall(0.7,
                       [this] { _animator->startBoostersAnimation(BonusAnimator::adaptBonusesPositions(_gifts)); });
    }
    void onDestroy() override {
        // The animator goes first: it was built on this dialog's content and panel, so it is
        // released before the base class takes its turn.
        _animator.reset();
        _counter.reset();
        Dialog::onDestroy();
    }

private:
    std::vector<GiftBoosterData> _gifts;
    Owned<DiamondCounter> _counter;
    Owned<BonusAnimator> _animator;
};

// A word that comes and goes letter by letter.
class WordShow : public Dialog {
public:
    // Only the pointers are kept, so both strings must outlive the dialog. The callers pass
    // literals, which do.
    WordShow(const char* textId, const char* sample, CharacterTextAnimator::CharStyle style)
        : _textId(textId), _sample(sample), _style(style) {}

protected:
    void onMake() override {
        Dialog::onMake();
        createBlackBack();
        createPanel();
        const Main& main = Main::instance();
        _word = make<CharacterTextAnimator>(getText(_textId), _sample);
        // Style, delays, width, position and listener are all set before create() is called, and
        // the content joins the dialog only after it.
        _word->charStyle = _style;
        _word->charDelay = 0.06;
        _word->hideDelay = 1;
        _word->maxWidth = 1400;
        // The stage height is turned back into design units before it is halved, so that it is in
        // the same units as the 768 beside it.
        _word->setPosition({768, DeviceAdapt::deAdaptSize(main.stageHeight()) / 2});
        _word->onAllAnimationsCompleteEvent.addListener(this, [this] { startDestroy(); });
        _word->create();
        addChild(_word->content());
    }
    void onDestroy() override {
        _word.reset();
        Dialog::onDestroy();
    }

private:
    const char *_textId, *_sample;
    CharacterTextAnimator::CharStyle _style;
    Owned<CharacterTextAnimator> _word;
};

} // namespace

const Gallery& gallery() {
    // An empty map means that this is the first call. Entries go in through operator[], so a
    // second one under the same name would silently replace the first; variants therefore carry a
    // suffix, as in "PopUpDialog icon".
    static Gallery all;
    if (!all.empty()) return all;

    // Needs a current screen. openFromGallery() checks for one before it runs an opener; code that
    // calls an entry of the map by itself has to do the same.
    const auto add = [](Owned<Dialog> dialog) { app().screens().currentScreen()->addDialog(std::move(dialog)); };
    // This helper captures by reference because it is used only while the table is being filled.
    // The opener it stores copies add and the factory, since both locals are gone by the time it
    // runs.
    const auto show = [&](const char* name, std::function<Ref<DisplayObject>()> make_) {
        all[name] = [add, make_] { add(make<Showcase>(make_)); };
    };
    // An empty action for the samples that ask for a callback, so that pressing them has no
    // handler to run.
    const Action<> nothing;

    all["AndroidExitDialog"] = [add] { add(make<AndroidExitDialog>()); };
    // The cast gives null when the current screen is not a LevelScreen, and the dialog is then
    // made with null.
    all["PauseDialog"] = [add] { add(make<PauseDialog>(dynamic_cast<LevelScreen*>(app().screens().currentScreen()))); };
    all["RestartLevelConfirmDialog"] = [add] { add(make<RestartLevelConfirmDialog>()); };
    all["InfoSimpleDialog"] = [add] { add(make<InfoSimpleDialog>(getText("no_internet"))); };
    // One opening adds a dialog for each entry of Goods::all(), all of them in the same call, with
    // 3 pieces in each.
    all["BatchDialog"] = [add] {
        for (const Good& good : Goods::all()) add(make<BatchDialog>(Reward{good.id, 3}));
    };
    for (int day = 1; day <= 7; ++day)
        all["SmartDailyBonusDialog " + std::to_string(day)] = [add, day] { add(make<SmartDailyBonusDialog>(day)); };
    // The first pair names its type and the braces after it take the same one. The init-captures
    // copy the two pointers out of the pair, which is gone after the loop, while the literals they
    // point to remain.
    for (const auto& [text, icon] : {std::pair{"no_internet", "NoInternetPopupIconMc"},
                                     {"contact_support_sent", "MailSendPopupIconMc"},
                                     {"contact_support_problem_2", "ErrorMailSendPopupIconMc"},
                                     {"connect_facebook_desc", "facebPopupIcon2Mc"},
                                     {"connect_facebook_desc_2", "facebPopupIconMc"},
                                     {"facebook_logout_desc", "facebPopupIconMc"},
                                     {"purchase_failed_desc1", "purchasePopupIconMc"},
                                     {"purchase_failed_desc2", "purchasePopupIconMc"}})
        all[std::string("OKInfoDialog ") + text] = [add, text = text, icon = icon] {
            add(make<OKInfoDialog>(getText(text), icon));
        };
    // Two levels with 0 to 3 stars give eight names for each of the two dialogs. "CompleteDialog
    // 20 2" is level 20 with 2 stars: 3 goals and a score of 19260. The goals run from 1 to 4,
    // which is as many as sampleEnd() has kinds for.
    for (const LevelRun& run : {GameModes::onMap(20), GameModes::onMap(63)})
        for (int stars = 0; stars <= 3; ++stars) {
            const std::string which = std::to_string(run.num) + " " + std::to_string(stars);
            const int tasks = stars + 1;
            // Capturing by value copies the run itself, although the loop variable is a reference;
            // the list it refers to does not outlive the loop. sampleEnd() is called inside, at
            // opening, so its shared state is filled afresh for this dialog.
            all["CompleteDialog " + which] = [=] {
                app().data().levelNum = run.num; // as if it had been played
                add(make<CompleteDialog>(run, sampleEnd(stars, tasks, true)));
            };
            // A lost level is shown with 0 stars and so a score of 0. The star number in the name
            // only decides how many goals there are: "DefeatDialog 63 3" has four.
            all["DefeatDialog " + which] = [=] {
                app().data().levelNum = run.num;
                add(make<DefeatDialog>(run, sampleEnd(0, tasks, false)));
            };
        }
    for (const int level : {3, 20, 63})
        all["PreLevelDialog " + std::to_string(level)] = [add, level] {
            add(make<PreLevelDialog>(
                PreLevelData{.run = GameModes::onMap(level), .dialogParent = PreLevelData::LEVEL_PACK}));
        };
    all["BuildLevelLockedEventDialog"] = [add] { add(make<BuildLevelLockedEventDialog>()); };
    all["BuildWelcomeDialog"] = [add] { add(make<BuildWelcomeDialog>()); };
    all["BuildEventUpgradeFinishedDialog"] = [add] { add(make<BuildEventUpgradeFinishedDialog>()); };
    all["BuildEventEndedDialog"] = [add] { add(make<BuildEventEndedDialog>()); };
    all["FriendsDialog"] = [add] { add(make<FriendsDialog>()); };
    all["FacebookDialog"] = [add] { add(make<FacebookDialog>()); };
    all["BeatenDialog"] = [add] { add(make<BeatenDialog>()); };
    all["PushNotificationsDialog"] = [add] { add(make<PushNotificationsDialog>()); };
    for (const bool isForced : {false, true})
        all[isForced ? "UpdatesDialog forced" : "UpdatesDialog"] = [add, isForced] {
            add(make<UpdatesDialog>(UpdatesDialog::Update{292, isForced}));
        };
    all["RateUsDialog"] = [add] { add(make<RateUsDialog>()); };
    all["RateUsLowRateDialog"] = [add] { add(make<RateUsLowRateDialog>()); };
    all["RateUsThanksDialog"] = [add] { add(make<RateUsThanksDialog>()); };
    all["ContactSupportDialog"] = [add] { add(make<ContactSupportDialog>()); };
    all["SettingsDialog"] = [add] { add(make<SettingsDialog>()); };
    all["ClearProgressConfirmDialog"] = [add] { add(make<ClearProgressConfirmDialog>()); };
    all["AccountDeletionInfoDialog"] = [add] { // nobody listens to the answer
        add(make<AccountDeletionInfoDialog>(AccountDeletionInfoDialog::Content{
            "account_deletion_title",
            {"account_deletion_desc1", "account_deletion_desc2", "account_deletion_desc3"},
            "play_on_for",
            true}));
    };
    all["AccountDeletionConfirmDialog"] = [add] { add(make<AccountDeletionConfirmDialog>()); };
    all["NoAdsDialog"] = [add] { add(make<NoAdsDialog>()); };
    all["WatchAdDialog"] = [add] { add(make<WatchAdDialog>()); };
    all["MoreGamesDialog"] = [add] { add(make<MoreGamesDialog>(app().commonAtlas()->texture("diamond"))); };
    for (const char* text : {"diamond_for_ads_desc", "move_for_ads_desc", "not_got_booster_desc", "cant_watch"})
        all[std::string("AdsInfoDialog ") + text] = [add, text] {
            add(make<AdsInfoDialog>(getText(text), "facebPopupIcon4Mc"));
        };
    all["AllLevelsDoneDialog"] = [add] { add(make<AllLevelsDoneDialog>()); };
    // Counts through the ids from Bomb1Id to MittenId, both included, so the boosters' ids have to
    // follow one another without a gap. The name uses pushName, but the dialog is asked for by
    // product.
    for (int booster = Bomb1Id; booster <= MittenId; ++booster)
        all[std::string("BoostersDialog ") + Goods::of(booster).pushName] = [add, booster] {
            add(make<BoostersDialog>(Goods::of(booster).product));
        };
    all["DiamondsDialog"] = [add] { add(make<DiamondsDialog>(true)); };
    for (const auto& [name, type] : {std::pair{"StarterPackDialog", IAPData::SALE_STARTER},
                                     std::pair{"SpecialOffersDialog", IAPData::SALE_SPECIAL_OFFER}})
        for (const auto look : {IAPData::GREEN, IAPData::PURPLE, IAPData::ORANGE})
            all[name + (" " + std::to_string(look))] = [add, type = type, look] {
                add(ShopDiscountsDialogBase::create(sampleSale(type, look)));
            };
    for (int pack = 1; pack <= 5; ++pack)
        all["AwesomeDealDialog " + std::to_string(pack)] = [add, pack] {
            add(ShopDiscountsDialogBase::create(sampleDeal(pack)));
        };
    // The amount is written to the player's data before the dialog is made, since the dialog gets
    // no number of its own. Nothing here puts the former amount back.
    for (const int diamonds : {40, 128, 180})
        all["SafeEventDialog " + std::to_string(diamonds)] = [add, diamonds] {
            app().data().setDiamondsInSafe(diamonds);
            add(make<SafeEventDialog>());
        };
    all["SafeHowToPlay"] = [add] { add(make<SafeHowToPlay>()); };
    all["WelcomeDialogChestEvent"] = [add] { add(make<WelcomeDialogChestEvent>()); };
    all["MainDialogChestEvent"] = [add] { add(make<MainDialogChestEvent>()); };
    all["EventCompleteDialog"] = [add] { add(make<EventCompleteDialog>()); };
    all["ChestEventLevelFailedDialog"] = [add] { add(make<ChestEventLevelFailedDialog>()); };
    all["ChestEventLevelCompleteDialog"] = [add] { add(make<ChestEventLevelCompleteDialog>()); };
    all["NotEnoughKeysDialog"] = [add] { add(make<NotEnoughKeysDialog>()); };
    all["ChestEventPauseExitDialog"] = [add, nothing] { add(make<ChestEventPauseExitDialog>(nothing)); };
    all["ChestEventPreDefeatExitDialog"] = [add, nothing] {
        add(make<ChestEventPreDefeatExitDialog>(Main::instance().stageHeight(), nothing));
    };
    // The screen is checked before the factory runs, so on any other screen the exception comes
    // before a dialog is made or player data is touched.
    const auto showOnMap = [&](const char* name, std::function<Owned<Dialog>()> make_) { // whose art they take
        all[name] = [add, make_] {
            if (app().screens().currentScreen()->name() != ScreenNames::LEVEL_PACK)
                throw std::runtime_error("opens on the map only");
            add(make_());
        };
    };
    showOnMap("LevelUpWelcomeDialog", [] { return make<LevelUpWelcomeDialog>(); });
    showOnMap("LevelUpFindKeyDialog", [] {
        // The time is set an hour back before the dialog is made, so that it already lies in the
        // past when the dialog is built.
        app().data().levelUp.data.keyShowTime = TimeUtils::now() - TimeUtils::HOUR;
        return make<LevelUpFindKeyDialog>();
    });
    showOnMap("LevelUpKeyGoneDialog", [] { return make<LevelUpKeyGoneDialog>(); });
    showOnMap("LevelUpChestOpenDialog", [] { return make<LevelUpChestOpenDialog>(); });
    all["BonusAnimator"] = [add] {
        add(make<RewardShow>(
            std::vector<GiftBoosterData>{{"bomb1", 2}, {"bomb2", 3}, {"bomb3", 1}, {"mitten", 1}, {"diamond", 23}}));
    };
    all["CharacterTextAnimator"] = [add] {
        add(make<WordShow>("shuffling", "txtShuffleSample", CharacterTextAnimator::CharStyle::white));
    };
    all["CharacterTextAnimator greeting"] = [add] {
        add(make<WordShow>("regular_exclamation1", "txtExclamationSample", CharacterTextAnimator::CharStyle::twoTexts));
    };

    // The pop-ups do not go through add: create() returns a plain pointer, and they are shown by
    // their own showSlided() or showPopped(). Nothing here keeps or frees that pointer.
    all["PopUpDialog"] = [] { PopUpDialog::create(getText("free_bonus_desc"))->showSlided(); };
    all["PopUpDialog icon"] = [] {
        PopUpDialog::create(getText("free_bonus_desc"), false,
                            ImageUtil::createNewImage(app().commonAtlas(), "diamond"))
            ->showSlided("bottom");
    };
    all["PopUpDialog tap"] = [] {
        PopUpDialog* popUp = PopUpDialog::create(getText("free_bonus_desc"), true);
        popUp->createTapToContinue().showPopped();
    };

    struct Colour {
        const char* name;
        int id;
    };
    static constexpr Colour COLOURS[] = {
        {"GreenButton", ButtonImagesData::GREEN},       {"BlueButton", ButtonImagesData::BLUE},
        {"DarkBlueButton", ButtonImagesData::DARKBLUE}, {"YellowButton", ButtonImagesData::YELLOW},
        {"RedButton", ButtonImagesData::RED},           {"GreyButton", ButtonImagesData::GREY},
        {"PinkButton", ButtonImagesData::PINK_EVENT},   {"BlackButton", ButtonImagesData::BLACK_APPLE}};
    // The opener copies the whole Colour, whose name is a literal. getText() is called inside the
    // factory, so the caption is looked up at each opening and not when the table is filled.
    for (const Colour& colour : COLOURS)
        show(colour.name, [colour, nothing] {
            return ButtonUtil::createTextButton(colour.id, getText("txt_play"), {}, nothing, 500, 280);
        });
    show("LargeGreenButton",
         [nothing] { return ButtonUtil::createLargeGreenButton(600, getText("txt_play"), {}, nothing, 480); });
    show("UseContinueButton",
         [nothing] { return FeatureButtons::createUseContinueButton(getText("play_on_for"), 19, nothing); });
    show("SpendCoinsButton", [nothing] { return FeatureButtons::createSpendCoinsButton("90", {}, nothing); });
    show("RewardedAdPlayButton", [nothing] { return FeatureButtons::createRewardedAdPlayButton(nothing); });
    show("RewardedAdWatchButton", [nothing] { return FeatureButtons::createRewardedAdWatchButton(nothing); });
    show("RewardedAdFreeButton", [nothing] { return FeatureButtons::createRewardedAdFreeButton(nothing); });
    show("FacebookConnectButton", [nothing] { return FeatureButtons::createFacebookConnectButton({}, nothing); });
    show("PauseButton", [nothing] { return FeatureButtons::createPauseButton({}, nothing); });
    show("StaticTextButton",
         [nothing] { return make<StaticTextButton>(Point{}, "btn_long_blue_bg", getText("txt_play"), nothing); });
    show("BonusButton", [nothing] { return make<BonusButton>("bomb1GameMenu", true, nothing); });
    show("BonusButton locked", [nothing] { return make<BonusButton>("bomb1GameMenu", false, nothing); });
    show("CheckBoxElement", [] { return make<CheckBoxElement>(getText("facebook_title_desc_3"), true); });
    show("RewardBigIconElement", [] { return make<RewardBigIconElement>(Reward{DiamondId, 18}); });
    show("BoosterIcon", [] { return make<BoosterIcon>("boost_bomb_static", 3); });
    show("CounterElement", [] { return make<CounterElement>("128"); });
    show("LanguageButton", [] { return make<LanguageButton>(Point{}); });
    show("LanguageSelection", [] { return make<LanguageSelection>(); });
    static constexpr const char* ROUND[][2] = {{"btn_g_b", "icon_ok_big"},  {"btn_g_b", "icon_play"},
                                               {"btn_g_b", "icon_music"},   {"btn_g_b", "icon_sound"},
                                               {"btn_b_b", "icon_quit"},    {"btn_b_b", "icon_settings"},
                                               {"btn_b_b", "icon_level_m"}, {"btn_r_b", "icon_restart"}};
    // Lays the round buttons out four to a row, 230 apart across and 240 down: number 5, with
    // icon_settings, is in column 1 of row 1, at {230, 240}. ROUND is static and needs no capture.
    // The local all is the container and hides the table of the same name.
    show("TouchButton", [nothing] {
        const auto all = make<Container>();
        for (size_t i = 0; i < std::size(ROUND); ++i)
            all->addChild(
                ButtonUtil::createButton(ROUND[i][0], ROUND[i][1], Point{230.0 * (i % 4), 240.0 * (i / 4)}, nothing));
        return all;
    });
    return all;
}

void openFromGallery(const std::string& name) {
    const auto it = gallery().find(name);
    // The name is checked before the screen, so an unknown one throws even between two screens,
    // while a known one then does nothing.
    if (it == gallery().end()) throw std::runtime_error("not in the gallery: " + name);
    if (app().screens().currentScreen()) it->second();
}
