/*
 * Builds the core context from one table. GetConfigs walks the rows from top to bottom and
 * MakeEntry turns each into an entry: a function of this file, a configuration set on the
 * definition, or an object of a registered class. The functions bind services, models and
 * commands, and some fetch what earlier rows have bound, so the order of the rows is part of the
 * logic. Log settings come in two steps, first from the stored options and later from the loaded
 * user.
 */
#include "startup/core_context.h"

#include "app/assets/asset_loading_service.h"
#include "app/context/application_signals.h"
#include "app/features/feature_barriers.h"
#include "app/services/error_service.h"
#include "app/services/game_options_service.h"
#include "app/services/input_service.h"
#include "app/services/papertrail_logger.h"
#include "app/services/random_generator.h"
#include "app/services/runtime_state_model.h"
#include "app/services/system_service.h"
#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "engine/scenes.h"
#include "match/players/player_id_generator.h"
#include "player/game_state.h"
#include "pvp/match_config_model.h"
#include "startup/application_lifecycle.h"
#include "startup/log_settings.h"
#include "startup/scene_management.h"
#include "toolbox/routines/routine_service.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::startup {

using core::ContextBinder;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;

namespace {

// For services that need no constructor arguments and are bound under their own type. An instance
// such as Service<app::CameraService> has the signature that Row::bind expects, so it can stand in
// the table directly.
template<class T> void Service(ContextBinder& binder) { binder.BindService(std::make_shared<T>()); }
template<class T> void Model(ContextBinder& binder) { binder.BindModel(std::make_shared<T>()); }

void CreateCoreObject(ContextBinder&) {
    auto& object = engine::NewObject("[Core]");
    // The object has to survive scene changes, because its two components supply the frame, focus
    // and pause signals for the whole run.
    The<engine::SceneSystem>().KeepAlive(object);
    object.Add<UpdateSignalComponent>();
    object.Add<BackgroundComponent>();
}

void BindStorage(ContextBinder& binder) {
    // One store is bound under both interfaces, so that readers see what writers have stored.
    const auto store = std::make_shared<toolbox::PreferenceStoreService>();
    binder.BindService<toolbox::ILocalStorageReader>(store);
    binder.BindService<toolbox::ILocalStorageWriter>(store);
}

void BindOptions(ContextBinder& binder) {
    const auto options = std::make_shared<app::GameOptionsService>("gameOptions");
    binder.BindService(options);
    // The stored level wins over the default. This and the Papertrail setting below hold until
    // TakeLogSettings replaces them with the values of the loaded user.
    const int level = options->GetOption("userLogLevel", static_cast<int>(core::LogManager::DefaultLogLevel));
    core::LogManager::SetLogLevel(static_cast<core::EBrendixLogType>(level));
    app::PapertrailLogger::Instance().SetIsEnabled(options->GetOption("papertrailLogEnabled", false));
}

void BindRandomGenerator(ContextBinder& binder) {
    binder.BindService(std::make_shared<app::RandomGenerator>("GameRandomizer"));
}

void BindTimers(ContextBinder& binder) {
    // Binds the shared instance instead of a new one, so that code that calls
    // TimerService::Instance(), such as DeviceIdProvider, and code that asks the context use the
    // same timers.
    binder.BindService(app::TimerService::Instance());
    binder.BindService(std::make_shared<app::RealtimeTimerService>());
}

void BindReload(ContextBinder& binder) {
    const auto model = std::make_shared<app::GameLoadModel>();
    binder.BindModel(model);
    // One command serves both signals: ReloadGameSignal runs Execute() and
    // GameFromBackgroundSignal the overload with the time away. Because they share the model, its
    // isReloading flag also stops a restart that is requested by one signal while the other's is
    // under way.
    const auto command = std::make_shared<ReloadGameCommand>(model);
    binder.BindCommand<app::ReloadGameSignal>(command);
    binder.BindCommand<app::GameFromBackgroundSignal>(command);
}

void BindQuality(ContextBinder& binder) {
    // Bound before the dispatch below, which would otherwise find no command to apply the stored
    // quality.
    binder.BindCommand<app::ChangeQualitySignal>(std::make_shared<ChangeQualityCommand>());
    // Needs the row "GameOptionsService" above it. Without a stored value the game starts with low
    // quality, that is 30 frames per second and the first quality level.
    const bool isHigh = GetService<app::GameOptionsService>()->GetOption("qualityLevel", false);
    GetSignal<app::ChangeQualitySignal>().Dispatch(isHigh);
}

void BindApplicationState(ContextBinder& binder) {
    // The command writes this object and everybody else reads it as IApplicationState, so both
    // must get the same instance.
    const auto state = std::make_shared<ApplicationState>();
    binder.BindModel<app::IApplicationState>(state);
    // Tied to the pause signal and not to the focus signal: losing the focus alone does not count
    // as being in the background.
    binder.BindCommand<app::ApplicationPauseChangedSignal>(std::make_shared<GameInBackgroundCommand>(state));
}

void TakeLogSettings(const player::User& user) {
    const bool isDeveloper = user.account.accountLevel == player::EAccountLevels::DEVELOPER;
    app::PapertrailLogger::Instance().SetIsEnabled(user.isPapertrailLogEnabled);
    SetUserLogLevel(user.logLevel);
    // Developers get the console log even if Papertrail is off for them: with
    // isPapertrailLogEnabled false and the level DEVELOPER, Papertrail is disabled and the console
    // enabled.
    SetUserConsoleLog(user.isPapertrailLogEnabled || isDeveloper);
}

void AwaitUser(ContextBinder&) {
    // Takes the settings of the first user loaded after this row was bound; the listener is then
    // gone, and later loads leave the log settings as they are.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind<&TakeLogSettings>());
}

void BindFeatures(ContextBinder& binder) {
    const auto service = std::make_shared<app::FeatureService>();
    binder.BindService(service);
    const std::pair<app::EFeatures, app::FeatureBarrier> features[] = {
        // the features announce their status in this order
        {app::EFeatures::CLANS, app::UserFeatureBarrier},
        {app::EFeatures::MULTI_DECKS, app::UserFeatureBarrier},
        {app::EFeatures::COMMUNITY, app::UserFeatureBarrier},
        {app::EFeatures::SHOP_IDLE_REWARD, app::IdleRewardFeatureBarrier},
        {app::EFeatures::SHOP_KEY_PACK, app::HeroKeyFeatureBarrier},
        {app::EFeatures::EVENTS, app::UserFeatureBarrier},
    };
    // Each feature starts as LOCKED together with its barrier. A new feature needs a row above,
    // and its place there decides when it is configured.
    for (const auto& [feature, barrier] : features) {
        service->ConfigureFeature(feature, app::EFeatureStatus::LOCKED, barrier);
    }
}

void BindSceneManagement(ContextBinder& binder) {
    // LoadSceneCommand gets the same model that others read as ISceneModel, for instance
    // ReloadGameCommand when it asks whether a scene is loading.
    const auto model = std::make_shared<SceneModel>();
    binder.BindModel<app::ISceneModel>(model);
    binder.BindCommand<app::LoadSceneSignal>(std::make_shared<LoadSceneCommand>(model));
}

// One line of the core context: a function, an authored configuration, or a configuration entry of another folder. Such
// an entry is registered there as a class, under this name.
struct Row {
    // For a row with neither function nor member pointer this is the lookup key and must match the
    // registered class name exactly. For the other rows it only appears in the error message of
    // GetConfigs.
    std::string_view name;
    void (*bind)(ContextBinder& binder) = nullptr;
    // A pointer to a member and not to a configuration, because the table is a compile-time
    // constant while the configurations belong to a definition that is known only when GetConfigs
    // runs.
    core::AConfigDefinition* CoreContextDefinition::*authored = nullptr;
};

// The order matters: many entries use those above them.
constexpr Row table[] = {
    {"AnalyticsConfig"},  // FirebaseController
    {"[Core]", CreateCoreObject},
    {"Storage", BindStorage},
    {"SystemService", Service<app::SystemService>},
    {"ErrorService", Service<app::ErrorService>},
    {"GameOptionsService", BindOptions},
    {"UserStorageConfig"},  // UserStorageService
    {"LowMemoryWarningCommand", Service<LowMemoryWarningCommand>},
    {"CameraService", Service<app::CameraService>},
    {"RoutineService", Service<toolbox::RoutineService>},
    {"RandomGenerator", BindRandomGenerator},
    {"Timers", BindTimers},
    {"BackendServicesConfig"},   // ActivityIndicatorService, NetworkService
    {"DialogControllerConfig"},  // DialogControllerService
    {"TrackingConfig"},          // TrackingService
    {"LeaderboardConfig"},       // LeaderboardService
    {"Reload", BindReload},
    {"DefaultPlayerNameConfig"},   // UpdateDefaultPlayerNameCommand
    {"MatchConfigurationConfig"},  // MatchConfigurationModel; ConfigureMatch- and SetMatchIdCommand
    {"MatchLoadingConfig"},        // LoadMatchCommand
    {"Quality", BindQuality},
    {"PlayerIdGenerator", Service<match::PlayerIdGenerator>},
    {"SpellServicesConfig"},  // SpellCalculationService, SpellRewardService
    {"UpgradeSpellConfig"},   // UpgradeSpellCommand
    {"SharingConfig"},        // SharingService, UrlManager
    {"SeasonEventConfig"},    // SeasonEventService
    {"ApplicationState", BindApplicationState},
    {"MapTransitionConfig"},  // ScheduleRewardMapTransition- and ScheduleMapTransitionCommand
    {"InputService", Service<app::InputService>},
    {"MenuServicesConfig"},  // MenuActionService, MenuStateService
    {"VibrationConfig"},     // VibrationService, ChangeVibrationCommand; then the option "vibration"
    {"AchievementConfig"},   // GlobalAchievementService with ten statistics blocked
    {"LogSettingsOfUser", AwaitUser},
    {"EmoteConfig"},          // EmoteService
    {"RewardConfig"},         // RewardService, CheckUnlocksOfRewardCommand
    {"HeroDeckIndexConfig"},  // this command must exist before the first user is loaded
    {"UserMessageConfig"},    // UserMessageService
    {"MatchConfigModel", Model<pvp::MatchConfigModel>},

    {"DatabaseConfig", nullptr, &CoreContextDefinition::databaseConfig},
    {"Features", BindFeatures},
    {"EventConfig"},  // EventService, PromoPopupService
    {"AssetLoadingService", Service<app::AssetLoadingService>},
    {"LocalizationConfig", nullptr, &CoreContextDefinition::localizationConfig},
    {"RuntimeStateModel", Model<app::RuntimeStateModel>},
    {"PhotonPluginConfig"},
    {"ThirdPartyConfig"},         // IGameServices
    {"LocalNotificationConfig"},  // INotificationService
    {"GameServicesIdConfig"},     // UpdateGooglePlayGamesIdCommand
    {"TrackerConfig"},            // FirebaseTrackingService, AmplitudePlugin, AdjustPlugin
    {"FacebookConfig"},           // FacebookService
    {"SceneManagement", BindSceneManagement},
    {"PhotonSerializerConfig"},
    {"AudioConfig"},
    {"MatchMusicConfig"},
    {"MapRewardConfig"},
    {"SocialConfig"},
    {"ClanConfig"},
    {"ShopConfig"},  // IShopService, ShopPackageService, ShopContentService
    {"UnlockTokenConfig"},
    {"SpellConversionConfig"},
    {"CoreTutorialConfig"},  // TutorialService
    {"NotificationConfig"},
    {"KTplayConfig"},
    {"AdConfig"},
    {"SpellSharingConfig"},
    {"SupportConfig"},
    {"MatchmakingConfig"},
};

// Lets a plain function stand in the list of entries beside configuration objects.
class FunctionEntry : public core::IConfigEntry {
public:
    explicit FunctionEntry(void (*bind)(ContextBinder&)) : bind(bind) {}
    void Bind(ContextBinder& binder) override { bind(binder); }

private:
    void (*bind)(ContextBinder&);
};

// Null if there is no such entry.
std::shared_ptr<core::IConfigEntry> MakeEntry(const Row& row, const CoreContextDefinition& definition) {
    // A function takes precedence over a member pointer, and the lookup by name comes last.
    if (row.bind) return std::make_shared<FunctionEntry>(row.bind);
    // The definition refers to the configuration by a plain pointer, hence the Unowned wrapper. A
    // configuration that was not set yields null and is reported by its row's name.
    if (row.authored) return definition.*row.authored ? core::Unowned(*(definition.*row.authored)) : nullptr;
    const engine::Class* const type = engine::Classes::Find(row.name);
    // A class can be registered without a way to create it; such a row counts as missing, like an
    // unknown name.
    if (!type || !type->make) return nullptr;
    // If the object is not an IConfigEntry, the cast yields null and the temporary shared pointer
    // deletes the object.
    return std::dynamic_pointer_cast<core::IConfigEntry>(std::shared_ptr<engine::Living>(type->make()));
}

}

