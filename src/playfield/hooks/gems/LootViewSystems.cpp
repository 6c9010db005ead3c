/*
 * Puts a gem on each uncollected loot card, reveals the gems one by one during the intro, and
 * sends them to the basket once their card is collected. The systems pass work on through the
 * entities: the collected flag makes one system hide the gem and remove its view component, and
 * that removal makes the next one start the flying effect. The basket is shared through the play
 * field, where the effect system looks it up and does nothing if there is none.
 */
#include "playfield/hooks/gems/LootViewSystems.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/LevelViews.h"
#include "ecs/components/MetaFeatures.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/cards/CardView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::LootCard::View {

// The group is built from the member _loot, because the parameter has been moved from by then.
// This needs _loot to stay declared before _cards.
InitializeLootCardViewSystem::InitializeLootCardViewSystem(LevelLootNeeds loot, Ref<Views::PlayfieldCanvas> canvas,
                                                           Ref<IRandom> random)
    : _loot(std::move(loot)),
      _canvas(std::move(canvas)),
      _random(std::move(random)),
      _cards(_loot.PlayField->GetGroup(M::AllOf(M::LootCard, M::CardView).NoneOf(M::LootCardCollected))) {}

Task<> InitializeLootCardViewSystem::OnInitialize(CancellationToken token) { return PlayPart(Load(token), token); }

Task<> InitializeLootCardViewSystem::Load(CancellationToken token) {
  _gem = co_await Assets().LoadAsync<Views::LootCardView>("GemView", token);
  auto basket = co_await OpenView<Views::GemsBasketView>("GemsBasket", _canvas->GemsBasketRoot(), token);
  _basket = *basket;
}

void InitializeLootCardViewSystem::Initialize() {
  // Without the gem template the basket isn't put on the play field either, so no gems fly later.
  if (!_gem) return;
  for (auto& card : _cards) {
    auto& gem = card.cardView().View->AddOn(_gem, Views::CardView::Place::Group);
    gem.Initialize(float(_random->NextDouble()));
    card.AddLootCardView(gem);
  }
  // The gem is loaded before the basket, so gems can be on the cards while this link is still
  // empty.
  if (!_basket) return;
  _loot.PlayField->ReplaceGemsBasketView(_basket);
  auto& group = _basket->Owner().GetOrAdd<Engine::CanvasGroup>();
  _canvas->AddToWinCanvasGroup(group);
  _canvas->AddToExplosionCanvasGroup(group);
  _basket->Show(_loot.Mode());
}

UnfoldLootCardViewSystem::UnfoldLootCardViewSystem(Ref<PlayFieldContext> playField)
    : UnfoldStepSystem(playField, {Data::PlayFieldUnfoldState::ShowLootCard}),
      _gems(playField->GetGroup(M::LootCardView)) {}

Task<> UnfoldLootCardViewSystem::Perform(CancellationToken token) {
  constexpr double kFirst = 1, kStep = 0.1;
  int place = 0;
  // The first gem gets a delay of 1 and the fourth 1 + 0.1 * 3 = 1.3. Reveal takes its arguments
  // by value, since it goes on after this loop has ended.
  for (auto& card : _gems) Reveal(card.lootCardView().View, kFirst + kStep * place++, token).Forget();
  return {};
}

Task<> UnfoldLootCardViewSystem::Reveal(Engine::Link<Views::LootCardView> gem, double delay, CancellationToken token) {
  co_await Delay(delay, token);
  gem->Show();
}

AccumulateGemsViewSystem::AccumulateGemsViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::LootCardCollected).Added()}) {}

void AccumulateGemsViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // The reference points into the component, so the gem has to be hidden before the component is
    // removed.
    if (auto& gem = card.lootCardView().View) gem->Hide();
    card.RemoveLootCardView();
  }
}

AddGemsEffectsViewSystem::AddGemsEffectsViewSystem(Ref<PlayFieldContext> playField, Ref<Views::PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::LootCardView).Removed()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}

Task<> AddGemsEffectsViewSystem::OnInitialize(CancellationToken token) { return PlayPart(Load(token), token); }

Task<> AddGemsEffectsViewSystem::Load(CancellationToken token) {
  _effect = co_await Assets().LoadAsync<Views::CollectedGemEffectView>("CollectedGemFX", token);
}

// The count and the position are read from the card in Execute, so both components must still be
// there. A card with 0 gems starts no flight.
bool AddGemsEffectsViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasCardView() && card.hasLootCard() && !card.hasLootCardView() && card.lootCard().Gems > 0;
}

void AddGemsEffectsViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  if (!_playField->hasGemsBasketView()) return;
  for (auto& card : cards) Fly(card.lootCard().Gems, card.cardView().View->Owner().WorldPosition()).Forget();
}

Task<> AddGemsEffectsViewSystem::Fly(int gems, Engine::vec3 from) {
  auto token = DisposeCancellation();
  auto basket = _playField->gemsBasketView().View;
  Engine::Link<Views::CollectedGemEffectView> effect;
  if (_effect) {
    effect = _canvas->Create(_effect, _canvas->LocationViewTransform());
    effect->Owner().SetWorldPosition(from);
    // Continues when the first piece arrives, so the count rises with the arrival and not with the
    // start.
    co_await effect->PlayEffect(gems, basket->ParticleTarget(), token);
  }
  // Also reached when there is no effect, so the gems are counted at once without it. The pile
  // grows one step per card, however many gems that card had.
  basket->AddGems(gems);
  basket->IncreasePile();
  if (!effect) co_return;
  // The pieces that are still under way belong to the effect, so it is destroyed only after they
  // are done.
  co_await effect->WaitUntilFinished(token);
  effect->Owner().Destroy();
}

}  // namespace Features::Playfield::LootCard::View
