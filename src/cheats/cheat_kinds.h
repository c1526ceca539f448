#pragma once

#include "cheats/game_cheater.h"
#include "engine/promise.h"
#include "engine/text.h"
#include "player/currency.h"

namespace quintara::player {
struct Reward;
}
namespace quintara::ui {
class PopUpDialogContext;
}

// Functions that create cheats. Special cheats are in account_cheats.h, progress_cheats.h and season_cheats.h.
namespace quintara::cheats {

using CheatParameters = std::vector<engine::FormatArgument>;

// Runs the action and shows "Cheat Executed".
Cheat DelegatedCheat(std::string name, std::function<void()> action);

// Sends the cheat to the server, and applies the user of the answer. `finishCallback` is called after a success.
Cheat SimpleBackendCheat(std::string name, std::string code, CheatParameters parameters = {},
                         std::function<void()> finishCallback = nullptr);
Cheat SimpleBackendWithReloadCheat(std::string name, std::string code);  // reloads the menu after a success
Cheat ActiveHeroCheat(std::string name, std::string code, CheatParameters additionalParameters = {});

// A cheat that offers other cheats as a list, which `selectionDelegate` shows.
struct CheatSelectionData {
    std::string label;
    std::function<void()> execute;
};
using SelectionDelegate = std::function<void(const std::string& title, const std::vector<CheatSelectionData>& entries)>;
Cheat CheatSelectionWrapper(std::string name, SelectionDelegate selectionDelegate, const std::vector<Cheat>& subCheats);

// Building blocks of cheats.
void SendCheatRequest(const std::string& code, const CheatParameters& parameters,
                      std::function<void()> onFinished = nullptr);
engine::Promise<std::shared_ptr<player::Reward>> RequestReward(int definitionId, player::EConditionType condition);
void OnCheatFailed(const std::exception& failure);  // logs the error and shows "Cheat Failed"
void ShowCheatToast(const std::string& text);
void ReloadMenu();
std::shared_ptr<ui::PopUpDialogContext> CheatPopup(std::string debugName, std::string header, std::string message);

}
