/*
 * Lets a developer switch languages, set translations and log what the localization answers,
 * through calls described to the engine by name. LocalizationDebugler works on the shared
 * LocalizationService, while LocaTester converts language codes and asks its
 * LocalizationDefinition directly. Results go to the log.
 */
#include "ui/localization/developer_tools.h"

#include "core/messaging/global_context.h"
#include "engine/log.h"

namespace quintara::ui {

using engine::Log::Message;

// Fetched again for each use and not kept in a field, so the components here hold no service
// between calls. Those calls need a registered service.
static engine::Ref<LocalizationService> Service() { return core::GlobalContext::GetService<LocalizationService>(); }

void LocalizationDebugger::Describe(engine::Description<LocalizationDebugger>& d) {
    // The names are separate strings: renaming a member does not change the name it is described
    // under.
    d.Base<Component>()
        .Field<&LocalizationDebugger::language>("language")
        .Field<&LocalizationDebugger::locaKey>("locaKey")
        .Field<&LocalizationDebugger::dynamicEntries>("dynamicEntries")
        .Call<&LocalizationDebugger::ChangeLanguage>("ChangeLanguage")
        .Call<&LocalizationDebugger::SetDynamicTranslations>("SetDynamicTranslations")
        .Call<&LocalizationDebugger::LogTranslation>("LogTranslation")
        .Call<&LocalizationDebugger::ListLanguages>("ListLanguages");
}

void LocalizationDebugger::DynamicEntry::Describe(engine::Description<DynamicEntry>& d) {
    d.Field<&DynamicEntry::language>("Language")
        .Field<&DynamicEntry::key>("Key")
        .Field<&DynamicEntry::translation>("Translation");
}

void LocalizationDebugger::ChangeLanguage(const LanguageDefinition* other) {
    Service()->ChangeLanguage(other ? other : language);
}

void LocalizationDebugger::SetDynamicTranslations() {
    for (const DynamicEntry& entry : dynamicEntries) {
        // Passed on in list order, so of two entries with the same language and key, the later one
        // is set last.
        Service()->SetDynamicTranslation(entry.language, entry.key, entry.translation);
    }
}

void LocalizationDebugger::LogTranslation() {
    Message("Translation of {0}: {1}", locaKey, Service()->GetText(locaKey));
}

void LocalizationDebugger::ListLanguages() {
    Message("Languages:");
    for (const LanguageDefinition* const each : Service()->GetAvailableLanguages())
        Message("\t{0}", each->languageName);
    Message("----------------");
}

void LocaTester::Describe(engine::Description<LocaTester>& d) {
    d.Base<Component>()
        .Field<&LocaTester::definition>("Definition")
        .Field<&LocaTester::codesToTest>("CodesToTest")
        .Call<&LocaTester::ExecuteUnitTest>("ExecuteUnitTest");
}

// Nothing is compared with an expected result; whoever runs this judges the logged lines.
void LocaTester::ExecuteUnitTest() {
    Message("--- UNIT TEST ---");
    Message("System language:");
    // The device's own code takes the same path as the listed ones, and is tried even if the list
    // is empty.
    TestCode(DeviceLanguage());
    Message("---");
    for (const std::string& code : codesToTest) TestCode(code);
    Message("--- TEST FINISHED ---");
}

void LocaTester::TestCode(const std::string& code) {
    // The lookup uses the converted code, but the log shows the raw one, so a line tells which
    // input led to which language.
    const LanguageDefinition* const language = definition->GetLanguage(LanguageCode::Convert(code));
    Message("{0} -> {1} - {2}", code, language->Path(), language->languageName);
}

}
