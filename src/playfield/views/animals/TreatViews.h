#pragma once
#include "common/rewards/RewardRecords.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "playfield/data/PlayfieldStates.h"

namespace Common {
class AnimationAdapter;
class Audio;
class ProgressAmountView;
}  // namespace Common
namespace Engine {
class Animator;
class Button;
class CanvasGroup;
class Image;
class Text;
}  // namespace Engine

namespace Features::Playfield::Views::SamsTreat {

/// One reward on the dog's bar. Once collected it lies in his basket.
class SamsTreatRewardView : public Engine::Component {
 public:
  void PopulateWithData(Common::RewardType type, int quantity);
  /// False when it lies there already.
  bool TryMoveToCollectedPosition();
  void MoveToProgressPosition();
  bool IsCollected() const { return _collected; }
  static void Describe(Fields<SamsTreatRewardView>& f);

 private:
  CancellationToken Move(const Engine::Node& place, const char* trigger, float delay);

  Engine::Link<Engine::Image> _icon;
  Engine::Link<Engine::Text> _textField;
  std::map<Common::RewardType, Engine::Sprite> _iconAssets;
  Engine::Link<Engine::Node> _progressPositionTransform, _basketPositionTransform;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::Audio> _rewardAudio;
  CancellationSource _tokenSource;
  bool _collected = false;
};

/// The dog and his bar: three rewards, and below each up to three nests that bones fill from the bottom.
class SamsTreatProgressBarView : public Engine::Component {
 public:
  static constexpr int MaxBonesPerReward = 3;
  using BonesPerPosition = std::array<int, 3>;

  /// The share of the bar that so many bones fill.
  static float CountProgressValue(const BonesPerPosition& needed, int bones);

  void ShowProgressBarView();
  Engine::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }
  /// The bar itself; the view's own node fills the screen.
  Engine::Node& Track() const;
  void EnableNests(int position, int count);
  /// Fails for a position that the bar doesn't have.
  SamsTreatRewardView& AddRewardGettingView(Data::SamsTreat::BonesRewardPosition position, Common::RewardType type,
                                            int quantity);

  int NestCount() const { return int(_openSlots.size()); }
  int ShownBones() const { return _shownBones; }
  /// The nest of the bone with this number, from 0 on.
  Engine::Node& GetTargetBoneTransform(int bone) const;
  void IncreaseBoneProgress();
  /// Hides the bones beyond the count, and answers with how many those were.
  int DecreaseBoneProgress(int bonesCount);
  void MoveProgressBar(int bonesCount);

  void TriggerZavFollowAnimation() { TriggerZavAnimationAsync("bones_addon").Forget(); }
  void TriggerZavJumpAnimation() { Bark().Forget(); }
  static void Describe(Fields<SamsTreatProgressBarView>& f);

 protected:
  void OnCreated() override;

 private:
  Task<> TriggerZavAnimationAsync(std::string clipName);
  Task<> Bark();

  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  std::vector<Engine::Link<Engine::Node>> _nests, _bones;  // three slots for each position; a bone lies in its nest
  std::vector<Engine::Link<SamsTreatRewardView>> _rewards;
  Engine::Link<Common::ProgressAmountView> _progressBar;
  Engine::Link<Common::AnimationAdapter> _zavAnimator;
  Engine::Link<Engine::Button> _zavButton;
  Engine::Link<Common::Audio> _fillBarAudio, _dogBarkAudio;
  BonesPerPosition _bonesCountPerPosition{};
  std::vector<size_t> _openSlots;
  int _shownBones = 0;
  CancellationSource _zavTokenSource;
  Subscription _tapped;
};

/// A bone between the streak meter and its nest. A new flight ends the one before.
class AnimatedBoneView : public Engine::Component {
 public:
  /// True when it has arrived.
  Task<bool> PlayForward(const Engine::Node& from, const Engine::Node& to);
  /// The same way back to `from`; a bone that is on its way turns round where it is.
  Task<> PlayBackward(const Engine::Node& from, const Engine::Node& to);
  bool IsActive() const { return Owner().IsActive(); }
  bool IsFlyingForward() const { return _flight.IsActive() && _isForward; }
  bool IsFlyingBack() const { return _flight.IsActive() && !_isForward; }
  void Hide() { Owner().SetActive(false); }
  static void Describe(Fields<AnimatedBoneView>& f);

 private:
  Task<> PlayBoneAnimationAsync(Engine::vec3 from, Engine::vec3 to, float start, float end);

  Engine::Link<Common::Audio> _flyAudio, _hitAudio;
  Engine::Curve _scaleCurve;
  Engine::Tween _flight;
  float _share = 0;  // of the way to the nest
  bool _isForward = false;
};

}  // namespace Features::Playfield::Views::SamsTreat
