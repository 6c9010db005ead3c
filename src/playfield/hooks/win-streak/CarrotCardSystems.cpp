#include "playfield/hooks/win-streak/CarrotCardSystems.h"

#include <numbers>

#include "assets/provider/BeginLoading.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/hooks/win-streak/CarrotViews.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "playfield/views/cards/CardTurning.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::WinStreak {

static Common::Ecs::Matcher UndealtCarrotCards() {
  return M::AllOf(M::CardView, M::VisibleCardView, M::StackCard, M::RequireCardUnfoldAnimation, M::CarrotCard);
}

ReactOnWinStreakFinalizeStackUnfoldStateSystem::ReactOnWinStreakFinalizeStackUnfoldStateSystem(
    Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactOnFinalizeStackUnfoldStateSystemBase(std::move(playField), std::move(canvas),
                                                Data::PlayFieldUnfoldState::WinStreakFinalizeStackUnfold,
                                                UndealtCarrotCards()) {}

namespace Views {

// ---- the intro

WinStreakStartAnimationsViewSystem::WinStreakStartAnimationsViewSystem(Needs needs)
    : UnfoldStepSystem(needs.PlayField, {Data::PlayFieldUnfoldState::WinStreak}),
      _use(std::move(needs)),
      _carrotCards(PlayField->GetGroup(UndealtCarrotCards())),
      _commonCards(PlayField->GetGroup(M::AllOf(M::CardView, M::VisibleCardView, M::StackCard).NoneOf(M::CarrotCard))) {
}

Task<> WinStreakStartAnimationsViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Sounds);
  return _use.Deal->WinStreakProgress > 0 ? PlayPart(LoadScene(token), token) : Task<>();
}

Task<> WinStreakStartAnimationsViewSystem::LoadScene(CancellationToken token) {
  Common::BeginLoading<Playfield::Views::WinStreakStartLevelDirectorView>(Assets(), "WinStreakStartLevelBunny");
  auto bunny = co_await OpenView<Engine::Node>("StartLevelBunny", _use.Canvas->Owner(), token);
  bunny->SetActive(false);
  auto director = co_await OpenView<Playfield::Views::WinStreakStartLevelDirectorView>(
      "WinStreakStartLevelBunny", _use.Canvas->LocationViewTransform(), token);
  director->Owner().SetActive(false);
  _bunny = *bunny;
  _director = *director;
  Listen(director->CarrotCardsInStackAnimationFinished, [this] { PlaceCarrotCards(); });
  Listen(director->Carrot1InStackAnimationFinished, [this] { ShowMeterCarrots(1); });
  Listen(director->Carrot2InStackAnimationFinished, [this] { ShowMeterCarrots(2); });
  co_await PlayOn(director->CarrotToCardAnimationAboutToHappen,
                  "SFX_Universal_win_streak_in_level_translation_to_cards_AudioConfig", token);
  co_await PlayOn(director->CarrotToMeterAnimationAboutToHappen,
                  "SFX_Universal_win_streak_in_level_carrot_enter_streak_meter_AudioConfig", token);
  co_await PlayOn(director->CarrotToDeckAnimationAboutToHappen,
                  "SFX_Universal_win_streak_in_level_enter_card_to_deck_AudioConfig", token);
}

Task<> WinStreakStartAnimationsViewSystem::PlayOn(Event<>& signal, std::string soundKey, CancellationToken token) {
  auto sound = std::make_shared<LevelSound>(_use.Sounds, _use.Audio, std::move(soundKey), kAudioChannelName);
  Listen(signal, [this, sound] { sound->PlayOver(DisposeCancellation()); });
  return sound->Load(std::move(token));
}

Task<> WinStreakStartAnimationsViewSystem::Perform(CancellationToken token) {
  if (_director && !_carrotCards.IsEmpty()) co_await PlayPart(PlayScene(token), token);
  if (_bunny) _bunny->SetActive(false);
  if (_director) _director->Owner().SetActive(false);
  PlaceCarrotCards();
  ShowMeterCarrots(_use.Deal->StreakCarrotsAmount);
}

Task<> WinStreakStartAnimationsViewSystem::PlayScene(CancellationToken token) {
  std::vector<glm::vec3> ends;
  for (int card = 0; card < _carrotCards.Count(); ++card) ends.push_back(StackPlace(card));
  auto& meter = _use.Canvas->StreakMeter();
  for (int carrot = 0; carrot < _use.Deal->StreakCarrotsAmount; ++carrot) {
    auto* item = meter.GetVisibleItemTransformFromEnd(carrot);
    ends.push_back((item ? *item : meter.Owner()).WorldPosition());
  }
  int depth = (*_carrotCards.begin()).depthOrder().Value;
  _bunny->SetActive(true);
  _director->Owner().SetActive(true);
  _director->UpdateData(PlayField->winStreakProgress().Value,
                        Data::Constants::DepthOrderConfiguration::AnimateDepthOrder - depth, ends);
  Common::StreamActors actors{{"bunny_animation", _bunny}};
  co_await _director->PlayAsync(std::move(actors), token);
}

