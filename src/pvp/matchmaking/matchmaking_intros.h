#pragma once

#include <string>

#include "engine/animation/animator.h"
#include "pvp/matchmaking/matchmaking_controller.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {
class EventVisualWidget;
class LabelButton;
}
namespace quintara::player {
struct EventAppearanceDefinition;
class Clan;
class ClanMember;
struct FriendOnlineStatus;
}
namespace quintara::social {
class ClanIconWidget;
}

// The views that the matchmaking dialog shows during a search. Their templates are in assets/matchmaking/.
namespace quintara::pvp {

class BotMatchWidget;

// Its animator has a trigger and a state "StartMatch". When it leaves that state, the match may be loaded.
class MatchmakingIntro : public ui::AWidget {
public:
    static void Describe(engine::Description<MatchmakingIntro>& d);

    void SetCancelCallback(engine::Callback<EMatchmakingAbortedReason> callback) { cancelCallback = callback; }
    void SetCancelable(bool isCancelable);
    void SetBotMatchAvailable(bool isAvailable);
    void CancelMatchmaking(EMatchmakingAbortedReason reason);
    void StartMatch(engine::Callback<> onFinished);
    virtual void Dispose();

protected:
    void InitializeWidget() override;

private:
    void OnStartMatchPlayed();

    engine::Ref<engine::Animator> animator;
    engine::Ref<meta::LabelButton> cancelButton;
    engine::Ref<BotMatchWidget> botMatchWidget;  // null in intros that never offer a bot
    engine::Callback<> finishedCallback;
    engine::Callback<EMatchmakingAbortedReason> cancelCallback;
};

class DefaultMatchmakingIntro : public MatchmakingIntro {
public:
    static void Describe(engine::Description<DefaultMatchmakingIntro>& d);
    void Setup(ui::SharedText headerText) { headerTxt->SetText(std::move(headerText)); }

private:
    engine::Ref<ui::LocalizedTextComponent> headerTxt;
};

// Shows the status of the challenged friend, or, if `friendTag` is empty, whether any friend is searching.
class FriendMatchmakingIntro : public MatchmakingIntro {
public:
    static void Describe(engine::Description<FriendMatchmakingIntro>& d);
    void Setup(std::string tag);
    void Dispose() override;

private:
    void OnFriendStatusChanged(const player::FriendOnlineStatus& status);

    engine::Ref<ui::LocalizedTextComponent> headerTxt, friendStatusTxt;
    std::string friendTag;
};

class ClanTrainingMatchmakingIntro : public MatchmakingIntro {
public:
    static void Describe(engine::Description<ClanTrainingMatchmakingIntro>& d);
    void Setup(const player::Clan& clan);
    void Dispose() override;

private:
    void OnMemberStatusUpdated(const player::ClanMember&) { ShowMembers(); }
    void ShowMembers();

    engine::Ref<ui::LocalizedTextComponent> clanNameTxt, onlineCountTxt, statusTxt;
    engine::Ref<social::ClanIconWidget> iconWidget;
};

// These matches are never against bots. If the first round finds nobody, the player is told.
class GameEventMatchmakingIntro : public MatchmakingIntro {
public:
    static void Describe(engine::Description<GameEventMatchmakingIntro>& d);
    void Setup(const player::EventAppearanceDefinition& appearance);

protected:
    void OnEnabled() override { StartRoutine(AskForOpponent()); }

private:
    engine::Routine AskForOpponent();

    engine::Ref<ui::LocalizedTextComponent> eventTitleTxt, eventSubtitleTxt;
    engine::Ref<meta::EventVisualWidget> iconWidget;
};

// One template for each kind of intro.
struct MatchmakingIntroDatabase {
    static void Describe(engine::Description<MatchmakingIntroDatabase>& d);

    engine::Ref<DefaultMatchmakingIntro> defaultIntro;
    engine::Ref<FriendMatchmakingIntro> friendIntro;
    engine::Ref<ClanTrainingMatchmakingIntro> clanIntro;
    engine::Ref<GameEventMatchmakingIntro> eventIntro;
};

}
