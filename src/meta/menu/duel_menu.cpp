/*
 * Runs duels against a bot, with popups in place of a menu. Where no PlayerService is bound,
 * OnStarted schedules the first choice of a hero. ChooseHero leads to StartDuel, whose match ends
 * in ShowResult or OnMatchFailed, and these lead back to a new choice or straight to the next
 * duel. While autoplay has matches left, the same path runs without this menu's popups: heroes are
 * drawn at random, a bot is attached to the player, and the game quits after the last result or at
 * a failure.
 */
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
#include "meta/menu/menu_action_service.h"
#include "player/account/account_signals.h"
#include "player/account/progression_save_dialog.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "pvp/match_loader_signals.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::The;
using ui::LocalizedText;

static bool IsAutoplaying() { return The<Autoplay>().matchesLeft > 0; }

void StartAutoplay(int matches) {
    The<Autoplay>().matchesLeft = matches;
    GetSignal<app::MatchLoadingAbortedSignal>().AddListener([] { The<engine::Application>().Quit(); });
    GetSignal<ui::DialogOpenedSignal>().AddListener([](engine::TypeKey dialog) {
        // Compares exact types, so a dialog derived from one of these does not match. This menu's
        // own popups count as well, so its autoplay branches must not open one.
        const bool needsAnswer = dialog == engine::TypeKey::Of<ui::PopupDialog>() ||
                                 dialog == engine::TypeKey::Of<player::ProgressionSaveDialog>();
        if (needsAnswer) The<engine::Application>().Quit();
    });
}

// Reads the user anew for each popup. A popup that is already open keeps its old text.
static ui::SharedText DescribePlayer() {
    const player::User& user = player::LocalUser();
    return LocalizedText("label_player_duel", ui::PlayerText(user.PlayerName()),
                         ui::LocalizedNumber(user.softCurrency.Amount()),
                         ui::LocalizedNumber(user.hardCurrency.Amount()), ui::LocalizedNumber(user.stagePoints));
}

static std::shared_ptr<ui::PopUpDialogContext> OpenPopup(const char* header, const char* message,
                                                         std::vector<ui::PopUpDialogButtonVO> buttons) {
    const auto popup = std::make_shared<ui::PopUpDialogContext>("DuelMenu");
    popup->headerText = LocalizedText(header);
    popup->messageText = ui::LocalizedTextChain("\n\n", DescribePlayer(), LocalizedText(message));
    // The buttons are the only way on from here. If the back button closed the popup, the player
    // would be left with nothing to press.
    popup->allowBackButton = false;
    popup->buttons = std::move(buttons);
    ui::OpenDialog(popup);
    return popup;
}

// One popup replaces another, and that of an error must stay.
static bool ShowsPopup() {
    return GetService<ui::DialogControllerService>()->Controller()->IsDialogOpen<ui::PopupDialog>();
}

void DuelMenu::OnStarted() {
    GetSignal<match::MatchCompletedSignal>().AddListener(
        engine::Bind(this, [this](const match::MatchResultVO& result, const std::shared_ptr<MatchReward>&) {
            StartRoutine(ShowResult(result.GetMatchResult()));
        }));
    GetSignal<match::MatchFailedSignal>().AddListener(engine::Bind<&DuelMenu::OnMatchFailed>(this));
    // Tells two situations apart. Without the service there is no local player, and the menu
    // begins with the choice of a hero. With it, the code below just has to attach a bot when
    // autoplay is on.
    if (!core::GlobalContext::Services().HasBinding<match::PlayerService>()) {
        GetSignal<player::PlayerNameUpdatedSignal>().AddListener(
            engine::Bind(this, [this](bool, const std::string&, const std::string&) {
                // The text of a popup is fixed when it opens, so a new name needs a new popup.
                // heroChoice expires once nothing holds the context of the hero popup, which keeps
                // a name change from opening the choice at another time.
                if (ShowsPopup() && !heroChoice.expired()) ChooseHero();
            }));
        GetService<MenuActionService>()->ScheduleAction(
            std::make_shared<DelegatedMenuAction>(engine::Bind(this, [this] { StartRoutine(Begin()); })));
        return;
    }
    if (!IsAutoplaying()) return;
    match::QuintaraPlayer* const player = GetService<match::PlayerService>()->GetLocalPlayer();
    GetSignal<match::AttachBotToPlayerSignal>().Dispatch(
        player, *GetService<match::BotDefintionService>()->GetAppropriatedBotByPlayer(*player));
}

