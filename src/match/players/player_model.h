#pragma once

#include <memory>
#include <vector>

#include "core/collections/filters.h"
#include "core/messaging/binding.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

// The players of the running match, in the order of its participants. The getters return null if there is no such
// player.
class PlayerModel : public core::IModel {
public:
    int PlayerCount() const { return static_cast<int>(players.size()); }
    const std::vector<QuintaraPlayer*>& GetPlayers() const { return players; }
    QuintaraPlayer* GetLocalPlayer() const;
    QuintaraPlayer* GetPlayer(int matchPlayerId) const;

    std::vector<QuintaraPlayer*> players;  // the set-up of the match fills it
};

class PlayerService : public core::IService {
public:
    explicit PlayerService(std::shared_ptr<PlayerModel> model) : model(std::move(model)) {}

    QuintaraPlayer* GetLocalPlayer() const { return model->GetLocalPlayer(); }
    QuintaraPlayer* GetOpponent(const QuintaraPlayer* player) const;  // the first one on the other side of the screen
    QuintaraPlayer* GetOpponentOfLocalPlayer() const;
    std::vector<QuintaraPlayer*> GetOpponents(const QuintaraPlayer* caster) const;  // all other players
    void AddPlayer(QuintaraPlayer* newPlayer) { model->players.push_back(newPlayer); }

private:
    const std::shared_ptr<PlayerModel> model;
};

class LocalPlayerFilter : public core::IFilter<QuintaraPlayer*> {
public:
    enum class EFilters { OnlyLocal, OnlyNonLocal, All };

    explicit LocalPlayerFilter(EFilters filter) : filter(filter) {}
    bool Accepts(QuintaraPlayer* player) const override {
        return filter == EFilters::All || player->IsLocalPlayer() == (filter == EFilters::OnlyLocal);
    }

private:
    EFilters filter;
};

class PlayerAliveFilter : public core::IFilter<QuintaraPlayer*> {
public:
    bool Accepts(QuintaraPlayer* player) const override { return !player->IsKilled(); }
};

}
