/*
 * Plays the phone's services from JSON answers, so that a program can drive the game. Script keeps
 * the answers by service name and the calls that the services note; StandIn is the base through
 * which the service classes read them. Results mostly go through the Inbox and arrive in a later
 * step, while alerts wait in the Script for its answer(). Store, ads and push messages also listen
 * to changedEvent, so new answers can set off events by themselves. The inbox and the script must
 * outlive the services, which only refer to them.
 */
#include "platform/services/Script.hpp"

#include "base/Errors.hpp"
#include "platform/services/GraphReply.hpp"

#include <algorithm>
#include <random>
#include <stdexcept>

using nlohmann::json;

namespace {

// set() accepts these names alone, so a service made in scriptedServices() needs its name here
// before a script can reach it.
constexpr const char* SERVICES[] = {"dialogs", "store", "ads",  "rater",       "notifications", "push",
                                    "social",  "share", "mail", "attribution", "crash",         "browser"};

Outcome outcome(const std::string& name) {
    return name == "done" ? Outcome::done : name == "cancelled" ? Outcome::cancelled : Outcome::failed;
}

// What all stand-ins share: they are there as long as the script speaks of them.
template <class Service> class StandIn : public Service {
public:
    StandIn(const char* name, Inbox& inbox, Script* script) : _name(name), _inbox(inbox), _script(script) {}

    // An empty object is support, null is a refusal. It is read at each call, so new answers count
    // at once.
    bool isSupported() const override { return !answers().is_null(); }

protected:
    const json& answers() const {
        static const json none;
        return _script ? _script->answers(_name) : none;
    }
    // An unsupported service gets the default too, so callers for whom a refusal matters must ask
    // isSupported() themselves. A value that doesn't convert to T throws.
    template <class T> T answer(const char* key, T otherwise) const {
        return isSupported() ? answers().value(key, otherwise) : otherwise;
    }
    // Takes the text literals, so that T becomes std::string and not a pointer.
    std::string answer(const char* key, const char* otherwise) const { return answer(key, std::string(otherwise)); }
    void note(const char* call, json details = json::object()) {
        if (!_script) return;
        details["service"] = _name;
        details["call"] = call;
        _script->note(std::move(details));
    }
    template <class Event, class Value> void tell(Event& event, Value value) {
        // The event is captured by reference. That holds because it is a member of this service,
        // and the inbox drops the answer when its owner is gone.
        _inbox.post(this, [&event, value = std::move(value)] { event.dispatch(value); });
    }
    // What became of something that the player was to send off.
    void tellOutcome(Object* owner, std::function<void(Outcome)> answerTo) {
        const Outcome end = isSupported() ? outcome(answer("outcome", "done")) : Outcome::failed;
        _inbox.post(owner, [answerTo = std::move(answerTo), end] { answerTo(end); });
    }

    const char* _name;
    Inbox& _inbox;
    Script* _script;
};

Permission permission(const std::string& name) {
    return name == "granted" ? Permission::granted : name == "denied" ? Permission::denied : Permission::undecided;
}

class ScriptedStore final : public StandIn<Store> {
public:
    using StandIn::StandIn;

private:
    void onMake() override {
        if (_script) _script->changedEvent.addListener<&ScriptedStore::onChange>(this);
    }
    struct Held {
        Purchase purchase;
        bool isFinished = false;
    };
    // Hears of every service, hence the comparison of names. A "held" list replaces the purchases
    // held so far; without one they stay. A store opened earlier is told as open again, and
    // purchases that buy() put off as "later" are told now, once.
    void onChange(Script*, const std::string& service) {
        if (service != _name || !isSupported()) return;
        if (answers().contains("held")) _held.clear();
        for (const json& held : answer("held", json::array()))
            held.is_string() ? hold(held) : hold(held.at("product"), held.at("id"));
        if (_isAsked) tell(openedEvent, true);
        if (!_late.empty()) tell(purchasesEvent, std::exchange(_late, {}));
    }
    // The product is held from here on, before the game hears of it. An id from the script is
    // kept, so another run can hold the same order.
    Purchase hold(const std::string& product, std::string id = "") {
        if (id.empty()) id = "order-" + std::to_string(std::random_device()()); // never the same, also in another run
        const std::string data = json{{"productId", product}, {"orderId", id}}.dump();
        return _held.emplace_back(Held{{id, product, PurchaseState::purchased, data, id}}).purchase;
    }
    bool isOwned(const std::string& product) const {
        return std::ranges::any_of(_held, [&](const Held& held) { return held.purchase.product == product; });
    }

