#include "backend/requests/unsaved_choices.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

#include "backend/exceptions.h"
#include "backend/requests/progression_requests.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "player/user_storage_service.h"

namespace quintara::backend {

using Ids = std::vector<int>;

namespace {

struct StoredChoice {
    static void Describe(engine::Description<StoredChoice>& d) {
        d.Field<&StoredChoice::ids>("ids").Field<&StoredChoice::backendIds>("backendIds");
    }
    Ids ids;
    // What the backend may have instead: its choice from before, and each one that was sent and not surely refused.
    std::vector<Ids> backendIds;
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
    if (isNewest && !UnsavedChoices::IsAwaited(choice)) Storage()->DeleteValue(choice);
}

std::string UnsavedChoices::SkinOf(const player::Hero& hero) {
    return "chosenSkin_" + std::to_string(hero.Definition().Id());
}

std::string UnsavedChoices::SpellsOf(const player::HeroSpellDeck& deck) {
    const int heroId = deck.SpellTree().owner->Definition().Id();
    return "chosenSpells_" + std::to_string(heroId) + "_" + std::to_string(deck.DeckIndex());
}

std::string UnsavedChoices::EmotesOf(int heroDefinitionId) { return "emotes_" + std::to_string(heroDefinitionId); }

std::string UnsavedChoices::HeroesOf(const player::MapReward& quest) {
    return "quest_" + quest.owner->id + "_" + std::to_string(quest.rewardDefinition->Id());
}

engine::Promise<> UnsavedChoices::Await(const std::string& choice, const engine::Promise<>& request) {
    engine::The<ChoicesOfBackend>().awaited.insert(choice);
    const auto end = [choice] {
        auto& awaited = engine::The<ChoicesOfBackend>().awaited;
        awaited.erase(awaited.find(choice));
    };
    return request.Catch([end](const std::exception&) { end(); }).Then(end);
}

bool UnsavedChoices::IsAwaited(const std::string& choice) {
    return engine::The<ChoicesOfBackend>().awaited.contains(choice);
}

void UnsavedChoices::Store(const std::string& choice, const Ids& ids) {
    auto stored = Storage()->ParseValue<StoredChoice>(choice);
    if (!Contain(choice)) stored.backendIds = {engine::The<ChoicesOfBackend>().ids[choice]};
    stored.ids = ids;
    Storage()->SetJsonValue(choice, stored);
}

// Requests arrive in order. So the backend has a confirmed choice and none from before it, but not a refused one.
static void Settle(const std::string& choice, const Ids& ids, bool isConfirmed) {
    auto stored = Storage()->ParseValue<StoredChoice>(choice);
    std::vector<Ids>& all = stored.backendIds;
    const auto sent = std::ranges::find(all | std::views::drop(1), ids);  // the first one was there before
    if (sent == all.end()) return;
    isConfirmed ? all.erase(all.begin(), sent) : all.erase(sent);
    Storage()->SetJsonValue(choice, stored);
}

engine::Promise<> UnsavedChoices::Await(const std::string& choice, const Ids& ids, const engine::Promise<>& request) {
    Store(choice, ids);
    auto stored = Storage()->ParseValue<StoredChoice>(choice);
    stored.backendIds.push_back(ids);
    Storage()->SetJsonValue(choice, stored);
    return Await(choice, request)
        .Catch([=](const std::exception& failure) {
            const auto* const error = dynamic_cast<const BackendException*>(&failure);
            const bool isRefused = error && (error->WasNeverSent() || error->httpStatusCode / 100 == 4);
            if (isRefused) Settle(choice, ids, false);
            if (BackendException::IsFinalRefusal(failure)) Forget(choice, ids);
        })
        .Then([=] {
            engine::The<ChoicesOfBackend>().ids[choice] = ids;
            Settle(choice, ids, true);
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
    const auto mustBeSent = [](const std::string& choice) { return Contain(choice) && !IsAwaited(choice); };
    for (const auto& hero : player::LocalUser().heroStorage.GetHeroes()) {
        if (mustBeSent(SkinOf(*hero))) SetHeroSkinRequest::SendRequest(hero->ActiveSkin(), false);
        for (int i = 0; i < hero->DeckStorage().DeckCount(); ++i) {
            const player::HeroSpellDeck& deck = *hero->DeckStorage().GetSpellDeck(i);
            if (mustBeSent(SpellsOf(deck))) SetSelectedSpellBackendRequest::SendRequest(deck, false);
        }
    }
}

}
