/*
 * Runs the selector of the price mode. The selector keeps the mode it shows in _shownMode and
 * compares it with the request: SetupModes starts from the request without a transition, and
 * UpdateModes plays one when the two differ, then refreshes the locks, buttons and feature icons.
 * Each mode has a description view with its lock and a bubble that tells the unlock level. Plus
 * and minus only raise events; the listener changes the request and calls UpdateModes.
 */
#include "map/level-start/popup/views/LevelProposalModePartView.h"

#include "base/FrameLoop.h"
#include "presentation/localization/Terms.h"

namespace Features::LevelProposal {

using namespace Common;

void LevelProposalModeDescriptionView::Describe(Fields<LevelProposalModeDescriptionView>& f) {
  f("_lockButton", &LevelProposalModeDescriptionView::_lockButton);
  f("_animator", &LevelProposalModeDescriptionView::_animator);
  f("_lockAnimator", &LevelProposalModeDescriptionView::_lockAnimator);
  f("_descriptionText", &LevelProposalModeDescriptionView::_descriptionText);
  f("_freeRound", &LevelProposalModeDescriptionView::_freeRound);
  f.Raises<&LevelProposalModeDescriptionView::OnReadyToUnlock>("OnReadyToUnlock", "Show", 0.6f);
}

void LevelProposalModeDescriptionView::OnCreated() { Bind(_lockButton, LockClicked); }

// Resetting the state also stops a ShowLockInfo or HideLockInfo that is still waiting: each
// compares the state after its co_await and leaves if it has changed.
void LevelProposalModeDescriptionView::OnDisabled() {
  // The bubble's animator may already be gone when the view is disabled.
  if (_animator) _animator->Owner().SetActive(false);
  _state = LockState::Hidden;
}

void LevelProposalModeDescriptionView::Show(const GameModeData& mode) {
  _lockButton->Owner().SetActive(!mode.IsModeUnlocked);
  _freeRound->SetActive(mode.HasFreeRounds);
}

// The bubble goes through Hidden, Showing, Shown and Hiding in turn. Showing is set before the
// wait for the translation, so a second click in the meantime returns at the first check.
Task<> LevelProposalModeDescriptionView::ShowLockInfo(MainMapLevelNumber level) {
  if (_state != LockState::Hidden) co_return;
  _state = LockState::Showing;
  auto text =
      co_await GetTranslation(Localization::Map::Popups_LevelStartModsPopup_ElementsContainerMods_TutorialBubbleText,
                              {std::int64_t(level.Number())});
  if (_state != LockState::Showing) co_return;  // the popup has gone meanwhile
  _descriptionText->Set(text);
  _state = LockState::Shown;
  _animator->Owner().SetActive(true);
  _animator->Play("ShowBubble");
}

Task<> LevelProposalModeDescriptionView::HideLockInfo() {
  // A bubble whose text is still being translated is in Showing, so this call leaves it alone.
  if (_state != LockState::Shown) co_return;
  _state = LockState::Hiding;
  _animator->Play("HideBubble");
  co_await Delay(_animator->Current().Length, Destroyed());
  // OnDisabled may have hidden the bubble and reset the state during the wait.
  if (_state != LockState::Hiding) co_return;
  _animator->Owner().SetActive(false);
  _state = LockState::Hidden;
}

// Moves the lock below newParent for the length of its animation. The lock button is switched off
// first, so that the lock isn't seen twice.
Task<> LevelProposalModeDescriptionView::PlayUnlockAnimation(Link<Engine::Node> newParent, CancellationToken token) {
  struct Borrowed {
    Link<Engine::Node> Lock, Home;
    // Runs however the coroutine ends, also when the wait throws, so the lock doesn't stay below
    // the foreign node. Either node may have been destroyed by then, hence the check.
    ~Borrowed() {
      if (!Lock || !Home) return;
      Lock->SetActive(false);
      Lock->SetParent(*Home);
    }
  } borrowed{_lockAnimator->Owner(), _lockAnimator->Owner().Parent()};
  _lockButton->Owner().SetActive(false);
  borrowed.Lock->SetParent(*newParent);
  borrowed.Lock->SetActive(true);
  _lockAnimator->Play("Show");
  co_await Delay(_lockAnimator->Current().Length, token);
}

void LevelProposalDynamicPartView::ModePart::Describe(Fields<ModePart>& f) {
  f("Row", &ModePart::Row);
  f("Features", &ModePart::Features);
}

void LevelProposalDynamicPartView::Describe(Fields<LevelProposalDynamicPartView>& f) {
  f("_modes", &LevelProposalDynamicPartView::_modes);
}

void LevelProposalDynamicPartView::SetActiveMode(GamePriceMode mode,
                                                 const std::vector<DynamicAreaFeatureType>& enabledFeatures) const {
  for (int place = 0; auto& part : _modes) part.Row->SetActive(place++ == int(mode));
  for (int shown = 0; auto& [feature, icon] : _modes.at(size_t(mode)).Features) {
    // The count goes up only for enabled features, because && stops at a disabled one. With five
    // enabled, the first three in the key order of the map are shown.
    icon->SetActive(std::ranges::count(enabledFeatures, feature) && shown++ < MaximumFeaturesCount);
  }
}

void LevelProposalModePartView::Describe(Fields<LevelProposalModePartView>& f) {
  f("_plusButton", &LevelProposalModePartView::_plusButton);
  f("_minusButton", &LevelProposalModePartView::_minusButton);
  f("_lockButtonOverPlus", &LevelProposalModePartView::_lockButtonOverPlus);
  f("_modes", &LevelProposalModePartView::_modes);
  f("_animator", &LevelProposalModePartView::_animator);
  f("_audioPlacement", &LevelProposalModePartView::_audioPlacement);
  f("_audioGlitters", &LevelProposalModePartView::_audioGlitters);
  f("_modeNameText", &LevelProposalModePartView::_modeNameText);
  f("_modeNameSecondText", &LevelProposalModePartView::_modeNameSecondText);
  f("_currentLockTransform", &LevelProposalModePartView::_currentLockTransform);
  f("_dynamicPartView", &LevelProposalModePartView::_dynamicPartView);
  f.Raises<&LevelProposalModePartView::OnTextFieldChanged>("OnTextFieldChanged", "standard_to_silver");
  f.Raises<&LevelProposalModePartView::OnModeAnimationIsFinished>("OnModeAnimationIsFinished", "standard_to_silver");
}

void LevelProposalModePartView::OnCreated() {
  // Wraps a handler so that the lock flag is checked at each click; SetLockClicksState then works
  // without subscribing anew.
  auto onClick = [this](Event<>& clicked, auto handler) {
    _subscriptions.push_back(clicked.Subscribe(this, [this, handler] {
      if (!_shouldClicksBeLocked) handler();
    }));
  };
  onClick(_plusButton->Clicked, [this] { PlusClicked(); });
  onClick(_minusButton->Clicked, [this] { MinusClicked(); });
  onClick(_lockButtonOverPlus->Clicked, [this] {
    // The next mode is looked up at the click, since the shown mode changes while the popup is
    // open.
    if (auto mode = LockedNextMode()) ShowLock(*mode);
  });
  for (int place = 0; auto& view : _modes) {
    // The place in _modes is the mode's number, so the list must be in the order of GamePriceMode.
    // The mode is captured by value because place moves on.
    onClick(view->LockClicked, [this, mode = GamePriceMode(place++)] { ShowLock(mode); });
    // Subscribed without the click check: the unlock animation must still report its moment while
    // clicks are locked.
    _subscriptions.push_back(view->LockIsReadyToUnlock.Subscribe(this, [this] { LockIsReadyToUnlock(); }));
  }
}

static std::string LookOfMode(GamePriceMode mode) {
  static constexpr std::array kLooks = {"standard", "silver", "gold"};
  // These names are also the parts of the transition names: going from 0 to 1 plays
  // "standard_to_silver".
  return kLooks.at(size_t(mode));
}

void LevelProposalModePartView::SetupModes(Ref<LevelProposalModeRequest> request) {
  _request = std::move(request);
  // Set before UpdateModes, which then finds no difference and plays no transition.
  // OnTextFieldChanged needs both the request and this mode.
  _shownMode = _request->CurrentGamePriceMode;
  _shouldClicksBeLocked = false;
  _isDynamicAreaEnabled = false;
  _justUnlockedMode.reset();
  _animator->Play(LookOfMode(_shownMode));
  OnTextFieldChanged();
  UpdateModes();
}

void LevelProposalModePartView::UpdateModes() {
  // Comes first because it moves _shownMode, on which the buttons, the lock and the feature icons
  // below depend.
  if (_request->CurrentGamePriceMode != _shownMode) ShowTransition(_request->CurrentGamePriceMode);
  for (int place = 0; auto& view : _modes) view->Show(ShownData(GamePriceMode(place++)));
  // When the next mode is locked, plus is disabled and the lock button over it appears, so a click
  // there explains the lock instead of raising the mode.
  _plusButton->SetInteractable(_request->CanIncreaseGamePriceMode && !LockedNextMode());
  _minusButton->SetInteractable(_request->CanDecreaseGamePriceMode);
  _lockButtonOverPlus->Owner().SetActive(LockedNextMode().has_value());
  // Without a live feature to show, the area would only hide the mode's hint.
  _dynamicPartView->Owner().SetActive(_isDynamicAreaEnabled && !_request->EnabledFeaturesList.empty());
  _dynamicPartView->SetActiveMode(_shownMode, _request->EnabledFeaturesList);
}

void LevelProposalModePartView::ShowTransition(GamePriceMode to) {
  // Writes the name of the mode shown so far, so it must run before _shownMode changes.
  OnTextFieldChanged();  // an earlier transition may not have ended
  auto from = std::exchange(_shownMode, to);
  _modeNameSecondText->Set(_request->GetModeData(to).ModeName);
  // Transitions exist between neighbours only. From 2 to 0 the difference is 2, so the look
  // "standard" is played directly.
  if (std::abs(int(to) - int(from)) == 1) {
    _animator->Play(LookOfMode(from) + "_to_" + LookOfMode(to));
  } else {  // the modes were switched off while the popup was open
    _animator->Play(LookOfMode(to));
    // No transition runs in this branch to bring in the new name, so it is written at once.
    OnTextFieldChanged();
  }
  if (to > from) _audioPlacement->Play();
  if (to == GamePriceMode::Mode3) _audioGlitters->Play();
}

GameModeData LevelProposalModePartView::ShownData(GamePriceMode mode) const {
  auto data = _request->GetModeData(mode);
  // The request may still call the mode locked after its unlock animation; this keeps the lock
  // from coming back until SetupModes clears the mark.
  if (mode == _justUnlockedMode) data.IsModeUnlocked = true;
  return data;
}

std::optional<GamePriceMode> LevelProposalModePartView::LockedNextMode() const {
  // Mode3 has no successor, and its number plus one would be past the end of the request's modes.
  if (_shownMode == GamePriceMode::Mode3) return std::nullopt;
  auto next = GamePriceMode(int(_shownMode) + 1);
  return ShownData(next).IsModeUnlocked ? std::nullopt : std::optional(next);
}

void LevelProposalModePartView::ShowLock(GamePriceMode mode) const {
  _modes.at(size_t(mode))->ShowLockInfo(_request->GetModeData(mode).UnlockLevel).Forget();
}

void LevelProposalModePartView::HideExtraInfo() const {
  for (auto& view : _modes) view->HideLockInfo().Forget();
}

void LevelProposalModePartView::EnableDynamicArea() {
  _isDynamicAreaEnabled = true;
  UpdateModes();
}

Task<> LevelProposalModePartView::PlayUnlockAnimation(GamePriceMode mode, CancellationToken token) {
  // Set before the animation, so that an UpdateModes during the wait doesn't bring the lock button
  // back.
  _justUnlockedMode = mode;
  co_await _modes.at(size_t(mode))->PlayUnlockAnimation(_currentLockTransform, std::move(token));
  // The mark now lets plus work, if the request allows a higher mode, and takes away the lock over
  // it.
  UpdateModes();
}

}  // namespace Features::LevelProposal
