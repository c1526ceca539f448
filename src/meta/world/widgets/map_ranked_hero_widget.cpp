/*
 * Shows a ranked player's name, score, rank and hero on the map. SetHeroScore only stores the
 * data; Show brings it to the screen, so a new score needs another Show. If the score's hero isn't
 * in the database, a random playable hero's default skin stands in.
 */
#include "meta/world/widgets/map_ranked_hero_widget.h"

#include "core/collections/list_tools.h"
#include "core/logging/log_manager.h"
#include "engine/unicode.h"
#include "meta/world/widgets/map_hero.h"
#include "player/game_database.h"

namespace quintara::meta {

static const player::SkinDefinition* GetRandomSkin() {
    auto heroes = player::Database().characterDatabase.GetCharacters();
    // The list is a local copy, so removing the NPCs doesn't touch the database.
    std::erase_if(heroes, [](const player::CharacterDefinition* character) { return character->isNpc; });
    const auto* const hero = core::SelectRandomEntry(heroes);
    return hero ? hero->defaultSkin : nullptr;
}

void MapRankedHeroWidget::Describe(engine::Description<MapRankedHeroWidget>& d) {
    using D = MapRankedHeroWidget;
    d.Base<AWidget>().Fields<&D::heroAnchor, &D::rankingText, &D::scoreText, &D::nameText, &D::animator>();
}

void MapRankedHeroWidget::SetHeroScore(std::shared_ptr<const player::PlayerScore> newScore, int newRank) {
    score = std::move(newScore);
    rank = newRank;
}

void MapRankedHeroWidget::Show() {
    // Leaving here also protects FindHeroSkin, which reads the score without a check.
    if (!score) return Hide(false);
    nameText->SetText(ui::PlayerText(GetShortenedName(score->name.Value())));
    scoreText->SetText(ui::LocalizedNumber(score->score.Value()));
    rankingText->SetText(ui::LocalizedNumber(rank));
    ShowMapHero(*heroAnchor, "MapRankedHeroWidget", FindHeroSkin());
    // A Hide trigger that is still pending could otherwise hide the widget again right after it
    // appears. Hide clears the Show trigger for the same reason.
    animator->ResetTrigger("Hide");
    animator->SetTrigger("Show");
}

void MapRankedHeroWidget::Hide(bool instant) {
    nameText->SetText(ui::EmptyText());
    animator->ResetTrigger("Show");
    if (instant)
        animator->Play("Hide");
    else
        animator->SetTrigger("Hide");
}

void MapRankedHeroWidget::Clear() {
    Hide(true);
    heroAnchor->Clear();
}

const player::SkinDefinition* MapRankedHeroWidget::FindHeroSkin() const {
    const auto* const character = player::Database().characterDatabase.GetCharacter(score->heroDefinitionId);
    if (character) return character->GetSkin(score->skinDefinitionId, true);
    core::Logger<MapRankedHeroWidget>().LogError(
        "Failed to load RankedHeroWidget skin. PlayerTag='{0}', HeroID='{1}', SkinID='{2}'", score->tag,
        score->heroDefinitionId, score->skinDefinitionId);
    return GetRandomSkin();
}

std::string MapRankedHeroWidget::GetShortenedName(const std::string& name) {
    constexpr std::size_t tooLong = 26, kept = 22;  // in UTF-16 units
    // A name of 25 units stays whole, while one of 26 is cut to 22 plus three dots, which makes
    // 25. Shortened names are thus no longer than the longest uncut one.
    return engine::Utf16Length(name) < tooLong ? name : std::string(engine::Utf16Start(name, kept)) + "...";
}

}
