/*
 * Picks one card to play where several have priority, by moving marks on the cards. An UpdateBest
 * system turns priority marks into best marks, the RemoveBestCards systems narrow these down, and
 * PlayRandomFromBestCardsSystem plays one of what is left. The marks are the only thing the
 * systems share, so they have to run in that order, and CleanUpAllBestCardsSystem has to clear
 * what remains before the next choice.
 */
#include "playfield/simulator/BestCardSystems.h"

#include "ecs/components/Cards.h"
#include "playfield/core/PlayRule.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Simulator::Systems::PlayCard::BestFromPriority {

BestCardSystem::BestCardSystem(Ref<PlayFieldContext> playField, Ref<SimulatorStrategy> strategy)
    : PlayField(std::move(playField)),
      Strategy(std::move(strategy)),
      Priority(PlayField->GetGroup(M::PriorityCard)),
      Best(PlayField->GetGroup(M::BestCard)) {}

void BestCardSystem::Execute() {
  if (!PlayField->isDisallowPlayerStepByLogic()) ChooseBest();
}

namespace UpdateBest {

// A run is sought among all cards that show their face and aren't blocked, not just among those
// with priority.
UpdateBestCardsByStreaksSystem::UpdateBestCardsByStreaksSystem(Ref<SimulatorStrategy> strategy,
                                                               Ref<PlayFieldContext> playField)
    : BestCardSystem(std::move(playField), std::move(strategy)),
      _possible(PlayField->GetGroup(M::AllOf(M::PlayfieldCard)
                                        .AnyOf(M::Opened, M::AlwaysShowFront)
                                        .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::BlockCard))) {}

void UpdateBestCardsByStreaksSystem::ChooseBest() {
  // A single priority card needs no choice and keeps its mark, on which
  // PlayFirstPriorityCardSystem plays it.
  if (!Strategy->IsCheckStreakLength() || Priority.Count() < 2) return;
  int longest = 0, index = 0;
  while (auto* card = Priority.First()) {
    GetPossibleItemsByDeltaLength(*card);
    int length = GetNextLength(*card, 0);
    OnGetMaxStreakLength(index++, length, *card, _inReach);
    // A tie joins the best and a longer run replaces them: with lengths 2, 3, 3 the second card
    // drops the first, and the third is added. As longest begins at 0, cards without any run still
    // become best when no other has one.
    if (length >= longest) {
      if (length > longest) {
        for (auto& former : Best) former.isBestCard(false);
      }
      longest = length;
      card->isBestCard(true);
      AddBestCardsWithSameFaceAndDepth(*card);
    }
    // The loop takes the first priority card until there is none, so without this it would never
    // end.
    card->isPriorityCard(false);
  }
}

void UpdateBestCardsByStreaksSystem::GetPossibleItemsByDeltaLength(const PlayFieldEntity& first) {
  _inReach.clear();
  for (auto& card : _possible) {
    // Classic cards further from the first than the greatest length looked at are left out to keep
    // the search small. Big cards have no such distance and always stay in, and if the first card
    // is big, so does everything else.
    bool isNear =
        first.hasClassicCard() && card.hasClassicCard() && Extensions::GetDeltaLength(card, first) <= Strategy->Length;
    if (&card != &first && (isNear || first.hasBigCard() || card.hasBigCard())) _inReach.push_back(&card);
  }
}

/// The longest run that goes on from a card which is the run's so many-th after the first.
int UpdateBestCardsByStreaksSystem::GetNextLength(const PlayFieldEntity& top, int length) {
  int longest = length;
  // Runs are counted only up to this length. With a length of 3, the first run of three ends the
  // search on every level, as no better result is possible.
  if (length == Strategy->Length) return longest;
  for (auto& place : _inReach) {
    if (!place || !Extensions::IsMatchToPlay(top, *place)) continue;
    // Null while the deeper calls run, so that a card can't occur twice in one run. It has to be
    // put back before the break below, or later branches would miss it. The calls never resize the
    // list, which keeps the reference valid.
    auto* next = std::exchange(place, nullptr);
    longest = std::max(longest, GetNextLength(*next, length + 1));
    place = next;
    if (longest == Strategy->Length) break;
  }
  return longest;
}

