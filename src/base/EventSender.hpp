#pragma once

// One kind of announcement of one object. Handlers take (), (sender) or (sender, argument).
// Regular listeners are called from the list as it stood when the dispatch began; once-listeners are read afresh,
// so that one added during a dispatch still hears it. A listener whose owner is gone isn't called.

#include "base/Object.hpp"

#include <functional>
#include <memory>

struct None {};

template <class S, class Arg = None> class EventSender {
public:
    explicit EventSender(S* s) : _sender(s) {}
    EventSender(const EventSender&) = delete;
    EventSender& operator=(const EventSender&) = delete;

    template <auto M, class O> void addListener(O* o) {
        if (sender() && !hasListener<M>(o)) join(method<M>(o));
    }
    template <class O, class F> void addListener(O* o, F f) {
        if (sender()) join({static_cast<Object*>(o), nullptr, form(std::move(f))});
    }
    template <auto M, class O> void listenOnce(O* o) {
        if (sender()) _once.push_back(method<M>(o));
    }
    template <class O, class F> void listenOnce(O* o, F f) {
        if (sender()) _once.push_back({static_cast<Object*>(o), nullptr, form(std::move(f))});
    }
    template <auto M, class O> bool hasListener(O* o) const {
        if (_list)
            for (auto& l : *_list)
                if (isMethod<M>(l, o)) return true;
        return false;
    }
    template <auto M, class O> void removeListener(O* o) {
        if (hasListener<M>(o)) std::erase_if(own(), [&](auto& l) { return isMethod<M>(l, o); });
    }
    void freeListeners() { _list.reset(); } // the once-listeners stay
    void removeAllListeners() {
        _list.reset();
        _once.clear();
    }
    bool isListened() const { return (_list && !_list->empty()) || !_once.empty(); }
    void destroy() {
        _sender = nullptr;
        removeAllListeners();
    }

    void dispatch(const Arg& a = {}) {
        if (!sender()) return;
        if (auto list = _list) // holds the list: changes make a new one
            for (auto& l : *list)
                if (l.owner) l.call(sender(), a);
        if (!sender()) {
            removeAllListeners();
            return;
        }
        for (size_t i = 0; i < _once.size(); ++i) // taken out: the list may grow or go, and nobody hears it twice
            if (const Listener l = std::exchange(_once[i], {}); l.owner) l.call(sender(), a);
        _once.clear();
    }

private:
    using Call = std::function<void(S*, const Arg&)>;
    struct Listener {
        Link<Object> owner;
        const void* id = nullptr;
        Call call;
    };
    using List = PoolVector<Listener>;

    template <auto M> static inline char idOf = 0; // a variable: functions may be folded into one by the linker

    template <class F> static Call form(F f) {
        if constexpr (std::is_invocable_v<F, S*, const Arg&>)
            return [f](S* s, const Arg& a) mutable { f(s, a); };
        else if constexpr (std::is_invocable_v<F, S*>)
            return [f](S* s, const Arg&) mutable { f(s); };
        else
            return [f](S*, const Arg&) mutable { f(); };
    }
    template <auto M, class O> static Listener method(O* o) {
        Call c;
        if constexpr (std::is_invocable_v<decltype(M), O*, S*, const Arg&>)
            c = [o](S* s, const Arg& a) { (o->*M)(s, a); };
        else if constexpr (std::is_invocable_v<decltype(M), O*, S*>)
            c = [o](S* s, const Arg&) { (o->*M)(s); };
        else
            c = [o](S*, const Arg&) { (o->*M)(); };
        return {static_cast<Object*>(o), &idOf<M>, std::move(c)};
    }
    template <auto M, class O> static bool isMethod(const Listener& l, O* o) {
        return l.id == &idOf<M> && l.owner && l.owner.get() == static_cast<Object*>(o);
    }
    void join(Listener l) {
        std::erase_if(own(), [](auto& other) { return !other.owner; });
        own().push_back(std::move(l));
    }
    List& own() {
        if (!_list)
            _list = std::allocate_shared<List>(PoolAllocator<List>());
        else if (_list.use_count() > 1)
            _list = std::allocate_shared<List>(PoolAllocator<List>(), *_list);
        return *_list;
    }
    S* sender() const { return _sender && !static_cast<Object*>(_sender)->isDestroyed() ? _sender : nullptr; }

    S* _sender;
    std::shared_ptr<List> _list;
    List _once;
};