    bool canPay() const override { return isSupported(); }
    void open(const std::string&) override {
        _isAsked = true; // the script may come later
        if (isSupported()) tell(openedEvent, true);
    }
    // Without "products" each id costs 0.99. With {"a": 2}, a request for a and b brings a alone.
    // An unsupported store still tells the event, with an empty list.
    void loadProducts(const std::vector<std::string>& ids) override {
        std::vector<StoreProduct> products;
        const json prices = answer("products", json());
        for (auto& id : ids) {
            if (!isSupported() || (prices.is_object() && !prices.contains(id))) continue;
            // The key must exist, as a const json can't be indexed by a missing one; the test
            // above skipped those ids.
            const double price = prices.is_object() ? prices[id].get<double>() : 0.99;
            char number[32];
            std::snprintf(number, sizeof number, "%.2f", price);
            // The pattern needs its #, or replace() throws: 2.5 in "# zł" becomes "2.50 zł".
            std::string text = answer("price", "$#");
            products.push_back({id, id, price, text.replace(text.find('#'), 1, number), "USD"});
        }
        tell(productsEvent, products);
    }
    // False means that no event follows. After true there is one, but for "later" not before the
    // store gets its next answers.
    bool buy(const std::string& product) override {
        note("buy", {{"product", product}});
        const std::string end = answer("buy", "purchased");
        if (!isSupported() || end == "refused") return false;
        if (end == "owned" && !isOwned(product)) hold(product);
        if (end == "purchased")
            tell(purchasesEvent, std::vector{hold(product)});
        else if (end == "later")
            _late.push_back(hold(product));
        else if (end == "owned")
            tell(errorEvent, PurchaseError{"7", "owned already", {}});
        else
            tell(errorEvent, PurchaseError{end == "cancelled" ? "1" : "6", end, {Purchase{"", product}}});
        return true;
    }
    std::vector<Purchase> unfinished() const override {
        std::vector<Purchase> purchases;
        for (const Held& held : _held)
            if (!held.isFinished) purchases.push_back(held.purchase);
        return purchases;
    }
    bool canFinish() const { return isSupported() && answer("finish", true); }
    // When finishing is refused, the purchase stays unfinished and the event says false. A
    // finished one remains held until consume().
    void finish(const Purchase& purchase) override {
        for (Held& held : _held)
            if (held.purchase.id == purchase.id) held.isFinished = canFinish();
        tell(finishedEvent, canFinish());
    }
    void consume(const Purchase& purchase) override {
        note("consume", {{"product", purchase.product}});
        if (canFinish()) std::erase_if(_held, [&](const Held& held) { return held.purchase.id == purchase.id; });
        tell(consumedEvent, canFinish());
    }
    // Finished purchases come back as well. Only the copies are marked as restored, and they are
    // posted first so that restoredEvent comes after them.
    void restore() override {
        std::vector<Purchase> restored;
        for (const Held& held : _held)
            restored.push_back(held.purchase), restored.back().state = PurchaseState::restored;
        if (!restored.empty()) tell(purchasesEvent, restored);
        tell(restoredEvent, std::string(isSupported() ? "" : "there is no store"));
    }

