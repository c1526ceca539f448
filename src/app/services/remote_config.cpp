/*
 * Ties the fields of the configuration structs to the text keys that stand for them in the
 * configuration data. Each Describe pairs a member pointer with its key, so a member can be
 * renamed in C++ while the key stays as it is. The defaults are in the header.
 */
#include "app/services/remote_config.h"

namespace quintara::app {

void PhotonConfig::Describe(engine::Description<PhotonConfig>& d) {
    d.Field<&PhotonConfig::protocol>("protocol").Field<&PhotonConfig::logLevel>("logLevel");
}
void ConnectionSetup::Describe(engine::Description<ConnectionSetup>& d) {
    d.Field<&ConnectionSetup::reconnectionTime>("reconnectionTime")
        .Field<&ConnectionSetup::connectionTimeout>("connectionTimeout");
}
void MatchConfig::Describe(engine::Description<MatchConfig>& d) {
    // pvpConfig and botConfig have the same type, whose keys ConnectionSetup::Describe lists once
    // for both. They differ in their defaults: 5 and 10 seconds against 30 and 30.
    d.Field<&MatchConfig::deckSelectionDuration>("DeckSelectionDuration")
        .Field<&MatchConfig::pvpConfig>("PvPConfig")
        .Field<&MatchConfig::botConfig>("BotConfig");
}
void FeatureUnlockConfig::Describe(engine::Description<FeatureUnlockConfig>& d) {
    d.Field<&FeatureUnlockConfig::community>("Community")
        .Field<&FeatureUnlockConfig::clans>("Clans")
        .Field<&FeatureUnlockConfig::multiDecks>("MultiDecks")
        .Field<&FeatureUnlockConfig::events>("Events");
}
void LogConfig::Describe(engine::Description<LogConfig>& d) {
    d.Field<&LogConfig::sendsToCrashReporter>("Crashlytics_Android");
}
void AdsConfig::Describe(engine::Description<AdsConfig>& d) {
    d.Field<&AdsConfig::backgroundTimeout>("BackgroundTimeout_Android");
}
void DebugConfig::Describe(engine::Description<DebugConfig>& d) {
    d.Field<&DebugConfig::allowSceneChangeUnload>("AllowSceneChangeUnload");
}
void EventConfig::Describe(engine::Description<EventConfig>& d) {
    d.Field<&EventConfig::focusedUpdateInterval>("FocusedUpdateInterval");
}

}
