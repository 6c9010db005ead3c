#include "playfield/helping-hand/HelpingHandSystems.h"

#include "common/player/records/PlayerData.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Infrastructure.h"
#include "playfield/core/PlayRule.h"
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/helping-hand/HelpingHandPreset.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::HelpingHand {

InitHelpingHandSystem::InitHelpingHandSystem(Needs needs) : _use(std::move(needs)) {}

void InitHelpingHandSystem::Initialize() {
  auto help = GetHelpForPowerUps(*_use.Start);
  bool isTutorial =
      std::ranges::any_of(_use.Tutorials, [this](auto& all) { return all->IsTutorialLevel(*_use.Level); });
  if (!help && !isTutorial) {
    help = GetHelpForPlayer(*_use.Start, *_use.Player->Get(), _use.Purchases && _use.Purchases->PurchasesCount() > 0);
  }
  if (help) *_use.Settings = *help;
}

CheckAvailableToPlayCardSystem::CheckAvailableToPlayCardSystem(Ref<PlayFieldContext> playField)
    : _playField(std::move(playField)), _available(_playField->GetGroup(M::AvailableToPlay)) {}
void CheckAvailableToPlayCardSystem::Execute() {
  if (!_available.IsEmpty()) _playField->isResetHelpingHandCounterRequest(true);
}

void ResetHelpingHandCounterSystem::Initialize() { _playField->ReplaceHelpingHandCounter(0); }
void ResetHelpingHandCounterSystem::Execute() {
  if (!_playField->isResetHelpingHandCounterRequest()) return;
  _playField->ReplaceHelpingHandCounter(0);
  _playField->isResetHelpingHandCounterRequest(false);
}

CheckHelpingHandSystem::CheckHelpingHandSystem(Needs needs)
    : _use(std::move(needs)),
      _inView(
          _use.PlayField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::OutOfViewport, M::PlayedCard, M::HiddenCard))),
      _open(_use.PlayField->GetGroup(M::AllOf(M::PlayfieldCard, M::Opened)
                                         .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::BlockCard,
                                                 M::ReflectionCard, M::ColorCard))) {}

void CheckHelpingHandSystem::Execute() {
  if (!_use.PlayField->isRequiredNextStackCard()) return;
  auto* drawn = _use.PlayField->trayCardEntity();
  if (!drawn || !MayBeRewritten(*drawn)) return;
  int& misses = _use.PlayField->helpingHandCounter().Value;
  if (_inView.Count() > _use.Settings->LimitCardsOnPlayfield || _open.IsEmpty()) {
    _use.PlayField->isResetHelpingHandCounterRequest(true);
  } else {
    if (!drawn->isIgnoreHelpingHand() && IsLucky(misses) && TryRewrite(*drawn)) return;
    ++misses;
  }
  drawn->isIgnoreHelpingHand(true);
}

bool CheckHelpingHandSystem::MayBeRewritten(const PlayFieldEntity& drawn) const {
  // The stack may have had none to give, or another finger may have played a card upon it.
  bool isDrawn = _use.PlayField->isRequestToMoveNextStackCardToTray() && drawn.hasStackCard();
  if (!isDrawn || !drawn.hasGroupPropertyIndex()) return false;
  auto group = size_t(drawn.groupPropertyIndex().Value);
  return group < _use.Level->Groups.size() &&
         _use.Level->Groups[group].GenerateType == Data::Groups::GenerateType::CARD;
}

bool CheckHelpingHandSystem::IsLucky(int misses) {
  if (misses < _use.Settings->LimitInARow) return false;
  int chance = _use.Settings->LimitMultiplicator * (misses - _use.Settings->LimitInARow + 1);
  return std::min(_use.Settings->LimitPercentageCap, chance) >= _use.Random->Next(1, 100);
}

bool CheckHelpingHandSystem::TryRewrite(PlayFieldEntity& drawn) {
  PlayFieldEntity* target = nullptr;
  for (auto& card : _open) {
    if (!target || card.id().Id < target->id().Id) target = &card;
  }
  if (!drawn.hasClassicCard() || Extensions::IsMatchToPlay(drawn, *target)) return false;

  Data::Cards::CardProperty card;
  card.CardSuit = drawn.classicCard().CardSuit;
  card.CardFace = target->hasClassicCard() ? target->classicCard().CardFace
                  : target->hasBigCard()   ? target->bigCard().CardFace
                                           : Data::Cards::CardFaceType::NONE;
  if (card.CardFace == Data::Cards::CardFaceType::NONE) return false;
  card.GroupIndex = drawn.groupPropertyIndex().Value;
  _use.Generator->GenerateCardPropertyPlusMinus(*_use.Level, card);
  drawn.ReplaceClassicCard(card.CardFace, card.CardSuit);
  _use.PlayField->isResetHelpingHandCounterRequest(true);
  drawn.isRequestCreateUndoStep(true);
  drawn.isIgnoreHelpingHand(true);
  return true;
}

}  // namespace Features::Playfield::HelpingHand
