#pragma once

#include "cheats/game_cheater.h"
#include "engine/promise.h"
#include "engine/text.h"
#include "player/currency.h"

namespace quintara::meta {
struct Reward;
}
namespace quintara::ui {
class PopUpDialogContext;
}

// Makes the cheats of the menu. The more special ones are in account_cheats.h, progress_cheats.h and season_cheats.h.
namespace quintara::cheats {

using CheatParameters = std::vector<engine::FormatArgument>;

// Runs the action and shows "Cheat Executed".
Cheat DelegatedCheat(std::string name, std::function<void()> action);

// The server runs the code and answers with the user, who is applied. The callback follows a success.
Cheat SimpleBackendCheat(std::string name, std::string code, CheatParameters parameters = {},
                         std::function<void()> finishCallback = nullptr);
Cheat SimpleBackendWithReloadCheat(std::string name, std::string code);  // reloads the menu after the answer
Cheat ActiveHeroCheat(std::string name, std::string code, CheatParameters additionalParameters = {});

// Offers the cheats as a list that the callback shows.
struct CheatSelectionData {
    std::string label;
    std::function<void()> execute;
};
using SelectionDelegate = std::function<void(const std::string& title, const std::vector<CheatSelectionData>& entries)>;
Cheat CheatSelectionWrapper(std::string name, SelectionDelegate selectionDelegate, const std::vector<Cheat>& subCheats);

// What the kinds are made of.
void SendCheatRequest(const std::string& code, const CheatParameters& parameters,
                      std::function<void()> onFinished = nullptr);
engine::Promise<std::shared_ptr<meta::Reward>> RequestReward(int definitionId, player::EConditionType condition);
void OnCheatFailed(const std::exception& failure);  // logs it and shows "Cheat Failed"
void ShowCheatToast(const std::string& text);
void ReloadMenu();
std::shared_ptr<ui::PopUpDialogContext> CheatPopup(std::string debugName, std::string header, std::string message);

}
