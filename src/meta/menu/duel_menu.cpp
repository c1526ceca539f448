#include "meta/menu/duel_menu.h"

#include "app/services/random_generator.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/random.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "match/spells/owned_spell.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "pvp/match_loader_signals.h"
#include "ui/dialogs/popup.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;
using ui::LocalizedText;

static player::User& User() { return *GetModel<player::IGameState>()->User(); }
static bool IsAutoplaying() { return The<Autoplay>().matchesLeft > 0; }

static void OpenPopup(const char* header, const char* message, std::vector<ui::PopUpDialogButtonVO> buttons) {
    const auto popup = std::make_shared<ui::PopUpDialogContext>("DuelMenu");
    popup->headerText = LocalizedText(header);
    popup->messageText = LocalizedText(message);
    popup->allowBackButton = false;
    popup->buttons = std::move(buttons);
    GetSignal<ui::OpenDialogSignal>().Dispatch<ui::PopupDialog>(popup);
}

static void BeginAsNewPlayer() {
    User().SetPlayerName(LocalizedText("label_you_duel").Localize());
    for (const auto& hero : player::Database().characterDatabase.GenerateUnlockedCharacters()) {
        User().heroStorage.AddHero(hero);
        hero->level = 1;
        for (const auto& spell : hero->SpellTree().SpellList()) {
            if (spell->IsDefaultSpell()) spell->UnlockSpell();
        }
    }
    User().areaDefinitionId.SetValue(player::Database().userSetup->startArea->Id());
}

void DuelMenu::OnStarted() {
    if (User().heroStorage.GetHeroes().empty()) BeginAsNewPlayer();
    GetSignal<match::MatchCompletedSignal>().AddListener(
        engine::Bind(this, [this](const match::MatchResultVO& result, const std::shared_ptr<MatchReward>&) {
            StartRoutine(ShowResult(result.GetMatchResult()));
        }));
    GetSignal<match::MatchFailedSignal>().AddListener(engine::Bind<&DuelMenu::OnMatchFailed>(this));
    if (IsAutoplaying()) {  // nobody could go on
        GetSignal<pvp::MatchLoadingAbortedSignal>().AddListener([] { The<engine::Application>().Quit(); });
    }
    if (!core::GlobalContext::Services().HasBinding<match::PlayerService>()) {
        StartRoutine(Begin());
        return;
    }
    if (!IsAutoplaying()) return;
    match::QuintaraPlayer* const player = GetService<match::PlayerService>()->GetLocalPlayer();
    GetSignal<match::AttachBotToPlayerSignal>().Dispatch(
        player, *GetService<match::BotDefintionService>()->GetAppropriatedBotByPlayer(*player));
}

engine::Routine DuelMenu::Begin() {
    // First the menu opens what was open when it was left, and closes all else.
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    ChooseHero();
}

void DuelMenu::ChooseHero() {
    const auto& heroes = User().heroStorage.GetHeroes();
    const auto choose = [this](player::Hero* hero) {
        User().heroStorage.SetActiveHero(hero);
        StartDuel();
    };
    if (IsAutoplaying()) return choose(heroes[The<engine::Random>().Int(0, static_cast<int>(heroes.size()))].get());
    std::vector<ui::PopUpDialogButtonVO> buttons;
    for (const auto& hero : heroes) {
        buttons.push_back({LocalizedText(hero->Definition().details.characterName),
                           engine::Bind(this, [=, chosen = hero.get()] { choose(chosen); })});
    }
    OpenPopup("label_header_chooseHero", "label_message_chooseHero", std::move(buttons));
}

void DuelMenu::StartDuel() {
    const player::UserProfile profile(User());
    const match::GameModeDefinition& mode = *player::Database().gameModeDatabase->pvpGameMode;
    pvp::MatchLoadParameters match;
    match.gameMode = match::GameModeBuilder(mode.Id(), match::EMatchTypes::BotMatch).With(mode).Build();
    match.players = {{1, std::make_shared<player::MatchPlayerData>(
                             profile, GetService<app::RandomGenerator>()->GenerateSeed(), match::EMatchResults::Draw)}};
    match.botConfig = GetService<match::BotDefintionService>()->CreateBotConfig(profile, 0);
    GetSignal<pvp::LoadMatchSignal>().Dispatch(match);
}

engine::Routine DuelMenu::ShowResult(match::EMatchResults result) {
    static constexpr std::pair<const char*, const char*> texts[] = {{"label_header_victory", "label_message_victory"},
                                                                    {"label_header_draw", "label_message_draw"},
                                                                    {"label_header_defeat", "label_message_defeat"}};
    const auto& [header, message] = texts[static_cast<int>(result)];
    engine::Instantiate(The<engine::Assets>().LoadTemplate("match/view/hud/result"))
        .GetBelow<ui::LocalizedTextComponent>()
        ->SetKey(header);
    co_await engine::Seconds(3);  // first the heroes have their moment
    if (IsAutoplaying()) {
        const bool isLast = --The<Autoplay>().matchesLeft == 0;
        isLast ? The<engine::Application>().Quit() : ChooseHero();
        co_return;
    }
    OpenPopup(header, message,
              {{LocalizedText("button_nextDuel"), engine::Bind<&DuelMenu::StartDuel>(this)},
               {LocalizedText("button_otherHero"), engine::Bind<&DuelMenu::ChooseHero>(this)}});
}

void DuelMenu::OnMatchFailed() {
    if (IsAutoplaying()) return The<engine::Application>().Quit();
    OpenPopup("label_ex_general_header", "label_ex_general_description",
              {{ui::DefaultPopUpButtonLabels::Ok, engine::Bind<&DuelMenu::ChooseHero>(this)}});
}

}
