#pragma once

namespace quintara::player {

// The statistics that the backend counts for each player. It refers to them by name.
enum class EPlayerStatTypes {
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
