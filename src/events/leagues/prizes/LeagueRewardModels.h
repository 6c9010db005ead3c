#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "events/leagues/screen/LeagueEvents.h"
#include "events/leagues/service/MasterLeaguesService.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/windows/OpensViews.h"

namespace Features::MasterLeagues {

/// The chest or safe that a league was won with, in one of four metals. It sways until it is collected.
class RewardModelView : public Engine::Component {
 public:
  void SetMetal(size_t metal);
  void StartIdleAnimation();
  void StopAnimation();

  // ---- what the reward popups do with it
  /// Takes it below the holder, where it comes to stand.
  Task<> PlayMoveToMidScreenAnimation(Engine::Node& holder);
  Task<> PlayOpenAnimation();
  Task<> PlayDisappearAnimation();

  static void Describe(Fields<RewardModelView>& f);

 protected:
  void OnDestroyed() override { StopAnimation(); }

 private:
  struct Metal {
    Engine::Sprite Body, Lid, OpenLid;
    static void Describe(Fields<Metal>& f);
  };
  Task<> PlayIdleAnimation(CancellationToken token);
  Task<> PlayShakeAnimation(CancellationToken token);

  std::vector<Metal> _metals;
  Engine::Link<Engine::Image> _body, _lid, _openLid;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::Audio> _openAudio, _disappearAudio;
  float _swayAngle = 3, _swayX = 0, _rotateDuration = 5;  // to each side; seconds of one way
  float _delayBetweenShake = 1.5f, _moveToMidOfScreenDuration = 0.5f, _midScreenScale = 1;
  CancellationSource _idle;
  bool _isPlayingIdleAnimation = false;
};

struct ChestView : RewardModelView {
  static constexpr auto kKey = "MastersLeagueRewardModels";
  static constexpr auto kLeague = ContestTag::MastersLeague;
  static void Describe(Fields<ChestView>& f) { f.Base<RewardModelView>(); }
};
struct SafeView : RewardModelView {
  static constexpr auto kKey = "MonthlyLeagueRewardModels";
  static constexpr auto kLeague = ContestTag::MonthlyLeague;
  static void Describe(Fields<SafeView>& f) { f.Base<RewardModelView>(); }
};

/// Shows the model in the popup while its league has a prize. The state that hands the prize out finds it in its
/// holder.
template <class TModel>
class MasterLeagueRewardModelBaseController : public Controller<Engine::Link<MasterLeaguesRewardsAreaView>>,
                                              public Common::OpensViews {
 public:
  MasterLeagueRewardModelBaseController(Ref<MasterLeaguesService> leagues,
                                        Ref<ObjectHolderAcrossControllersChildren<TModel>> holder)
      : _leagues(std::move(leagues)), _holder(std::move(holder)) {}

 private:
  using RewardsArea = Engine::Link<MasterLeaguesRewardsAreaView>;
  Task<> OnInitialize(RewardsArea area, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;
  void UpdateModel();
  void RemoveModel();

  Ref<MasterLeaguesService> _leagues;
  Ref<ObjectHolderAcrossControllersChildren<TModel>> _holder;
  Common::ViewTemplate<TModel> _template;
  RewardsArea _area;
  Engine::Link<TModel> _model;
  Ref<IDisposable> _bound;
  ContestTag _currentLeagueSelected = ContestTag::MastersLeague;
};
extern template class MasterLeagueRewardModelBaseController<ChestView>;
extern template class MasterLeagueRewardModelBaseController<SafeView>;
using MasterLeagueChestController = MasterLeagueRewardModelBaseController<ChestView>;
using MasterLeagueSafeController = MasterLeagueRewardModelBaseController<SafeView>;

}  // namespace Features::MasterLeagues
