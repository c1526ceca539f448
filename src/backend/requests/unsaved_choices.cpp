#include "backend/requests/unsaved_choices.h"

#include <algorithm>
#include <map>
#include <set>

#include "backend/exceptions.h"
#include "backend/requests/progression_requests.h"
#include "player/game_state.h"
#include "player/user_storage_service.h"

namespace quintara::backend {

using Ids = std::vector<int>;

namespace {

struct StoredChoice {
    static void Describe(engine::Description<StoredChoice>& d) {
        d.Field<&StoredChoice::ids>("ids").Field<&StoredChoice::backendIds>("backendIds");
    }
    Ids ids;
    std::vector<Ids> backendIds;  // what the backend may have instead: after a lost answer that is one of several
};

struct ChoicesOfBackend {
    std::map<std::string, Ids> ids;  // the last ones that the backend has sent or confirmed
    std::multiset<std::string> awaited;
};

}

static bool Lists(const std::vector<Ids>& list, const Ids& ids) { return std::ranges::find(list, ids) != list.end(); }

static auto Storage() { return core::GlobalContext::GetService<player::UserStorageService>(); }

// Not while another request about the choice is open: that one may still bring the backend an older choice.
static void Forget(const std::string& choice, const Ids& ids) {
    const bool isNewest = Storage()->ParseValue<StoredChoice>(choice).ids == ids;
    if (isNewest && !engine::The<ChoicesOfBackend>().awaited.contains(choice)) Storage()->DeleteValue(choice);
}

std::string UnsavedChoices::SkinOf(const player::Hero& hero) {
    return "chosenSkin_" + std::to_string(hero.Definition().Id());
}

std::string UnsavedChoices::SpellsOf(const player::HeroSpellDeck& deck) {
    const int heroId = deck.SpellTree().owner->Definition().Id();
    return "chosenSpells_" + std::to_string(heroId) + "_" + std::to_string(deck.DeckIndex());
}

void UnsavedChoices::Store(const std::string& choice, const Ids& ids) {
    auto stored = Storage()->ParseValue<StoredChoice>(choice);
    const Ids& before = Contain(choice) ? stored.ids : engine::The<ChoicesOfBackend>().ids[choice];
    if (!Lists(stored.backendIds, before)) stored.backendIds.push_back(before);
    stored.ids = ids;
    Storage()->SetJsonValue(choice, stored);
}

engine::Promise<> UnsavedChoices::Await(const std::string& choice, const Ids& ids, const engine::Promise<>& request) {
    Store(choice, ids);
    engine::The<ChoicesOfBackend>().awaited.insert(choice);
    const auto end = [choice] {
        auto& awaited = engine::The<ChoicesOfBackend>().awaited;
        awaited.erase(awaited.find(choice));
    };
    return request
        .Catch([=](const std::exception& failure) {
            end();
            const auto* const answer = dynamic_cast<const BackendException*>(&failure);
            if (answer && answer->httpStatusCode == 400) Forget(choice, ids);
        })
        .Then([=] {
            end();
            engine::The<ChoicesOfBackend>().ids[choice] = ids;
            Forget(choice, ids);
        });
}

bool UnsavedChoices::Contain(const std::string& choice) { return Storage()->HasValue(choice); }

Ids UnsavedChoices::Merge(const std::string& choice, const Ids& backendIds) {
    if (Contain(choice)) {
        const auto stored = Storage()->ParseValue<StoredChoice>(choice);
        if (backendIds == stored.ids || Lists(stored.backendIds, backendIds)) return stored.ids;
        Storage()->DeleteValue(choice);
    }
    return engine::The<ChoicesOfBackend>().ids[choice] = backendIds;
}

void UnsavedChoices::SendSkinsAndSpells() {
    const auto mustBeSent = [](const std::string& choice) {
        return Contain(choice) && !engine::The<ChoicesOfBackend>().awaited.contains(choice);
    };
    for (const auto& hero : player::LocalUser().heroStorage.GetHeroes()) {
        if (mustBeSent(SkinOf(*hero))) SetHeroSkinRequest::SendRequest(hero->ActiveSkin(), false);
        for (int i = 0; i < hero->DeckStorage().DeckCount(); ++i) {
            const player::HeroSpellDeck& deck = *hero->DeckStorage().GetSpellDeck(i);
            if (mustBeSent(SpellsOf(deck))) SetSelectedSpellBackendRequest::SendRequest(deck, false);
        }
    }
}

}