    std::vector<Held> _held;     // until consumed
    std::vector<Purchase> _late; // not told yet
    bool _isAsked = false;
};

class ScriptedAds final : public StandIn<Ads> {
public:
    using StandIn::StandIn;

private:
    using Event = EventSender<Ads, AdEvent>;
    void onMake() override {
        if (_script) _script->changedEvent.addListener<&ScriptedAds::onChange>(this);
    }
    // The list is swapped out first, because play() puts a course back into it when the new
    // answers wait for the same event.
    void onChange(Script*, const std::string& service) {
        if (service != _name) return;
        for (auto& goOn : std::exchange(_waiting, {})) goOn();
    }
    // Posts the first event and plays the rest after its dispatch, so three events take three
    // steps. If the next event is the one named by "wait", the remaining course is parked: with
    // "closed", a rewarded video tells opened and rewarded, then stops until onChange() resumes
    // it.
    void play(Event& event, std::vector<AdEvent> course) { // one a step
        // In the order of AdEvent, whose number is the index.
        static constexpr const char* NAMES[] = {"loaded",     "loadFailed", "opened", "shown",
                                                "showFailed", "rewarded",   "closed"};
        if (course.empty()) return;
        if (answer("wait", "") == NAMES[int(course.front())])
            return _waiting.push_back([this, &event, course] { play(event, course); });
        _inbox.post(this, [this, &event, course] {
            // Set before the dispatch, so that a listener told of loaded finds the ad ready. The
            // addresses are compared because a banner's loaded mustn't count here.
            if (&event == &fullscreenEvent) _isLoaded = _isLoaded || course.front() == AdEvent::loaded;
            event.dispatch(course.front());
            play(event, {course.begin() + 1, course.end()});
        });
    }

    void start(const std::string&) override { note("start"); }
    void setConsent(bool personalised) override { note("consent", {{"personalised", personalised}}); }
    void setActive(bool) override {}
    bool isFullscreenReady() const override { return isSupported() && answer("fullscreen", true) && _isLoaded; }
    void loadFullscreen() override {
        const bool isThere = isSupported() && answer("fullscreen", true);
        play(fullscreenEvent, {isThere ? AdEvent::loaded : AdEvent::loadFailed});
    }
    void showFullscreen(const std::string& placement) override {
        note("fullscreen", {{"placement", placement}});
        if (isFullscreenReady())
            play(fullscreenEvent, {AdEvent::shown, AdEvent::closed});
        else
            play(fullscreenEvent, {AdEvent::showFailed});
        // Showing uses up the ad, so the next one needs loadFullscreen(). The reset has to follow
        // the readiness check, which reads this flag.
        _isLoaded = false;
    }
    bool isVideoReady() const override { return isSupported() && answer("video", "rewarded") != "none"; }
    void showVideo() override {
        note("video");
        // Both "none" and "failed" end in showFailed, but with "failed" isVideoReady() says yes
        // beforehand.
        const std::string end = isVideoReady() ? answer("video", "rewarded") : "failed";
        if (end == "rewarded")
            play(videoEvent, {AdEvent::opened, AdEvent::rewarded, AdEvent::closed});
        else if (end == "closed")
            play(videoEvent, {AdEvent::opened, AdEvent::closed});
        else
            play(videoEvent, {AdEvent::showFailed});
    }
    void loadBanner(bool top) override {
        note("banner", {{"top", top}});
        play(bannerEvent, {isSupported() && answer("banner", true) ? AdEvent::loaded : AdEvent::loadFailed});
    }
    void showBanner() override { note("show banner"); }
    void closeBanner() override { note("close banner"); }

