#pragma once

#include <string>
#include <vector>

#include "engine/component.h"
#include "ui/localization/languages.h"

namespace quintara::cheats {

// Changes the language and translations at run time, for tests.
class LocalizationDebugger : public engine::Component {
public:
    static void Describe(engine::Description<LocalizationDebugger>& d);

private:
    struct DynamicEntry {
        static void Describe(engine::Description<DynamicEntry>& d);
        std::string language, key, translation;
    };

    void ChangeLanguage(const ui::LanguageDefinition* other);  // null: changes to the `language` field
    void SetDynamicTranslations();
    void LogTranslation();
    void ListLanguages();

    const ui::LanguageDefinition* language = nullptr;
    std::string locaKey;
    std::vector<DynamicEntry> dynamicEntries;
};

// Logs which language is used for a device with a given language code.
class LocaTester : public engine::Component {
public:
    static void Describe(engine::Description<LocaTester>& d);

private:
    void ExecuteUnitTest();
    void TestCode(const std::string& code);

    const ui::LocalizationDefinition* definition = nullptr;
    std::vector<std::string> codesToTest;
};

}
