/*
 * Makes the debug dialogs, panels and components known to the engine's class registry.
 * `DebugPanel` finds a component there by its name and creates it from the class it gets, so a
 * tool must be registered before it can be opened that way. The registration of the debugger notes
 * follows at the end, and supplies what the panel needs to list its tools. The function takes no
 * input and returns nothing, so its whole effect is on the registries.
 */
#include "cheats/debug/classes.h"

#include "cheats/debug/achievement_test_dialog.h"
#include "cheats/debug/ad_debugger.h"
#include "cheats/debug/add_friend_dialog.h"
#include "cheats/debug/area_world_debugger.h"
#include "cheats/debug/auto_replay_dialog.h"
#include "cheats/debug/clan_debugger.h"
#include "cheats/debug/debug_match_recorder.h"
#include "cheats/debug/debug_panel.h"
#include "cheats/debug/debugger_notes.h"
#include "cheats/debug/developer_components.h"
#include "cheats/debug/developer_short_cuts.h"
#include "cheats/debug/developer_views.h"
#include "cheats/debug/dialog_controller_debugger.h"
#include "cheats/debug/fps_display.h"
#include "cheats/debug/friend_bonus_debugger.h"
#include "cheats/debug/game_action_debugger.h"
#include "cheats/debug/heal_debugger.h"
#include "cheats/debug/hero_level_up_debugger.h"
#include "cheats/debug/hero_progress_debugger.h"
#include "cheats/debug/localization_debugger.h"
#include "cheats/debug/map_reward_debugger.h"
#include "cheats/debug/match_damage_debugger.h"
#include "cheats/debug/match_debug_panels.h"
#include "cheats/debug/match_destruction_debugger.h"
#include "cheats/debug/match_result_dialog_debugger.h"
#include "cheats/debug/match_setup_dialog.h"
#include "cheats/debug/memory_debugger.h"
#include "cheats/debug/menu_debuggers.h"
#include "cheats/debug/notification_debugger.h"
#include "cheats/debug/performance_monitor.h"
#include "cheats/debug/performance_visualizer_dialog.h"
#include "cheats/debug/photon_tester.h"
#include "cheats/debug/playable_event_debugger.h"
#include "cheats/debug/profile_deltas.h"
#include "cheats/debug/push_notification_test_dialog.h"
#include "cheats/debug/quest_details_dialog_debugger.h"
#include "cheats/debug/replay_cheat_dialog.h"
#include "cheats/debug/resolution_setting_dialog.h"
#include "cheats/debug/result_page_debuggers.h"
#include "cheats/debug/reward_dialog_tester.h"
#include "cheats/debug/rule_set_panel.h"
#include "cheats/debug/service_debuggers.h"
#include "cheats/debug/shop_pack_builder_debugger.h"
#include "cheats/debug/shop_pack_debugger.h"
#include "cheats/debug/spell_deck_dialog_tester.h"
#include "cheats/debug/spell_dialog_debuggers.h"
#include "cheats/debug/spell_sharing_debugger.h"
#include "cheats/debug/spell_spawner_panel.h"
#include "cheats/debug/spellbook_reward_intro_debugger.h"
#include "cheats/debug/streaming_debugger.h"
#include "cheats/debug/support_debugger.h"
#include "cheats/debug/system_observer_debugger.h"
#include "cheats/debug/tutorial_debuggers.h"
#include "cheats/debug/ui_toggle_dialog.h"
#include "cheats/debug/unlock_feature_debugger.h"
#include "cheats/debug/vibration_debugger.h"
#include "cheats/debug/vibration_test_dialog.h"
#include "cheats/debug/win_count_reward_debugger.h"

namespace quintara::cheats {

// To add a tool, include its header above and put its type into one of these calls. They differ
// only in their lists of types, and one call accepts several.
void RegisterDebugClasses() {
    using engine::Classes::Register;
    // The panel and its context belong together. The context carries the name of the component to
    // show, and without a context the panel lists the debuggers instead.
    Register<DebugPanel, DebugPanelContext>();
    Register<PerformanceVisualizer, PerformanceVisualizerDialog, FpsDisplay, PerformanceMonitor, HistoryGraph>();
    Register<DeveloperViews, SceneObjectToggle, ShortCutController, DeveloperShortCuts>();
    Register<MatchPauseButton, BotPausePanel, DebugMatchCloseButton, HashcodemismatchPanel, MatchDebugPanel,
             MatchFastForward>();
    // `AutoReplayDialog` describes only its result definition and has no operations, while
    // `DebugMatchRecorder` describes a single operation, `Save`. What a class offers beyond its
    // name comes from its `Describe`, not from this list.
    Register<MatchSetupDialog, MatchSetupList, MatchSetupCell, ReplayCheatDialog, AutoReplayDialog, DebugMatchRecorder,
             StreamingDebugger, HealDebugger>();
    Register<RuleSetPanel, SpellChainRuleEntry, MatchDamageDebugger, MatchDestructionDebugger>();
    Register<SpellSpawnerPanel, DragableUIPanel, ManaCategorySelectionPanel, ManaCategorySelectionEntry,
             TokenSelectionPanel, TokenSelectionEntry, SpawnableSelectionPanel, SpawnableEntry>();
    Register<UIToggleComponent, UIToggleDialog, ResolutionSettingDialog>();
    Register<UnlockFeatureDebugger, ShopPackBuilderDebugger, SampleShopPackages, DialogControllerDebugger,
             MemoryDebugger, SpellbookRewardIntroDebugger, HeroProgressDebugger, SystemObserverDebugger,
             VibrationDebugger, GameOptionsDebugger, FeatureDebugger, ErrorTester, NotificationDebugger,
             PushNotificationTestDialog, PhotonTester>();
    // `AreaWorldDebugger`, `AdDebugger` and `ClanDebugger` describe their operations under fixed
    // names. Events in the data of scenes may call them by those names, so a renamed operation
    // needs a matching change there.
    Register<AchievementTestDialog, SpellSharingDebugger, WinCountRewardDebugger, QuestDetailsDialogDebugger,
             SpellUpgradeDebugger, SpellUnlockDebugger, AreaWorldDebugger, MapRewardScenarios, MapRewardDebugger,
             MapProgressResultDebugger, ChestResultDebugger, OpponentRewardResultDebugger, MatchResultDialogDebugger,
             GameActionDebugger, MenuStateDebugger, MainDialogContextDebugger, CurrencyAnimationDebugger, TestScene,
             ShopPackDebugger, AdDebugger, DebugMenuTutorialController, TutorialTester, SupportDebugger,
             VibrationTestDialog, LocalizationDebugger, LocaTester, ClanDebugger, FriendBonusDebugger, AddFriendDialog,
             PlayableEventDebugger, HeroLevelUpDebugger, SpellDeckDialogTester, RewardDialogTester,
             PlayerProfileDeltaDebugger>();
    // Being in this list doesn't make a class an entry in the panel. To be shown by name there, it
    // must also derive from `Component` and be one that the engine can create.
    Register<LogComponent, ImmediateSceneLoader, EditorSpawnPrefabAtComponent, OneShotSoundDispatcher, TrailLayer,
             StringListAsset, SceneLoadingDebugger, LoaderTester, QuitOnEscapeOrBack>();
    // `DebugPanel` lists only types that have a `DebuggerNote`. A class registered above without
    // one is missing from that list, but can still be opened by name through `DebugPanelContext`.
    // A note can also name a view template, which makes the panel use the component inside that
    // view instead of creating a bare one.
    RegisterDebuggerNotes();
}

}
