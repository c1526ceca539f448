/*
 * Declares the overview page together with LocalPlayerProfile, which supplies the local player's
 * data for it. SetData takes a whole profile and hands it to the separate update methods, while
 * UpdateClanUI can redraw the clan section alone. Clear reaches only the event pass widget and the
 * hero's picture; the texts and the stored profile remain.
 */
#pragma once

#include "player/player_profile.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"
#include "ui/widgets/ui_key_value_pair.h"

namespace quintara::meta {

class AsyncHeroAnchorUI;
class LabeledIconButton;
class PlayerProfileClanInfoWidget;
class PlayerProfileClanPromotionWidget;
class PlayerProfileEventPassWidget;

// The first page of any player's profile: name, hero, score, six statistics, clan and event pass.
class PlayerProfileOverviewWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<PlayerProfileOverviewWidget>& d);

    void SetData(const player::PublicPlayerProfile& value);
    // Reads the stored profile, so SetData has to come first.
    void UpdateClanUI();
    void Clear();

protected:
    void InitializeWidget() override;

private:
    void UpdatePlayerInfo();
    void UpdateStats();
    void OnClanUpdated();
    void OnShowNativeAchievementUI();
    void ShowNativeAchievementsOniOS();

    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, playerTagTxt, joinedTxt, scoreTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::UIKeyValuePair> areaTxt, stageTxt, matchesPlayedTxt, matchesWonTxt, matchesLostTxt,
        heroesUnlockedTxt;
    engine::Ref<PlayerProfileClanInfoWidget> clanInfoWidget;
    engine::Ref<PlayerProfileClanPromotionWidget> promotionWidget;
    engine::Ref<PlayerProfileEventPassWidget> eventPassWidget;
    engine::Ref<engine::SceneObject> achievementsContainer;  // for the platform's game services
    engine::Ref<ui::LocalizedTextComponent> achievementsHeadlineTxt;
    engine::Ref<LabeledIconButton> showAchievementsButton;

    // The widget's own copy, in which OnClanUpdated may change or remove the clan. The score is
    // held by a shared pointer, so it isn't duplicated.
    player::PublicPlayerProfile profile;
};

player::PublicPlayerProfile LocalPlayerProfile();  // shares the user's objects, so it stays up to date

}