    std::vector<std::function<void()>> _waiting;
    bool _isLoaded = false;
};

class ScriptedDialogs final : public StandIn<Dialogs> {
public:
    using StandIn::StandIn;

private:
    // The answer comes from Script::answer(), not through the inbox. Without a script the alert is
    // dropped and nobody answers.
    void show(Object* owner, Alert alert, std::function<void(int)> answer) override {
        if (_script) _script->add({owner, std::move(alert), std::move(answer)});
    }
};

class ScriptedRater final : public StandIn<Rater> {
public:
    using StandIn::StandIn;

private:
    void show(Object* owner, Alert question, std::function<void(Rating)> answer) override {
        if (!isSupported()) return _inbox.post(owner, [answer] { answer(Rating::cancelled); });
        // Buttons count from 1, Rating from 0, so the buttons must follow the enum's order: the
        // second one, 2, becomes 1, later.
        _script->add({owner, std::move(question), [answer](int button) { answer(Rating(button - 1)); }});
    }
};

// The player's permission for reminders or messages.
template <class Service> class Asking : public StandIn<Service> {
public:
    using StandIn<Service>::StandIn;

protected:
    // Once the player was asked, that answer wins over the script's "permission", even a newer
    // one, as long as the service is supported.
    Permission permission() const override {
        if (!this->isSupported()) return Permission::denied;
        return _said.value_or(::permission(this->answer("permission", "granted")));
    }
    void askPermission() override {
        if (!this->isSupported()) return;
        _said = ::permission(this->answer("ask", "granted"));
        this->tell(this->permissionEvent, *_said);
    }

private:
    std::optional<Permission> _said;
};

class ScriptedNotifications final : public Asking<Notifications> {
public:
    using Asking::Asking;

private:
    void schedule(const Notification& n) override {
        note("schedule", {{"id", n.id}, {"date", n.date}, {"title", n.title}, {"text", n.text}});
    }
    void cancel(int id) override { note("cancel", {{"id", id}}); }
    void cancelAll() override { note("cancel all"); }
};

class ScriptedPushMessages final : public Asking<PushMessages> {
public:
    using Asking::Asking;

private:
    void onMake() override {
        if (_script) _script->changedEvent.addListener<&ScriptedPushMessages::onChange>(this);
    }
    // Each new set of answers with "select" opens its message, even the same one again. It is told
    // as JSON text, so a plain string keeps its quotes.
    void onChange(Script*, const std::string& service) {
        if (service == _name && isSupported() && answers().contains("select"))
            tell(selectedEvent, answers()["select"].dump());
    }
    void registerDevice(const std::string&) override {
        if (isSupported()) tell(tokenEvent, answer("token", "token"));
    }
};

class ScriptedLogin final : public StandIn<SocialLogin> {
public:
    using StandIn::StandIn;

private:
    // The script's "loggedIn" counts until the game first logs in or out; from then on the game's
    // own state does.
    bool isLoggedIn() const override { return isSupported() && _isLoggedIn.value_or(answer("loggedIn", false)); }
    std::optional<SocialToken> token() const override {
        if (!isLoggedIn()) return {};
        return SocialToken{answer("user", "1"), "token", answer("permissions", _permissions)};
    }
    void logIn(const std::vector<std::string>& permissions) override {
        note("login");
        // Only "done" changes the login, so a failed attempt keeps an earlier one. With "never" no
        // event comes.
        const std::string end = isSupported() ? answer("login", "done") : "failed";
        if (end == "done") _isLoggedIn = true, _permissions = permissions;
        if (end != "never") tell(loginEvent, LoginResult{outcome(end), end == "failed" ? "no login" : ""});
    }
    void logOut() override {
        note("logout");
        _isLoggedIn = false;
    }
    void request(Object* owner, const std::string& path, const std::vector<std::string>&,
                 std::function<void(const GraphReply&)> answerTo) override {
        note("request", {{"path", path}});
        // The path is one whole key, and the parameters play no part. The default is an object
        // because value() throws on null.
        GraphReply reply{answer("graph", json::object()).value(path, json()), 0, ""};
        // A path without a reply gives error 1. A reply with "code" is a failure: {"code": 4,
        // "error": "busy"} becomes null data, 4 and busy.
        if (reply.data.is_null() || reply.data.contains("code"))
            reply = {json(), reply.data.is_null() ? 1 : reply.data["code"].get<int>(),
                     reply.data.is_null() ? "no answer" : reply.data.value("error", "")};
        _inbox.post(owner, [answerTo, reply] { answerTo(reply); });
    }

