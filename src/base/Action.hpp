#pragma once

// A stored callback: owner and function. Copies share the function, so a running one outlives the field it came from.
// Two that name the same method of the same owner are equal. Nothing runs once the owner is destroyed.

#include "base/Object.hpp"

#include <memory>

template <class R = void> class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}
    template <class F> Action(Object* owner, F f)
        : _owner(owner), _body(std::make_shared<Of<F>>(std::move(f))), _id(_body.get()) {}
    template <auto M, class O> static Action of(O* o) {
        Action a(o, [o] { return (o->*M)(); });
        a._id = &idOf<M>;
        return a;
    }

    explicit operator bool() const { return _body && _owner; }
    bool operator==(const Action& a) const { return _id == a._id && _owner.get() == a._owner.get(); }
    Object* owner() const { return _owner.get(); }
    R operator()() const {
        auto body = _body;
        return body && _owner ? body->run() : R();
    }

private:
    struct Body {
        virtual ~Body() = default;
        virtual R run() = 0;
    };
    template <class F> struct Of : Body {
        explicit Of(F g) : f(std::move(g)) {}
        R run() override { return f(); }
        F f;
    };
    template <auto M> static inline char idOf = 0;

    Link<Object> _owner;
    std::shared_ptr<Body> _body;
    const void* _id = nullptr;
};
