/*
 * Pops up a lucky card's points once the card is no longer being presented on the playfield.
 * Initialization loads the prefab, its pool and the sound; after that, each card that passes the
 * filter is flagged and gets a popup of its own. The popups aren't awaited, so several can run
 * side by side, sharing one pool and one sound.
 */
#include "playfield/hooks/tournaments/ShowLuckyCardRewardViewSystem.h"

#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/cards/TournamentEnergyView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Tournament {

ShowLuckyCardRewardViewSystem::ShowLuckyCardRewardViewSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _use(std::move(needs)),
      _sound(std::make_shared<LevelSound>(_use.Assets, _use.Audio, "LuckyCardCollectAudio",
                                          "LuckyCardCollectAudioChannel")) {}

Task<> ShowLuckyCardRewardViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_use.Assets);
  return PlayPart(Load(token), token);
}

Task<> ShowLuckyCardRewardViewSystem::Load(CancellationToken token) {
  auto prefab = co_await _use.Assets->LoadAsync<Views::TournamentEnergyView>("EnergyItem", token);
  _points = _use.Pool->GetPoolReference(prefab, 0);
  Resources().Attach(_points);
  co_await _sound->Load(token);
}

bool ShowLuckyCardRewardViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasTournamentReward() && card.isTournamentLuckyCard() && !card.isTournamentEnergyAnimation() &&
         !card.isPresentVisuallyOnPlayfield() && card.hasCardView();
}

void ShowLuckyCardRewardViewSystem::Execute(EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    // Set before the pool is tested, so a card that comes while there is no pool counts as shown
    // and doesn't pop up late.
    card.isTournamentEnergyAnimation(true);
    if (!_points) continue;
    // Points, place and depth are handed over by value now, since the card may have moved or gone
    // when the delay is over.
    ShowPoints(card.tournamentReward().Points, card.cardView().View->Owner().WorldPosition(),
               card.hasDepthOrder() ? card.depthOrder().Value : 0)
        .Forget();
  }
}

Task<> ShowLuckyCardRewardViewSystem::ShowPoints(int points, glm::vec3 place, int depth) {
  // Nobody awaits this task, so the system's own disposal has to be what stops it.
  auto token = DisposeCancellation();
  co_await Delay(0.15, token);
  Engine::Link<Views::TournamentEnergyView> view(_points->Get(_use.Canvas->Owner()));
  view->Show(points, place, depth);
  _sound->Play(token);
  co_await Delay(1, token);
  _points->Return(view);
}

}  // namespace Features::Playfield::Tournament
