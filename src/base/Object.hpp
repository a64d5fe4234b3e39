#pragma once

// How things live and end: one owner each, weak links for everyone else, memory freed at the end of the step.

#include "base/Errors.hpp"
#include "base/Pool.hpp"

#include <cassert>
#include <exception>
#include <type_traits>
#include <utility>
#include <vector>

// Anything that lives, is watched and calls back. destroy() ends it now; its memory goes at the end of the step.
class Object : public Pooled {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // Not virtual: runs once, whoever calls it and however often.
    void destroy() {
        if (_dead) return;
        _dead = true;
        endLife();
        try {
            onDestroy();
        } catch (...) { // destructors lead here: an error must not leave
            if (Errors::report) Errors::report("end of an object");
        }
    }
    bool isDestroyed() const { return _dead; }

    // The main loop calls this after each step.
    static void freeDestroyed() {
        for (size_t i = 0; i < _graves.size(); ++i) { // what is freed may bury others
            Object* o = _graves[i];
            o->_buried = false;
            if (o->_refs == 0) delete o; // somebody may have taken hold of it again
        }
        _graves.clear();
    }

    static inline int count = 0; // living and dying objects, for tests that look for leaks

protected:
    virtual ~Object() {
        assert(_dead || std::uncaught_exceptions()); // or its constructor has failed
        endLife();
        --count;
    }
    virtual void onMake() {}    // after all constructors: virtual calls reach the subclass
    virtual void onDestroy() {} // release what onMake() made, last first

private:
    // What links look at: whether it still counts the life that they know. It serves one object after the other.
    struct Life : Pooled {
        long number = 0;
        Life* next = nullptr; // of those that serve nobody
    };
    Life* life() const { // null for the dead
        if (!_life && !_dead) _life = _spareLives ? std::exchange(_spareLives, _spareLives->next) : new Life;
        return _life;
    }
    void endLife() {
        if (!_life) return;
        ++_life->number;
        _life->next = std::exchange(_spareLives, _life);
        _life = nullptr;
    }
    void release() {
        if (--_refs == 0 && !_buried) {
            _buried = true;
            destroy();
            _graves.push_back(this);
        }
    }

    mutable Life* _life = nullptr; // made for the first link
    int _refs = 0;
    bool _dead = false;
    bool _buried = false;
    struct Counter {
        Counter() { ++count; }
    } _counter; // counts also what a failing constructor leaves half-built
    static inline std::vector<Object*> _graves;
    static inline Life* _spareLives = nullptr;

    template <class> friend class Ref;
    template <class> friend class Link;
    template <class T, class... A> friend auto make(A&&...);
};

class DisplayObject;

// Shared by a display object's parent and its view. Keeps memory, not life: a destroyed one stays readable.
template <class T> class Ref { // the second pointer lets a forward-declared T do
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    explicit Ref(T* p) : _p(p), _o(p) { retain(); }
    Ref(const Ref& r) : _p(r._p), _o(r._o) { retain(); }
    Ref(Ref&& r) noexcept : _p(std::exchange(r._p, nullptr)), _o(std::exchange(r._o, nullptr)) {}
    template <class U> Ref(const Ref<U>& r) : _p(r._p), _o(r._o) { retain(); }
    Ref& operator=(Ref r) noexcept {
        std::swap(_p, r._p);
        std::swap(_o, r._o);
        return *this;
    }
    ~Ref() {
        if (_o) std::exchange(_o, nullptr)->release();
    }

    T* get() const { return _p; }
    T* operator->() const { return _p; }
    T& operator*() const { return *_p; }
    explicit operator bool() const { return _p; }

private:
    void retain() {
        if (_o) ++_o->_refs;
    }
    template <class> friend class Ref;
    T* _p = nullptr;
    Object* _o = nullptr;
};

// The one owner. Letting go destroys.
template <class T> class Owned {
public:
    Owned() = default;
    Owned(std::nullptr_t) {}
    explicit Owned(T* p) : _r(p) {}
    template <class U> Owned(Owned<U>&& r) : _r(std::exchange(r._r, {})) {}
    Owned(Owned&& r) noexcept : _r(std::move(r._r)) {}
    Owned& operator=(Owned r) noexcept {
        std::swap(_r, r._r);
        return *this;
    }

    void reset() { _r = {}; } // the field is empty before destroy() runs
    T* get() const { return _r.get(); }
    T* operator->() const { return _r.get(); }
    T& operator*() const { return *_r; }
    explicit operator bool() const { return bool(_r); }

private:
    template <class> friend class Owned;
    Ref<T> _r;
};

// Somebody else's object: null once that is destroyed.
template <class T> class Link {
public:
    Link() = default;
    Link(T* p)
        : _p(p), _life(p ? static_cast<const Object*>(p)->life() : nullptr), _number(_life ? _life->number : 0) {}
    T* get() const { return _life && _life->number == _number ? _p : nullptr; }
    T* operator->() const {
        assert(get());
        return _p;
    }
    explicit operator bool() const { return get(); }
    bool was(const void* p) const { return _p == p; }

private:
    T* _p = nullptr;
    Object::Life* _life = nullptr;
    long _number = 0;
};

// Display objects come as Ref, everything else as Owned. A failing onMake() leaves nothing behind.
template <class T, class... A> auto make(A&&... a) {
    using P = std::conditional_t<std::is_base_of_v<DisplayObject, T>, Ref<T>, Owned<T>>;
    P p(new T(std::forward<A>(a)...));
    static_cast<Object*>(p.get())->onMake();
    return p;
}
