#pragma once

#include <string>
#include <vector>

#include "engine/component.h"
#include "ui/localization/languages.h"

namespace quintara::ui {

// Tries out languages and translations while the game runs.
class LocalizationDebugger : public engine::Component {
public:
    static void Describe(engine::Description<LocalizationDebugger>& d);

private:
    struct DynamicEntry {
        static void Describe(engine::Description<DynamicEntry>& d);
        std::string language, key, translation;
    };

    void ChangeLanguage(const LanguageDefinition* other);  // without another one, to its own
    void SetDynamicTranslations();
    void LogTranslation();
    void ListLanguages();

    const LanguageDefinition* language = nullptr;
    std::string locaKey;
    std::vector<DynamicEntry> dynamicEntries;
};

// Tells which language a device with a given code gets.
class LocaTester : public engine::Component {
public:
    static void Describe(engine::Description<LocaTester>& d);

private:
    void ExecuteUnitTest();
    void TestCode(const std::string& code);

    const LocalizationDefinition* definition = nullptr;
    std::vector<std::string> codesToTest;
};

}
