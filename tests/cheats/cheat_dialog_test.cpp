/*
 * Runs the cheats as a developer would, through the dialogs and directly, on simulated devices
 * that talk to a test server. The first tests cover which cheats an account level offers, how the
 * dialog moves between categories, and the cheats that need a new login to show their effect. The
 * last one flattens the whole category tree into a list, executes each entry in the menu, brings
 * the game back there and looks for exceptions. Account levels are set on the server before the
 * user is fetched or the game is started, since the client takes them from there.
 */
#include "cheats/cheat_dialog.h"

#include <map>
#include <set>

#include "app/services/run_faults.h"
#include "cheats/account_cheats.h"
#include "cheats/cheat_kinds.h"
#include "cheats/user_modification_dialog.h"
#include "engine/ui/input/input_field.h"
#include "engine/ui/input/keyboard.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/game_database.h"

namespace quintara::cheats {
namespace {

using engine::The;
using player::EAccountLevels;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

using CheatDialogTest = meta::DialogDevices;

std::vector<std::string> NamesOf(const std::vector<std::unique_ptr<GameCheater::Category>>& categories) {
    std::vector<std::string> names;
    for (const auto& category : categories) names.push_back(category->name);
    return names;
}

using NamedCheats = std::vector<std::pair<std::string, Cheat>>;

// Walks the tree depth first and builds names such as "Economy/Currencies/Hard Currency"; cheats
// of the root itself have no prefix. The cheats are copied, so the list does not depend on the
// tree.
void Collect(const GameCheater::Category& category, const std::string& path, NamedCheats& all) {
    for (const Cheat& cheat : category.cheats) all.emplace_back(path + cheat.name, cheat);
    for (const auto& child : category.subCategories) Collect(*child, path + child->name + '/', all);
}

TEST_F(CheatDialogTest, TheAccountsLevelDecidesWhatThereIs) {
    EXPECT_THAT(GameCheater(EAccountLevels::DEFAULT).FindCheats(" "), IsEmpty());

    GameCheater tester(EAccountLevels::TESTER);
    EXPECT_THAT(NamesOf(tester.Root().subCategories), ElementsAre("Heroes"));
    EXPECT_EQ(tester.FindCheats(" ").size(), 5);

    GameCheater developer(EAccountLevels::DEVELOPER);
    EXPECT_THAT(NamesOf(developer.Root().subCategories),
                ElementsAre("Heroes", "Progression", "Economy", "Features", "Misc", "Debug"));
    // The search ignores case and the order of words, as "MATCH win" finds "Win match".
    ASSERT_EQ(developer.FindCheats("MATCH win").size(), 1);
    EXPECT_EQ(developer.FindCheats("MATCH win")[0]->name, "Win match");
}

TEST_F(CheatDialogTest, ShowsACategoryAtATime) {
    const auto texts = [](ui::ADialog& dialog) { return TextsBelow(dialog.Object()); };
    EXPECT_THAT(texts(Open<CheatDialog>()), UnorderedElementsAre("Cheats", "Up", "Done")) << "an ordinary account";

    // The new level is known only to the server at first, so the user has to be fetched again
    // before the second dialog is opened.
    server->SetAccountLevel(player::LocalUser().playerTag, "DEVELOPER");
    The<engine::SceneSystem>().Load("Dialogs");
    FetchUser();
    Frames(5);
    auto& dialog = Open<CheatDialog>();
    const int hardCurrency = player::LocalUser().hardCurrency.Amount();
    // Each press is given frames and time to settle, because the next button may exist only once
    // the page has been rebuilt.
    const auto press = [&](const char* button) {
        Press(button);
        Frames(10);
        Settle();
    };
    press("Btn_Cat_Economy");
    press("Btn_Cat_Currencies");
    press("Btn_Cheat_Hard Currency");
    EXPECT_GT(player::LocalUser().hardCurrency.Amount(), hardCurrency);
    EXPECT_THAT(texts(dialog), Contains("Currencies"));
    // Two steps lead from Currencies over Economy back to the root.
    press("Up");
    press("Up");
    EXPECT_THAT(texts(dialog), Contains("Join paradise"));
    press("Done");
    EXPECT_FALSE(dialog.IsOpen());
}

TEST_F(CheatDialogTest, AModificationWaitsForTheNextLogin) {
    server->SetAccountLevel(player::LocalUser().playerTag, "DEVELOPER");
    const int credits = player::LocalUser().credits.Amount();
    const auto inputs = Open<UserModificationDialog>().Object().GetAllBelow<engine::InputField>(false);
    inputs.at(0)->SetText("credits");
    inputs.at(2)->SetText("70");
    Press("Send");
    Frames(10);
    Settle();
    FetchUser();
    // Sending and even fetching the user again must change nothing; the 70 credits arrive with the
    // next start of the game.
    EXPECT_EQ(player::LocalUser().credits.Amount(), credits);
    Restart();
    EXPECT_EQ(StartGame().credits.Amount(), credits + 70);
    RunUntil(IsOpen<meta::RewardsDialog>);
    Restart();
    // A further login still shows 70 more and not 140, so the modification is applied once.
    EXPECT_EQ(Login().credits.Amount(), credits + 70);
}

TEST_F(CheatDialogTest, ImportsOnlyAUserThatTheDeviceMayPlay) {
    TestDevice& own = Current();
    const std::string ownId = player::LocalUser().playerId.id;
    // A second device provides an account that exists on the server but does not belong to the
    // first device.
    Add();
    const std::string othersId = Login().playerId.id;
    Use(own);
    // The cheat asks for the id by an on-screen keyboard, which needs a few frames to appear. The
    // result is the name of the last popup shown on the first device.
    const auto import = [&](const std::string& id) {
        UserImportCheat().execute();
        Frames(3);
        auto& keyboard = *engine::Ref(The<engine::SceneSystem>().FindActive<engine::KeyboardPanel>());
        auto& field = *keyboard.Object().GetAllBelow<engine::InputField>().at(0);
        field.SetText(id);
        field.OnSubmit(id);
        Frames(60);
        Settle();
        return own.popups.back();
    };
    EXPECT_EQ(import(othersId), "UserImportCheat");
    EXPECT_EQ(import("nobody"), "UserImportCheat");
    // Only the capital S tells the popup for an accepted id from the one for a refused id, so this
    // spelling must stay as it is.
    EXPECT_EQ(import(ownId), "USerImportCheat");
    Restart();
    EXPECT_EQ(Login().playerId.id, ownId);
}

// Runs all cheats on a developer's account. Those that quit the game come last.
struct CheatCatalogue : testing::Test, StartedDevices {
    // Levels are raised before the game starts, so that the login already brings a developer's
    // account.
    CheatCatalogue() {
        server->MakeEveryoneDeveloper();
        StartGame();
    }

