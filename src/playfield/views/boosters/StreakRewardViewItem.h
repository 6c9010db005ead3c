#pragma once
#include "base/Task.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Component.h"
#include "playfield/data/Streaks.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine
namespace Common {
class ShinyGraphicAnimator;
}

namespace Features::Playfield::Views {

bool HasBones(const Data::Streaks::StreakElementProperty& streak);

/// What a streak brings. It comes from nowhere, waits as the next reward, becomes the current one and flies out. Each
/// of these slots is a node, whose place and scale the item takes.
class StreakRewardViewItem : public Engine::Component {
 public:
  using Streak = Data::Streaks::StreakElementProperty;

  void SetIcon(const Streak& streak);
  void SetAsCurrent(const Streak& streak);
  void SetAsNext() { SetAsWaiting(*_next); }
  void SetAsNone() { SetAsWaiting(*_none); }

  /// Where bones fly from and to.
  Engine::Node& BoneTransform() const { return *_currentBonePosition; }
  void HideBone();
  void ShowBone();  ///< if the reward has one

  Task<> MoveFromCurrentToNone(CancellationToken token);  ///< ends normally when it is cancelled
  Task<> MoveFromNextToCurrent(CancellationToken token);
  Task<> MoveFromNoneToNext(CancellationToken token);

  static void Describe(Fields<StreakRewardViewItem>& f);

 private:
  void PutInto(const Engine::Node& slot);
  void SetAsWaiting(const Engine::Node& slot);
  void PlaceBone(const Engine::Node& plus, const Engine::Node& bone, float scale);
  Task<> MoveBoneIn(CancellationToken token);

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Image> _icon, _plusImage, _boneImage;
  Engine::Link<Common::ShinyGraphicAnimator> _uiShiny;
  Engine::Sprite _cardIcon, _coinsSmallIcon, _coinsMediumIcon, _coinsLargeIcon, _wildIcon, _colorBlackIcon,
      _colorRedIcon;
  Engine::Link<Engine::Node> _currentBonePosition, _halfNextBonePosition, _nextBonePosition, _currentPlusPosition,
      _nextPlusPosition;
  Engine::Link<Engine::Node> _currentNoBones, _currentWithBones, _next, _none;
  bool _hasBones = false;
};

}  // namespace Features::Playfield::Views