    std::optional<bool> _isLoggedIn;
    std::vector<std::string> _permissions;
};

class ScriptedShare final : public StandIn<Share> {
public:
    using StandIn::StandIn;

private:
    void link(Object* owner, const std::string& address, std::function<void(Outcome)> answerTo) override {
        note("link", {{"address", address}});
        tellOutcome(owner, std::move(answerTo));
    }
    void photo(Object* owner, const Pixels& photo, const std::string& hashtag,
               std::function<void(Outcome)> answerTo) override {
        note("photo", {{"width", photo.width}, {"height", photo.height}, {"hashtag", hashtag}});
        tellOutcome(owner, std::move(answerTo));
    }
};

class ScriptedMail final : public StandIn<Mail> {
public:
    using StandIn::StandIn;

private:
    void compose(Object* owner, const Letter& letter, std::function<void(Outcome)> answerTo) override {
        note("compose", {{"to", letter.to}, {"subject", letter.subject}, {"body", letter.body}});
        tellOutcome(owner, std::move(answerTo));
    }
};

class ScriptedAttribution final : public StandIn<Attribution> {
public:
    using StandIn::StandIn;

private:
    void start(const std::string&, const std::string&) override {}
    void report(const std::string& event, const std::string& value) override {
        note("report", {{"event", event}, {"value", value}});
    }
    void validate(const PurchaseProof&) override {
        // A null under "valid" is a value of its own and isn't replaced by the default, so it can
        // mean that no event comes.
        const json valid = isSupported() ? answers().value("valid", json(true)) : json(false);
        if (!valid.is_null()) tell(validatedEvent, valid.get<bool>());
    }
};

class ScriptedCrashReports final : public StandIn<CrashReports> {
public:
    using StandIn::StandIn;

private:
    std::optional<CrashReport> take() override {
        // Support is tested first, so that a refused call doesn't use up the report and later
        // answers can still bring it.
        if (!isSupported() || std::exchange(_isTaken, true)) return {};
        return CrashReport{answer("name", ""), answer("reason", ""), answer("text", ""), answer("date", Date())};
    }
    bool _isTaken = false;
};

class ScriptedBrowser final : public StandIn<Browser> {
public:
    using StandIn::StandIn;

private:
    // A script is enough here, even one that doesn't mention the browser; open() then succeeds
    // unless "opens" is false.
    bool isSupported() const override { return _script; }
    bool open(const std::string& address) override {
        note("open", {{"address", address}});
        return _script && (answers().is_null() || answers().value("opens", true));
    }
};

} // namespace

// Both checks come before the change, so a bad call leaves the old answers. A good one replaces
// them whole, not key by key.
void Script::set(const std::string& service, json answers) {
    if (std::find(std::begin(SERVICES), std::end(SERVICES), service) == std::end(SERVICES))
        throw std::runtime_error("no service " + service);
    if (!answers.is_null() && !answers.is_object()) throw std::runtime_error("answers are an object or null");
    // Stored before the event, as the listeners read the new answers from here.
    _answers[service] = std::move(answers);
    changedEvent.dispatch(service);
}

const json& Script::answers(const std::string& service) const {
    static const json none;
    const auto it = _answers.find(service);
    return it == _answers.end() ? none : it->second;
}

// Alerts whose owner is gone are dropped first, so the button goes to the oldest one that still
// has an owner.
void Script::answer(int button) {
    std::erase_if(_alerts, [](auto& alert) { return !alert.owner; });
    if (_alerts.empty()) throw std::runtime_error("no alert is open");
    if (button < 0 || button >= int(_alerts.front().alert.buttons.size())) throw std::runtime_error("no such button");
    // Taken off the list before the call, because the answer may add another alert and so move the
    // elements.
    const OpenAlert open = std::move(_alerts.front());
    _alerts.erase(_alerts.begin());
    // Runs at once, within this call. Button 0 here is 1 to the game.
    Errors::boundary("answer to an alert", [&] { open.answer(button + 1); });
}

// The device's data come from the system and the state is an ordinary AppState, whatever the
// script says.
Services scriptedServices(Inbox& inbox, Records& records, Script* script) {
    return {
        .device = Device::read(records),
        .state = make<AppState>(),
        .dialogs = make<ScriptedDialogs>("dialogs", inbox, script),
        .browser = make<ScriptedBrowser>("browser", inbox, script),
        .store = make<ScriptedStore>("store", inbox, script),
        .ads = make<ScriptedAds>("ads", inbox, script),
        .rater = make<ScriptedRater>("rater", inbox, script),
        .notifications = make<ScriptedNotifications>("notifications", inbox, script),
        .pushMessages = make<ScriptedPushMessages>("push", inbox, script),
        .socialLogin = make<ScriptedLogin>("social", inbox, script),
        .share = make<ScriptedShare>("share", inbox, script),
        .mail = make<ScriptedMail>("mail", inbox, script),
        .attribution = make<ScriptedAttribution>("attribution", inbox, script),
        .crashReports = make<ScriptedCrashReports>("crash", inbox, script),
    };
}