    // Gives null while there is no dialog controller or no dialog in front, which callers treat as
    // a reason to wait.
    static ui::ADialog* Front() {
        auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
        return dialogs ? dialogs->GetForegroundDialog() : nullptr;
    }

    // Answers the questions of the cheat, and returns to the menu.
    void ReturnToMenu() {
        // Gives up after 60 rounds of five frames. A round deals with one obstacle at most, in a
        // fixed order: keyboard, scene change, then the front dialog. It is over once the menu is
        // the only scene and MainDialog is in front.
        for (int step = 0; step < 60; ++step) {
            Frames(5, 0.1);
            if (auto* const keyboard = The<engine::SceneSystem>().FindActive<engine::KeyboardPanel>()) {
                keyboard->OnPointerClick({});
                continue;
            }
            if (Scenes() != std::vector<std::string>{"Menu"}) continue;
            ui::ADialog* const front = Front();
            if (!front) continue;
            if (front->DialogType().Name() == "MainDialog") return Settle();
            if (front->DialogType().Name() == "PopupDialog")
                Press();
            else
                front->RequestClose();
        }
        // A cheat may have left the game in another scene, which closing dialogs cannot undo, so
        // the menu is loaded anew for the next cheat.
        if (Scenes() != std::vector<std::string>{"Menu"}) {
            ReloadMenu();
            AwaitScene("Menu");
        }
    }
};

TEST_F(CheatCatalogue, NoEntryBreaksTheGame) {
    const std::set<std::string> quitters = {"Reset account", "Misc/Import User", "Misc/Get Old FB Account"};
    NamedCheats all;
    {
        // The cheater is gone before the first cheat runs; the list holds its own copies.
        GameCheater cheater(EAccountLevels::DEVELOPER);
        Collect(cheater.Root(), "", all);
    }
    EXPECT_GT(all.size(), 200);
    // Quitting would spoil the checks of whatever follows, so these entries go to the end while
    // the others keep their order.
    std::ranges::stable_partition(all, [&](const auto& entry) { return !quitters.contains(entry.first); });

    std::erase_if(all, [](const auto& entry) { return entry.first.starts_with("Misc/Force "); });  // they throw

    const player::User& user = player::LocalUser();
    // Keys are the full names built by Collect. The functions read the user through a reference,
    // so they see its state after the cheat and not at the time this map is made.
    const std::map<std::string, std::function<bool()>> outcomes = {
        {"Finish tutorial", [&] { return user.tutorialProgress.Value() == 2147483647; }},
        {"Reset tutorial", [&] { return user.tutorialProgress.Value() == -1; }},
        {"Heroes/Unlock all emotes", [&] { return user.emoteIds.size() > 10; }},
        {"Progression/Unlock Endgame",
         [&] { return player::Database().GetAreaDefinition(user.areaDefinitionId.Value())->isEndgame; }},
        {"Economy/Currencies/Hard Currency", [&] { return user.hardCurrency.Amount() >= 10000; }},
    };
    const app::RunFaults faults;
    std::size_t known = 0, checked = 0;
    for (const auto& [name, cheat] : all) {
        SCOPED_TRACE(name);
        EXPECT_NO_THROW(cheat.execute());
        ReturnToMenu();
        EXPECT_EQ(faults.Exceptions().size(), known);
        // Taking over the new count makes a cheat with an exception fail once, instead of failing
        // all cheats after it as well.
        known = faults.Exceptions().size();
        if (const auto outcome = outcomes.find(name); outcome != outcomes.end()) {
            EXPECT_TRUE(outcome->second());
            ++checked;
        }
        EXPECT_TRUE(quitters.contains(name) || !The<engine::Application>().IsQuitting());
    }
    // A renamed or removed cheat would skip its outcome silently; this count makes that fail.
    EXPECT_EQ(checked, outcomes.size());
}

}
}
