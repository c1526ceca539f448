/*
 * Connects the local player to the core context: Bind creates one game state and shares it between
 * the bound model, the command that updates the state and the one that loads the player. The other
 * bindings let the rest of the game save, rename or equip the player by dispatching signals. The
 * two key fields say where the player's data and id are kept on the device.
 */
#include "account/local_player_config.h"

#include "account/local_player_commands.h"
#include "account/login.h"
#include "backend/requests/match_requests.h"
#include "backend/requests/unsaved_choices.h"
#include "core/messaging/bind_signal.h"
#include "match/modes/offline_match_reports.h"
#include "meta/events/event_pass_service.h"
#include "player/account_signals.h"
#include "player/progress/map_progress_service.h"
#include "player/progress/quest_service.h"
#include "replays/play_replay.h"
#include "social/friends/friend_service.h"
#include "social/friends/friend_signals.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::account {

using core::GlobalContext::GetService;

static void SaveLocalPlayerData(const std::string& key) {
    // The whole user is written to memory first, so the storage receives it in a single call that
    // replaces the value under the key.
    engine::ByteWriter bytes;
    player::LocalUser().Write(bytes);
    GetService<toolbox::ILocalStorageWriter>()->SetBytes(key, bytes.Take());
}

void LocalPlayerConfigDefinition::Describe(engine::Description<LocalPlayerConfigDefinition>& d) {
    using D = LocalPlayerConfigDefinition;
    d.Base<AConfigDefinition>().Fields<&D::playerDataKey, &D::playerIdKey>();
}

void LocalPlayerConfigDefinition::Bind(core::ContextBinder& binder) {
    const auto gameState = std::make_shared<player::GameState>();
    player::User& user = *gameState->User();
    // Bound under its interface, while the commands below keep the concrete class because they
    // change the state.
    binder.BindModel<player::IGameState>(gameState);

    binder.BindService(std::make_shared<player::MapProgressService>());
    binder.BindService(std::make_shared<player::QuestService>());
    binder.BindService(std::make_shared<meta::EventPassService>(
        user.eventPassLifetime, meta::EventPassService::Features{std::make_shared<meta::SpellsharingEventPassFeature>(),
                                                                 std::make_shared<meta::QuestEventPassFeature>()}));
    binder.BindService(std::make_shared<player::CharacterService>());

    binder.BindCommand<player::UpdateGameStateSignal>(std::make_shared<UpdateGameStateCommand>(gameState));
    binder.BindCommand<player::LoadLocalPlayerDataSignal>(
        std::make_shared<LoadLocalPlayerDataCommand>(gameState, playerIdKey));
    // Both lambdas hold this, so the definition must live as long as the bindings.
    core::BindSignal<player::SaveLocalPlayerDataSignal>(binder, [this] { SaveLocalPlayerData(playerDataKey); });
    core::BindSignal<player::SavePlayerIdSignal>(binder,
                                                 [this](const match::PlayerId& id) { SavePlayerId(playerIdKey, id); });
    binder.BindCommand<player::SetPlayerNameSignal>(std::make_shared<SetPlayerNameCommand>());
    core::BindSignal<social::AddFriendSignal>(binder, &social::AddFriendCommand);
    // The deck in the signal is ignored here. The handler only saves the user as it stands, so the
    // deck has to be in the user data before the dispatch.
    core::BindSignal<player::SetLocalPlayerDeckSignal>(binder, [](const std::vector<std::int64_t>&) {
        core::GlobalContext::GetSignal<player::SaveLocalPlayerDataSignal>().Dispatch();
    });
    // Each user update gives unsaved skins and spells another chance. The hero choice is not
    // included, as SetLocalPlayerCharacterCommand listens to the same signal itself.
    core::BindSignal<player::UserUpdatedSignal>(
        binder, [](const player::User&) { backend::UnsavedChoices::SendSkinsAndSpells(); });
    // Once the user is loaded, match reports and replay data that were stored earlier are sent.
    core::BindSignal<player::UserLoadedSignal>(binder, [](const player::User&) {
        match::OfflineMatchReports::SendAllStored();
        backend::AddMatchReplayDataRequest::SendStored();
    });
    // The constructor subscribes the command to two signals, so it must be created only once. A
    // second instance would report the same hero choice with a timer of its own.
    binder.BindCommand<player::SetLocalPlayerCharacterSignal>(std::make_shared<SetLocalPlayerCharacterCommand>());
    binder.BindCommand<social::LoadAndShowReplaySignal>(std::make_shared<replays::LoadAndShowReplayCommand>());
    binder.BindCommand<replays::PlayReplaySignal>(std::make_shared<replays::PlayReplayCommand>());
}

}
