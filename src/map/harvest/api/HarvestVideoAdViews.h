#pragma once
#include "base/Event.h"
#include "base/Task.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/scene/Node.h"

namespace Engine {
class ClipPlayer;
class Text;
}  // namespace Engine

namespace Features::Harvest {

/// An offer in the harvest popup to watch a video before collecting. Its buttons take the plain one's place.
class BaseHarvestVideoAdView : public Common::ViewWithButtons {
 public:
  Event<> ShowVideoAdButtonClick, CollectButtonClick;
  void Show() { SetShown(true); }
  void Hide() { SetShown(false); }
  bool IsViewActive() const { return _isViewActive; }
  Engine::Button& VideoAdButton() const { return *_showVideoAdButton; }
  Engine::Button& CollectButton() const { return *_collectButton; }
  static void Describe(Fields<BaseHarvestVideoAdView>& f);

 protected:
  void OnCreated() override;
  Engine::Link<Engine::ClipPlayer> _buttonAnimation;

 private:
  void SetShown(bool isShown);

  Engine::Link<Engine::Node> _baseCollectButton, _showVideoAdButtonParent, _collectButtonParent, _hintTextContainer;
  Engine::Link<Engine::Button> _showVideoAdButton, _collectButton;
  bool _isViewActive = false;
};

class TurboHarvestVideoAdView : public BaseHarvestVideoAdView {
 public:
  /// The duration counts milliseconds.
  Task<> SetDuration(std::int64_t duration);
  void PlayButtonAnimation();
  static void Describe(Fields<TurboHarvestVideoAdView>& f);

 private:
  Engine::Link<Engine::Text> _durationText;
};

class DoubleHarvestVideoAdView : public BaseHarvestVideoAdView {
 public:
  void SetHintText(std::string hintText);
  void PlayVideoButtonRegularAnimation();
  void PlayVideoButtonTutorialAnimation();
  /// Waits for the tutorial's animation only, as the regular one may go on for ever.
  Task<> WaitForVideoButtonAnimationEnd(CancellationToken token);
  static void Describe(Fields<DoubleHarvestVideoAdView>& f);

 private:
  Engine::Link<Engine::Text> _hintText;
  std::string _videoButtonRegularAnimationName = "regular", _videoButtonTutorialAnimationName = "tutorial";
};

}  // namespace Features::Harvest
