/*
 * Marks the cards that match the player's lucky card, pays them as they are played and reports the
 * total at the level's end. The systems talk through components: a lucky, played card gets a
 * reward, the rewards are summed into the accumulated points, and a finish request adds the
 * remaining stack cards. Order matters: the mode multiplier must be set before points are cached
 * in Initialize, and the finish reward must come after the sum, which overwrites the total, and
 * before the report, which reads it.
 */
#include "playfield/hooks/tournaments/LuckyCardSystems.h"

#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/MetaFeatures.h"
#include "events/tournaments/api/LuckyCard.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Tournament {

using Common::TournamentTriggerType;
using Tournaments::IsMatching;

static int AccumulatedPoints(PlayFieldContext& playField) {
  // Reads as 0 until the component has been written, so a level without any points can still be
  // reported.
  return playField.hasTournamentAccumulatedPoints() ? playField.tournamentAccumulatedPoints().Value : 0;
}

int TournamentLevelNeeds::PointsFor(TournamentTriggerType type) const {
  auto& tournament = Player->Get()->TournamentProperties;
  if (!tournament || !tournament->AdditionalData) return 0;
  auto& triggers = tournament->AdditionalData->Triggers;
  auto trigger = std::ranges::find(triggers, type, &Common::TriggerConfiguration::TriggerType);
  if (trigger == triggers.end()) return 0;
  // A trigger of 10 points with a mode multiplier of 3 gives 30. Without the multiplier component
  // the factor is 1.
  return trigger->Points * (PlayField->hasTournamentModeMultiplier() ? PlayField->tournamentModeMultiplier().Value : 1);
}

std::optional<Data::Cards::CardValue> TournamentLevelNeeds::LuckyCard() const {
  auto player = Player->Get();
  // The next line dereferences TournamentProperties without a test of its own, and so relies on
  // this check.
  if (!IsTournamentTriggerConfigured(*player, TournamentTriggerType::LuckyCard)) return {};
  auto& card = player->TournamentProperties->TournamentLuckyCard;
  return card && card->IsValid() ? std::optional<Data::Cards::CardValue>(*card) : std::nullopt;
}

// ---- as the level starts

InitializeTournamentLuckyCardsSystem::InitializeTournamentLuckyCardsSystem(
    TournamentLevelNeeds needs, Ref<Tournaments::ITournamentInLevelAnalytics> analytics)
    : _use(std::move(needs)),
      _analytics(std::move(analytics)),
      _classicCards(_use.PlayField->GetGroup(M::AllOf(M::PlayfieldCard, M::ClassicCard).NoneOf(M::ValueChanger))),
      _bigCards(_use.PlayField->GetGroup(M::AllOf(M::PlayfieldCard, M::BigCard))),
      _luckyCards(_use.PlayField->GetGroup(M::TournamentLuckyCard)) {}

void InitializeTournamentLuckyCardsSystem::Initialize() {
  auto lucky = _use.LuckyCard();
  if (!lucky) return;
  // Cards with a value changer aren't in this group, since their face may still change. They are
  // judged when the changer is removed.
  for (auto& card : _classicCards) card.isTournamentLuckyCard(IsMatching(*lucky, card.classicCard().CardFace));
  for (auto& card : _bigCards) {
    // A big card has two faces, and both are handed to the match.
    card.isTournamentLuckyCard(IsMatching(*lucky, card.bigCard().CardFace, card.bigCard().CardFace2));
  }
  // Must follow both loops, because the group is filled by the flags they set.
  _analytics->SendInLevelLuckyCardCountEvent(_luckyCards.Count());
}

void InitializeTournamentModeMultiplierSystem::Initialize() {
  _use.PlayField->ReplaceTournamentModeMultiplier(Multiplier());
}

int InitializeTournamentModeMultiplierSystem::Multiplier() const {
  auto& tournament = _use.Player->Get()->TournamentProperties;
  if (!_modes->IsActive() || !_use.Tournament->ShouldUseModeMultipliers()) return 1;
  if (!tournament || !tournament->AdditionalData) return 1;
  auto& multipliers = tournament->AdditionalData->ModeMultipliers;
  // The keys are mode numbers written as text, so mode 2 is looked up as "2".
  auto found = multipliers.find(std::to_string(int(_costs->CurrentValue()->Mode)));
  // A stored 0 is treated like a missing entry; as a factor it would wipe out the points of the
  // whole level.
  return found == multipliers.end() || found->second == 0 ? 1 : found->second;
}

// ---- in play

CheckPlayedValueChangerIsTournamentLuckyCardSystem::CheckPlayedValueChangerIsTournamentLuckyCardSystem(
    TournamentLevelNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::ValueChanger).Removed()}), _use(std::move(needs)) {}

