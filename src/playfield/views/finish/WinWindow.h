#pragma once
#include "playfield/data/LevelEndRecords.h"
#include "presentation/windows/UIWindow.h"

namespace Common {
class Audio;
}
namespace Engine {
class Button;
class CanvasGroup;
class Figure;
}  // namespace Engine

namespace Features::Playfield::Views::FinishLevel {
class FinishLevelCongratsTextView;
class FinishLevelStarsView;
class FinishLevelStatsBaseView;
namespace FinishLevelParticles {
class FinishLevelWithWinConfettiView;
class FinishLevelWithWinParticlesView;
}  // namespace FinishLevelParticles

/// A window at the end of a level, with room for what the level has brought.
class FinishLevelBaseView : public Common::UIWindow {
 public:
  Engine::Node& StatsViewContainer() const { return *_statsViewContainer; }
  /// None before it was set.
  FinishLevelStatsBaseView* StatsView() const { return _statsView.Get(); }
  void SetFinishStatsView(FinishLevelStatsBaseView& view);
  static void Describe(Fields<FinishLevelBaseView>& f);

 protected:
  /// Ends the counting of the numbers.
  void OnHide() override;

 private:
  Engine::Link<Engine::Node> _statsViewContainer;
  Engine::Link<FinishLevelStatsBaseView> _statsView;
};

/// Celebrates a won level: a title, its stars one by one, then the body with the numbers and the buttons.
class FinishLevelWithWinView : public FinishLevelBaseView {
 public:
  Event<> OnNext, OnReplay;

  void InitOnlyNextButton(bool active);
  /// A reward of the dog.
  void InitReward(Common::RewardType type, int amount);
  /// The stars are those of the level before this play, and those of this play. Ends at once when the player goes on.
  Task<> PlayAnim(int fromStars, int toStars);
  /// The pose in which PlayAnim begins.
  void Reset();
  static void Describe(Fields<FinishLevelWithWinView>& f);

 protected:
  void OnCreated() override;

 private:
  struct ViewConfig {
    Engine::vec2 StatsPositionWithRewards{0, -10};
    int StatsPaddingWithRewards = 30;
    float StarsYOffsetOnPopup = -70;
    static void Describe(Fields<ViewConfig>& f);
  };
  Task<> Celebrate(int fromStars, int toStars, CancellationToken token);
  Task<> PlayFriend(CancellationToken token);
  void BringBody();
  Task<> PlayRewardAudio(CancellationToken token);
  void PlayParticles();

  Engine::Link<Engine::Node> _popup;  // stars and title, which rise when the body comes
  Engine::Link<Engine::CanvasGroup> _popUpRoot, _starsParentCanvas;
  Engine::Link<Engine::Node> _replayAndNextBtnGO, _nextOnlyBtnGO;
  Engine::Link<FinishLevelStarsView> _finishLevelStarsView;
  Engine::Link<Engine::Figure> _finishLevelZavAnim;  // for three stars
  Engine::Link<FinishLevelCongratsTextView> _finishLevelCongratsTextView;
  std::vector<Engine::Link<Engine::Button>> _nextButtons;
  Engine::Link<Engine::Button> _replayButton;
  ViewConfig _viewConfig;
  float _particlesPlayDelay = 0.3f;  // seconds after the body began to come
  Engine::Link<FinishLevelParticles::FinishLevelWithWinParticlesView> _particlesView;
  std::vector<Engine::Link<FinishLevelParticles::FinishLevelWithWinConfettiView>> _confettiView;
  Engine::Link<Common::Audio> _winFanfareAudio, _gameRewardAudio;

  CancellationSource _celebration;
};

}  // namespace Features::Playfield::Views::FinishLevel
