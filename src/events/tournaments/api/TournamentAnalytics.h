/*
 * Declares abstract interfaces through which tournament code reports what was shown, clicked, won
 * and finished. A caller depends on the small interface for its own part, and one object may
 * implement several of them. Nothing is stored here, so whatever an event needs has to come in its
 * arguments. Where a showing and a click both take an appearance id, passing the same id to both
 * is what lets them be matched.
 */
#pragma once
#include "common/data/GameModes.h"
#include "common/player/records/Cards.h"
#include "common/rewards/RewardRecords.h"

// What the tournament reports. Each screen, lesson and system takes the interface that holds its own events. An
// appearance id names one showing of a screen.

namespace Features::Tournaments {

struct ITournamentAnalytics {
  virtual ~ITournamentAnalytics() = default;
  // The rank comes first and the score second. Both are integers, so swapped arguments can still
  // compile.
  virtual void SendTournamentEndedEvent(std::int32_t finalRank, std::int64_t finalScore) = 0;
  virtual void SendInfoButtonImpressionTutorialEvent(const std::string& appearanceId) = 0;
};

struct ITournamentFinalPopupAnalytics {
  virtual ~ITournamentFinalPopupAnalytics() = default;
  virtual void SendImpressionFinalPopupEvent() = 0;
  // Takes a list, so that all prizes of one bonus go out in a single call.
  virtual void SendTournamentBonusCollectedEvent(const std::vector<Common::RewardListData>& rewards) = 0;
};

struct ITournamentInLevelAnalytics {
  virtual ~ITournamentInLevelAnalytics() = default;
  virtual void SendLuckyCardInLevelImpressionTutorialEvent(const std::string& appearanceId) = 0;
  // Takes the id that the impression above was sent with; a fresh one would cut the click off from
  // its showing.
  virtual void SendLuckyCardInLevelImpressionTutorialClickEvent(const std::string& appearanceId) = 0;
  /// Sent as the level starts.
  virtual void SendInLevelLuckyCardCountEvent(std::int32_t luckyCardCount) = 0;
  // Carries the type of the level instead of an appearance id, so it can't be matched to a single
  // showing.
  virtual void SendTutorialRemainingCardEvent(Common::GameLevelType levelType) = 0;
};

struct ITournamentInfoPopupAnalytics {
  virtual ~ITournamentInfoPopupAnalytics() = default;
  virtual void SendInfoPopupCloseImpressionClickEvent(const std::string& appearanceId) = 0;
  virtual void SendChangeLuckyCardOnInfoPopupImpressionClickEvent(const std::string& appearanceId) = 0;
  virtual void SendInfoPopupImpressionEvent(const std::string& appearanceId) = 0;
  virtual void SendInfoPopupTooltipImpressionTutorialEvent(const std::string& appearanceId) = 0;
  virtual void SendLuckyCardSwitchInfoPopupImpressionTutorialEvent(const std::string& appearanceId) = 0;
};

struct ITournamentLeaderboardPopupAnalytics {
  virtual ~ITournamentLeaderboardPopupAnalytics() = default;
  // The rank goes along with the id, so the caller must know the player's place before it reports
  // the board.
  virtual void SendLeaderboardImpressionEvent(const std::string& appearanceId, std::int32_t rank) = 0;
  virtual void SendDecoImpressionTutorialEvent(const std::string& appearanceId) = 0;
  virtual void SendDecoBadgeImpressionClickEvent(const std::string& appearanceId) = 0;
};

struct ITournamentLobbyBadgeAnalytics {
  // Neither event takes an argument: a click on the badge isn't tied to a particular showing of
  // it.
  virtual ~ITournamentLobbyBadgeAnalytics() = default;
  virtual void SendLobbyBadgeClickEvent() = 0;
  virtual void SendLobbyBadgeImpressionTutorialEvent() = 0;
};

struct ITournamentLuckyCardSelectorPopupAnalytics {
  using CardValue = Playfield::Data::Cards::CardValue;
  virtual ~ITournamentLuckyCardSelectorPopupAnalytics() = default;
  virtual void SendLuckyCardSelectorImpressionEvent(const CardValue& luckyCard) = 0;
  // The new card stands before the one it replaces. Both have the same type, so the compiler won't
  // notice a swap.
  virtual void SendNewLuckyCardSelectedEvents(const CardValue& luckyCard, const CardValue& previousLuckyCard) = 0;
};

struct ITournamentRulePopupAnalytics {
  virtual ~ITournamentRulePopupAnalytics() = default;
  virtual void SendRulePopupImpressionEvent(const std::string& appearanceId) = 0;
  virtual void SendRulePopupCloseImpressionClickEvent(const std::string& appearanceId) = 0;
  virtual void SendRulePopupChangeLuckyCardImpressionClickEvent(const std::string& appearanceId) = 0;
  virtual void SendLuckyCardsFtueImpressionTutorialEvent(const std::string& appearanceId) = 0;
  virtual void SendLuckyCardsFtueImpressionClickEvent(const std::string& appearanceId) = 0;
};

struct ITournamentThresholdPopupAnalytics {
  virtual ~ITournamentThresholdPopupAnalytics() = default;
  virtual void SendThresholdPopupImpressionEvent() = 0;
};

}  // namespace Features::Tournaments
