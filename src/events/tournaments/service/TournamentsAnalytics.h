/*
 * Turns each call about the tournament's screens into an analytics event. The methods written
 * inline supply only an event name and, where they have one, the id of the appearance, and pass
 * them to one of three private helpers: one for something seen, one for a tutorial step, one for a
 * click. The methods that need ranks, scores, rewards or cards are only declared here. The popups,
 * the lobby badge and the level each see this one object through a narrow interface of their own.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/EventFields.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/startup/Initialize.h"
#include "events/tournaments/api/ITournamentService.h"
#include "events/tournaments/api/TournamentAnalytics.h"

namespace Features::Tournaments {

/// Sends all events of the tournament, that of a lucky card chosen at random by itself.
class TournamentsAnalytics : public Object,
                             public ITournamentAnalytics,
                             public ITournamentFinalPopupAnalytics,
                             public ITournamentInLevelAnalytics,
                             public ITournamentInfoPopupAnalytics,
                             public ITournamentLeaderboardPopupAnalytics,
                             public ITournamentLobbyBadgeAnalytics,
                             public ITournamentLuckyCardSelectorPopupAnalytics,
                             public ITournamentRulePopupAnalytics,
                             public ITournamentThresholdPopupAnalytics,
                             public Common::IBootstrapInitialize {
 public:
  using Text = const std::string&;
  // The notifier is a plain Ref, while the event factory and the stream are Lazy, so building this
  // object does not call for those two yet.
  struct Needs {
    Ref<ITournamentNotifier> Notifier;
    Lazy<Common::CommonEventFactory> Events;
    Lazy<Common::IAnalyticsStream> Stream;
  };
  explicit TournamentsAnalytics(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

  void SendTournamentEndedEvent(std::int32_t finalRank, std::int64_t finalScore) override;
  void SendInfoButtonImpressionTutorialEvent(Text id) override { Taught("lucky_card_leaderboard_tutorial", id); }

  // No id is passed, so the helper's default applies and the appearance id is an empty string.
  void SendImpressionFinalPopupEvent() override { Seen("tournament_reward_popup"); }
  void SendTournamentBonusCollectedEvent(const std::vector<Common::RewardListData>& rewards) override;

  void SendLuckyCardInLevelImpressionTutorialEvent(Text id) override { Taught("lucky_cards_in_level", id); }
  void SendLuckyCardInLevelImpressionTutorialClickEvent(Text id) override { Clicked("lucky_cards_in_level_click", id); }
  void SendInLevelLuckyCardCountEvent(std::int32_t luckyCardCount) override;
  void SendTutorialRemainingCardEvent(Common::GameLevelType levelType) override;

  // Closing and changing the card share one event name, so only the last argument tells the two
  // clicks apart.
  void SendInfoPopupCloseImpressionClickEvent(Text id) override {
    Clicked(kInfoPopupClick, id, Common::CommonEventFields::Close);
  }
  void SendChangeLuckyCardOnInfoPopupImpressionClickEvent(Text id) override {
    Clicked(kInfoPopupClick, id, "lucky_card");
  }
  void SendInfoPopupImpressionEvent(Text id) override { Seen("tournaments_info_popup", id); }
  void SendInfoPopupTooltipImpressionTutorialEvent(Text id) override { Taught("tooltip_tutorial", id); }
  void SendLuckyCardSwitchInfoPopupImpressionTutorialEvent(Text id) override {
    Taught("lucky_card_switch_info_tutorial", id);
  }

  void SendLeaderboardImpressionEvent(Text id, std::int32_t rank) override;
  void SendDecoImpressionTutorialEvent(Text id) override { Taught("tournament_deco", id); }
  void SendDecoBadgeImpressionClickEvent(Text id) override { Clicked("tournament_deco_badge_click", id); }

  void SendLobbyBadgeClickEvent() override;
  void SendLobbyBadgeImpressionTutorialEvent() override { Taught("tournament_lobby_badge_tutorial"); }

  void SendLuckyCardSelectorImpressionEvent(const CardValue& luckyCard) override;
  void SendNewLuckyCardSelectedEvents(const CardValue& luckyCard, const CardValue& previousLuckyCard) override;

  void SendRulePopupImpressionEvent(Text id) override { Seen("tournament_rules_popup", id); }
  // Works as on the info popup: one name for both clicks, told apart by the last argument.
  void SendRulePopupCloseImpressionClickEvent(Text id) override {
    Clicked(kRulesClick, id, Common::CommonEventFields::Close);
  }
  void SendRulePopupChangeLuckyCardImpressionClickEvent(Text id) override { Clicked(kRulesClick, id, "lucky_card"); }
  void SendLuckyCardsFtueImpressionTutorialEvent(Text id) override { Taught("lucky_cards_ftue", id); }
  void SendLuckyCardsFtueImpressionClickEvent(Text id) override { Clicked("lucky_cards_ftue_click", id); }

  void SendThresholdPopupImpressionEvent() override { Seen("tournament_threshold_popup"); }

 private:
  // These are plain character pointers, so a call to a helper builds a temporary string that lives
  // only until the call ends. A helper that needs the text later must copy it.
  static constexpr auto kInfoPopupClick = "tournaments_info_popup_click", kRulesClick = "tournament_rules_click";

  void Seen(Text impression, Text appearanceId = "");
  void Taught(Text impression, Text appearanceId = "");
  // The appearance id has no default here, unlike in the two helpers above, so a click must name
  // the appearance it belongs to. The last argument may be left out where there is only one thing
  // to click.
  void Clicked(Text impression, Text appearanceId, Text cta = "");
  void Send(EventStream::Event event) const;

  Needs _use;
  // Kept as a member so that the subscription lasts as long as this object.
  Subscription _randomCards;
};

}  // namespace Features::Tournaments
