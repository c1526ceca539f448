/*
 * Defines the kinds of player statistics as a scoped enum whose values follow from the order of
 * the lines.
 */
#pragma once

namespace quintara::meta {

// What the backend counts for each player. It knows them by name.
enum class EPlayerStatTypes {
    // Starts at 0. A line inserted further down raises the values behind it, so
    // HighestScoreReached would go from 30 to 31.
    AreaUnlocked,
    BossfightsWon,
    FriendBonusCollected,
    HeroLevelUp,
    HeroUnlocked,
    MatchLost,
    MatchPlayed,
    MatchWon,
    QuestFinished,
    SpellUpgraded,
    StageUnlocked,
    WinCountCollected,
    SpellLevelReached,
    HeroLevelReached,
    SpellsUnlocked,
    HeroRankReached,
    EndgameProgress,
    TotalSoftCurrencySpend,
    TotalHardCurrencySpend,
    TotalCreditsSpend,
    MatchPvpPlayed,
    MatchPvpWon,
    MatchPvpLost,
    MatchBotPlayed,
    MatchBotWon,
    MatchBotLost,
    TotalKeysSpend,
    MatchBossPlayed,
    MatchBossWon,
    MatchBossLost,
    HighestScoreReached
};

}
