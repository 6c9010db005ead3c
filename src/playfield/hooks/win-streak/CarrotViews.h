#pragma once
#include "common/animation/DirectorTasks.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TimelineDirector.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/animation/BezierPathFollow.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views {

/// The scene in which the bunny throws its carrots to the stack and to the streak meter.
class WinStreakStartLevelDirectorView : public Engine::Component {
 public:
  // The timeline's signals.
  Event<> CarrotCardsInStackAnimationFinished, Carrot1InStackAnimationFinished, Carrot2InStackAnimationFinished;
  Event<> CarrotToCardAnimationAboutToHappen, CarrotToMeterAnimationAboutToHappen, CarrotToDeckAnimationAboutToHappen;

  /// The ends are places in the world: those of the cards, then those in the meter. Fails for carrots that have no
  /// timeline, and for more ends than it has paths.
  void UpdateData(int progress, int orderDifference, const std::vector<Engine::vec3>& ends);
  Task<> PlayAsync(Common::StreamActors actors, CancellationToken token);
  static void Describe(Fields<WinStreakStartLevelDirectorView>& f);

 private:
  struct Scene {
    Ref<const Engine::Timeline> Timeline;
    std::vector<Engine::Link<Common::BezierPathFollow>> Paths;
    static void Describe(Fields<Scene>& f);
  };
  template <auto Signal>
  void Raise() {
    (this->*Signal)();
  }

  Engine::Link<Engine::TimelineDirector> _playableDirector;
  std::vector<Scene> _scenes;  // for one carrot, two, ...
  std::vector<Engine::Link<Common::CanvasSpriteRenderer>> _cardAndCarrotRenderers;
  int _progress = 0;
};

/// The scene after a won level, in which the board counts one carrot more.
class WinStreakWinLevelDirectorView : public Engine::Component {
 public:
  Event<> CarrotsShouldBeUpdatedInAnimation, CarrotsMaxUpdated;

  Task<> PlayAsync(bool isProgressed, Common::StreamActors actors, CancellationToken token);
  static void Describe(Fields<WinStreakWinLevelDirectorView>& f);

 private:
  void OnCarrotsShouldBeUpdatedInAnimation() { CarrotsShouldBeUpdatedInAnimation(); }
  void OnCarrotsMaxUpdated() { CarrotsMaxUpdated(); }

  Engine::Link<Engine::TimelineDirector> _playableDirector;
  Ref<const Engine::Timeline> _inProgressAsset, _finishedProgressAsset;
};

class WinStreakCarrotBoardView : public Engine::Component {
 public:
  void UpdateCarrotsText(int progress);
  static void Describe(Fields<WinStreakCarrotBoardView>& f);

 private:
  Engine::Link<Engine::Text> _carrotsText;
};

/// The burst of a carrot card that is drawn.
class WinStreakCarrotVfxView : public Engine::Component {
 public:
  Task<> PlayAtPosition(Engine::vec3 position, int sortingOrder, CancellationToken token);
  static void Describe(Fields<WinStreakCarrotVfxView>& f);

 private:
  Engine::Link<Engine::ParticleSystem> _particleSystem;
  Engine::Link<Engine::SortingGroup> _sortingGroup;
};

/// Shows the carrots that giving up would cost.
class WinStreakAreYouSureWithCarrotsPopupView : public Engine::Component {
 public:
  Task<> Setup(int carrotCount);
  static void Describe(Fields<WinStreakAreYouSureWithCarrotsPopupView>& f);

 private:
  Engine::Link<Common::AnimationAdapter> _bunnyAnimationAdapter;
  std::vector<Engine::Link<Engine::Node>> _carrots;
  Engine::Link<Engine::Text> _panelText;
};

}  // namespace Features::Playfield::Views
