#pragma once
#include "base/Task.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"

namespace Engine {
class ParticleSystem;
class Text;
}  // namespace Engine
namespace Common {
class Audio;
class CanvasSpriteRenderer;
class ShinyCanvasSpriteAnimator;
class ShinyGraphicAnimator;
}  // namespace Common

namespace Features::Playfield::Views::Ladder {

/// The ladder on a card. When the card has left the board, the ladder flies to the counter.
class LadderView : public Engine::Component {
 public:
  Engine::Node& Ladder() const { return *_ladder; }

  /// Does nothing while the ladder flies.
  void ShowOnCard(bool isShown);
  /// Takes the ladder off its card, to fly there at this sorting order.
  void TakeOff(Engine::Node& parent, int order);
  Task<> UpScaleAnimationAsync(Engine::vec3 destinationScale, CancellationToken token);
  Task<> DownScaleAnimationAsync(Engine::vec3 destinationScale, CancellationToken token);
  /// The destination counts in the world.
  Task<> MoveAnimationAsync(Engine::vec3 destination, CancellationToken token);
  void PlayFlyAudio();
  Task<> PlayShinyEffectAsync();
  /// Back on its card as it was at first, and hidden.
  void SetToDefault();

  static void Describe(Fields<LadderView>& f);

 private:
  Engine::Link<Engine::Node> _ladder;
  Engine::Link<Common::CanvasSpriteRenderer> _ladderSpriteRender;
  Engine::Link<Common::ShinyCanvasSpriteAnimator> _shinyAnimator;
  Engine::Link<Common::Audio> _flyAudio;
  int _orderOnCard = 0;
};

class LadderLeafsView : public Engine::Component {
 public:
  void Play();
  static void Describe(Fields<LadderLeafsView>& f);

 private:
  Engine::Link<Engine::ParticleSystem> _particle;
};

/// Shows how many ladders the page still has, and a flag on the last page. Shows nothing until it is told which.
class LadderUIView : public Engine::Component {
 public:
  CancellationSource LadderCounterTokenSource, LaddersTokenSource;  ///< of its own motion, and of the flying ladders

  Engine::Node& LadderImage() const { return *_ladderImage; }  ///< where ladders fly to
  Engine::Node& LadderCounter() const { return *_ladderCounter; }
  Engine::Node& LadderFinish() const { return *_ladderFinish; }
  Engine::Node& LadderAnimWrapper() const { return *_animLadderWrapper; }
  std::string LadderCountText() const;

  void SetUpLaddersCount(int count);
  void ActiveLadderCounter() { ShowFinish(false); }
  void ActiveLadderFinish() { ShowFinish(true); }
  Task<> PlayShineAsync();
  Task<> UpScaleAnimationAsync(CancellationToken token);
  Task<> DownScaleAnimationAsync(CancellationToken token);
  Task<> MoveOutCounter(CancellationToken token);
  Task<> MoveInCounter(CancellationToken token);
  void PLayLeavesAnimation();
  /// Puts it into its place and to its size, wherever a motion was broken off.
  void PutToRest();

  static void Describe(Fields<LadderUIView>& f);

 protected:
  void OnDestroyed() override;

 private:
  void ShowFinish(bool isFinish);

  Engine::Link<LadderLeafsView> _ladderLeafsView;
  Engine::Link<Engine::Node> _animLadderWrapper;  // rests at the origin
  Engine::Link<Engine::Node> _ladderCounter, _ladderFinish, _ladderImage;
  Engine::Link<Engine::Text> _ladderCount;
  Engine::Link<Common::ShinyGraphicAnimator> _shinyAnimator;
  Engine::Link<Common::Audio> _moveInAudio, _moveOutAudio, _leavesAudio;
};

}  // namespace Features::Playfield::Views::Ladder
