/*
 * Puts the modules of a mode into one flat list and looks up modes, modules and name keys in the
 * database. The With overloads call one another until each part reaches the one that appends a
 * shared pointer. The list thus keeps the authored order, and a module that is added twice stays
 * in it twice.
 */
#include "match/modes/game_mode.h"

#include <algorithm>

#include "app/context/find_by_id.h"
#include "core/logging/log_manager.h"

namespace quintara::match {

void GameMode::FinishMatch(MatchResultVO result, const std::string& matchId) const {
    // The modules share one copy of the result, so a change by one is seen by the next, but not by
    // the caller.
    for (const auto& module : gameModules) module->FinishMatch(result, matchId);
}

// T selects the overload of With, so collections are unfolded and modules appended. Null entries
// are logged and skipped.
template<class T> static void AddAll(GameModeBuilder& builder, const std::vector<const T*>& parts) {
    for (const T* part : parts) {
        if (part)
            builder.With(*part);
        else
            core::Logger<GameMode>().LogError("A Game Module is null");
    }
}

GameModeBuilder& GameModeBuilder::With(const GameModeDefinition& definition) {
    AddAll(*this, definition.moduleCollections);
    AddAll(*this, definition.modules);
    return *this;
}

GameModeBuilder& GameModeBuilder::With(const GameModuleCollectionDefinition& collection) {
    std::vector<const GameModuleCollectionDefinition*> chain;  // the deepest base comes first
    for (const auto* link = &collection; link; link = link->baseCollection) {
        // Without this test a cycle of base collections would never end.
        if (std::ranges::count(chain, link)) throw engine::DataError(link->Path() + ": is its own baseCollection");
        // If C has the base B, and B has the base A, the chain grows from C to B, C and then A, B,
        // C.
        chain.insert(chain.begin(), link);
    }
    for (const auto* link : chain) AddAll(*this, link->gameModules);
    return *this;
}

GameModeBuilder& GameModeBuilder::With(const GameMode& mode) {
    // Both modes then share the same module objects.
    for (const auto& module : mode.GetGameModules()) With(module);
    return *this;
}

// An asset is never freed, so the pointer owns nothing.
GameModeBuilder& GameModeBuilder::With(const AGameModuleDefinition& module) {
    // The pointer has no owner and a use count of 0, yet it is not null.
    return With(std::shared_ptr<const IGameModule>(std::shared_ptr<void>(), &module));
}

// The module must not be null, because RemoveAll dereferences each entry.
GameModeBuilder& GameModeBuilder::With(std::shared_ptr<const IGameModule> module) {
    gameModules.push_back(std::move(module));
    return *this;
}

// The modules that remain keep their order.
GameModeBuilder& GameModeBuilder::RemoveAll(const std::function<bool(const IGameModule&)>& predicate) {
    std::erase_if(gameModules, [&](const auto& module) { return predicate(*module); });
    return *this;
}

const GameModeDefinition* GameModeDatabase::GetGameModeDefinition(int id) const {
    return app::FindById(gameModeDefinitions, id);
}
const AGameModuleDefinition* GameModeDatabase::GetModule(int id) const { return app::FindById(gameModules, id); }

std::string GameModeDatabase::GetGameModeNameKey(EMatchTypes type) const {
    // If a type is listed twice, its first entry counts.
    const auto found = std::ranges::find(gameModeNames, type, &GameModeName::type);
    return found == gameModeNames.end() ? "" : found->nameKey;
}

void GameModuleCollectionDefinition::Describe(engine::Description<GameModuleCollectionDefinition>& d) {
    d.Base<Asset>()
        .Fields<&GameModuleCollectionDefinition::baseCollection, &GameModuleCollectionDefinition::gameModules>();
}

void GameModeDefinition::Describe(engine::Description<GameModeDefinition>& d) {
    using D = GameModeDefinition;
    d.Base<ADefinition>().Fields<&D::debugName, &D::sortOrder, &D::moduleCollections, &D::modules>();
}

void MatchResultDefinition::Describe(engine::Description<MatchResultDefinition>& d) {
    using D = MatchResultDefinition;
    d.Fields<&D::victoryWidgetPath, &D::drawWidgetPath, &D::defeatWidgetPath>();
}

void GameModeName::Describe(engine::Description<GameModeName>& d) {
    // These keys differ from the field names, so they are given explicitly.
    d.Field<&GameModeName::type>("Type").Field<&GameModeName::nameKey>("NameKey");
}

void GameModeDatabase::Describe(engine::Description<GameModeDatabase>& d) {
    using D = GameModeDatabase;
    d.Base<Asset>()
        .Fields<&D::gameModeNames, &D::pvpGameMode, &D::friendGameMode, &D::clanGameMode, &D::bossGameMode,
                &D::gameModeDefinitions, &D::gameModules, &D::defaultResultDefinition>();
}

}
