/*
 * Puts energy on randomly drawn cards at the start of a level and pays it out as those cards are
 * played. The first system leaves an amount on each drawn card; the second credits it through the
 * finance processor, adds it to the level's stats and swaps it for a view request. That swap keeps
 * a card from being paid twice.
 */
#include "playfield/hooks/dice/EnergySystems.h"

#include "ecs/components/MetaFeatures.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::DiceQuest {

using Common::RewardSkuId;

InitializeDiceEnergySystem::InitializeDiceEnergySystem(Needs needs)
    : _use(std::move(needs)),
      _cards(_use.PlayField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::DiceQuestEnergy, M::ExtraCard))) {}

// The multipliers are keyed by the mode's number as text. A mode without an entry gives 0, which
// Initialize takes as no energy at all.
int InitializeDiceEnergySystem::EnergyPerCard() const {
  auto config = _use.Data->EventConfig();
  auto mode = _use.Feature->IsModesAvailable() ? _use.Costs->CurrentValue()->Mode : Common::GamePriceMode::Mode1;
  if (!config) return 0;
  auto found = config->EnergyModeMultiplier.find(std::to_string(int(mode)));
  return found == config->EnergyModeMultiplier.end() ? 0 : found->second;
}

void InitializeDiceEnergySystem::Initialize() {
  // Reset ahead of the early return, so that a level without energy starts from zero too.
  _use.PlayField->ReplaceDiceQuestStats(0, 0, 0);
  auto task = _use.Data->TaskConfig();
  int energy = EnergyPerCard(), count = 0;
  if (!task || energy < 1 || _cards.IsEmpty()) return;
  // Copied first, because a card that gets energy drops out of _cards, whose matcher excludes it.
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : _cards) cards.push_back(&card);
  for (auto* card : cards) {
    if (task->EnergyProbability > float(_use.Random->NextDouble())) {
      card->AddDiceQuestEnergy(energy);
      ++count;
    }
  }
  if (!count) {
    cards[size_t(_use.Random->Next(0, int(cards.size())))]->AddDiceQuestEnergy(energy);
    ++count;
  }
  Logger().Debug("Energy cards created: " + std::to_string(count));
}

void InitializeDiceEnergySystem::TearDown() {
  if (_use.PlayField->hasDiceQuestStats()) _use.PlayField->RemoveDiceQuestStats();
}

AccumulateDiceQuestSystem::AccumulateDiceQuestSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField,
                                  {M::AllOf(M::PlayedCard).Added(), M::AllOf(M::RopesWaitingCard).Removed()}),
      _use(std::move(needs)) {}

// Both triggers end here. A played card under a rope is refused at first and passes once
// RopesWaitingCard is removed.
bool AccumulateDiceQuestSystem::Filter(PlayFieldEntity& card) {
  return card.hasPlayedCard() && !card.isRopesWaitingCard() && card.hasDiceQuestEnergy() &&
         !card.hasRequestDiceQuestEffectEnergyView();
}

void AccumulateDiceQuestSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    int count = card.diceQuestEnergy().Count;
    auto stats = _use.PlayField->hasDiceQuestStats() ? _use.PlayField->diceQuestStats()
                                                     : Ecs::Components::Playfield::DiceQuest::DiceQuestStatsComponent();
    Ref<Common::IReward> energy = std::make_shared<Common::RewardWithAmount>(RewardSkuId::DiceQuestEnergy, count);
    _use.Finance->Process(energy, Common::SkuChangeSource::InLevel, false);
    // Must follow the credit above, since the balance is what pays for the bar. With a bar of 10
    // and 8 in hand, a card of 3 makes 11; the bar takes 10 and 1 is left.
    if (TurnBarIntoDice()) ++stats.DiceCollected;
    _use.PlayField->ReplaceDiceQuestStats(stats.DiceCollected, stats.EnergyCollected + count,
                                          stats.EnergyCardsCollected + 1);
    card.AddRequestDiceQuestEffectEnergyView(count);
    card.RemoveDiceQuestEnergy();
  }
}

bool AccumulateDiceQuestSystem::TurnBarIntoDice() {
  auto config = _use.Data->EventConfig();
  if (!config || config->BarSize < 1) return false;
  Ref<Common::IPrice> bar = std::make_shared<Common::PriceWithAmount>(RewardSkuId::DiceQuestEnergy, config->BarSize);
  // Dice are granted only after the price has gone through, so a refused payment gives nothing.
  if (!_use.Finance->IsEnough(*bar) || !_use.Finance->Process(bar, Common::SkuChangeSource::InLevel, false))
    return false;
  Ref<Common::IReward> dice =
      std::make_shared<Common::RewardWithAmount>(RewardSkuId::DiceQuestDice, config->DicePerBar);
  _use.Finance->Process(dice, Common::SkuChangeSource::InLevel, false);
  _use.Save->RequestSave();
  return true;
}

}  // namespace Features::Playfield::DiceQuest
