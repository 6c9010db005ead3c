#pragma once

#include "common/rewards/Sku.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/pass/api/IMissions.h"
#include "events/pass/api/MissionIcons.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/ParticleMoving.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/skins/DynamicView.h"

namespace Features::Missions {

using DynamicViewList = std::vector<Engine::Link<Common::DynamicAssets::DynamicView>>;

/// A reward of a mission other than its points.
class MissionRewardView : public Engine::Component {
 public:
  /// Narrative energy has the dynamic icon, which the story's skin changes.
  void Initialize(Common::RewardSkuId kind, const std::string& amount) const;
  const auto& DynamicView() const { return _dynamicView; }
  static void Describe(Fields<MissionRewardView>& f);

 private:
  Engine::Link<Common::SkuGraphic> _skuIcon;
  Engine::Link<Common::DynamicAssets::DynamicView> _dynamicView;
  Engine::Link<Engine::Text> _amountField;
};

/// One face of a cell: a mission with its progress and rewards.
class MissionCellItemView : public Engine::Component {
 public:
  /// A next mission shows no progress.
  Task<> Initialize(Mission mission, bool isNext);
  /// The skinned views of the narrative energy.
  const DynamicViewList& DynamicViews() const { return _dynamicViews; }
  static void Describe(Fields<MissionCellItemView>& f);

 private:
  void InitializeRewards(const Common::RewardList& rewards);

  Engine::Link<Engine::Text> _titleField, _progressField, _missionPointsField;
  Engine::Link<Engine::Slider> _progressBar;
  Engine::Link<Engine::Image> _progressBarFill, _icon;
  Engine::Sprite _progressFillGreenSprite;
  Ref<const MissionIcons> _missionIconByType;
  std::vector<Engine::Link<MissionRewardView>> _missionRewardViews;
  DynamicViewList _dynamicViews;
};

/// Mission points and sparks that fly to the meter.
class MissionPointsParticles : public Engine::Component {
 public:
  /// Ends when all have arrived.
  Task<> FlyTo(Engine::Link<Engine::Node> particleTarget, CancellationToken token);
  static void Describe(Fields<MissionPointsParticles>& f);

 private:
  Engine::Link<Common::ParticleMoving> _missionPointsParticle, _sparklingParticle;
};

/// One row of missions: the active one on top, the next one behind it. Only a completed mission is animated.
class MissionCellView : public Engine::Component {
 public:
  /// Without a next mission the cell is empty after the change.
  void Initialize(Mission active, Mission next);
  Task<> ShowProgress(CancellationToken token);
  Task<> TryTriggerMissionPointsParticles(Engine::Link<Engine::Node> particleTarget, CancellationToken token);
  Task<> TryChangeCompletedMission(CancellationToken token);

  const MissionCellItemView& ShownItem() const { return _isChanged ? *_bottomItem : *_topItem; }
  DynamicViewList DynamicViews() const;
  static void Describe(Fields<MissionCellView>& f);

 protected:
  void OnEnabled() override;

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<MissionCellItemView> _topItem, _bottomItem;
  Engine::Link<MissionPointsParticles> _particles;
  Engine::Link<Engine::Node> _energyIconTransform;
  float _progressDelay = 0.2f;
  Mission _mission;
  bool _isChanged = false;
};

struct MissionRow {
  Mission Active, Next;
};

class MissionsTabView : public Engine::Component {
 public:
  void SetupCells(const std::vector<MissionRow>& rows);
  /// The missions are over: only the completed ones are shown.
  void SetupCompletedCells(const MissionList& activeMissions);
  void SetupEmptyCells();

  // All cells together.
  Task<> ShowProgress(CancellationToken token) const;
  Task<> TriggerMissionPointsParticles(Engine::Link<Engine::Node> particleTarget, CancellationToken token) const;
  Task<> ChangeCompletedMissions(CancellationToken token) const;

  /// Those that are shown, from left to right.
  const std::vector<Engine::Link<MissionCellView>>& ActiveCells() const { return _activeCells; }
  /// The middle of the cells' rewards.
  Engine::Node& RewardsRow() const { return *_rewardsRow; }
  static void Describe(Fields<MissionsTabView>& f);

 private:
  void Fill(const std::vector<MissionRow>& rows, bool areMissionsOver);

  std::vector<Engine::Link<MissionCellView>> _cellViews, _activeCells;
  Engine::Link<Common::Audio> _changeCompletedMissionAudio;
  Engine::Link<Engine::Node> _refreshTimer, _comingSoonField, _rewardsRow;
};

}  // namespace Features::Missions
