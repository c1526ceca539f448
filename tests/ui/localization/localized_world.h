/*
 * Gives tests a world in which localized texts can be looked up. The constructor fixes the locale,
 * binds the options and makes English the default; a test then writes its tables, adds languages
 * if it needs them, and calls Start, which builds the service from the collected definition.
 */
#pragma once

#include <cstdlib>

#include "app/core_services.h"
#include "app/services/game_options_service.h"
#include "engine/test_assets.h"
#include "ui/localization/languages.h"

namespace quintara {

// A world with options, and with languages whose texts a test writes to "texts/CODE.txt".
class LocalizedWorld : public StoringWorld {
public:
    LocalizedWorld() {
        setenv("LC_ALL", "en_US.UTF-8", 1);
        BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
        definition.defaultLanguage = &AddLanguage("en");
    }
    ~LocalizedWorld() { setenv("LC_ALL", "en_US.UTF-8", 1); }  // whatever the test has set

    // The language also joins the list of the definition, English included. Its region is listed
    // only if the code has one.
    ui::LanguageDefinition& AddLanguage(const std::string& code) {
        auto& language = engine::The<engine::Assets>().Create<ui::LanguageDefinition>();
        const auto [id, region] = ui::LanguageCode::Convert(code);
        language.languageId = id;
        if (!region.empty()) language.languageCodes.push_back(region);
        language.smartLocaCode = code;
        language.isSupported = true;
        definition.languages.push_back(&language);
        return language;
    }

    ui::LocalizationService& Start() {
        const auto service = BindService(std::make_shared<ui::LocalizationService>(definition));
        service->Initialize();
        return *service;
    }

    TestAssets assets;
    // Being initialized before the constructor's body runs, it is ready when the default language
    // is added there.
    ui::LocalizationDefinition& definition = engine::The<engine::Assets>().Create<ui::LocalizationDefinition>();
};

}
