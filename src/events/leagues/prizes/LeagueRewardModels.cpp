/*
 * Moves the prize model and decides when it stands in the popup. Tab clicks and league updates
 * lead to UpdateModel, which makes the model on first need, dresses it in its metal and starts the
 * idle loops. The model is bound in a shared holder, through which the reward states find it and
 * play its later animations. RemoveModel undoes both when the rewards popup closes or the
 * controller stops. The chest and the safe share all of this and differ by the constants of their
 * view types.
 */
#include "events/leagues/prizes/LeagueRewardModels.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"
#include "events/leagues/views/LeaguePictures.h"

namespace Features::MasterLeagues {

void RewardModelView::Metal::Describe(Fields<Metal>& f) {
  f("Body", &Metal::Body);
  f("Lid", &Metal::Lid);
  f("OpenLid", &Metal::OpenLid);
}

void RewardModelView::Describe(Fields<RewardModelView>& f) {
  using T = RewardModelView;
  f("_metals", &T::_metals);
  f("_body", &T::_body);
  f("_lid", &T::_lid);
  f("_openLid", &T::_openLid);
  f("_animator", &T::_animator);
  f("_openAudio", &T::_openAudio);
  f("_disappearAudio", &T::_disappearAudio);
  f("_swayAngle", &T::_swayAngle);
  f("_swayX", &T::_swayX);
  f("_rotateDuration", &T::_rotateDuration);
  f("_delayBetweenShake", &T::_delayBetweenShake);
  f("_moveToMidOfScreenDuration", &T::_moveToMidOfScreenDuration);
  f("_midScreenScale", &T::_midScreenScale);
}

void RewardModelView::SetMetal(size_t metal) {
  // An index beyond the configured metals leaves the pictures as they are.
  if (metal >= _metals.size()) return;
  auto& [body, lid, openLid] = _metals[metal];
  _body->SetPicture(body);
  _lid->SetPicture(lid);
  if (_openLid) _openLid->SetPicture(openLid);
}

void RewardModelView::StartIdleAnimation() {
  // UpdateModel calls this on each refresh; without the flag a second pair of loops would fight
  // over the same node and animator.
  if (std::exchange(_isPlayingIdleAnimation, true)) return;
  // StopAnimation cancels the source, so each start needs a new one, or the loops would begin with
  // a cancelled token.
  _idle = {};
  PlayIdleAnimation(_idle.Token()).Forget();
  PlayShakeAnimation(_idle.Token()).Forget();
}

void RewardModelView::StopAnimation() {
  _isPlayingIdleAnimation = false;
  _idle.Cancel();
}

Task<> RewardModelView::PlayIdleAnimation(CancellationToken token) {
  // With the defaults the angle runs to 3 in 5 seconds, then to -3 in the next 5, and so on until
  // the token is cancelled.
  for (float side = 1;; side = -side) {
    auto turn =
        Engine::TurnTo(Owner(), Engine::Along::Z, side * _swayAngle, _rotateDuration).By(Engine::Ease::InOutSine);
    auto move = Engine::MoveTo(Owner(), Engine::Along::X, side * _swayX, _rotateDuration).By(Engine::Ease::InOutSine);
    // Both tweens end before the side flips, which keeps turn and shift in step.
    co_await WhenAll(TaskList(turn.Await(token), move.Await(token)));
  }
}

Task<> RewardModelView::PlayShakeAnimation(CancellationToken token) {
  while (true) {
    co_await Common::TriggerAsync(_animator, "shake", token);
    co_await Delay(_delayBetweenShake, token);
  }
}

Task<> RewardModelView::PlayMoveToMidScreenAnimation(Engine::Node& holder) {
  using Engine::Ease;
  // The idle loops drive the same rotation and x position, so they have to end before the tweens
  // to zero begin.
  StopAnimation();
  Owner().SetParent(holder);
  float seconds = _moveToMidOfScreenDuration;
  auto move = Engine::MoveTo(Owner(), Engine::vec3(0), seconds).By(Ease::OutSine);
  auto turn = Engine::TurnTo(Owner(), Engine::vec3(0), seconds).By(Ease::OutSine);
  auto grow = Engine::ScaleTo(Owner(), _midScreenScale, seconds).By(Ease::OutSine);
  // Empty tokens: neither the caller nor StopAnimation can cut this move short.
  co_await WhenAll(TaskList(move.Await({}), turn.Await({}), grow.Await({})));
}

Task<> RewardModelView::PlayOpenAnimation() {
  _openAudio->Play();
  return Common::PlayAsync(_animator, "open");
}

Task<> RewardModelView::PlayDisappearAnimation() {
  _disappearAudio->Play();
  return Common::TriggerAsync(_animator, "disappear");
}

// ---- the controllers

template <class TModel>
Task<> MasterLeagueRewardModelBaseController<TModel>::OnInitialize(RewardsArea area, CancellationToken token) {
  _area = area;
  _template = co_await Assets().template LoadAsync<TModel>(TModel::kKey, token);
  Listen(_leagues->LeagueDataUpdated, [this](ContestTag league) {
    if (league == _currentLeagueSelected) UpdateModel();
  });
  // The masters league is selected at first, so the safe's controller does nothing here and waits
  // for its tab.
  UpdateModel();
}

template <class TModel>
void MasterLeagueRewardModelBaseController<TModel>::UpdateModel() {
  if (_currentLeagueSelected != TModel::kLeague) {
    // The model is kept while another tab is open, and a return to this one starts it again
    // without a new instance.
    if (_model) _model->StopAnimation();
    return;
  }
  auto data = _leagues->GetLeagueData(TModel::kLeague);
  // A monthly prize also needs a sufficient rank; for the masters league ContainsReward alone
  // decides.
  bool isLooseCoins = TModel::kLeague == ContestTag::MonthlyLeague && data->IsRankLowerThanRequiredForReward();
  if (!data->ContainsReward() || isLooseCoins || !_area) return;
  if (!_model) {
    auto& holder = *(TModel::kLeague == ContestTag::MastersLeague ? _area->ChestTransform : _area->SafeTransform);
    _model = _template.MakeUnder(holder);
    _bound = _holder->GetDisposableFromBindObject(Self(_model.Get()));
  }
  _model->SetMetal(MetalOf(data->Bonus->LeaguesRewardType));
  _model->StartIdleAnimation();
}

template <class TModel>
void MasterLeagueRewardModelBaseController<TModel>::RemoveModel() {
  // Both the close event and OnStop lead here, and the exchanges make a second call do nothing.
  // The binding goes before the node it refers to.
  if (auto bound = std::exchange(_bound, nullptr)) bound->Dispose();
  if (auto model = std::exchange(_model, {})) model->Owner().Destroy();
}

template <class TModel>
bool MasterLeagueRewardModelBaseController<TModel>::HandleEvent(const ControllerEvent& event) {
  if (auto* clicked = event.As<MasterLeagueTabClickedEvent>();
      clicked && clicked->SelectedTab != MasterLeaguesTabType::Statistic) {
    _currentLeagueSelected = GetTabLeagueTag(clicked->SelectedTab);
    UpdateModel();
    return true;
  }
  if (auto* closed = event.As<MasterLeagueCloseRewardsPopupEvent>(); closed && closed->League == TModel::kLeague) {
    RemoveModel();
    return true;
  }
  return Controller::HandleEvent(event);
}

template <class TModel>
Task<> MasterLeagueRewardModelBaseController<TModel>::OnStop(bool) {
  RemoveModel();
  return {};
}

// The header declares these two as extern templates, so a further model type needs a line there
// and here.
template class MasterLeagueRewardModelBaseController<ChestView>;
template class MasterLeagueRewardModelBaseController<SafeView>;

}  // namespace Features::MasterLeagues
