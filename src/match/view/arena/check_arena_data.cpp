/*
 * Walks through the game database and notes a message for each asset that lacks something the
 * match views rely on. Areas lead to their arenas, heroes to their skins and emotes, and the
 * templates behind the references are loaded to look for the expected root component. A failed
 * expectation does not stop the run, so one call gathers the faults of many assets in the order in
 * which they are visited.
 */
#include "match/view/arena/check_arena_data.h"

#include <algorithm>

#include "engine/enum_names.h"
#include "engine/ui/sprites.h"
#include "match/modes/match_rule_modules.h"
#include "match/players/arena_definition.h"
#include "match/players/match_mana.h"
#include "match/view/arena/arena_projector.h"
#include "match/view/arena/emote_player.h"
#include "meta/widgets/ui_spine_character.h"
#include "player/area_definitions.h"
#include "player/character_definition.h"
#include "player/game_database.h"
#include "player/hero_skins.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

namespace {

const engine::SceneObject& LoadTemplate(const app::AssetReference& reference) {
    return engine::The<engine::Assets>().LoadTemplate(reference.RuntimeKey());
}

template<class Root> bool IsTemplateOf(const app::AssetReference& reference) {
    // The test for a set reference comes first, so that an empty one counts as a failed
    // expectation instead of being loaded.
    return reference.IsSet() && LoadTemplate(reference).Get<Root>();
}

// Collects the distinct sizes of the normal and the mirrored pictures of both figures. Four
// pictures of 512 x 512 give one entry, and a fifth size would not be hidden by the others.
// Figures without a HeroView or without a picture add nothing.
std::set<std::pair<int, int>> PictureSizes(const player::SkinDefinition& skin) {
    std::set<std::pair<int, int>> sizes;
    const auto add = [&](const auto& picture) { sizes.emplace(picture->Width(), picture->Height()); };
    for (const auto* figure : {&skin.uiPrefab, &skin.prefab2D}) {
        const auto* const view = LoadTemplate(*figure).Get<HeroView>();
        if (view && view->GetPicture()) add(view->GetPicture());
        if (view && !view->MirroredPicture().empty()) add(engine::LoadPicture(view->MirroredPicture()));
    }
    return sizes;
}

// A missing levelingConfig is reported by `CheckGameModes`.
int MaximalPlayerLevel() {
    const auto* const levels =
        engine::The<engine::Assets>().Load<MatchLevelModule>("modes/modules/levels").levelingConfig;
    // Without a leveling config, the maximum counts as 1, so the music still needs at least one
    // track.
    return levels ? levels->MaximalPlayerLevel() : 1;
}

class Check {
public:
    void Run(const player::GameDatabase& database) {
        // The areas form a linked list that ends with a null nextArea, so an area that is not
        // linked is not checked.
        for (const auto* area = database.firstArea; area; area = area->nextArea) {
            Expect(!area->arenas.empty(), *area, "needs an arena");
            for (const auto& arena : area->arenas) {
                CheckArena(engine::The<engine::Assets>().Load<ArenaDefinition>(arena.RuntimeKey()));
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

    void CheckArena(const ArenaDefinition& arena) {
        Expect(IsTemplateOf<MatchArena>(arena.prefab), arena, "its prefab is no MatchArena");
        Expect(arena.wonAudioProvider && arena.lostAudioProvider, arena, "needs a jingle for victories and defeats");
        Expect(!arena.backgroundAudioProvider.empty(), arena, "needs music for the match");
        for (const ui::AAudioProvider* music : arena.backgroundAudioProvider) {
            // A null entry is reported with the same message as one with too few tracks. With a
            // maximal level of 5, a provider with 4 tracks fails and one with 5 passes.
            Expect(music && music->Count() >= MaximalPlayerLevel(), arena, "its music needs a track for each level");
        }
    }

    void CheckHero(const player::CharacterDefinition& hero) {
        // Works on a copy, as the default skin and the boss skin are added to the list. Either of
        // them may be null, which the loop skips.
        auto skins = hero.skins;
        skins.insert(skins.end(), {hero.defaultSkin, hero.bossSkin});
        for (const auto* skin : skins) {
            if (!skin) continue;
            Expect(IsTemplateOf<MatchCharacter>(skin->prefab2D), *skin, "its prefab2D is no MatchCharacter");
            Expect(IsTemplateOf<meta::UISpineCharacter>(skin->uiPrefab), *skin, "its uiPrefab is no UISpineCharacter");
            // The default skin is the yardstick for the sizes, so without it there is nothing to
            // compare with, and the remaining checks of this skin are skipped as well.
            if (!hero.defaultSkin) continue;
            // The hero's skeleton cuts all his pictures at the same places.
            const auto sizes = PictureSizes(*skin);
            // The default skin must have exactly one picture size, and the other skins may only
            // use sizes that it has. If it has 512 x 512, a skin with 512 x 512 and 256 x 256 is
            // reported. The comparison needs sorted ranges, which std::set provides.
            const bool doFit = skin == hero.defaultSkin ? sizes.size() == 1
                                                        : std::ranges::includes(PictureSizes(*hero.defaultSkin), sizes);
            if (!doFit)
                faults.push_back(skin->prefab2D.RuntimeKey() + ": its pictures need the size of the hero's others");
            // The boss skin is exempt from the demand for mirrored pictures, but not from the
            // checks above.
            if (skin == hero.bossSkin) continue;
            for (const auto* figure : {&skin->uiPrefab, &skin->prefab2D}) {
                const auto* const view = LoadTemplate(*figure).Get<HeroView>();
                // The path is tested before it is loaded, and a path that yields no picture fails
                // too.
                Expect(view && !view->MirroredPicture().empty() && engine::LoadPicture(view->MirroredPicture()), hero,
                       "the figures of a skin need a mirroredPicture");
            }
        }
        using EmoteContext = player::EmoteDefinition::EmoteContext;
        // One emote may cover several contexts, but it only counts if bots use it. A hero without
        // emotes gets one message for each context.
        for (const auto& member : engine::EnumMembers<EmoteContext>()) {
            const auto fits = [context = static_cast<EmoteContext>(member.first)](const auto* emote) {
                return emote->usedByBots && emote->HasContext(context);
            };
            Expect(std::ranges::any_of(hero.emotes, fits), hero, "bots need an emote for each context");
        }
    }
};

}

// An empty result means that all expectations were met.
std::vector<std::string> CheckArenaData() {
    Check check;
    check.Run(engine::The<engine::Assets>().Load<player::GameDatabase>("database"));
    return check.faults;
}

}
