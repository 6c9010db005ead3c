#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "playfield/data/LevelEndRecords.h"

namespace Common {
class Audio;
}
namespace Engine {
class Animator;
class Image;
class LayoutGroup;
class Text;
}  // namespace Engine

// What a level has earned, counted up in the window at its end.

namespace Features::Playfield::Views {

/// The rewards that the dog's bones brought.
class PopupBonesRewardsView : public Engine::Component {
 public:
  /// Nothing more is shown once every slot is taken.
  void InitReward(Common::RewardType type, int amount);
  static void Describe(Fields<PopupBonesRewardsView>& f);

 private:
  struct BoneRewardView {
    Engine::Link<Engine::Image> Icon;
    Engine::Link<Engine::Text> AmountField;
    static void Describe(Fields<BoneRewardView>& f);
  };
  Engine::Link<Engine::Node> _boneBonusGameObject;
  std::vector<BoneRewardView> _boneRewardViews;
  std::map<Common::RewardType, Engine::Sprite> _rewardSprites;
};

namespace FinishLevel {

/// The badge that says by how much the credits are multiplied. It appears as its node becomes active.
class FinishLevelDoubleCurrencyView : public Engine::Component {
 public:
  void SetText(std::string text);
  void SkipAnimation();  ///< it is there at once
  static void Describe(Fields<FinishLevelDoubleCurrencyView>& f);

 private:
  Engine::Link<Engine::Text> _text;
  Engine::Link<Engine::Animator> _animator;
};

/// Counts. When its source is cancelled, everything that is counted now or later jumps to its end.
class FinishLevelStatsBaseView : public Engine::Component {
 public:
  struct AnimationBaseConfig {  // seconds
    float CountdownDelay = 0.2f, DoubleCreditsAnimationDuration = 0.42f, IncrementAudioInterval = 0.05f;
    static void Describe(Fields<AnimationBaseConfig>& f);
  };

  /// Shows what the level had collected before its end.
  void Initialize(const Data::FinishLevelStats& targetStats);
  virtual void InitReward(Common::RewardType type, int amount);
  virtual Task<> AnimateDoubleCredits() = 0;
  virtual void SetStatsImmediately() = 0;

  void ShowDoubleCreditsView();
  void SkipDoubleCreditsViewAnimation();
  /// Fails as cancelled when the player has gone on.
  void PlayCheerAfterIncrementAudio();

  const CancellationSource& StatsCancellationTokenSource() const { return _tokenSource; }
  const AnimationBaseConfig& AnimationConfigBase() const { return _animationBaseConfig; }
  const Data::FinishLevelStats& CurrentStats() const { return _currentStats; }
  const Data::FinishLevelStats& TargetStats() const { return _targetStats; }
  Engine::Node& RootTransform() const { return *_rootTransform; }
  Engine::LayoutGroup& StatsLayoutGroup() const { return *_statsLayoutGroup; }
  static void Describe(Fields<FinishLevelStatsBaseView>& f);

 protected:
  virtual void SetStats(const Data::FinishLevelStats& targetStats);
  virtual void InitializeInner() {}
  Task<> AnimateCurrency(int startValue, int endValue, float duration, Engine::Link<Common::Audio> incrementAudio,
                         std::function<void(int)> setter);
  /// For larger amounts it takes longer, but never a second.
  static float CalculateDuration(std::int64_t increment);
  void OnDestroyed() override { _tokenSource.Cancel(); }

  Data::FinishLevelStats _currentStats, _targetStats;

 private:
  void PlayIncrementAudio(Common::Audio& incrementAudio);

  Engine::Link<Engine::Node> _rootTransform;
  Engine::Link<Common::Audio> _cheerAfterIncrementAudio;
  Engine::Link<Engine::LayoutGroup> _statsLayoutGroup;
  Engine::Link<FinishLevelDoubleCurrencyView> _doubleCreditsView;
  Engine::Link<PopupBonesRewardsView> _bonesRewardsView;
  AnimationBaseConfig _animationBaseConfig;
  CancellationSource _tokenSource;
  float _incrementAudioTime = 0;  // seconds until it may tick again
};

/// Credits alone: those collected in play, those for the cleared board and for its challenge, and their sum.
class FinishLevelStatsView : public FinishLevelStatsBaseView {
 public:
  void SetWon(bool isWon);
  void InitReward(Common::RewardType type, int amount) override;
  Task<> AnimateLevelClearedStats();
  Task<> AnimateChallengeStats();
  Task<> AnimateDoubleCredits() override;
  void SetStatsImmediately() override;
  static void Describe(Fields<FinishLevelStatsView>& f);

 protected:
  void InitializeInner() override;

 private:
  struct ViewConfig {
    float YouWonTextSizeWithRewards = 78, YouWonCoinOffsetWithRewards = 0;
    static void Describe(Fields<ViewConfig>& f);
  };
  void SetYouWonValueText(int value);
  Task<> CountRow(Engine::Link<Engine::Text> text, int Data::FinishLevelStats::* row);

  Engine::Link<Engine::Text> _creditsCollectedValueText, _levelClearedValueText, _challengeValueText, _youWonText,
      _youWonValueText;
  Engine::Link<Engine::Node> _coinIconTransform;
  Engine::Link<Common::Audio> _creditsIncrementAudio;
  ViewConfig _viewConfig;
};

}  // namespace FinishLevel
}  // namespace Features::Playfield::Views
