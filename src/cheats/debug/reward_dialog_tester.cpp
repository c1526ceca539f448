/*
 * Opens the rewards dialog in the states that a reward can be in: pending, there from the start,
 * or failed. Two lists choose the intro and the reward, and CreateIntroFactory and Config turn
 * their selections into input for the dialog. ShowDialog keeps a promise in `rewardPromise`, which
 * ReceiveRewards or FailReceive then takes out and settles, so it's settled at most once.
 * ShowWithPredefined and GetRewardFromServer don't touch that promise, since their reward is there
 * when the dialog opens.
 */
#include "cheats/debug/reward_dialog_tester.h"

#include "cheats/cheat_kinds.h"
#include "engine/enum_names.h"
#include "engine/log.h"
#include "meta/events/game_event_definition.h"
#include "meta/progression/quests/quest_reward_intro.h"
#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/packages/shop_package_reward_intro.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::cheats {

using meta::ERewardIntroType;

namespace {

// The spellbook intros differ just in type and theme; the other fields of the definition keep
// their defaults.
std::shared_ptr<meta::IRewardIntroFactory> BookIntro(meta::ESpellbookType type, meta::ESpellbookTheme theme) {
    meta::SpellbookDefinition book;
    book.type = type;
    book.theme = theme;
    return std::make_shared<meta::SpellbookRewardIntroFactory>(ui::FixedLocalizedText("Test spellbook!"), book);
}

std::shared_ptr<meta::IRewardIntroFactory> PackIntro(const player::ShopPackageDefinition& sold) {
    return std::make_shared<meta::ShopPackageRewardIntroFactory>(std::make_shared<meta::ShopPackage>(sold, "Test"));
}

}

void RewardDialogTester::Choice::Describe(engine::Description<Choice>& d) {
    d.Fields<&Choice::name, &Choice::reward>();
}

void RewardDialogTester::Describe(engine::Description<RewardDialogTester>& d) {
    using D = RewardDialogTester;
    d.Base<ADialog>()
        .Fields<&D::rewards, &D::introList, &D::rewardList, &D::answerDelay>()
        .Call<&D::ShowAndReceive>("ShowAndReceive")
        .Call<&D::ShowWithPredefined>("ShowWithPredefined")
        .Call<&D::GetRewardFromServer>("GetRewardFromServer")
        .Call<&D::ShowAndFail>("ShowAndFail");
}

void RewardDialogTester::InitializeView() {
    std::vector<std::string> introNames = engine::EnumNames<ERewardIntroType>(), rewardNames;
    // This entry shifts the enum names by one, which CreateIntroFactory undoes.
    introNames.insert(introNames.begin(), "No intro");
    for (const Choice& choice : rewards) rewardNames.push_back(choice.name);
    introList->SetNames(introNames);
    rewardList->SetNames(rewardNames);
}

void RewardDialogTester::OpenWith(const RewardPromise& promise,
                                  std::shared_ptr<meta::IRewardIntroFactory> intro) const {
    const auto context = std::make_shared<meta::RewardsDialogContext>();
    context->introFactory = std::move(intro);
    context->rewardPromise = promise;
    context->presentationFinishedCallback = [] { engine::Log::Message("PResentation finished"); };
    ui::OpenDialog(context);
}

std::shared_ptr<player::Reward> RewardDialogTester::MakeUpReward() const {
    return DummyRewardCreator::Create(Config(), player::LocalUser());
}

void RewardDialogTester::ShowDialog() {
    // Replaces a promise that's still open, so from now on only the new dialog can be answered
    // from here.
    rewardPromise.emplace();
    OpenWith(*rewardPromise, CreateIntroFactory());
}

void RewardDialogTester::ReceiveRewards() {
    // The exchange empties the member before the promise is resolved, so a second call finds
    // nothing and does nothing. The reward is made from the entry selected at this moment, not
    // from the one selected when the dialog opened.
    if (const auto promise = std::exchange(rewardPromise, {})) promise->Resolve(MakeUpReward());
}

void RewardDialogTester::ShowAndReceive() {
    ShowDialog();
    StartRoutine(Later(&RewardDialogTester::ReceiveRewards));
}

void RewardDialogTester::ShowWithPredefined() {
    OpenWith(RewardPromise::Resolved(MakeUpReward()), CreateIntroFactory());
}

void RewardDialogTester::GetRewardFromServer() {
    const int definitionId = Config().rewardDefinitionId;
    // A negative id means that none is assigned; 0 is accepted.
    if (definitionId < 0) return engine::Log::Warning("No reward definition assigned!");
    RequestReward(definitionId, Config().conditionType)
        .Done(engine::Bind(this, [this](const std::shared_ptr<player::Reward>& reward) {
            // Runs when the answer arrives, so the intro is the one selected then.
            OpenWith(RewardPromise::Resolved(reward), CreateIntroFactory());
        }));
}

void RewardDialogTester::FailReceive() {
    if (const auto promise = std::exchange(rewardPromise, {})) {
        return promise->Reject(engine::Error("Forced failure!"));
    }
    // No promise is pending, so a dialog is opened with one that has already failed, and without
    // an intro whatever the list says.
    OpenWith(RewardPromise::Rejected(engine::Error("Immediate Forced failure!")), nullptr);
}

void RewardDialogTester::ShowAndFail() {
    ShowDialog();
    StartRoutine(Later(&RewardDialogTester::FailReceive));
}

// Waits first; the operation looks at `rewardPromise` only after the delay.
engine::Routine RewardDialogTester::Later(void (RewardDialogTester::*operation)()) {
    co_await engine::Seconds(answerDelay);
    (this->*operation)();
}

std::shared_ptr<meta::IRewardIntroFactory> RewardDialogTester::CreateIntroFactory() const {
    using enum ERewardIntroType;
    if (introList->SelectedIndex() == 0) return nullptr;
    // Index 0 is the added entry, so index 3 stands for the enum value 2. This holds as long as
    // the names are listed in the order of values that start at 0 and have no gaps.
    const auto type = static_cast<ERewardIntroType>(introList->SelectedIndex() - 1);
    switch (type) {
        case SpellBook:
            return BookIntro(meta::ESpellbookType::Magical, meta::ESpellbookTheme::Default);
        case Spellbook_Event:
            return BookIntro(meta::ESpellbookType::Event_Magical, meta::ESpellbookTheme::Event);
        case Spellbook_Astronomical:
            return BookIntro(meta::ESpellbookType::Special, meta::ESpellbookTheme::Astronomical);
        case GameEvent: {
            // Takes the first event, so the database has to contain one.
            const auto& event = *player::Database().gameEventDatabase->definitions.front();
            return std::make_shared<meta::GameEventRewardIntroFactory>(*event.appearance);
        }
        case Quest: {
            player::Hero& hero = player::LocalUser().ActiveHero();
            // The parentheses matter: they make a list of two entries that both point to the same
            // hero.
            return std::make_shared<meta::QuestRewardIntroFactory>(hero, std::vector(2, &hero), true);
        }
        case Shop:
            return PackIntro(*player::Database().firstArea->shopPackages.front());
        case ComplexShopPack:
            return PackIntro(*player::Database().specialPackages.front());
        case Season:
            return DummyRewardCreator::CreateSeasonIntro();
        // The other types need nothing but the type itself.
        default:
            return std::make_shared<meta::SimpleRewardIntroFactory>(type);
    }
}

}
