/*
 * Waits for a user to load, then passes chosen records on as attribution events. Init starts the
 * attribution service and listens once for the loaded user. OnUserLoaded requests the advertising
 * id and registers a handler for each entry of the milestone table.
 */
#include "tracking/adjust_plugin.h"

#include "backend/requests/account_requests.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "tracking/attribution.h"
#include "tracking/tracking_service.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;

// An event is sent for each record with this name. If an attribute is given, it must have this value.
constexpr struct {
    std::string_view trackingName, event, attribute, value;
} milestones[] = {
    {TrackingTypes::STAGE_START, "stage_start"},
    {TrackingTypes::OPEN_SHOP, "open_shop"},
    {TrackingTypes::STAGE_FINISH, "first_stage_finished", Attributes::StageId, "563"},
    {TrackingTypes::AREA_FINISH, "first_area_finished", Attributes::AreaId, "550"},
    {TrackingTypes::TUTORIAL_LEVEL_FINISH, "base_tutorial_completed", Attributes::TutorialLevelIndex, "4"},
};

Attribution& Service() { return engine::The<Attribution>(); }

}

void AdjustPlugin::Init() {
    Service().Start();
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        engine::Bind(this, [this](const player::User&) { OnUserLoaded(); }));
}

void AdjustPlugin::OnUserLoaded() {
    Service().RequestAdvertisingId(engine::Bind(this, [this](const std::string& id) {
        // May run at once, later or not at all. Until it runs, gps_adid stays empty and this class
        // sends no device info by itself.
        gps_adid = id;
        UpdateDeviceInfo();
    }));
    const auto tracking = core::GlobalContext::GetService<TrackingService>();
    for (const auto& milestone : milestones) {
        // The captured reference stays valid after this method returns, because the table has
        // static storage.
        tracking->RegisterTrackingService(milestone.trackingName, [&milestone](const TrackingData& record) {
            const bool isMeant =
                milestone.attribute.empty() || record.Attributes().At(milestone.attribute) == milestone.value;
            if (isMeant) Service().TrackEvent(std::string(milestone.event));
        });
    }
}

void AdjustPlugin::UpdateDeviceInfo() const {
    backend::UpdateDeviceInfoBackendRequest::SendRequest(
        {.adjustId = Service().DeviceId(), .android_id = app::GetInstallationId("deviceId"), .gps_adid = gps_adid},
        false);
}

}
