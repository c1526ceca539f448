#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/promise.h"

// The operations on clans. Each checks its preconditions, sends a request, applies the answer and dispatches a signal.
// If a precondition fails, the promise is rejected with a text for the log. Failures that concern the player are shown
// here.

namespace quintara::player {
class Clan;
struct ClanFilter;
struct ClanModificationData;
}

namespace quintara::social {

class ClanService;

class CreateClanHandler : public virtual engine::Living {
public:
    explicit CreateClanHandler(ClanService& clanService) : clanService(clanService) {}

    static bool IsValidClanName(const std::string& name);
    int GetCreationCost() const;  // in soft currency
    engine::Promise<std::shared_ptr<player::Clan>> CreateClan(const std::string& clanName,
                                                              const player::ClanModificationData& settings,
                                                              bool withIndicator);

private:
    // Why the player can't found a clan of that name; empty if he can.
    std::string Refusal(const std::string& clanName) const;

    ClanService& clanService;
    bool isCreating = false;
};

class JoinClanHandler : public virtual engine::Living {
public:
    explicit JoinClanHandler(ClanService& clanService) : clanService(clanService) {}
    engine::Promise<std::shared_ptr<player::Clan>> JoinClan(const std::string& clanTag, const std::string& token,
                                                            bool withIndicator);

private:
    std::string Refusal(const std::string& clanTag) const;
    void OnJoiningFailed(const std::exception& exception) const;

    ClanService& clanService;
    bool isJoining = false;
};

class LeaveClanHandler : public virtual engine::Living {
public:
    explicit LeaveClanHandler(ClanService& clanService) : clanService(clanService) {}
    engine::Promise<bool> LeaveClan(bool withIndicator);  // resolves to false if the player stays
    static void ForgetClan();                             // removes the clan from the local user

    // The backend has answered that the player is no member any more. Forgets the clan and tells him.
    static void OnRemoved();

private:
    static void OnLeft();
    static void OnLeavingFailed(const std::exception& failure, const engine::Promise<bool>& left);

    ClanService& clanService;
};

// These explain the failure of a request that only members, or only officers, may send. The player may have been
// removed or demoted while he was looking at the button.
void ShowMemberRequestFailure(const std::exception& failure);
void ShowOfficerRequestFailure(const std::exception& failure);

// Does the same if the game has heard of the demotion already, so that the backend need not be asked.
engine::Promise<> RefuseOfficerRequest(const std::string& reason);

class GetClanHandler : public virtual engine::Living {
public:
    explicit GetClanHandler(ClanService& clanService) : clanService(clanService) {}

    // `memberVersion` is the version of the member list that the caller has, or -1. While a clan is being fetched, all
    // callers get the same promise.
    engine::Promise<std::shared_ptr<player::Clan>> GetClan(const std::string& clanTag, int memberVersion,
                                                           bool withIndicator, bool showNoInternetPopup,
                                                           bool showError);

private:
    ClanService& clanService;
    std::map<std::string, engine::Promise<std::shared_ptr<player::Clan>>> runningPromises;
};

class ClanSearchHandler {
public:
    engine::Promise<std::vector<std::shared_ptr<player::Clan>>> SearchClans(const player::ClanFilter& filter,
                                                                            bool withIndicator);
};

class ModifyClanHandler : public virtual engine::Living {
public:
    explicit ModifyClanHandler(ClanService& clanService) : clanService(clanService) {}
    engine::Promise<> Modify(const player::ClanModificationData& settings, bool withIndicator);

private:
    ClanService& clanService;
    bool isRunning = false;
};

}