void CoreContextDefinition::Describe(engine::Description<CoreContextDefinition>& d) {
    d.Base<GameContextDefinition>()
        .Field<&CoreContextDefinition::databaseConfig>("DatabaseConfig")
        .Field<&CoreContextDefinition::localizationConfig>("LocalizationConfig");
}

core::ConfigEntries CoreContextDefinition::GetConfigs() const {
    core::ConfigEntries entries;
    // Faults are collected over the whole table, so that one start reports every missing row. If
    // ShopConfig and AdConfig are absent, the message ends with " ShopConfig is missing. AdConfig
    // is missing."
    std::string faults;
    for (const Row& row : table) {
        auto entry = MakeEntry(row, *this);
        if (!entry) faults += engine::Format(" {0} is missing.", row.name);
        // This may add a null entry, but such a list does not leave the function, because the
        // check after the loop throws.
        entries.push_back(std::move(entry));
    }
    if (!faults.empty()) throw engine::Error("The table in core_context.cpp is wrong:" + faults);
    return entries;
}

void LogReceiverConfig::Describe(engine::Description<LogReceiverConfig>& d) {
    d.Base<AConfigDefinition>().Fields<&LogReceiverConfig::host, &LogReceiverConfig::port>();
}

// Sets only the destination. Whether lines are sent at all is switched separately, by BindOptions
// and TakeLogSettings.
void LogReceiverConfig::Bind(core::ContextBinder&) { app::PapertrailLogger::Instance().SetReceiver(host, port); }

void LoadingScreenContextComponent::OnContextInstalled() {
    // The base class completes its own installation first; only then is the game state set to
    // Loading, each time this context is installed.
    app::VellmoraGameContext::OnContextInstalled();
    GetSignal<player::UpdateGameStateSignal>().Dispatch(player::EGameStates::Loading);
}

}
