#pragma once
#include "base/Event.h"
#include "common/scene/ViewWithButtons.h"
#include "playfield/views/boosters/StreakIndicatorItemView.h"
#include "playfield/views/boosters/StreakRewardViewItem.h"

namespace Engine {
class HorizontalLayoutGroup;
class LayoutElement;
}  // namespace Engine
namespace Common {
class MeterParticles;
class ParticleMoving;
}  // namespace Common

namespace Features::Playfield::Views {

/// A row with one indicator for each card that the current streak needs, its reward, and the next streak's.
class StreakMeterView : public Common::ViewWithButtons {
 public:
  using Streak = Data::Streaks::StreakElementProperty;

  Event<> StreakMeterClicked;

  Engine::Node& Panel() const;  ///< all that is seen of it, without what flies
  StreakRewardViewItem& CurrentReward() const { return *_currentReward; }
  StreakRewardViewItem& NextReward() const { return *_nextReward; }
  void SwapRewards() { std::swap(_currentReward, _nextReward); }
  /// Where won cards and credits begin their way.
  Engine::Node& CardHolder() const;
  Engine::Node& CreditsTextHolder() const { return *_creditsTextHolder; }
  Common::MeterParticles& CoinsMeterParticles() const { return *_coinsMeterParticles; }
  Common::ParticleMoving& StarsParticleEffect() const { return *_starsParticleEffect; }
  /// Ends when all stars have reached the star meter.
  Task<> PlayStarsParticleEffect(CancellationToken token);

  // All of the meter's animations run under one source.
  CancellationToken CurrentToken() const { return _tokenSource ? _tokenSource->Token() : CancellationToken(); }
  void ReplaceTokenSource(CancellationSource tokenSource, bool doCancelOld);
  void Cancel();

  /// Makes room for a reward with bones, or takes it away.
  void UpdateViewLayout(const Streak& current);
  Task<> UpdateViewLayoutAsync(const Streak& current, CancellationToken token);
  /// Shows as many indicators as the streak needs cards.
  void UpdateStreakCount(const Streak& current);
  Task<> UpdateStreakCountAsync(const Streak& current, CancellationToken token);
  void SetMark(int index, Data::Cards::CardSuitColorType color) { Item(index).SetMark(color); }

  /// Carrots sit on the last indicators. A count of 0 leaves those that are shown.
  void UpdateEnabledStreakCarrotsCount(int count);
  /// 0 is the last one that is seen; none when there are too few.
  Engine::Node* GetVisibleItemTransformFromEnd(int index) const;
  /// The last indicator as of the last UpdateStreakCount, or none.
  const Engine::Link<Engine::Node>& RightEdgeMeterItemTransform() const { return _rightEdgeMeterItemTransform; }

  static void Describe(Fields<StreakMeterView>& f);

 protected:
  void OnCreated() override;

 private:
  StreakIndicatorItemView& Item(int index) const;
  void SetPaddingRight(int padding);
  void SetRowWidth(float width);
  void UpdateEnabledCarrots(bool shouldPlayShowAnimation);
  Task<> ShowCarrot(StreakIndicatorItemView& item);
  void RestartCarrots();

  Engine::Link<Engine::LayoutElement> _indicatorLayoutElement;
  Engine::Link<Engine::HorizontalLayoutGroup> _panelLayoutGroup;
  Engine::Link<Engine::Node> _creditsTextHolder, _cardHolderNoBones, _cardHolderWithBones, _rightEdgeMeterItemTransform;
  std::vector<Engine::Link<StreakIndicatorItemView>> _items;  // from the left
  Engine::Link<StreakRewardViewItem> _currentReward, _nextReward;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Common::MeterParticles> _coinsMeterParticles;
  Engine::Link<Common::ParticleMoving> _starsParticleEffect;
  int _currentStreakCarrotsCount = 0;
  std::optional<CancellationSource> _tokenSource;
};

}  // namespace Features::Playfield::Views
