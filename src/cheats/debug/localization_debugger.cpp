/*
 * Lets a developer switch the language, add translations and log texts while the game runs, and
 * separately test how language codes are resolved. LocalizationDebugger passes its authored fields
 * to the shared LocalizationService, so its changes affect whatever else uses that service.
 * LocaTester doesn't touch the service: it queries the language definition it was given and only
 * writes to the log.
 */
#include "cheats/debug/localization_debugger.h"

#include "core/messaging/global_context.h"
#include "engine/log.h"

namespace quintara::cheats {

using engine::Log::Message;

static engine::Ref<ui::LocalizationService> Service() {
    return core::GlobalContext::GetService<ui::LocalizationService>();
}

void LocalizationDebugger::Describe(engine::Description<LocalizationDebugger>& d) {
    using D = LocalizationDebugger;
    d.Base<Component>()
        .Fields<&D::language, &D::locaKey, &D::dynamicEntries>()
        .Call<&D::ChangeLanguage>("ChangeLanguage")
        .Call<&D::SetDynamicTranslations>("SetDynamicTranslations")
        .Call<&D::LogTranslation>("LogTranslation")
        .Call<&D::ListLanguages>("ListLanguages");
}

void LocalizationDebugger::DynamicEntry::Describe(engine::Description<DynamicEntry>& d) {
    using D = DynamicEntry;
    d.Field<&D::language>("Language").Field<&D::key>("Key").Field<&D::translation>("Translation");
}

void LocalizationDebugger::ChangeLanguage(const ui::LanguageDefinition* other) {
    Service()->ChangeLanguage(other ? other : language);
}

// Passes on the authored entries in their order. There is no operation here that takes them back.
void LocalizationDebugger::SetDynamicTranslations() {
    for (const DynamicEntry& entry : dynamicEntries) {
        Service()->SetDynamicTranslation(entry.language, entry.key, entry.translation);
    }
}

void LocalizationDebugger::LogTranslation() {
    // Only the key is passed, so the service decides which language the text comes from.
    Message("Translation of {0}: {1}", locaKey, Service()->GetText(locaKey));
}

void LocalizationDebugger::ListLanguages() {
    Message("Languages:");
    for (const ui::LanguageDefinition* const each : Service()->GetAvailableLanguages())
        Message("\t{0}", each->languageName);
    Message("----------------");
}

void LocaTester::Describe(engine::Description<LocaTester>& d) {
    using D = LocaTester;
    d.Base<Component>()
        .Field<&D::definition>("Definition")
        .Field<&D::codesToTest>("CodesToTest")
        .Call<&D::ExecuteUnitTest>("ExecuteUnitTest");
}

// Nothing is compared with an expected result; whoever runs it has to judge the log. The device's
// own language comes first and takes the same path as the authored codes.
void LocaTester::ExecuteUnitTest() {
    Message("--- UNIT TEST ---");
    Message("System language:");
    TestCode(ui::DeviceLanguage());
    Message("---");
    for (const std::string& code : codesToTest) TestCode(code);
    Message("--- TEST FINISHED ---");
}

// The code is converted before the lookup, but the log shows it as it was entered, followed by the
// path and name of the language found.
void LocaTester::TestCode(const std::string& code) {
    const ui::LanguageDefinition* const language =
        engine::Ref(definition)->GetLanguage(ui::LanguageCode::Convert(code));
    Message("{0} -> {1} - {2}", code, language->Path(), language->languageName);
}

}
