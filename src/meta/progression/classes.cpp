/*
 * Registers the classes of the progression screens with the engine and defines four configs that
 * bind their services. The configs do their work in Bind, which receives the binder of the
 * context; RegisterProgressionClasses only makes the types known. The two parts meet in one place:
 * the configs are registered in the same function as the dialogs and widgets. A new class with a
 * Describe method in this area needs its header among the includes and its name in one of the
 * lists.
 */
#include "meta/classes.h"

#include "core/messaging/bind_signal.h"
#include "core/messaging/scene_context.h"
#include "meta/progression/area_unlock_dialog.h"
#include "meta/progression/chest_keys_widget.h"
#include "meta/progression/deck_selection_widget.h"
#include "meta/progression/decks/spell_deck_dialog.h"
#include "meta/progression/emotes/emote_dialog.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/progression/heroes/character_overview_widget.h"
#include "meta/progression/heroes/currency_particle_animator.h"
#include "meta/progression/heroes/hero_level_up_dialog.h"
#include "meta/progression/heroes/hero_selection_tab_panel.h"
#include "meta/progression/heroes/hero_xp_animator.h"
#include "meta/progression/quests/quest_ad_bonus.h"
#include "meta/progression/quests/quest_commands.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "meta/progression/quests/quest_reward_intro.h"
#include "meta/progression/skins/hero_skin_list_widget.h"
#include "meta/progression/skins/skin_dialog.h"
#include "meta/progression/spell_conversion_service.h"
#include "meta/progression/spell_deck_preview_widget.h"
#include "meta/progression/spell_sharing_service.h"
#include "meta/progression/spellbook_definition.h"
#include "meta/progression/spells/spell_assignment_widget.h"
#include "meta/progression/spells/spell_collection_widget.h"
#include "meta/progression/spells/spell_deck_interaction_widget.h"
#include "meta/progression/spells/spell_details_dialog.h"
#include "meta/progression/spells/spell_sharing_request_widget.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "meta/progression/spells/spell_unlock_dialog.h"
#include "meta/progression/spells/spell_upgrade_dialog.h"
#include "meta/progression/spells/spell_value_upgrade_widget.h"
#include "meta/progression/spells/spell_widget.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "meta/progression/token_details_dialog.h"
#include "meta/progression/win_count_reward.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/world/map_reward_service.h"

namespace quintara::meta {

namespace {

// Each of these configs binds one service in the core context.
struct SpellSharingConfig : engine::WithoutFields<SpellSharingConfig, core::AConfigDefinition> {
    // Each call of Bind creates a new service and hands it to the binder as a shared pointer; the
    // config keeps no reference of its own.
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<SpellSharingService>()); }
};

// WithoutFields takes the struct itself and its base class as arguments. The configs have no data
// to describe, so none of them has a Describe method.
struct SpellConversionConfig : engine::WithoutFields<SpellConversionConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<SpellConversionService>()); }
};

struct UnlockTokenConfig : engine::WithoutFields<UnlockTokenConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<UnlockTokenService>()); }
};

// Binds more than the other configs: two services and the handlers of two signals.
struct MapRewardConfig : engine::WithoutFields<MapRewardConfig, core::AConfigDefinition> {
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<MapRewardService>());
        // This signal is bound to a free function, while the next one gets a command object that
        // is created here, once for each call of Bind.
        core::BindSignal<StartQuestSignal>(binder, engine::Bind<&StartQuestCommand>());
        binder.BindCommand<CollectWinCountRewardSignal>(std::make_shared<CollectWinCountRewardCommand>());
        // Despite its name this is bound as a service and not as the command of a signal.
        binder.BindService(std::make_shared<UpdateMapSlotsCommand>());
    }
};

}

// Each call takes a group of related types as template arguments. The grouping is for the reader;
// what counts is that a type appears in one of the lists.
void RegisterProgressionClasses() {
    // AreaUnlockDialogContext is left out because it is a plain struct that code creates directly;
    // it has no Describe method.
    engine::Classes::Register<AreaUnlockDialog, FeatureUnlockCell>();
    engine::Classes::Register<EmoteDialog, EmoteCollectionWidget, EmoteCollectionCell, EmoteDeckWidget,
                              EmoteDeckSlotWidget, EmoteSelectionAnimator>();
    engine::Classes::Register<HeroLevelUpDialog>();
    engine::Classes::Register<SpellDetailsDialog, SpellDetailsEntryWidget, SpellSharingRequestWidget,
                              TokenDetailsDialog>();
    engine::Classes::Register<SpellUpgradeDialog, SpellValueUpgradeWidget, SpellUnlockDialog>();
    // The widget for the win count reward is registered here, but the command that collects the
    // reward is bound in MapRewardConfig.
    engine::Classes::Register<ChestKeysWidget, WinCountRewardWidget>();
    engine::Classes::Register<HeroSelectionTabPanel, HeroListWidget, HeroListCellRenderer>();
    engine::Classes::Register<QuestDetailsDialog, QuestSupportBonusWidget, QuestSlotListWidget, QuestHeroSlotWidget,
                              QuestHeroSelectionWidget, QuestHeroCellRenderer, QuestAdBonusWidget>();
    engine::Classes::Register<SkinDialog, SkinDetailsWidget, SkinDetailsAnimator, SkinCreatorWidget, HeroSkinListWidget,
                              HeroSkinCell>();
    engine::Classes::Register<CharacterOverviewWidget, CharacterLevelWidget, CharacterHealthWidget,
                              HeroUnlockProgressWidget, HeroXpAnimator, CurrencyParticleAnimator>();
    // The abstract ASpellWidget is not in the list: it has pure virtual methods, so no object of
    // exactly that type can be created.
    engine::Classes::Register<SpellTreeDialog, SpellDeckWidget, SpellDeckSlotWidget, SpellTreeSpellCollectionWidget,
                              SpellTreeCategoryWidget, SpellCollectionEntryWidget, SpellWidget, SpellAssignmentWidget,
                              SpellDeckInteractionWidget, SpellNotificationOverlay, SpellNotificationOverlayPool>();
    engine::Classes::Register<QuestRewardIntro, QuestRewardIntroHeroSlot>();
    // The four configs are in the unnamed namespace above and cannot be named from another source
    // file, so they have to be registered here.
    engine::Classes::Register<HeroRankWidget, MapRewardConfig, SpellSharingConfig, SpellConversionConfig,
                              UnlockTokenConfig>();
    // The widget and its button are separate components, each with its own Describe method, so
    // both are listed.
    engine::Classes::Register<DeckSelectionWidget, DeckSelectionButton, SpellDeckPreviewWidget, SpellDeckPreviewSlot>();
    engine::Classes::Register<SpellDeckDialog, SpellDeckSpellWidget>();
    engine::Classes::Register<SpellbookDefinition>();
}

}
