/*
 * Sets up the player feature in the core context and makes its classes known to the engine.
 * RegisterClasses registers the config definitions together with the data classes, and the Bind of
 * each config adds a model, services or a command to the binder. The database config supplies the
 * model behind Database(), so it has to be bound before code that looks up emotes, areas or
 * rewards. The emote service and the deck index config listen for UserLoadedSignal, so they must
 * be bound before the login whose data they need.
 */
#include "player/classes.h"

#include "core/messaging/scene_context.h"
#include "match/bots/bot_definition_service.h"
#include "match/spells/spell_database_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_icon_database.h"
#include "player/shared/currency_definition.h"
#include "player/shared/event_appearance.h"
#include "player/shared/match_categories.h"
#include "player/shared/reward_description_definition.h"
#include "player/shared/spell_sharing_definition.h"
#include "player/user_storage_service.h"

namespace quintara::player {

namespace {

// Binds the game database.
class DatabaseConfigDefinition : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<DatabaseConfigDefinition>& d) {
        d.Base<AConfigDefinition>().Fields<&DatabaseConfigDefinition::database>();
    }
    void Bind(core::ContextBinder& binder) override {
        // The skin map is updated before the model is bound, so whoever fetches the database from
        // the context finds the map ready. Both the database and its spellTreeDatabase are
        // dereferenced below and must be set in the data.
        database->characterDatabase.UpdateCharacterSkinMap();
        binder.BindModel(std::make_shared<GameDatabaseModel>(*database));
        binder.BindService(std::make_shared<match::SpellDatabaseService>(database->spellDatabase));
        binder.BindService(std::make_shared<match::SpellTreeDatabaseService>(*database->spellTreeDatabase));
        binder.BindService(std::make_shared<match::BotDefintionService>());
    }

private:
    GameDatabase* database = nullptr;
};

// Parts of the core context.
struct UserStorageConfig : engine::WithoutFields<UserStorageConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<UserStorageService>()); }
};
struct EmoteConfig : engine::WithoutFields<EmoteConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<EmoteService>()); }
};
struct HeroDeckIndexConfig : engine::WithoutFields<HeroDeckIndexConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        binder.BindCommand<SetDeckIndexSignal>(std::make_shared<HeroDeckIndexCommand>());
        // Listens once: the deck indices are loaded at the first login after binding, and later
        // logins don't load them again through this listener.
        core::GlobalContext::GetSignal<UserLoadedSignal>().AddListenerOnce(
            [](const User& user) { HeroDeckIndexCommand::LoadDeckIndices(user.heroStorage.GetHeroes()); });
    }
};

}

void RegisterClasses() {
    RegisterProgressClasses();
    // These four can be registered only in this file, because the unnamed namespace hides them
    // from all others.
    engine::Classes::Register<DatabaseConfigDefinition, UserStorageConfig, EmoteConfig, HeroDeckIndexConfig>();

    // Classes of the game database.
    engine::Classes::Register<GameDatabase, EndgameDatabase, UserDefinition>();
    engine::Classes::Register<CharacterDefinition, CharacterLevelDefinition, SpellTreeContentDefinition, SkinDefinition,
                              SkinCreatorDefinition, RarityDefinition, EmoteDefinition>();
    engine::Classes::Register<AreaDefinition, StageDefinition, MapSlotDefinition, HeroSlotListDefinition,
                              QuestQueueDefinition, EventAppearanceDefinition>();
    engine::Classes::Register<RewardDefinition, RewardDescriptionDefinition, SpellpointRewardDetailsDefinition,
                              OpponentRewardDetailsDefinition, SeasonEndRewardDetailsDefinition,
                              FriendBonusDetailsDefinition>();
    engine::Classes::Register<ShopPackageDefinition, InAppPurchaseDefinition, QuestDetailsDefinition,
                              PlayerStatDefinition, CurrencyDefinition, SpellSharingDefinition>();
    engine::Classes::Register<MatchCategoryDefinition, MatchCategoryDatabase, MatchmakingDefinition, ClanIconDatabase,
                              ClanRegionDatabase>();
}

}