glm::vec3 WinStreakStartAnimationsViewSystem::StackPlace(int carrotCard) const {
  return Extensions::GetCarrotCardPositionInStack(carrotCard, _commonCards.Count(),
                                                  PlayField->maxVisibleStackCards().Value,
                                                  _use.Canvas->StackTransform(), PlayField->maxStackWidth().Value);
}

void WinStreakStartAnimationsViewSystem::PlaceCarrotCards() {
  int place = 0;
  for (auto& card : _carrotCards) {
    auto& view = *card.cardView().View;
    view.Owner().SetWorldPosition(StackPlace(place++));
    Playfield::Views::Extension::SetAngle(view, {0, -std::numbers::pi_v<float>, 0});
  }
}

void WinStreakStartAnimationsViewSystem::ShowMeterCarrots(int count) {
  int shown = PlayField->hasEnableStreakCarrotViews() ? PlayField->enableStreakCarrotViews().Value : 0;
  count = std::min(count, _use.Deal->StreakCarrotsAmount);
  if (count > shown) PlayField->ReplaceEnableStreakCarrotViews(count);
}

ReactOnStreakCarrotViewSystem::ReactOnStreakCarrotViewSystem(Ref<PlayFieldContext> playField,
                                                             Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::EnableStreakCarrotViews).Added()}),
      _canvas(std::move(canvas)) {}

void ReactOnStreakCarrotViewSystem::Execute(EntitySpan<PlayFieldEntity> entities) {
  _canvas->StreakMeter().UpdateEnabledStreakCarrotsCount(entities[0].enableStreakCarrotViews().Value);
}

// ---- in play

void WinStreakLayoutViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  std::vector<PlayFieldEntity*> cards;
  for (auto& card : Group) cards.push_back(&card);
  std::ranges::sort(cards, {}, [](PlayFieldEntity* card) { return card->stackCard().Order; });
  if (cards.empty() || !cards.back()->isCarrotCard()) return;
  int commonCards = int(std::erase_if(cards, [](PlayFieldEntity* card) { return !card->isCarrotCard(); }));
  int place = 0;
  for (auto* card : cards) {
    ApplyPosition(
        *card, Extensions::GetCarrotCardPositionInStack(place++, commonCards, _playField->maxVisibleStackCards().Value,
                                                        _canvas->StackTransform(), _playField->maxStackWidth().Value));
  }
}

ProcessPlayedCarrotStackCardViewSystem::ProcessPlayedCarrotStackCardViewSystem(Ref<PlayFieldContext> playField,
                                                                               Ref<PlayfieldCanvas> canvas)
    : _playField(std::move(playField)),
      _canvas(std::move(canvas)),
      _drawn(_playField->GetGroup(
          M::AllOf(M::TrayCard, M::CardView, M::CardCancellationTokenSource, M::StackCard, M::CarrotCard)
              .NoneOf(M::PlacedOnCurrentTrayPos, M::CardAnimationType, M::RequireCardUnfoldAnimation,
                      M::ApplyUndoAction))) {}

Task<> ProcessPlayedCarrotStackCardViewSystem::OnInitialize(CancellationToken token) {
  return PlayPart(Load(token), token);
}

Task<> ProcessPlayedCarrotStackCardViewSystem::Load(CancellationToken token) {
  _burst = co_await Assets().LoadAsync<Playfield::Views::WinStreakCarrotVfxView>("AddCarrotFX", token);
}

void ProcessPlayedCarrotStackCardViewSystem::Execute() {
  if (!_burst || !_playField->isRequestToMoveNextStackCardToTray()) return;
  for (auto& card : _drawn) {
    auto& view = *card.cardView().View;
    Burst(view.Owner().WorldPosition(), view.SortingGroup().Sorting().Order).Forget();
  }
}

Task<> ProcessPlayedCarrotStackCardViewSystem::Burst(glm::vec3 position, int sortingOrder) {
  Engine::Link burst(_canvas->Create(_burst, _canvas->StackTransform()));
  co_await burst->PlayAtPosition(position, sortingOrder, DisposeCancellation());
  burst->Owner().Destroy();
}

}  // namespace Views
}  // namespace Features::Playfield::WinStreak
