#include "events/tournaments/service/TournamentsAnalytics.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "events/tournaments/api/LuckyCard.h"

namespace Features::Tournaments {

using namespace Common;

static constexpr auto kFeature = "tournament";

static EventStream::Event InShowing(EventStream::Event event, const std::string& appearanceId) {
  if (!appearanceId.empty()) event.With(ImpressionEventFields::AppearanceId, appearanceId);
  return event;
}

Task<> TournamentsAnalytics::Initialize() {
  _randomCards = _use.Notifier->RandomLuckyCardSelected.Subscribe(this, [this](const CardValue& card) {
    Send(_use.Events->Create("random_selected_tournament_lucky_card")
             .With(CommonEventFields::Card, RankName(card.CardFace)));
  });
  return {};
}

void TournamentsAnalytics::Send(EventStream::Event event) const { _use.Stream->SendAsync(std::move(event)); }

void TournamentsAnalytics::Seen(Text impression, Text appearanceId) {
  Send(InShowing(_use.Events->CreateImpression(kFeature, impression), appearanceId));
}

void TournamentsAnalytics::Taught(Text impression, Text appearanceId) {
  Send(InShowing(_use.Events->CreateImpressionTutorial(kFeature, impression), appearanceId));
}

void TournamentsAnalytics::Clicked(Text impression, Text appearanceId, Text cta) {
  auto event = InShowing(_use.Events->CreateImpressionClick(kFeature, impression), appearanceId);
  Send(cta.empty() ? std::move(event) : AddImpressionAdditionalData(std::move(event), CommonEventFields::Cta, cta));
}

void TournamentsAnalytics::SendTournamentEndedEvent(std::int32_t finalRank, std::int64_t finalScore) {
  Send(_use.Events->Create("tournament_ended").With("final_position", finalRank).With("total_points", finalScore));
}

void TournamentsAnalytics::SendTournamentBonusCollectedEvent(const std::vector<RewardListData>& rewards) {
  Send(_use.Events->Create("bonus")
           .With(BonusEventFields::BonusType, kFeature)
           .With(BonusEventFields::Rewards, rewards));
}

void TournamentsAnalytics::SendInLevelLuckyCardCountEvent(std::int32_t luckyCardCount) {
  Send(_use.Events->Create("count_tournament_lucky_card_in_level").With(CommonEventFields::Count, luckyCardCount));
}

void TournamentsAnalytics::SendTutorialRemainingCardEvent(GameLevelType levelType) {
  Send(_use.Events->Create("tutorial_tournament_remaining_cards_impression")
           .With(CommonEventFields::LevelType, int(levelType)));
}

void TournamentsAnalytics::SendLeaderboardImpressionEvent(Text id, std::int32_t rank) {
  auto event = InShowing(_use.Events->CreateImpression(kFeature, "tournament_leader_popup"), id);
  Send(AddImpressionAdditionalData(std::move(event), CommonEventFields::Rank, rank));
}

void TournamentsAnalytics::SendLobbyBadgeClickEvent() { Send(_use.Events->Create("tournament_lobby_badge_click")); }

void TournamentsAnalytics::SendLuckyCardSelectorImpressionEvent(const CardValue& luckyCard) {
  Send(AddImpressionAdditionalData(_use.Events->CreateImpression(kFeature, "lucky_card_selector"), "card_picked",
                                   RankName(luckyCard.CardFace)));
}

void TournamentsAnalytics::SendNewLuckyCardSelectedEvents(const CardValue& luckyCard,
                                                          const CardValue& previousLuckyCard) {
  auto picked = RankName(luckyCard.CardFace);
  auto event = _use.Events->CreateImpression(kFeature, "lucky_card_selector_pick");
  event = AddImpressionAdditionalData(std::move(event), "card_picked", picked);
  Send(AddImpressionAdditionalData(std::move(event), "previous_card_picked", RankName(previousLuckyCard.CardFace)));
  Send(_use.Events->Create("selected_tournament_lucky_card").With(CommonEventFields::Card, picked));
}

}  // namespace Features::Tournaments
