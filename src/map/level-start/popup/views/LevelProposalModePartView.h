#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "map/level-start/popup/views/LevelProposalViewRequest.h"
#include "presentation/audio/AudioComponents.h"

// The selector of the price mode.

namespace Features::LevelProposal {

using Engine::Link;

/// One mode in the selector: its lock, the bubble that tells when it opens, and the mark of its free rounds.
class LevelProposalModeDescriptionView : public Common::ViewWithButtons {
 public:
  Event<> LockClicked;
  Event<> LockIsReadyToUnlock;  ///< at the moment of the unlock animation at which the lock breaks

  void Show(const GameModeData& mode);
  /// Nothing happens while the bubble is there.
  Task<> ShowLockInfo(Common::MainMapLevelNumber level);
  Task<> HideLockInfo();
  /// The lock breaks below the given node, where a tutorial can highlight it.
  Task<> PlayUnlockAnimation(Link<Engine::Node> newParent, CancellationToken token);
  static void Describe(Fields<LevelProposalModeDescriptionView>& f);

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  enum class LockState { Hidden, Showing, Shown, Hiding };
  void OnReadyToUnlock() { LockIsReadyToUnlock(); }

  Link<Engine::Button> _lockButton;
  Link<Engine::Animator> _animator, _lockAnimator;  // of the bubble and of the lock that breaks
  Link<Engine::Text> _descriptionText;
  Link<Engine::Node> _freeRound;
  LockState _state = LockState::Hidden;
};

/// The icons of the features that pay more in a mode. A re-skin of the popup gives them their values.
class LevelProposalDynamicPartView : public Engine::Component {
 public:
  static constexpr int MaximumFeaturesCount = 3;

  void SetActiveMode(Common::GamePriceMode mode, const std::vector<DynamicAreaFeatureType>& enabledFeatures) const;
  static void Describe(Fields<LevelProposalDynamicPartView>& f);

 private:
  struct ModePart {
    Link<Engine::Node> Row;
    std::map<DynamicAreaFeatureType, Link<Engine::Node>> Features;
    static void Describe(Fields<ModePart>& f);
  };
  std::vector<ModePart> _modes;
};

class LevelProposalModePartView : public Engine::Component {
 public:
  /// The listener changes the mode and the request, then calls UpdateModes.
  Event<> PlusClicked, MinusClicked;
  Event<> LockIsReadyToUnlock, ModeAnimationIsFinished;

  void SetupModes(Ref<LevelProposalModeRequest> request);
  /// Shows the request as it is now; another mode comes with a transition.
  void UpdateModes();
  void EnableDynamicArea();
  void HideExtraInfo() const;
  /// The mode then counts as open in this popup, whatever the request says.
  Task<> PlayUnlockAnimation(Common::GamePriceMode mode, CancellationToken token);
  void SetLockClicksState(bool isLocked) { _shouldClicksBeLocked = isLocked; }

  Engine::Button& PlusButton() const { return *_plusButton; }
  Engine::Node& CurrentLockTransform() const { return *_currentLockTransform; }
  static void Describe(Fields<LevelProposalModePartView>& f);

 protected:
  void OnCreated() override;

 private:
  void OnTextFieldChanged() { _modeNameText->Set(_request->GetModeData(_shownMode).ModeName); }
  void OnModeAnimationIsFinished() { ModeAnimationIsFinished(); }
  void ShowTransition(Common::GamePriceMode to);
  void ShowLock(Common::GamePriceMode mode) const;
  GameModeData ShownData(Common::GamePriceMode mode) const;
  /// The mode after the current one, if that is locked.
  std::optional<Common::GamePriceMode> LockedNextMode() const;

  Link<Engine::Button> _plusButton, _minusButton, _lockButtonOverPlus;
  std::vector<Link<LevelProposalModeDescriptionView>> _modes;
  Link<Engine::Animator> _animator;
  Link<Common::Audio> _audioPlacement, _audioGlitters;
  Link<Engine::Text> _modeNameText, _modeNameSecondText;  // the second one comes in during a transition
  Link<Engine::Node> _currentLockTransform;
  Link<LevelProposalDynamicPartView> _dynamicPartView;

  Ref<LevelProposalModeRequest> _request;
  Common::GamePriceMode _shownMode{};
  std::optional<Common::GamePriceMode> _justUnlockedMode;
  bool _shouldClicksBeLocked = false, _isDynamicAreaEnabled = false;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::LevelProposal
