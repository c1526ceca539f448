/*
 * Ties the members of the event, purchase, season result and game action records to their field
 * names, which stay the same if a member is renamed.
 */
#include "backend/shared/event_records.h"

namespace quintara::backend {

using engine::Description;

void BackendEvent::Describe(Description<BackendEvent>& d) {
    using D = BackendEvent;
    d.Field<&D::uid>("uid")
        .Field<&D::eventId>("eventId")
        .Field<&D::eventType>("eventType")
        .Field<&D::leftRunningTime>("leftRunningTime")
        .Field<&D::leftScheduleTime>("leftScheduleTime")
        .Field<&D::leftFinishTime>("leftFinishTime")
        .Field<&D::hasLifetime>("hasLifetime")
        .Field<&D::customParams>("customParams");
}

void BackendPackagePurchase::Describe(Description<BackendPackagePurchase>& d) {
    // The value is a number here but text in BackendOfferPurchase, so the shared name does not
    // make the two records interchangeable.
    d.Field<&BackendPackagePurchase::value>("value").Field<&BackendPackagePurchase::price>("price");
}

void BackendOfferPurchase::Describe(Description<BackendOfferPurchase>& d) {
    using D = BackendOfferPurchase;
    d.Field<&D::value>("value").Field<&D::uid>("uid").Field<&D::price>("price");
}

void BackendEventResult::Describe(Description<BackendEventResult>& d) {
    d.Field<&BackendEventResult::winnerName>("winnerName").Field<&BackendEventResult::winnerScore>("winnerScore");
}

void BackendGameAction::Describe(Description<BackendGameAction>& d) {
    using D = BackendGameAction;
    // reportId has to keep its value when a report is repeated, since the server tells repeats by
    // it.
    d.Field<&D::type>("type")
        .Field<&D::actionCount>("actionCount")
        .Field<&D::parameters>("parameters")
        .Field<&D::reportId>("reportId");
}

}
