/*
 * Adapts the general leaderboard to clans. The controller wraps the clans of an answer in rows and
 * leaves caching and display to its base, and the cell adds the icon and opens the details.
 */
#include "social/rankings/clan_leaderboard.h"

#include "core/messaging/global_context.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_signals.h"

namespace quintara::social {

using core::GlobalContext::GetSignal;

void ClanLeaderboardListCellRenderer::Describe(engine::Description<ClanLeaderboardListCellRenderer>& d) {
    d.Base<BaseLeaderboardListCellRenderer>().Fields<&ClanLeaderboardListCellRenderer::iconWidget>();
}

void ClanLeaderboardListCellRenderer::OnDataUpdated() {
    BaseLeaderboardListCellRenderer::OnDataUpdated();
    // The cast throws for rows of another type, so this cell may only be given clan rows.
    iconWidget->SetIcon(dynamic_cast<ClanLeaderboardCellData&>(*Data()).clan->icon);
}

void ClanLeaderboardListCellRenderer::OnClicked() {
    if (!Data()) return;
    // Copied, because the callback that the base runs could replace the row that owns the tag.
    const std::string tag = Data()->Tag();
    BaseLeaderboardListCellRenderer::OnClicked();
    GetSignal<ShowClanDetailsSignal>().Dispatch({tag});
}

void ClanLeaderboardWidgetController::RegisterAtWidget(BaseLeaderboardWidget& widget) {
    ALeaderboardWidgetController::RegisterAtWidget(widget);
    GetSignal<LeaderboardResponseSignal<player::Clan>>().AddListener(
        engine::Bind<&ClanLeaderboardWidgetController::OnReceiveLeaderboardResponse>(this));
}

void ClanLeaderboardWidgetController::OnReceiveLeaderboardResponse(const LeaderboardResponse<player::Clan>& response) {
    // A failed answer must reach the base too, since that ends the pending request.
    if (!response.Successful()) return OnFailed(response.boardType, response.hasTimedOut);
    LeaderboardRows rows;
    for (const auto& clan : response.data) rows.push_back(std::make_shared<ClanLeaderboardCellData>(clan));
    OnReceived(response.boardType, std::move(rows));
}

}
