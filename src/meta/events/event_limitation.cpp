/*
 * Tracks how many plays an event still allows. BuildState reads a state from the backend's string
 * parameters and CollectParameters writes it back, both with the keys from KeysOf.
 * LimitationHandler passes the state to a stacking cooldown, which goes on counting between
 * updates, and StateNow turns this back into a state. The definition is shared by reference, so it
 * has to outlive its handler.
 */
#include "meta/events/event_limitation.h"

#include "core/messaging/global_context.h"
#include "meta/events/string_pair_storage.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using enum EEventLimitationType;

// The keys of `count` and `secondsLeft` in the stored and sent parameters, and of the text for an unfulfilled
// limitation. Null where a type has none.
struct LimitationKeys {
    const char *count, *secondsLeft, *toast;
};
// Reading and writing share this table, so the keys can't drift apart. A type without a case gets
// three nulls, and then its parameters are neither read nor written.
static LimitationKeys KeysOf(EEventLimitationType type) {
    switch (type) {
        case LIVES:
            return {"lives", "nextLifeRegen", "label_event_noLifeLeft_toast"};
        case TRIES:
            return {"tries", nullptr, "label_event_noTriesLeft_toast"};
        case DAILY:
            return {nullptr, "cooldown", nullptr};
        case NONE:
            break;
    }
    return {};
}

bool EventLimitationState::IsNewer(const EventLimitationState& other) const {
    // States of different types can't be compared, so neither counts as newer.
    if (type != other.type) return false;
    switch (type) {
        case LIVES:
            // A shorter wait is newer only without more lives, and an equal or longer one only
            // without fewer. Compared with 3 lives and 100 seconds, both 3 lives with 40 seconds
            // and 4 lives with 900 are newer, but 4 lives with 40 are not.
            return other.secondsLeft < secondsLeft ? other.count <= count : other.count >= count;
        case TRIES:
            return other.count < count;
        case DAILY:
            return other.secondsLeft < secondsLeft;
        case NONE:
            break;
    }
    return true;
}

std::vector<backend::BackendStringPair> EventLimitationState::CollectParameters() const {
    std::vector<backend::BackendStringPair> parameters;
    const LimitationKeys keys = KeysOf(type);
    if (keys.count) parameters.push_back({keys.count, std::to_string(count)});
    if (keys.secondsLeft) parameters.push_back({keys.secondsLeft, std::to_string(secondsLeft)});
    return parameters;
}

void EventLimitationDefinition::Describe(engine::Description<EventLimitationDefinition>& d) {
    using D = EventLimitationDefinition;
    d.Base<Asset>().Fields<&D::limitationType, &D::maxCount, &D::regenDurationInSeconds>();
}

EventLimitationState EventLimitationDefinition::BuildState(
    const std::vector<backend::BackendStringPair>& parameters) const {
    const StringPairStorage storage(parameters);
    const LimitationKeys keys = KeysOf(limitationType);
    // A value without a key stays 0, and the check keeps a null key from being looked up.
    return {limitationType, keys.count ? storage.Get(keys.count, 0) : 0,
            keys.secondsLeft ? storage.Get(keys.secondsLeft, 0) : 0};
}

EventLimitationState EventLimitationDefinition::GetReducedState(EventLimitationState state) const {
    if (IsCounted()) --state.count;
    // A running timer is kept, and only a stopped one starts. With 1800 seconds for each life, 5
    // lives and 0 seconds become 4 and 1800, and the next play at 600 seconds gives 3 and 600.
    if (limitationType == LIVES && state.secondsLeft == 0) state.secondsLeft = regenDurationInSeconds;
    return state;
}

void EventLimitationDefinition::DisplayNotFulfilled() const {
    if (const char* const toast = KeysOf(limitationType).toast) {
        core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText(toast)));
    }
}

LimitationHandler::LimitationHandler(const EventLimitationDefinition& definition)
    : definition(definition),
      left("LifeLimitation-Regen", definition.maxCount, static_cast<float>(definition.regenDurationInSeconds)) {
    // Starts with the full count and no wait, until Update brings the real state.
    left.SetCooldownTime(definition.maxCount, 0);
}

bool LimitationHandler::IsFulfilled() const {
    // Reads the cooldown's current count, so a regenerated life counts without a new Update.
    return definition.IsCounted() ? left.currentStackCount.Value() > 0 : definition.limitationType == NONE;
}

void LimitationHandler::Update(const EventLimitationState& state) {
    if (definition.IsCounted()) left.SetCooldownTime(state.count, state.secondsLeft);
}

EventLimitationState LimitationHandler::StateNow(EventLimitationState last) const {
    // Update passes nothing to the cooldown for uncounted types, so the last known state is all
    // there is.
    if (!definition.IsCounted()) return last;
    return {last.type, left.currentStackCount.Value(), static_cast<int>(left.cooldown.SecondsLeft())};
}

}
