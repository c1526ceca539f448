/*
 * Declares the clan version of the leaderboard: a row that reads its values from a clan, a cell
 * that draws it, and a widget and controller that plug into the general ones. The controller
 * creates the rows, the widget orders them and the cells show them.
 */
#pragma once

#include "player/shared/clan.h"
#include "social/rankings/leaderboard_list.h"
#include "social/rankings/leaderboard_service.h"

namespace quintara::social {

class ClanIconWidget;

// Shares ownership of the clan, so the references returned by Tag and Name stay valid as long as
// the row exists. Score decides the order as well as the number on screen.
struct ClanLeaderboardCellData : ALeaderboardCellData {
    explicit ClanLeaderboardCellData(std::shared_ptr<const player::Clan> clan) : clan(std::move(clan)) {}

    const std::string& Tag() const override { return clan->tag; }
    const std::string& Name() const override { return clan->name; }
    int Score() const override { return clan->score; }
    bool IsSelf() const override { return clan->IsPlayerClan(); }

    const std::shared_ptr<const player::Clan> clan;
};

// A tap opens the clan's details.
class ClanLeaderboardListCellRenderer : public BaseLeaderboardListCellRenderer {
public:
    static void Describe(engine::Description<ClanLeaderboardListCellRenderer>& d);

protected:
    void OnDataUpdated() override;
    void OnClicked() override;

private:
    engine::Ref<ClanIconWidget> iconWidget;
};

class ClanLeaderboardWidget : public BaseLeaderboardWidget {
public:
    static void Describe(engine::Description<ClanLeaderboardWidget>& d) { d.Base<BaseLeaderboardWidget>(); }

protected:
    // The rows must be sorted again: the backend sorts clans by the sum of their members' scores, but the list shows
    // the average.
    bool UpdateSelf(Scoring&) override { return true; }
};

class ClanLeaderboardWidgetController : public ALeaderboardWidgetController {
public:
    static void Describe(engine::Description<ClanLeaderboardWidgetController>& d) {
        d.Base<ALeaderboardWidgetController>();
    }

protected:
    void RegisterAtWidget(BaseLeaderboardWidget& widget) override;

private:
    // Gets the answers for clans whatever their board type. The base drops those for boards it
    // does not handle.
    void OnReceiveLeaderboardResponse(const LeaderboardResponse<player::Clan>& response);
};

}
