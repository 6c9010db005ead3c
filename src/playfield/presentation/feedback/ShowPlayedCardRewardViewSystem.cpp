#include "playfield/presentation/feedback/ShowPlayedCardRewardViewSystem.h"

#include "common/finance/meters/TransactionAnimation.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Finish.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "playfield/views/cards/CardView.h"
#include "playfield/views/meters/CreditsTextView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::Views {

ShowPlayedCardRewardViewSystem::ShowPlayedCardRewardViewSystem(Needs needs)
    : ReactiveEcsSystemController(needs.PlayField, {M::AllOf(M::PresentVisuallyOnPlayfield).Removed()}),
      _use(std::move(needs)) {}

Task<> ShowPlayedCardRewardViewSystem::OnInitialize(CancellationToken token) {
  constexpr int kPoolSize = 3;
  Resources().Attach(_use.Assets);
  auto prefab = co_await _use.Assets->LoadAsync<CreditsTextView>("CreditsText", token);
  _texts = _use.Pool->GetPoolReference(prefab, kPoolSize);
  Resources().Attach(_texts);
}

bool ShowPlayedCardRewardViewSystem::Filter(PlayFieldEntity& card) {
  return card.hasRequestPlayedCardReward() && card.hasCardView() && !card.isApplyUndoAction();
}
void ShowPlayedCardRewardViewSystem::Execute(Common::Ecs::EntitySpan<PlayFieldEntity> cards) {
  for (auto& card : cards) {
    constexpr float kAboveMiddle = 0.25f;  // of its height
    int score = card.requestPlayedCardReward().Value;
    auto place = card.cardView().View->Owner().WorldPosition();
    place.y += card.cardSize().Size.y * kAboveMiddle;
    _use.Meters->AddAmount(Common::RewardSkuId::Credits, score, {});
    ShowScore(score, place, card.depthOrder().Value).Forget();
  }
}

Task<> ShowPlayedCardRewardViewSystem::ShowScore(int score, glm::vec3 place, int depth) {
  constexpr float kDuration = 1.5f;
  constexpr glm::vec3 kRise(0, 120, 0);
  Engine::Link<CreditsTextView> text(_texts->Get(_use.Canvas->Owner()));
  text->Owner().SetWorldPosition(place);
  text->SetSorting(0, depth);
  // Cancelled only with the system: then all texts go back together.
  co_await text->AnimateScore(float(score), 0, kDuration, kRise, 0, DisposeCancellation());
  _texts->Return(text);
}

}  // namespace Features::Playfield::Views
