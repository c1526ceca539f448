#include <gmock/gmock.h>

#include "backend/answers/response_handler.h"
#include "backend/devices.h"
#include "backend/requests/progression_requests.h"
#include "backend/requests/reward_requests.h"
#include "backend/requests/settings_requests.h"
#include "match/spells/owned_spell.h"
#include "player/area_definitions.h"

namespace quintara::backend {
namespace {

class ServedRequests : public testing::Test, public Devices {
protected:
    ServedRequests() { server->SetAccountLevel(Login().playerTag, "DEVELOPER"); }

    void Cheat(const std::string& name, const std::vector<engine::FormatArgument>& parameters = {}) {
        const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
        BackendResponseHandler::HandleBackendUser(
            handle, Await(CheatBackendRequest::SendRequest<BackendUser>(name, parameters)));
    }
};

TEST_F(ServedRequests, AChestPaysWhatItsRewardListsAndOnlyOnce) {
    for (int i = 0; i < 4; ++i) Cheat("unlockNextStage");
    player::User& user = player::LocalUser();
    const auto found = std::ranges::find_if(user.mapSlots, [](const auto& slot) {
        return slot->activeMapReward && slot->activeMapReward->State() == player::MapReward::ERewardStates::Finished;
    });
    ASSERT_NE(found, user.mapSlots.end());
    const player::MapSlot chest = **found;

    const auto reward = Await(CollectMapRewardBackendRequest::SendRequest(chest, false));
    const auto points = reward->GetReward<player::SpellPointsReward>(player::ERewardType::SPELL_POINTS);
    ASSERT_TRUE(points);
    EXPECT_TRUE(points->unlockedSpell && !points->spell->IsLocked());
    EXPECT_EQ(user.softCurrency.Amount() - reward->previousProfileState.softCurrency,
              reward->GetRewardAmount(player::ERewardType::SOFT_CURRENCY));
    EXPECT_FALSE(reward->newProfileState.worldState.GetSlotSnapshot(chest.mapSlotDefinition->Id())->reward);

    AwaitFailure(CollectMapRewardBackendRequest::SendRequest(chest, false));
    EXPECT_EQ(Current().popups.size(), 1u);
}

TEST_F(ServedRequests, NameDeckAndSkinAreThereAfterARestart) {
    player::Hero& hero = player::LocalUser().ActiveHero();
    const int skinId = hero.skinStorage.GetSkins().at(1)->Id();
    Cheat("unlockSkin", {hero.Definition().Id(), skinId});
    Cheat("unlockSpellsForHero", {hero.Definition().Id()});
    const auto spare = *std::ranges::find_if(hero.SpellTree().SpellList(), [&](const auto& spell) {
        return !spell->IsLocked() && !spell->IsInActiveDeck() && hero.ActiveDeck().IsSlotAcceptingSpell(0, *spell);
    });
    const int spellSlotId = spare->SpellSlotDefinitionId();

    hero.ActiveDeck().AssignSpellToSlot(0, *spare);
    SetSelectedSpellBackendRequest::SendRequest(hero.ActiveDeck(), false);
    EXPECT_TRUE(hero.skinStorage.SetActiveSkin(skinId));
    EXPECT_EQ(Await(SetUserNameBackendRequest::SendRequest("Annika", true)), "Annika");

    Restart();
    const player::User& user = Login();
    EXPECT_EQ(user.PlayerName(), "Annika");
    EXPECT_EQ(user.ActiveHero().ActiveSkin().Id(), skinId);
    EXPECT_EQ(user.ActiveHero().ActiveDeck().GetActiveSpell(0)->SpellSlotDefinitionId(), spellSlotId);
}

}
}
