#include "cheats/debug/classes.h"

#include "cheats/debug/achievement_test_dialog.h"
#include "cheats/debug/ad_debugger.h"
#include "cheats/debug/area_world_debugger.h"
#include "cheats/debug/developer_short_cuts.h"
#include "cheats/debug/developer_views.h"
#include "cheats/debug/dialog_controller_debugger.h"
#include "cheats/debug/game_action_debugger.h"
#include "cheats/debug/hero_progress_debugger.h"
#include "cheats/debug/localization_debugger.h"
#include "cheats/debug/map_reward_debugger.h"
#include "cheats/debug/match_damage_debugger.h"
#include "cheats/debug/match_debug_panels.h"
#include "cheats/debug/match_destruction_debugger.h"
#include "cheats/debug/match_result_dialog_debugger.h"
#include "cheats/debug/memory_debugger.h"
#include "cheats/debug/menu_debuggers.h"
#include "cheats/debug/quest_details_dialog_debugger.h"
#include "cheats/debug/resolution_setting_dialog.h"
#include "cheats/debug/result_page_debuggers.h"
#include "cheats/debug/rule_set_panel.h"
#include "cheats/debug/shop_pack_builder_debugger.h"
#include "cheats/debug/shop_pack_debugger.h"
#include "cheats/debug/spell_dialog_debuggers.h"
#include "cheats/debug/spell_sharing_debugger.h"
#include "cheats/debug/spell_spawner_panel.h"
#include "cheats/debug/spellbook_reward_intro_debugger.h"
#include "cheats/debug/support_debugger.h"
#include "cheats/debug/system_observer_debugger.h"
#include "cheats/debug/tutorial_debuggers.h"
#include "cheats/debug/ui_toggle_dialog.h"
#include "cheats/debug/unlock_feature_debugger.h"
#include "cheats/debug/vibration_debugger.h"
#include "cheats/debug/vibration_test_dialog.h"
#include "cheats/debug/win_count_reward_debugger.h"
#include "cheats/developer_components.h"
#include "cheats/fps_display.h"
#include "cheats/performance_monitor.h"

namespace quintara::cheats {

void RegisterDebugClasses() {
    using engine::Classes::Register;
    Register<PerformanceVisualizer, FpsDisplay, PerformanceMonitor, HistoryGraph>();
    Register<DeveloperViews, SceneObjectToggle, ShortCutController, DeveloperShortCuts>();
    Register<MatchPauseButton, BotPausePanel, DebugMatchCloseButton, HashcodemismatchPanel, MatchDebugPanel,
             MatchFastForward>();
    Register<RuleSetPanel, SpellChainRuleEntry, MatchDamageDebugger, MatchDestructionDebugger>();
    Register<SpellSpawnerPanel, DragableUIPanel, ManaCategorySelectionPanel, ManaCategorySelectionEntry,
             TokenSelectionPanel, TokenSelectionEntry, SpawnableSelectionPanel, SpawnableEntry>();
    Register<UIToggleComponent, UIToggleDialog, ResolutionSettingDialog>();
    Register<UnlockFeatureDebugger, ShopPackBuilderDebugger, SampleShopPackages, DialogControllerDebugger,
             MemoryDebugger, SpellbookRewardIntroDebugger, HeroProgressDebugger, SystemObserverDebugger,
             VibrationDebugger>();
    Register<AchievementTestDialog, SpellSharingDebugger, WinCountRewardDebugger, QuestDetailsDialogDebugger,
             SpellUpgradeDebugger, SpellUnlockDebugger, AreaWorldDebugger, MapRewardScenarios, MapRewardDebugger,
             MapProgressResultDebugger, ChestResultDebugger, OpponentRewardResultDebugger, MatchResultDialogDebugger,
             GameActionDebugger, MenuStateDebugger, MainDialogContextDebugger, CurrencyAnimationDebugger, TestScene,
             ShopPackDebugger, AdDebugger, DebugMenuTutorialController, TutorialTester, SupportDebugger,
             VibrationTestDialog, LocalizationDebugger, LocaTester>();
    Register<LogComponent, ImmediateSceneLoader, EditorSpawnPrefabAtComponent, OneShotSoundDispatcher, TrailLayer,
             StringListAsset>();
}

}
