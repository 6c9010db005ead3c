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

InitHelpingHandSystem::InitHelpingHandSystem(Ref<HelpingHandSettings> settings, Ref<Data::StartLevelConfig> start,
                                             Ref<Data::LevelPropertyBase> level,
                                             Ref<Common::IRepository<Common::PlayerData>> player,
                                             Many<ITutorialLevels> tutorials)
    : _settings(std::move(settings)),
      _start(std::move(start)),
      _level(std::move(level)),
      _player(std::move(player)),
      _tutorials(std::move(tutorials)) {}

void InitHelpingHandSystem::Initialize() {
  auto help = GetHelpForPowerUps(*_start);
  bool isTutorial = std::ranges::any_of(_tutorials, [this](auto& all) { return all->IsTutorialLevel(*_level); });
  if (!help && !isTutorial) help = GetHelpForPlayer(*_start, *_player->Get());
  if (help) *_settings = *help;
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

CheckHelpingHandSystem::CheckHelpingHandSystem(Ref<PlayFieldContext> playField, Ref<HelpingHandSettings> settings,
                                               Ref<Data::LevelPropertyBase> level, Ref<IRandom> random,
                                               Ref<CardGenerator::ICardGenerator> generator)
    : _playField(std::move(playField)),
      _settings(std::move(settings)),
      _level(std::move(level)),
      _random(std::move(random)),
      _generator(std::move(generator)),
      _inView(_playField->GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::OutOfViewport, M::PlayedCard, M::HiddenCard))),
      _open(_playField->GetGroup(M::AllOf(M::PlayfieldCard, M::Opened)
                                     .NoneOf(M::PlayedCard, M::HiddenCard, M::UnplayableCard, M::BlockCard,
                                             M::ReflectionCard, M::ColorCard))) {}

void CheckHelpingHandSystem::Execute() {
  if (!_playField->isRequiredNextStackCard()) return;
  auto* drawn = _playField->trayCardEntity();
  if (!drawn || !MayBeRewritten(*drawn)) return;
  int& misses = _playField->helpingHandCounter().Value;
  if (_inView.Count() > _settings->LimitCardsOnPlayfield || _open.IsEmpty()) {
    _playField->isResetHelpingHandCounterRequest(true);
  } else {
    if (!drawn->isIgnoreHelpingHand() && IsLucky(misses) && TryRewrite(*drawn)) return;
    ++misses;
  }
  drawn->isIgnoreHelpingHand(true);
}

bool CheckHelpingHandSystem::MayBeRewritten(const PlayFieldEntity& drawn) const {
  if (!drawn.hasGroupPropertyIndex()) return false;
  auto group = size_t(drawn.groupPropertyIndex().Value);
  return group < _level->Groups.size() && _level->Groups[group].GenerateType == Data::Groups::GenerateType::CARD;
}

bool CheckHelpingHandSystem::IsLucky(int misses) {
  if (misses < _settings->LimitInARow) return false;
  int chance = _settings->LimitMultiplicator * (misses - _settings->LimitInARow + 1);
  return std::min(_settings->LimitPercentageCap, chance) >= _random->Next(1, 100);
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
  _generator->GenerateCardPropertyPlusMinus(*_level, card);
  drawn.ReplaceClassicCard(card.CardFace, card.CardSuit);
  _playField->isResetHelpingHandCounterRequest(true);
  drawn.isRequestCreateUndoStep(true);
  drawn.isIgnoreHelpingHand(true);
  return true;
}

}  // namespace Features::Playfield::HelpingHand
