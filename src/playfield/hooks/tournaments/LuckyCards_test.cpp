/*
 * Plays one board card under a value changer, takes it back and plays it again, checking that it
 * is paid exactly once. A stub service keeps the tournament running, and a hand-made player record
 * makes SEVEN the lucky face. The three systems are listed in the order check, request, sum, which
 * is the way a card's flag travels to become points.
 */
#include <doctest/doctest.h>

#include "ecs/components/CardAddons.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/hooks/tournaments/LuckyCardSystems.h"

using namespace Features::Playfield;
using namespace Features::Playfield::Tournament;
using namespace Features::Tournaments;
using enum Data::Cards::CardFaceType;

namespace {

// The Leaderboard state lets ShouldCollectEnergy answer true without asking the clock, so the
// facade below can be built with the service alone.
struct RunningTournament : Object, ITournamentService {
  Ref<TournamentData> Data = std::make_shared<TournamentData>(TournamentData{TournamentDataState::Leaderboard});
  Ref<const TournamentData> CurrentTournamentData() const override { return Data; }
  std::optional<std::int32_t> RecentRank() const override { return {}; }
  void UpdateRecentRank() override {}
  bool IsActive() const override { return true; }
  bool IsFeatureAvailable() const override { return true; }
  bool IsModeAvailable() const override { return false; }
  bool IsJoinTimeReached() const override { return false; }
  bool IsThresholdPassed() const override { return true; }
  double GetSecondsTillFinish() const override { return 60; }
  double GetSecondsTillJoinTimeEnd() const override { return 60; }
  void SetTournamentOffline() override {}
  Task<> StartFetchTournamentData(bool) override { return {}; }
  void StopFetchTournamentData() override {}
  void OnBonusCollected() override {}
  void OnTournamentEnded(bool) override {}
};

}  // namespace

TEST_CASE("a card that changes is lucky by the face with which it was played, and is paid once") {
  using Common::Ecs::GetSystemType;
  Data::LevelPropertyBase deal;
  // The KING is never tapped, so playing the SEVEN doesn't clear the board.
  deal.Playfield = {MakeCard(SEVEN, {-400, 0}), MakeCard(KING, {400, 0})};
  deal.Stack = {MakeCard(SIX), MakeCard(TWO)};
  BoosterFixture level(deal);
  level.Services->Bind<TournamentLevelFacade>(std::make_shared<TournamentLevelFacade>(
      TournamentLevelFacade::Needs{.Service = std::make_shared<RunningTournament>()}));
  auto record = std::make_shared<Common::TournamentProperties>();
  record->AdditionalData = std::make_shared<Common::TournamentAdditionalData>();
  auto& trigger = record->AdditionalData->Triggers.emplace_back();
  trigger.TriggerType = Common::TournamentTriggerType::LuckyCard;
  // The system that sets the mode multiplier isn't bound here, so the factor is 1 and a lucky card
  // is worth exactly 10.
  trigger.Points = 10;
  record->TournamentLuckyCard = std::make_shared<Common::TournamentLuckyCard>();
  record->TournamentLuckyCard->CardFace = SEVEN;
  // Has to be in place before Start, because the points per card are read when the systems are
  // initialized.
  level.Services->Resolve<Common::IRepository<Common::IUnmappedPlayerDataPart>>()->Get()->TournamentProperties = record;
  Common::Ecs::Installer::BindEcsSystems<CheckPlayedValueChangerIsTournamentLuckyCardSystem,
                                         RequestTournamentLuckyCardRewardSystem,
                                         CalculateTournamentLuckyCardsRewardSystem>(*level.Services);
  level.Start({LevelFixture::Feature::CoreFeature, LevelFixture::Feature::UndoFeature},
              {GetSystemType<CheckPlayedValueChangerIsTournamentLuckyCardSystem>(),
               GetSystemType<RequestTournamentLuckyCardRewardSystem>(),
               GetSystemType<CalculateTournamentLuckyCardsRewardSystem>()});
  auto points = [&] { return level.World().tournamentAccumulatedPoints().Value; };

  auto& card = level.BoardCard(0);
  card.AddValueChanger(Data::Cards::CardChangerType::FACE_INC);
  level.Tap(card);
  // The card is played but its changer is still on, so nothing has flagged it as lucky yet.
  CHECK(points() == 0);
  // This removal is what the check reacts to, and the tick lets it run. The face is still SEVEN,
  // so the card is flagged and paid.
  card.RemoveValueChanger();
  level.Tick();
  CHECK(card.isTournamentLuckyCard());
  CHECK(points() == 10);
  level.Undo();
  // Without a play that was really taken back, the second tap would prove nothing.
  REQUIRE(!card.hasPlayedCard());
  level.Tap(card);
  REQUIRE(card.hasPlayedCard());
  // Still 10 and not 20: the reward stayed on the card through the undo and keeps it out of the
  // unpaid group.
  CHECK(points() == 10);
}
