#include "match/view/arena/check_arena_data.h"

#include <algorithm>
#include <set>

#include "engine/ui/sprites.h"
#include "match/players/arena_definition.h"
#include "match/view/arena/arena_projector.h"
#include "match/view/arena/emote_player.h"
#include "player/area_definitions.h"
#include "player/character_definition.h"
#include "player/game_database.h"
#include "player/hero_skins.h"

namespace quintara::match {

namespace {

const engine::SceneObject& LoadTemplate(const app::AssetReference& reference) {
    return engine::The<engine::Assets>().LoadTemplate(reference.RuntimeKey());
}

template<class Root> bool IsTemplateOf(const app::AssetReference& reference) {
    return reference.IsSet() && LoadTemplate(reference).Get<Root>();
}

class Check {
public:
    void Run(const player::GameDatabase& database) {
        std::set<const player::AreaDefinition*> seen;  // CheckPlayerData reports a chain without an end
        for (const auto* area = database.firstArea; area && seen.insert(area).second; area = area->nextArea) {
            Expect(!area->arenas.empty(), *area, "needs an arena");
            for (const auto& arena : area->arenas) {
                const auto& definition = engine::The<engine::Assets>().Load<ArenaDefinition>(arena.RuntimeKey());
                Expect(IsTemplateOf<MatchArena>(definition.prefab), definition, "its prefab is no MatchArena");
            }
        }
        for (const auto* hero : database.characterDatabase.characters) CheckHero(*hero);
        for (const auto* emote : database.emoteDatabase.emotes) {
            Expect(IsTemplateOf<EmotePlayer>(emote->prefab), *emote, "its prefab is no EmotePlayer");
        }
    }

    std::vector<std::string> faults;

private:
    void Expect(bool isMet, const engine::Asset& asset, const char* what) {
        if (!isMet) faults.push_back(asset.Path() + ": " + what);
    }

    void CheckHero(const player::CharacterDefinition& hero) {
        auto skins = hero.skins;
        skins.insert(skins.end(), {hero.defaultSkin, hero.bossSkin});
        for (const auto* skin : skins) {
            Expect(!skin || IsTemplateOf<MatchCharacter>(skin->prefab2D), hero, "a prefab2D is no MatchCharacter");
            if (!skin || skin == hero.bossSkin) continue;
            for (const auto* figure : {&skin->uiPrefab, &skin->prefab2D}) {
                const auto* const view = LoadTemplate(*figure).Get<meta::HeroView>();
                Expect(view && !view->MirroredPicture().empty() && engine::LoadPicture(view->MirroredPicture()), hero,
                       "the figures of a skin need a mirroredPicture");
            }
        }
        using enum player::EmoteDefinition::EmoteContext;
        for (const auto context : {HELLO, POSITIVE, NEGATIVE}) {
            const auto fits = [&](const auto* emote) { return emote->usedByBots && emote->HasContext(context); };
            Expect(std::ranges::any_of(hero.emotes, fits), hero, "bots need an emote for each context");
        }
    }
};

}

std::vector<std::string> CheckArenaData() {
    Check check;
    check.Run(engine::The<engine::Assets>().Load<player::GameDatabase>("database"));
    return check.faults;
}

}
