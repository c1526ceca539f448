#pragma once

#include <string>
#include <vector>

#include "backend/shared/wire_holders.h"

namespace quintara::backend {

struct BackendEvent {
    static void Describe(engine::Description<BackendEvent>& d);

    std::string uid;
    std::string eventId;
    std::string eventType;
    float leftRunningTime = 0;
    float leftScheduleTime = 0;
    float leftFinishTime = 0;
    bool hasLifetime = false;
    std::vector<BackendStringPair> customParams;
};

using BackendEventList = BackendGenericValue<std::vector<BackendEvent>>;

// What the game buys in the shop, and what it shows of it: the uid of an offer, and the price as `rules::ShownPrice`
// writes it. Games of earlier versions leave these out.
struct BackendPackagePurchase {
    static void Describe(engine::Description<BackendPackagePurchase>& d);

    int value = 0;  // the id of the package
    std::string price;
};
struct BackendOfferPurchase {
    static void Describe(engine::Description<BackendOfferPurchase>& d);

    std::string value;  // the event id
    std::string uid;
    std::string price;
};

// The JSON value of a season event's parameter "result".
struct BackendEventResult {
    static void Describe(engine::Description<BackendEventResult>& d);

    std::string winnerName;
    int winnerScore = 0;
};

struct BackendGameAction {
    static void Describe(engine::Description<BackendGameAction>& d);

    std::string type;  // the name of an EGameActionType
    int actionCount = 0;
    std::vector<BackendStringPair> parameters;
    // The game repeats a report until it is answered, and the server counts it once. Actions of earlier versions have
    // no id, and always count.
    std::string reportId;
};

using BackendGameActionList = BackendGenericValue<std::vector<BackendGameAction>>;

}