engine::Routine DuelMenu::Begin() {
    while (ShowsPopup()) co_await engine::NextFrame();
    ChooseHero();
}

void DuelMenu::ChooseHero() {
    auto heroes = player::LocalUser().heroStorage.GetHeroes();
    // The list is a copy, so erasing the locked heroes leaves the storage as it is.
    std::erase_if(heroes, [](const auto& hero) { return hero->IsLocked(); });
    // The signal goes out before StartDuel, which gets no hero as an argument and works from the
    // local user.
    const auto choose = [this](player::Hero* hero) {
        GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(hero);
        StartDuel();
    };
    // Relies on Int leaving out its upper bound: three heroes have the indices 0, 1 and 2. At
    // least one hero must be unlocked, because at() throws on an empty list.
    if (IsAutoplaying()) return choose(heroes.at(The<engine::Random>().Int(0, static_cast<int>(heroes.size()))).get());
    std::vector<ui::PopUpDialogButtonVO> buttons;
    for (const auto& hero : heroes) {
        // The callback holds its own copies of the hero's pointer and of choose, since both locals
        // are gone when the button is pressed.
        buttons.push_back(
            {LocalizedText(hero->Definition().details.characterName), engine::Bind(this, [=] { choose(hero.get()); })});
    }
    heroChoice = OpenPopup("label_header_chooseHero", "label_message_chooseHero", std::move(buttons));
}

void DuelMenu::StartDuel() {
    const player::UserProfile profile(player::LocalUser());
    const match::GameModeDefinition& mode = *player::Database().gameModeDatabase->pvpGameMode;
    pvp::MatchLoadParameters match;
    match.gameMode = match::GameModeBuilder(mode.Id(), match::EMatchTypes::BotMatch).With(mode).Build();
    // Lists the local player alone, with a new seed for each duel. The opponent comes from
    // botConfig.
    match.players = {{1, std::make_shared<player::MatchPlayerData>(
                             profile, GetService<app::RandomGenerator>()->GenerateSeed(), match::EMatchResults::Draw)}};
    match.botConfig = GetService<match::BotDefintionService>()->CreateBotConfig(profile, 0);
    GetSignal<pvp::LoadMatchSignal>().Dispatch(match);
}

engine::Routine DuelMenu::ShowResult(match::EMatchResults result) {
    // The result is the index, so the rows must follow the values of EMatchResults: 0 victory, 1
    // draw, 2 defeat. The table is static, so the references into it still hold after the routine
    // has been suspended.
    static constexpr std::pair<const char*, const char*> texts[] = {{"label_header_victory", "label_message_victory"},
                                                                    {"label_header_draw", "label_message_draw"},
                                                                    {"label_header_defeat", "label_message_defeat"}};
    const auto& [header, message] = texts[static_cast<int>(result)];
    engine::Instantiate(The<engine::Assets>().LoadTemplate("match/view/hud/result"))
        .GetBelow<ui::LocalizedTextComponent>()
        ->SetKey(header);
    co_await engine::Seconds(3);  // first the heroes have their moment
    if (IsAutoplaying()) {
        // With 2 left, the first result lowers the count to 1 and picks a new hero; the second
        // lowers it to 0 and quits.
        const bool isLast = --The<Autoplay>().matchesLeft == 0;
        isLast ? The<engine::Application>().Quit() : ChooseHero();
        co_return;
    }
    while (ShowsPopup()) co_await engine::NextFrame();
    // The first button skips the choice and so keeps the hero that was set last.
    OpenPopup(header, message,
              {{LocalizedText("button_nextDuel"), engine::Bind<&DuelMenu::StartDuel>(this)},
               {LocalizedText("button_otherHero"), engine::Bind<&DuelMenu::ChooseHero>(this)}});
}

// Opens its popup at once, even over another one, while ShowResult and Begin wait until none is
// open. Its button leads back to the choice of a hero.
void DuelMenu::OnMatchFailed() {
    if (IsAutoplaying()) return The<engine::Application>().Quit();
    OpenPopup("label_ex_general_header", "label_ex_general_description",
              {{ui::DefaultPopUpButtonLabels::Ok, engine::Bind<&DuelMenu::ChooseHero>(this)}});
}

}
