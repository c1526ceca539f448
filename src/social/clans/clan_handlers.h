#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/promise.h"

// The operations on clans. Each checks what it can, sends a request, applies the answer and announces it by a signal. A
// refused operation is rejected with a text for the log; what the player must know of a failure is shown here.
namespace quintara::social {

class Clan;
class ClanService;
struct ClanFilter;
struct ClanModificationData;

class CreateClanHandler : public virtual engine::Living {
public:
    explicit CreateClanHandler(ClanService& clanService) : clanService(clanService) {}

    static bool IsValidClanName(const std::string& name);
    int GetCreationCost() const;  // in soft currency
    engine::Promise<std::shared_ptr<Clan>> CreateClan(const std::string& clanName, const ClanModificationData& settings,
                                                      bool withIndicator);

private:
    std::string Refusal(const std::string& clanName) const;  // empty when the player may found a clan of that name

    ClanService& clanService;
    bool isCreating = false;
};

class JoinClanHandler : public virtual engine::Living {
public:
    explicit JoinClanHandler(ClanService& clanService) : clanService(clanService) {}
    engine::Promise<std::shared_ptr<Clan>> JoinClan(const std::string& clanTag, const std::string& token,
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
    engine::Promise<bool> LeaveClan(bool withIndicator);  // false when the player stays after all
    static void ForgetClan();                             // the player is no member any more

private:
    static void OnLeft();

    ClanService& clanService;
};

class GetClanHandler : public virtual engine::Living {
public:
    explicit GetClanHandler(ClanService& clanService) : clanService(clanService) {}

    // The member version is that of the list of members that is known already, or -1. Whoever asks for a clan that is
    // on its way gets the same promise.
    engine::Promise<std::shared_ptr<Clan>> GetClan(const std::string& clanTag, int memberVersion, bool withIndicator,
                                                   bool showNoInternetPopup, bool showError);

private:
    ClanService& clanService;
    std::map<std::string, engine::Promise<std::shared_ptr<Clan>>> runningPromises;
};

class ClanSearchHandler {
public:
    engine::Promise<std::vector<std::shared_ptr<Clan>>> SearchClans(const ClanFilter& filter, bool withIndicator);
};

class ModifyClanHandler : public virtual engine::Living {
public:
    explicit ModifyClanHandler(ClanService& clanService) : clanService(clanService) {}
    engine::Promise<> Modify(const ClanModificationData& settings, bool withIndicator);

private:
    ClanService& clanService;
    bool isRunning = false;
};

}
