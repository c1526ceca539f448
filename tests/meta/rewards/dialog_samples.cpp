/*
 * Lists named samples of the reward, intro and match result dialogs, each with a way to make its
 * context and a script that brings it to the moment of the picture. The helpers build one kind of
 * sample each, and the table at the end calls them. Contexts are made inside lambdas, because the
 * table is filled during program start, when a sample must not yet need the player's data. The
 * scripts then run frames and send back button signals as taps.
 */
#include "ui/dialog_samples.h"

#include "app/context/application_signals.h"
#include "engine/frame.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "meta/profile/sample_profile.h"
#include "meta/progression/quests/quest_reward_intro.h"
#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "meta/rewards/sample_rewards.h"
#include "meta/seasons/endgame_rules_dialog.h"
#include "meta/shop/packs/complex_pack_reward_intro.h"
#include "player/game_database.h"
#include "player/hero.h"

namespace quintara::meta {
namespace {

using enum player::ERewardType;

void PassSampleSeconds(int seconds) {
    // Ten frames of 0.1 make a second, so 8 seconds cost 80 frames. The steps are coarse, which
    // keeps a long script short.
    for (int frame = 0; frame < seconds * 10; ++frame) engine::RunFrame(0.1);
}

// `taps` is the number of taps before the picture is taken.
ui::DialogSample RewardSample(std::string name, cheats::DummyRewardCreator::RewardConfig config, int taps = 0) {
    // The lambdas copy the configuration and the number of taps, since they run long after this
    // function has returned.
    return ui::Sample<RewardsDialog>(
        std::move(name), [=] { return ContextWith(MadeUpReward(config)); },
        [=](RewardsDialog&) {
            // Each tap comes after 3 seconds and the picture 8 seconds after the last one: two
            // taps make 14 seconds, fourteen make 50.
            for (int i = 0; i < taps; ++i) {
                PassSampleSeconds(3);
                core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
            }
            PassSampleSeconds(8);
        });
}

// The reward never comes.
ui::DialogSample IntroSample(std::string name, std::shared_ptr<IRewardIntroFactory> intro, bool isTapped = false) {
    const auto makeContext = [=] {
        // A null reward keeps the dialog at its intro, so the picture can't slip on to the reward
        // pages.
        const auto context = ContextWith(nullptr);
        // The sample keeps the factory and shares it with each context it makes, so a factory
        // should hold no state of a single presentation.
        context->introFactory = intro;
        return context;
    };
    return ui::Sample<RewardsDialog>(std::move(name), makeContext, [=](RewardsDialog&) {
        PassSampleSeconds(2);
        // An untapped intro is shown after 2 seconds, a tapped one after 4, with the tap in the
        // middle.
        if (!isTapped) return;
        core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
        PassSampleSeconds(2);
    });
}

// Only the theme differs between the spellbook samples; type and headline are the same for all.
std::shared_ptr<IRewardIntroFactory> SpellbookIntro(ESpellbookTheme theme) {
    SpellbookDefinition visuals;
    visuals.type = ESpellbookType::Magical;
    visuals.theme = theme;
    return std::make_shared<SpellbookRewardIntroFactory>(ui::LocalizedText("label_headline_spellbookRewardIntro"),
                                                         visuals);
}

// The heroes are those of the user who looks at it.
struct ReturningParty : IRewardIntroFactory {
    RewardIntro* BuildIntro(const RewardIntroDatabase& database, engine::SceneObject& parent) const override {
        // The heroes are made here and not in a constructor, because the object itself is created
        // with the table. There must be at least three: the first is the main hero, the next two
        // support it, and at() throws if one is missing.
        const auto& heroes = MakeSampleHeroes();
        const std::vector supporters{heroes.at(1).get(), heroes.at(2).get()};
        return QuestRewardIntroFactory(*heroes.front(), supporters, true).BuildIntro(database, parent);
    }
};

struct EndedSeason : IRewardIntroFactory {
    RewardIntro* BuildIntro(const RewardIntroDatabase& database, engine::SceneObject& parent) const override {
        // Delays the creation of the season intro until a dialog asks for it; the object in the
        // table holds nothing.
        return cheats::DummyRewardCreator::CreateSeasonIntro()->BuildIntro(database, parent);
    }
};

// Builds a shop pack around contents of type T, which needs a default constructor and the fields
// prefabPath and reward. The template path decides how the element looks; everything else is the
// same for both kinds of pack.
template<class T> SharedPackage PackWith(const char* elementTemplate) {
    const auto contents = std::make_shared<T>();
    contents->prefabPath = elementTemplate;
    // Looks into the database, so this function may only run once that is loaded. PackIntroSample
    // therefore takes a function and not a finished pack.
    contents->reward = player::Database().GetRewardDefinition(1301);
    player::ShopPackageDescription description;
    description.name = ui::LocalizedTextDefinition::Text("label_reward_goldenChest");
    description.bonusValue = 150;
    return std::make_shared<ShopPackage>(ShopPackageId(), player::ShopPackageCost(), description, contents, "Pack");
}
SharedPackage AreaPack() { return PackWith<AreaPackShopPackageContext>("shop/elements/area_pack"); }
SharedPackage SpecialPack() { return PackWith<ComplexShopPackageContext>("shop/elements/special_pack"); }

ui::DialogSample PackIntroSample(std::string name, SharedPackage (*makePackage)()) {
    const auto makeContext = [=] {
        const auto context = ContextWith(nullptr);
        // The pack is made anew for each context, at the time the sample is opened.
        context->introFactory = std::make_shared<ComplexShopPackRewardIntroFactory>(makePackage());
        return context;
    };
    return ui::Sample<RewardsDialog>(std::move(name), makeContext, [](RewardsDialog&) { PassSampleSeconds(2); });
}

// The context refers to its hero by a plain pointer. This one also owns the hero, which thus lives
// as long as the context does.
struct ResultSampleContext : MatchResultDialogContext {
    std::unique_ptr<player::Hero> ownHero;
};

// Without `make`, the reward never arrives.
ui::DialogSample ResultSample(std::string name, match::EMatchResults result, std::shared_ptr<player::Reward> (*make)(),
                              bool isBossFight = false) {
    const auto makeContext = [=] {
        const auto context = std::make_shared<ResultSampleContext>();
        context->matchResult = result;
        // A fresh hero of the first character in the database, so the picture doesn't depend on
        // the user's own heroes.
        context->ownHero =
            std::make_unique<player::Hero>("", player::Database().characterDatabase.GetCharacters().front());
        context->hero = context->ownHero.get();
        if (isBossFight) {
            context->gameMode = match::GameModeBuilder(4, match::EMatchTypes::BossMatch)
                                    .With(*player::Database().gameModeDatabase->bossGameMode)
                                    .Build();
        }
        // There are three outcomes: without a function no signal is sent and the dialog goes on
        // waiting; a function that returns null sends an answer without a reward; any other sends
        // the reward. The signal goes out before the context is returned, so the answer is there
        // before the dialog opens.
        if (make)
            core::GlobalContext::GetSignal<match::MatchCompletedSignal>().Dispatch(
                {}, std::make_shared<player::MatchReward>(make()));
        return context;
    };
    return ui::Sample<MatchResultDialog>(std::move(name), makeContext,
                                         [](MatchResultDialog&) { PassSampleSeconds(8); });
}

std::shared_ptr<player::Reward> LostPointsAndRank() {
    const auto loss = std::make_shared<player::Reward>();
    // Only the old state gets stage points; those of the new one keep their default. The rank
    // falls by one, from 12 to 11.
    loss->previousProfileState.worldState.stagePoints = 120;
    loss->previousProfileState.hero = {.rank = 12};
    loss->newProfileState.hero = {.rank = 11};
    return loss;
}

// The page of a victory that comes after so many taps. Its reward is large, so that its numbers are long.
ui::DialogSample VictoryPageSample(std::string name, int taps, int keys) {
    // Takes the context of an ordinary victory and replaces the script, so the 8 seconds of
    // ResultSample don't apply here.
    auto sample = ResultSample(std::move(name), match::EMatchResults::Victory, [] {
        return SampleReward({{SOFT_CURRENCY, 12345}, {HARD_CURRENCY, 1200}, {STAGE_POINTS, 1240}});
    });
    // The capture copies the old function before the new one is assigned. Without that copy the
    // lambda would have nothing to call but itself.
    sample.makeContext = [=, makeContext = sample.makeContext] {
        const auto context = makeContext();
        // The cast relies on ResultSample making a ResultSampleContext and throws if that ever
        // changes. The keys are set before the dialog opens.
        dynamic_cast<ResultSampleContext&>(*context).ownHero->keys = keys;
        return context;
    };
    sample.whenOpen = [=](ui::ADialog&) {
        // Six seconds pass before each tap and after the last, so two taps lead to a picture after
        // 18 seconds.
        for (int tap = 0; tap < taps; ++tap) {
            PassSampleSeconds(6);
            core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
        }
        PassSampleSeconds(6);
    };
    return sample;
}

// The name tells the samples of a dialog apart, so it should be unique among them. VictoryChest
// and VictoryWithoutKey show the same page, after two taps, with 3 keys and with none. Draw and
// BossDefeat get an answer without a reward, whereas OverdueDefeat gets no answer at all.
const ui::DialogSamples rewardSamples = {
    ui::Sample<EndgameRulesDialog>(),
    RewardSample("OneCurrency", {.currency = {.softCurrency = 250}}),
    RewardSample("Currencies", {.currency = {125000, 80, 12, 900, 4}}),
    RewardSample("HeroKeys", {.heroKeys = 4}),
    RewardSample("ManyHeroKeys", {.heroKeys = 8}),
    RewardSample("Emote", {.emotes = 1}),
    RewardSample("Emotes", {.emotes = 7}),
    RewardSample("EventPass", {.eventPassDuration = 7 * 86400}),
    RewardSample("SpellPoints", {.spells = {.spells = 1, .spellPoints = 1}}),
    RewardSample("NewSpell", {.spells = {.newSpells = 1, .newSpellPoints = 1}}),
    RewardSample("FewCards", {.spells = {.spells = 1, .spellPoints = 7, .newSpells = 1, .newSpellPoints = 1}}, 2),
    RewardSample("ManyCardsToBurn", {.spells = {.spells = 14, .spellPoints = 7, .allowSpellConversion = true}}, 14),
    RewardSample("HeroRunes", {.heroes = {.unlockingHeroes = {{.previousProgress = 0.2f, .newProgress = 0.8f}}}}),
    RewardSample("UnlockedHero", {.heroes = {.unlockedHeroes = 1}}),
    RewardSample("SkinFragments", {.skins = {.skinFragments = 1}}),
    RewardSample("DiscoveredSkin", {.skins = {.discoveredSkins = 1}}),
    RewardSample("UnlockedSkin", {.skins = {.unlockedSkins = 1}}),
    IntroSample("Spellbook", SpellbookIntro(ESpellbookTheme::Default)),
    IntroSample("SpellbookOfAnEvent", SpellbookIntro(ESpellbookTheme::Event), true),
    IntroSample("SpellbookOfTheStars", SpellbookIntro(ESpellbookTheme::Astronomical), true),
    IntroSample("Quest", std::make_shared<ReturningParty>()),
    IntroSample("Season", std::make_shared<EndedSeason>()),
    PackIntroSample("AreaPack", &AreaPack),
    PackIntroSample("SpecialPack", &SpecialPack),
    IntroSample("EmoteIntro", std::make_shared<SimpleRewardIntroFactory>(ERewardIntroType::Emote)),
    IntroSample("SpellPointsIntro", std::make_shared<SimpleRewardIntroFactory>(ERewardIntroType::SpellPoints)),
    ui::Sample<RewardsDialog>(
        "Overdue", [] { return ContextWith(nullptr); }, [](RewardsDialog&) { PassSampleSeconds(8); }),
    ResultSample("Victory", match::EMatchResults::Victory,
                 [] {
                     // Small amounts, in contrast to the long numbers of VictoryPageSample.
                     return SampleReward({{SOFT_CURRENCY, 32}, {STAGE_POINTS, 3}});
                 }),
    VictoryPageSample("VictoryProgress", 1, 0),
    VictoryPageSample("VictoryChest", 2, 3),
    VictoryPageSample("VictoryWithoutKey", 2, 0),
    ResultSample("Defeat", match::EMatchResults::Defeat, LostPointsAndRank),
    ResultSample("Draw", match::EMatchResults::Draw, [] { return std::shared_ptr<player::Reward>(); }),
    ResultSample("OverdueDefeat", match::EMatchResults::Defeat, nullptr),
    ResultSample(
        "BossVictory", match::EMatchResults::Victory, [] { return SampleReward({{HARD_CURRENCY, 1200}}); }, true),
    ResultSample(
        "BossDefeat", match::EMatchResults::Defeat, [] { return std::shared_ptr<player::Reward>(); }, true),
};

}
}
