/*
 * Offers the player profile dialog as samples on three of its tabs; each function builds a new
 * sample clan mate whenever it is called, which also resets the local player's sample data.
 */
#include "ui/dialog_samples.h"

#include "meta/profile/player_profile_dialog.h"
#include "meta/profile/sample_profile.h"

namespace quintara::meta {
namespace {

auto ProfileOn(EPlayerProfileTabs tab) {
    return [tab] { return std::make_shared<PlayerProfileDialogContext>(SampleClanMate(), tab); };
}

const ui::DialogSamples profileSamples = {
    ui::Sample<PlayerProfileDialog>("Overview", ProfileOn(EPlayerProfileTabs::PlayerStats)),
    ui::Sample<PlayerProfileDialog>("Achievements", ProfileOn(EPlayerProfileTabs::Achievements)),
    ui::Sample<PlayerProfileDialog>("Replays", ProfileOn(EPlayerProfileTabs::Replays)),
};

}
}
