/*
 * Implements developer components that feed made-up input into the menu's real services, dialogs
 * and signals. The first mirrors the registered menu states and tries out a query on them; others
 * open the main dialog with a chosen context or send currency signals, and the last picks a random
 * sprite. The values they use come from the fields listed in their descriptions, and the
 * components share no state with each other.
 */
#include "cheats/debug/menu_debuggers.h"

#include "app/scenes/game_scenes.h"
#include "core/collections/list_tools.h"
#include "engine/log.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/menu/menu_states.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// Carries a single flag, so that two instances of the same type differ only in a value that a
// query can test.
struct TestState : meta::IMenuState {
    explicit TestState(bool isTrue) : isTrue(isTrue) {}
    // The flag is part of the name, which keeps the two instances apart wherever states are listed
    // by name.
    std::string Name() const override { return engine::Format("TestState - {0}", isTrue); }

    bool isTrue;
};

}

void MenuStateDebugger::Describe(engine::Description<MenuStateDebugger>& d) {
    d.Base<Component>().Fields<&MenuStateDebugger::entries>().Call<&MenuStateDebugger::DebugQuery>("DebugQuery");
}

// The signal reports changes only, so the list is also filled once by hand. Without that call,
// states registered before this point would be absent until the next change.
void MenuStateDebugger::OnStarted() {
    GetSignal<meta::MenuStatesChangedSignal>().AddListener(engine::Bind<&MenuStateDebugger::Refresh>(this));
    Refresh();
}

// Rebuilds the list from scratch, so a state that has gone leaves no old name behind.
void MenuStateDebugger::Refresh() {
    entries.clear();
    for (const meta::IMenuState* const state : GetService<meta::MenuStateService>()->GetStates())
        entries.push_back(state->Name());
}

// The test states are local variables registered by reference. They must all be removed before the
// function returns, or the service would be left with states that no longer exist.
void MenuStateDebugger::DebugQuery() {
    const auto service = GetService<meta::MenuStateService>();
    meta::MenuActionExecutionState execution;
    TestState isFalse(false), isTrue(true);
    meta::IMenuState* const states[] = {&execution, &isFalse, &isTrue};
    for (meta::IMenuState* const state : states) service->AddState(*state);
    // Asks for a TestState with its flag set and for the absence of a MenuActionExecutionState.
    // One of the latter is registered at this moment, so both conditions are put to the test.
    const auto query =
        meta::MenuStateQuery().With<TestState>(&TestState::isTrue).Without<meta::MenuActionExecutionState>();
    engine::Log::Message("Query: {0}", service->Query(query));
    for (meta::IMenuState* const state : states) service->RemoveState(*state);
}

void MainDialogContextDebugger::Describe(engine::Description<MainDialogContextDebugger>& d) {
    using D = MainDialogContextDebugger;
    d.Base<Component>()
        .Fields<&D::tab, &D::category, &D::friendTag>()
        .Call<&D::TestDefault>("TestDefault")
        .Call<&D::TestShop>("TestShop")
        .Call<&D::TestReplay>("TestReplay")
        .Call<&D::TestFriendMatch>("TestFriendMatch");
}

void MainDialogContextDebugger::TestDefault() { ui::OpenDialog(std::make_shared<meta::MainDialogContext>(tab)); }

void MainDialogContextDebugger::TestShop() {
    ui::OpenDialog(std::make_shared<meta::ShowShopMainDialogContext>(nullptr, category));
}

void MainDialogContextDebugger::TestReplay() { ui::OpenDialog(std::make_shared<meta::ReplayMainDialogContext>()); }

void MainDialogContextDebugger::TestFriendMatch() {
    // The tag is a field of the context and not a constructor argument, so it has to be set before
    // the dialog is opened with it.
    const auto context = std::make_shared<meta::FriendMatchMainDialogContext>();
    context->friendTag = friendTag;
    ui::OpenDialog(context);
}

void CurrencyAnimationDebugger::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::type, &Entry::amount, &Entry::deltaAmount>();
}

void CurrencyAnimationDebugger::Describe(engine::Description<CurrencyAnimationDebugger>& d) {
    using D = CurrencyAnimationDebugger;
    d.Base<Component>()
        .Fields<&D::entries, &D::spawnAnchor>()
        .Call<&D::EnableAutoUpdate>("EnableAutoUpdate")
        .Call<&D::DisableAutoUpdate>("DisableAutoUpdate")
        .Call<&D::SpawnCurrency>("SpawnCurrency");
}

// Sends this component along with the flag, as DisableAutoUpdate does, so a listener can tell that
// both requests come from the same sender.
void CurrencyAnimationDebugger::EnableAutoUpdate() {
    GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
}

void CurrencyAnimationDebugger::DisableAutoUpdate() {
    GetSignal<meta::ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
}

// Puts all entries into one flow with a common start and sends them as a single signal. Only x and
// y of the anchor count; its depth is dropped.
void CurrencyAnimationDebugger::SpawnCurrency() {
    const engine::Vector3 start = spawnAnchor ? spawnAnchor->Position() : engine::Vector3();
    auto data = meta::CurrencyAnimationData::CreateFlow({start.x, start.y});
    for (const Entry& entry : entries) data.Add(entry.type, entry.amount, entry.deltaAmount);
    GetSignal<meta::AnimateCurrencyCollectionSignal>().Dispatch(data);
}

void TestScene::Describe(engine::Description<TestScene>& d) {
    d.Base<Component>().Fields<&TestScene::image, &TestScene::sprites>().Call<&TestScene::LoadOtherScene>(
        "LoadOtherScene");
}

void TestScene::OnCreated() {
    // Without sprites there is nothing to pick from, and the image keeps the one it has.
    if (!sprites.empty()) image->SetSprite(core::SelectRandomEntry(sprites));
}

void TestScene::LoadOtherScene() {
    engine::The<engine::SceneSystem>().Load(app::Scenes::SceneLoadCurtain.sceneName, engine::ESceneMode::Single);
}

}
