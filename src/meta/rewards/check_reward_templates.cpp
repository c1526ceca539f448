/*
 * Tests the templates that the rewards dialog and its intros are built from, and returns what is
 * wrong with them as text. CheckRewardTemplates reads the paths from two assets and passes them,
 * with the wanted class name, to Check, which appends to one shared list of faults. Check turns a
 * DataError into an entry of that list, so one bad template does not keep the rest from being
 * examined.
 */
#include "meta/rewards/check_reward_templates.h"

#include "engine/enum_names.h"
#include "engine/scene_object.h"
#include "meta/rewards/rewards_dialog.h"

namespace quintara::meta {

namespace {

using Widgets = SerializedRewardWidgets;

// Pairs a path field of the loaded asset with the class its template must have. A path field that
// is not listed here is not checked.
const struct {
    std::string Widgets::*path;
    std::string_view widget;
} widgets[] = {
    {&Widgets::currencies, "CurrenciesRewardWidget"},
    {&Widgets::unlockTokens, "UnlockTokenRewardWidget"},
    {&Widgets::heroKeys, "HeroKeysRewardWidget"},
    {&Widgets::heroUnlockProgress, "HeroUnlockProgressRewardWidget"},
    {&Widgets::heroUnlocked, "UnlockedHeroesRewardWidget"},
    {&Widgets::skinDiscovered, "SkinDiscoveredRewardWidget"},
    {&Widgets::skinFragment, "SkinFragmentRewardWidget"},
    {&Widgets::skinUnlocked, "SkinUnlockedRewardWidget"},
    {&Widgets::spellPoints, "SpellPointsRewardWidget"},
    {&Widgets::spellPointSummary, "SpellPointRewardSummaryWidget"},
    {&Widgets::emoteUnlock, "EmoteRewardWidget"},
    {&Widgets::eventPass, "EventPassRewardWidget"},
};

// Names the class that the template's root must be. RewardIntroFactoryOf casts the built intro to
// its class by reference, which throws std::bad_cast on a mismatch.
std::string_view IntroClassOf(ERewardIntroType type) {
    using enum ERewardIntroType;
    switch (type) {
        case InstantMapReward:
            return "InstantRewardIntro";
        case Season:
            return "SeasonRewardIntro";
        case Quest:
            return "QuestRewardIntro";
        case Shop:
            return "ShopRewardIntro";
        case SpellBook:
        case Spellbook_Event:
        case Spellbook_Astronomical:
            return "SpellbookRewardIntro";
        case GameEvent:
            return "GameEventRewardIntro";
        default:
            return "RewardIntro";  // any class of intro
    }
}

void Check(const std::string& path, std::string_view wanted, std::vector<std::string>& faults) {
    try {
        const engine::Class* const type = engine::Classes::Find(wanted);
        if (!type) throw engine::DataError(engine::Format("there is no class {0}", wanted));
        const ui::AWidget* const widget = engine::The<engine::Assets>().LoadTemplate(path).Get<ui::AWidget>();
        if (!widget || !engine::Classes::Of(*widget).IsA(type->key)) {
            throw engine::DataError(engine::Format("{0}.json: its root is no {1}", path, wanted));
        }
        for (const ui::AWidget* each : widget->Object().GetAllBelow<ui::AWidget>()) {
            const engine::Class& eachType = engine::Classes::Of(*each);
            // The cast to a void pointer yields the start of the most derived object, which is
            // what eachType describes. The AWidget part may lie at another address.
            for (const auto field : eachType.MissingReferences(dynamic_cast<const void*>(each))) {
                faults.push_back(engine::Format("{0}.json: the {1} needs its '{2}'", path, eachType.name, field));
            }
        }
    } catch (const engine::DataError& error) {
        faults.push_back(error.what());
    }
}

}

std::vector<std::string> CheckRewardTemplates() {
    std::vector<std::string> faults;
    auto& assets = engine::The<engine::Assets>();
    const auto& paths = assets.Load<SerializedRewardWidgets>("rewards/widgets");
    for (const auto& [path, widget] : widgets) Check(paths.*path, widget, faults);
    const auto& intros = assets.Load<RewardIntroDatabase>("rewards/intros");
    for (const auto& [value, name] : engine::EnumMembers<ERewardIntroType>()) {
        const auto type = static_cast<ERewardIntroType>(value);
        // A type without its own entry gets the path of Default here, so that template is then
        // tested against the class wanted for this type as well.
        Check(intros.GetPrefabPath(type), IntroClassOf(type), faults);
    }
    return faults;
}

}
