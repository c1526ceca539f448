/*
 * Declares two widgets that each remember one tag, so that a later tap knows whom it concerns. The
 * first takes clan data through SetClanInfo and sends a signal to show the clan. The second takes
 * a member tag through SetPlayer and reports successful changes to its owner.
 */
#pragma once

#include <exception>
#include <string>

#include "engine/callback_list.h"
#include "engine/promise.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
struct PlayerClanInfo;
}
namespace quintara::social {
class ClanIconWidget;
}

namespace quintara::meta {

class LabelButton;

// The clan of the player whose profile is shown.
class PlayerProfileClanInfoWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<PlayerProfileClanInfoWidget>& d);
    void SetClanInfo(std::string tag, const player::PlayerClanInfo& info);

protected:
    void InitializeWidget() override;

private:
    void OnShowClan();

    engine::Ref<ui::LocalizedTextComponent> clanNameTxt, memberLevelTxt;
    engine::Ref<social::ClanIconWidget> iconWidget;
    engine::Ref<LabelButton> showClanButton;
    std::string clanTag;
};

// Lets the local player promote, demote or remove the clan member whose profile is shown.
class PlayerProfileClanPromotionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<PlayerProfileClanPromotionWidget>& d);
    void SetPlayer(std::string tag);

    // Called after a successful promotion, demotion or kick, but not after a failed one.
    engine::CallbackList<> MemberChangedEvent;

protected:
    void InitializeWidget() override;

private:
    void UpdateUI();
    void OnPromote();
    void OnDemote();
    // Attaches the success and failure handlers and returns without blocking.
    void Await(const engine::Promise<>& change);
    void OnLevelUpdated();
    void OnRequestFailed(const std::exception& failure);

    engine::Ref<LabelButton> promoteButton, demoteButton;
    // Read by both requests and by the choice of the demote button's label.
    std::string memberTag;
};

}
