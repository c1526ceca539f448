#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>

namespace quintara::engine {

// Says whether an object still exists. Shared by the object and by everybody who refers to it.
// Main thread only, like everything that holds one.
class Life {
public:
    Life() = default;
    explicit Life(boost::intrusive_ptr<Life> owner) : owner(std::move(owner)) {}
    Life(const Life&) = delete;
    Life& operator=(const Life&) = delete;
    virtual ~Life() = default;

    int Holders() const { return holders; }
    bool IsAlive() const { return isAlive && (!owner || owner->IsAlive()); }
    void End() { isAlive = false; }

private:
    friend void intrusive_ptr_add_ref(Life* life) { ++life->holders; }
    friend void intrusive_ptr_release(Life* life) {
        if (--life->holders == 0) delete life;
    }

    boost::intrusive_ptr<Life> owner;  // if set, this life ends with the owner's
    int holders = 0;
    bool isAlive = true;
};

using LifeToken = boost::intrusive_ptr<Life>;

// The base of classes to which a Ref can refer, or whose methods can be bound as callbacks. Always a virtual base, so
// that a class may reach it through several interfaces.
class Living {
public:
    Living() = default;
    Living(const Living&) {}  // a copy has a life of its own
    Living& operator=(const Living&) { return *this; }
    virtual ~Living() {
        if (life) life->End();
    }

    const LifeToken& GetLife() const {
        if (!life) [[unlikely]]
            MakeLife();
        return life;
    }
    bool IsAlive() const { return !life || life->IsAlive(); }

protected:
    // Makes all references read as null before the object is destroyed, including those that are made later.
    void EndLife() { GetLife()->End(); }

private:
    [[gnu::noinline, gnu::cold]] void MakeLife() const { life = new Life; }

    mutable LifeToken life;  // made when first asked for
};

}
