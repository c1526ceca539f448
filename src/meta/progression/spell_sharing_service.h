#pragma once

#include <algorithm>
#include <vector>

#include "core/messaging/binding.h"

namespace quintara::meta {

// Each operation gives what it adds to an authored limit.
class ISpellSharingModifier {
public:
    virtual ~ISpellSharingModifier() = default;
    virtual int AddSoftCurrencyCap(int cap) const = 0;
    virtual int AddRequestSize(int requestSize) const = 0;
};

// The limits of sharing spell points in a clan. A modifier must stay until it is removed.
class SpellSharingService : public core::IService {
public:
    void AddValueModifier(const ISpellSharingModifier& modifier) {
        if (std::ranges::count(valueModifiers, &modifier) == 0) valueModifiers.push_back(&modifier);
    }
    void RemoveValueModifier(const ISpellSharingModifier& modifier) { std::erase(valueModifiers, &modifier); }

    int GetSoftCurrencyCap(int authored) const { return Modify(authored, &ISpellSharingModifier::AddSoftCurrencyCap); }
    int GetRequestSize(int authored) const { return Modify(authored, &ISpellSharingModifier::AddRequestSize); }

private:
    int Modify(int authored, int (ISpellSharingModifier::*addition)(int) const) const {
        int limit = authored;
        for (const ISpellSharingModifier* modifier : valueModifiers) limit += (modifier->*addition)(authored);
        return limit;
    }

    std::vector<const ISpellSharingModifier*> valueModifiers;
};

}
