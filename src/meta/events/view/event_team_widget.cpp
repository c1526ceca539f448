/*
 * Shows the score and the ranking of an event team in a popup. SetMembers merges the members
 * stored with the event with the local player's friends or clan members, ranks the members and
 * appends the people who are not in the team. It relies on the type from the last SetTeamType to
 * choose those candidates, so the type has to be set first.
 */
#include "meta/events/view/event_team_widget.h"

#include <map>

#include "meta/events/view/score_widget.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/friend.h"
#include "player/user.h"
#include "social/clans/clan_icon_widget.h"

namespace quintara::meta {

void EventTeamWidget::Describe(engine::Description<EventTeamWidget>& d) {
    using D = EventTeamWidget;
    d.Base<PopupWidget>()
        .Fields<&D::rankingWidget, &D::scoreWidget, &D::clanHeader, &D::noMembersVisuals, &D::clanNameTxt,
                &D::iconWidget>();
}

void EventTeamWidget::InitializeWidget() {
    PopupWidget::InitializeWidget();
    rankingWidget->SetClickCallback(engine::Bind<&EventTeamWidget::OnMemberClicked>(this));
}

void EventTeamWidget::SetPlayerClickCallback(engine::Callback<const std::string&> callback) {
    clickCallback = std::move(callback);
}

void EventTeamWidget::SetTeamType(ETeamType type) {
    teamType = type;
    const auto& clan = player::LocalUser().clan;
    // A clan event alone is not enough: the local player may be in no clan, and then there is no
    // name or icon to show.
    const bool hasHeader = type == ETeamType::CLAN && clan;
    clanHeader->SetActive(hasHeader);
    if (!hasHeader) return;
    clanNameTxt->SetText(ui::PlayerText(clan->name));
    iconWidget->SetIcon(clan->icon);
}

void EventTeamWidget::SetScoreSegmentsEnabled(bool value) { scoreWidget->SetSegmentsEnabled(value); }

void EventTeamWidget::SetProgress(int level, int score, int requiredScore, bool eventFinished) {
    scoreWidget->Set(level, score, requiredScore, eventFinished);
}

// The friends or clan members who could join a team of this type.
static std::vector<RankData> GetCandidates(ETeamType type) {
    // Types other than friends and clan give an empty list, as does a clan event for a player
    // without a clan.
    const player::User& user = player::LocalUser();
    std::vector<RankData> candidates;
    if (type == ETeamType::FRIENDS)
        for (const auto& friendly : user.friends.Value()) candidates.emplace_back(friendly->Tag(), friendly->Name());
    if (type == ETeamType::CLAN && user.clan)
        for (const auto& member : user.clan->memberStorage.GetMembers())
            candidates.emplace_back(member->tag, member->Name());
    return candidates;
}

void EventTeamWidget::SetMembers(const std::string& localPlayerTag, const SerializedGameEventState& progress) {
    std::map<std::string, RankData> members;  // by tag, so that equal scores have a fixed order
    for (const auto& member : progress.members) {
        // If a tag occurs twice, the first entry stays.
        members.try_emplace(member.tag, RankData{member.tag, member.name, member.score, member.rank});
    }
    std::vector<std::shared_ptr<const RankData>> outsiders;
    for (const RankData& candidate : GetCandidates(teamType)) {
        // A player may be listed by tag without having an entry among the members. Such a player
        // is added from the candidate's data and counts as a member; an existing entry keeps its
        // score and rank.
        if (std::ranges::count(progress.memberTags, candidate.tag) > 0) members.try_emplace(candidate.tag, candidate);
        const auto member = members.find(candidate.tag);
        if (member != members.end())
            member->second.name = candidate.name;  // the stored name may be outdated
        else
            outsiders.push_back(std::make_shared<RankData>(candidate));
    }

    std::vector<std::shared_ptr<RankData>> ranking;
    for (auto& [tag, member] : members) ranking.push_back(std::make_shared<RankData>(std::move(member)));
    // Highest score first. Being stable, the sort leaves members with equal scores in the order of
    // their tags, so rows do not swap places between updates.
    std::ranges::stable_sort(ranking, std::greater(), [](const auto& member) { return member->score; });
    for (int place = 1; const auto& member : ranking) {
        const bool isLast = member == ranking.back();  // the list may leave out players above the last one
        // Places count up from 1, and equal scores still get different places. For example, the
        // last of five rows with a stored rank of 40 shows 40, while one with a stored rank of 3
        // shows 5.
        member->rank = isLast ? std::max(place, member->rank) : place;
        member->isLocalPlayer = member->tag == localPlayerTag;
        ++place;
    }
    std::vector<std::shared_ptr<const RankData>> rows(ranking.begin(), ranking.end());
    // The outsiders are added after ranking, so they get no place and keep the order of the friend
    // or clan list.
    rows.insert(rows.end(), outsiders.begin(), outsiders.end());
    noMembersVisuals->SetActive(rows.empty() && progress.score == 0);  // former members may have scored
    rankingWidget->SetEntries(std::move(rows));
}

}
