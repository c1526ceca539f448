/*
 * Looks up the profile's character in the database and fills in the name, hero, level and picture.
 * An unknown character still gives a usable view: the hero's name is empty and the anchor gets no
 * skin. Clear touches only the anchor, so the texts keep their last values.
 */
#include "meta/profile/player_information_widget.h"

#include "meta/widgets/async_hero_anchor.h"
#include "player/game_database.h"
#include "player/player_profile.h"

namespace quintara::meta {

void PlayerInformationWidget::Describe(engine::Description<PlayerInformationWidget>& d) {
    using D = PlayerInformationWidget;
    d.Base<AWidget>()
        .Fields<&D::playerNameTxt, &D::activeCharacterNameTxt, &D::activeCharacterLevelTxt, &D::heroAnchor>()
        .Fields<&D::levelKey>();
}

void PlayerInformationWidget::SetPlayer(const player::IPlayerProfile& player) {
    // Null if this version of the game doesn't know the other player's hero.
    const auto* const hero = player::Database().characterDatabase.GetCharacter(player.CharacterDefinitionId());
    playerNameTxt->SetText(ui::PlayerText(player.PlayerName()));
    activeCharacterNameTxt->SetText(hero ? ui::SharedText(ui::LocalizedText(hero->details.characterName))
                                         : ui::EmptyText());
    // Taken from the profile itself, so the level shows even without a known hero.
    activeCharacterLevelTxt->SetKey(levelKey, player.CharacterLevel());
    heroAnchor->SetSkinUI("PlayerInfoWidget", hero ? hero->GetSkin(player.SkinId(), true) : nullptr);
    heroAnchor->SetAnimated(false);
}

void PlayerInformationWidget::Clear() { heroAnchor->Clear(); }

}
