#include "session/compliance/restore/SupportRestorePopupView.h"

#include "base/NextOf.h"
#include "base/Utf8.h"
#include "common/animation/AnimatorTasks.h"
#include "common/texts/StringFormat.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Compliance {

void SupportRestorePopupView::Describe(Fields<SupportRestorePopupView>& f) {
  using T = SupportRestorePopupView;
  f.Base<UIWindow>();
  f("_rewardPopupView", &T::_rewardPopupView);
  f("_rewardsGrid", &T::_rewardsGrid);
  f("_titleWithRewards", &T::_titleWithRewards);
  f("_titleWithoutRewards", &T::_titleWithoutRewards);
  f("_buttonContent", &T::_buttonContent);
  f("_messageLabelSmall", &T::_messageLabelSmall);
  f("_messageLabelBig", &T::_messageLabelBig);
  f("_animator", &T::_animator);
  f("_showPopupAudio", &T::_showPopupAudio);
}

void SupportRestorePopupView::Setup(std::string message, const std::string& buttonContent, Common::RewardList rewards) {
  _message = std::move(message);
  _rewardsData = std::move(rewards);
  _buttonContent->Set(Common::ToUpperCase(buttonContent));
  _titleWithRewards->SetActive(!_rewardsData.empty());
  _titleWithoutRewards->SetActive(_rewardsData.empty());
  _rewardPopupView->SetInteractable(false);
  FitRewards();
}

/// Without a message its room goes to the rewards. More than fit there stand smaller.
void SupportRestorePopupView::FitRewards() {
  constexpr size_t kInOneRow = 6;
  constexpr float kSmallerScale = 0.6f;
  size_t places = kInOneRow;
  if (IsBlank(_message)) {
    float room = _messageLabelSmall->Owner().Size().y;
    _rewardsGrid->SetSize(_rewardsGrid->Size() + Engine::vec2(0, room));
    _rewardsGrid->SetPosition(_rewardsGrid->Position() + Engine::vec3(0, room / 2, 0));
    places *= 2;
  }
  if (_rewardsData.size() <= places) return;
  _rewardsGrid->SetSize(_rewardsGrid->Size() / kSmallerScale);
  _rewardsGrid->SetScale({kSmallerScale, kSmallerScale, 1});
}

Task<> SupportRestorePopupView::OpenAndWaitForCollect(CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  auto& label = _rewardsData.empty() ? *_messageLabelBig : *_messageLabelSmall;
  label.Set(_message);
  label.Owner().SetActive(true);
  co_await _rewardPopupView->Show(_rewardsData, token);

  Show().Forget();
  PlayOpeningSound(token).Forget();
  co_await Common::TriggerAsync(_animator, "ShowPopup", token, Common::Sample::Now);
  _rewardPopupView->SetInteractable(true);
  co_await NextOf(_rewardPopupView->TakeRewardsButtonClicked, token);
  _rewardPopupView->SetInteractable(false);
}

Task<> SupportRestorePopupView::PlayOpeningSound(CancellationToken token) {
  constexpr double kOpeningSoundDelay = 0.5;
  co_await Delay(kOpeningSoundDelay, std::move(token));
  _showPopupAudio->Play(0);
}

Task<> SupportRestorePopupView::TakeRewardsAndClose(CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  co_await _rewardPopupView->TakeRewards(token);
  co_await Common::TriggerAsync(_animator, "HidePopup", token);
}

}  // namespace Features::Compliance