bool CheckPlayedValueChangerIsTournamentLuckyCardSystem::Filter(PlayFieldEntity& card) {
  // The changer is tested again because the card may have got one back since the removal was
  // noted. A card that already has a reward keeps its flag, so playing it again can't alter what
  // was paid, and a removal that belongs to an undo doesn't count as a play.
  return !card.hasValueChanger() && !card.hasTournamentReward() && card.hasClassicCard() && card.hasPlayedCard() &&
         card.isPlayfieldCard() && !card.isApplyUndoAction();
}

void CheckPlayedValueChangerIsTournamentLuckyCardSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  auto lucky = _use.LuckyCard();
  if (!lucky) return;
  for (auto& card : cards) card.isTournamentLuckyCard(IsMatching(*lucky, card.classicCard().CardFace));
}

RequestTournamentLuckyCardRewardSystem::RequestTournamentLuckyCardRewardSystem(TournamentLevelNeeds needs)
    : _use(std::move(needs)),
      _unpaid(_use.PlayField->GetGroup(
          M::AllOf(M::TournamentLuckyCard, M::PlayedCard, M::PlayfieldCard).NoneOf(M::TournamentReward))) {}

void RequestTournamentLuckyCardRewardSystem::Initialize() {
  // Read once, so a later change of the record or the multiplier doesn't alter what a card is
  // worth in this level.
  _points = _use.PointsFor(TournamentTriggerType::LuckyCard);
}

void RequestTournamentLuckyCardRewardSystem::Execute() {
  // Cards passed over while energy isn't collected stay in the group, and are paid in a later run
  // if collecting becomes possible.
  if (_unpaid.IsEmpty() || _points == 0 || !_use.Tournament->ShouldCollectEnergy()) return;
  std::vector<PlayFieldEntity*> cards;  // they leave the group as they are paid
  for (auto& card : _unpaid) cards.push_back(&card);
  for (auto* card : cards) card->ReplaceTournamentReward(_points);
}

CalculateTournamentLuckyCardsRewardSystem::CalculateTournamentLuckyCardsRewardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)),
      _paid(_playField->GetGroup(M::AllOf(M::TournamentLuckyCard, M::TournamentReward))) {}

void CalculateTournamentLuckyCardsRewardSystem::Execute() {
  // Summed afresh in each run instead of added to the old total, so no card counts twice: two
  // cards with 10 points each give 20 however often this runs. The group doesn't ask for
  // PlayedCard, so a card taken back by an undo goes on counting while it holds its reward.
  int points = 0;
  for (auto& card : _paid) points += card.tournamentReward().Points;
  _playField->ReplaceTournamentAccumulatedPoints(points);
  _playField->ReplaceTournamentLuckyCardsCollected(_paid.Count());
}

// ---- at its end

TournamentFinishLevelRewardSystem::TournamentFinishLevelRewardSystem(TournamentLevelNeeds needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::RequestFinish).Added()}),
      _use(std::move(needs)),
      _unplayed(_use.PlayField->GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))) {}

void TournamentFinishLevelRewardSystem::Initialize() {
  _points = _use.PointsFor(TournamentTriggerType::RemainingStackCard);
}

void TournamentFinishLevelRewardSystem::Execute(EntitySpan<PlayFieldEntity>) {
  auto& playField = *_use.PlayField;
  if (_points == 0 || !playField.isPlayfieldCleared() || !_use.Tournament->ShouldCollectEnergy()) return;
  for (auto& card : _unplayed) card.ReplaceTournamentReward(_points);
  // Added on top of the lucky cards' points: 20 so far and 3 unplayed cards at 5 each make 35. A
  // reward doesn't take a card out of this group, so the loop needs no copy and the count still
  // matches the cards just paid.
  playField.ReplaceTournamentAccumulatedPoints(AccumulatedPoints(playField) + _points * _unplayed.Count());
}

TournamentEventSystem::TournamentEventSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::RequestFinish).Added()}), _use(std::move(needs)) {}

void TournamentEventSystem::Initialize() {
  // Quitting is reported through this subscription, and finish requests through Execute; both lead
  // to Report.
  _quitting = _use.Reporter->Quitting.Subscribe(this, &TournamentEventSystem::Report);
}

void TournamentEventSystem::Report() {
  // The level's tournament flag is passed along, and the facade drops the event when it is false.
  _use.Tournament->TrySendTournamentLevelEndedEvent(_use.Level->IsTournamentLevel, AccumulatedPoints(*_use.PlayField));
}

}  // namespace Features::Playfield::Tournament
