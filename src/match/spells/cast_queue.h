#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "match/players/player_map.h"
#include "match/spells/spell_cast.h"

namespace quintara::match {

// The casts of one player: the current one, and those that wait.
class PlayerCastQueue {
public:
    static constexpr int CastProgressResolution = 1'000'000;
    static constexpr int CastCooldownTicks = 3;  // the pause between two casts

    SpellCastVO* CastingSpell() const { return castingSpell; }  // or null
    bool IsCasting() const { return castingSpell != nullptr; }
    int SpellsInQueue() const { return static_cast<int>(castQueue.size()); }  // without the current one
    bool HasSpellInQueue() const { return !castQueue.empty(); }
    float RelativeCastProgress() const;  // from 0 to 1

    const std::map<int, SpellCastVO*>& GetQueue() const { return castQueue; }  // by `castTurn`
    SpellCastVO* GetLastSpellCast() const;  // the last one in the queue; if the queue is empty, the current one

    void Enqueue(SpellCastVO* cast) { castQueue[cast->castTurn] = cast; }  // replaces a cast with the same turn
    SpellCastVO* DequeueCast(int turn);  // null if none is due or the cooldown is running
    void SetStartSpellCast(SpellCastVO* cast);
    void UpdateCastProgress();
    bool IsCastComplete() const { return castProgress >= CastProgressResolution; }
    void ResetCurrentCast();

private:
    std::map<int, SpellCastVO*> castQueue;
    SpellCastVO* castingSpell = nullptr;
    int castProgress = 0;
    int castCooldownTick = 0;
};

class MatchCastModel : public core::IModel {
public:
    PlayerCastQueue& GetSpellQueue(const QuintaraPlayer* player) { return spellQueues[player]; }

    int GetQueuedSpellCount(const QuintaraPlayer* player) { return GetSpellQueue(player).SpellsInQueue(); }
    bool HasSpellsInQeue(const QuintaraPlayer* player) { return GetSpellQueue(player).HasSpellInQueue(); }
    bool IsCastingSpell(const QuintaraPlayer* player) { return GetSpellQueue(player).IsCasting(); }
    SpellCastVO* GetCastingSpell(const QuintaraPlayer* player) { return GetSpellQueue(player).CastingSpell(); }
    SpellCastVO* GetNextQueuedSpell(const QuintaraPlayer* player);
    float GetRelativeCastProgress(const QuintaraPlayer* player) { return GetSpellQueue(player).RelativeCastProgress(); }
    SpellCastVO* GetLastSpellCast(const QuintaraPlayer* player) { return GetSpellQueue(player).GetLastSpellCast(); }

    std::vector<SpellCastVO*> castHistory;  // copies of all activated casts, oldest first

private:
    PlayerMap<PlayerCastQueue> spellQueues;
};

class MatchCastService : public core::IService {
public:
    explicit MatchCastService(std::shared_ptr<MatchCastModel> model) : model(std::move(model)) {}
    int GetNextAvailableCastTurn(const QuintaraPlayer* player) const;

private:
    const std::shared_ptr<MatchCastModel> model;
};

}