// Cards with the face of a best card are taken to begin an equally long run. They are marked
// without a search of their own, and OnGetMaxStreakLength isn't raised for them.
void UpdateBestCardsByStreaksSystem::AddBestCardsWithSameFaceAndDepth(const PlayFieldEntity& best) {
  if (!best.hasClassicCard()) return;
  for (auto& card : Priority) {
    if (!card.hasClassicCard() || card.classicCard().CardFace != best.classicCard().CardFace) continue;
    // Such a card keeps its priority mark, so ChooseBest still comes to it and measures it by
    // itself.
    bool isElsewhere = Strategy->Type == SimulatorIntelligenceTypes::STREAKS_THEN_DEPTH &&
                       card.treeDepth().Value != best.treeDepth().Value;
    bool isOtherColor = Strategy->CheckColor && Extensions::IsRed(card) != Extensions::IsRed(best);
    if (isElsewhere || isOtherColor) continue;
    card.isBestCard(true);
    card.isPriorityCard(false);
  }
}

// Hands all priority cards on as they are; comparing their depths is left to
// RemoveBestCardsByDepthSystem.
void UpdateBestCardsByOnlyDepthSystem::ChooseBest() {
  if (Strategy->Type != SimulatorIntelligenceTypes::ONLY_DEPTH || Priority.Count() < 2) return;
  for (auto& card : Priority) {
    card.isPriorityCard(false);
    card.isBestCard(true);
  }
}

}  // namespace UpdateBest

void RemoveBestCardsByDepthSystem::ChooseBest() {
  if (!Strategy->IsCheckTreeDepth() || Best.IsEmpty()) return;
  int highest = 0;
  for (auto& card : Best) highest = std::max(highest, card.treeDepth().Value);
  // With a highest depth of 5 and a strategy depth of 2, cards from 3 upwards stay; with 1 and 3
  // the limit is 0.
  for (auto& card : Best) card.isBestCard(card.treeDepth().Value >= std::max(0, highest - Strategy->Depth));
}

void RemoveBestCardsByColorSystem::ChooseBest() {
  auto* tray = PlayField->trayCardEntity();
  if (!Strategy->CheckColor || !tray) return;
  for (auto& card : Best) {
    // Only a clear clash of red and black counts. If the tray card has neither colour, all the
    // best cards stay.
    bool isOther = (Extensions::IsRed(*tray) && Extensions::IsBlack(card)) ||
                   (Extensions::IsBlack(*tray) && Extensions::IsRed(card));
    if (isOther) card.isBestCard(false);
  }
}

RemoveBestCardsByNotSuicideSystem::RemoveBestCardsByNotSuicideSystem(Ref<SimulatorStrategy> strategy,
                                                                     Ref<PlayFieldContext> playField)
    : BestCardSystem(std::move(playField), std::move(strategy)),
      _bombs(PlayField->GetGroup(M::AllOf(M::BestCard, M::Bomb))) {}
void RemoveBestCardsByNotSuicideSystem::ChooseBest() {
  // Without a bomb among the best, the loop would unmark every one of them.
  if (_bombs.IsEmpty()) return;
  for (auto& card : Best) {
    if (!card.hasBomb()) card.isBestCard(false);
  }
}

PlayRandomFromBestCardsSystem::PlayRandomFromBestCardsSystem(Ref<IRandom> random, Ref<SimulatorStrategy> strategy,
                                                             Ref<PlayFieldContext> playField)
    : BasePlayAvailableCardSystem(std::move(playField)),
      _random(std::move(random)),
      _strategy(std::move(strategy)),
      _best(PlayField->GetGroup(M::BestCard)) {}

void PlayRandomFromBestCardsSystem::Execute() {
  if (_best.IsEmpty() || !MayAct()) return;
  _candidates.clear();
  auto depthOf = [](const PlayFieldEntity* card) { return card->treeDepth().Value; };
  for (auto& card : _best) {
    // Inserting behind cards of equal depth sorts by rising depth and keeps ties in their group
    // order: depths 2, 1, 2 become 1, 2, 2.
    auto place = _strategy->IsCheckTreeDepth() ? std::ranges::upper_bound(_candidates, depthOf(&card), {}, depthOf)
                                               : _candidates.end();
    _candidates.insert(place, &card);
  }
  OnBeforeGroupCleanUp(_candidates);
  PlayCard(*_candidates[size_t(_random->Next(0, int(_candidates.size()) - 1))]);
}

}  // namespace Features::Playfield::Simulator::Systems::PlayCard::BestFromPriority
