/*
 * Settles what every surprise card in the deal turns into. Initialize walks the playfield and lets
 * the strategy of each surprise card choose a good outcome, a bad one or the kind it already has.
 * DrawOutcome picks a kind from the matching range, then DrawDetails generates its values and
 * applies them. The cards are changed in place in the deal, so whatever reads them afterwards sees
 * the new kind.
 */
#include "playfield/obstacles/InitializeSurpriseCardsSystem.h"

#include "playfield/core/SetCard.h"

namespace Features::Playfield::Surprise {

using Data::Cards::CardProperty;
using Data::Cards::SurpriseStrategy;
using Data::Cards::SurpriseType;

InitializeSurpriseCardsSystem::InitializeSurpriseCardsSystem(
    Ref<Data::LevelPropertyBase> deal, Ref<IRandom> random,
    Ref<Common::IRepository<Common::ITutorialDataPart>> tutorials)
    : _deal(std::move(deal)),
      _random(std::move(random)),
      _knowsColorCards(tutorials->Get()->TutorialColorCardShown),
      _knowsReflection(tutorials->Get()->TutorialReflectionShown) {}

void InitializeSurpriseCardsSystem::Initialize() {
  constexpr int kCardsThatPromiseLuck = 3;
  std::vector<CardProperty*> randomCards;
  bool isLucky = false;
  for (auto& card : _deal->Playfield) {
    if (!card.IsSurpriseCard()) continue;
    switch (card.SurpriseStrategy) {
      case SurpriseStrategy::RANDOM:
        randomCards.push_back(&card);
        isLucky = _random->NextDouble() <= Limits().PositiveRatio;  // whatever the cards before it were
        DrawOutcome(card, isLucky);
        break;
      case SurpriseStrategy::FIXED:
        isLucky |= card.SurpriseType == SurpriseType::WILD || card.SurpriseType == SurpriseType::ADD_CARDS;
        Extensions::ApplySurpriseCardProperty(card);
        break;
      case SurpriseStrategy::POSITIVE:
        isLucky = true;
        DrawOutcome(card, true);
        break;
      case SurpriseStrategy::NEGATIVE: DrawOutcome(card, false); break;
      default: DrawDetails(card);
    }
  }
  int count = int(randomCards.size());
  // Next leaves out its upper bound, so with three random cards this picks index 0 or 1, and the
  // last one keeps its draw. The kind given in the loop is overwritten.
  if (!isLucky && count >= kCardsThatPromiseLuck) DrawOutcome(*randomCards[size_t(_random->Next(0, count - 1))], true);
}

void InitializeSurpriseCardsSystem::DrawOutcome(CardProperty& card, bool isPositive) {
  using enum SurpriseType;
  auto first = isPositive ? WILD : VALUE_CHANGER;
  auto last = isPositive ? (_knowsColorCards ? COLOR_CARD : ADD_CARDS) : (_knowsReflection ? REFLECTION : SUICIDE);
  // The kinds of one outcome must follow each other in SurpriseType, with the one that needs a
  // tutorial last, so that an untaught player just gets a shorter range.
  card.SurpriseType = SurpriseType(_random->Next(int(first), int(last) + 1));
  DrawDetails(card);
}

void InitializeSurpriseCardsSystem::DrawDetails(CardProperty& card) {
  Extensions::GenerateRandomSurprise(card, Limits(), *_random);
  Extensions::ApplySurpriseCardProperty(card);
}

}  // namespace Features::Playfield::Surprise
