#pragma once

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class IPlayerProfile;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// Shows a player's name, his active hero and its level (template widgets/player_information).
class PlayerInformationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<PlayerInformationWidget>& d);

    void SetPlayer(const player::IPlayerProfile& player);
    void Clear();  // releases the hero's picture

private:
    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, activeCharacterNameTxt, activeCharacterLevelTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    std::string levelKey;  // the text key for the level
};

}
