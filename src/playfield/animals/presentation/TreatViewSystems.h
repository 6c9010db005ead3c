#pragma once
#include "playfield/animals/presentation/AddOnSystems.h"
#include "playfield/views/animals/TreatViews.h"

// The dog's bar follows the count of bones: each bone flies there from the streak meter, and back with an undo.

namespace Features::Playfield::SamsTreat::View {

using Views::SamsTreat::AnimatedBoneView;
using Views::SamsTreat::SamsTreatProgressBarView;

/// No bar for a player whose group has no rewards in this level. The dog sits in the corner of the gems' basket, which
/// stands above the corner wild card meanwhile.
class CreateSamsTreatViewSystem : public TemplateSystem<SamsTreatProgressBarView>,
                                  public IInitializeSystem,
                                  public ITearDownSystem {
 public:
  explicit CreateSamsTreatViewSystem(BoosterViewNeeds needs)
      : TemplateSystem(std::move(needs), "SamsTreatProgressBarView") {}
  void Initialize() override;
  void TearDown() override;

 private:
  Engine::Link<Engine::Node> _movedBasket;
  Engine::vec2 _basketAnchor{0}, _basketPosition{0};  // where it belongs
};

class InitializeAnimatedBoneViewSystem : public TemplateSystem<AnimatedBoneView>, public IInitializeSystem {
 public:
  explicit InitializeAnimatedBoneViewSystem(BoosterViewNeeds needs)
      : TemplateSystem(std::move(needs), "SamsTreatBoneView") {}
  void Initialize() override;
};

/// Does something for each of the bar's three rewards, from the bottom up, once the bar stands.
class FillSamsTreatBarSystem : public EcsSystemController, public IInitializeSystem {
 public:
  explicit FillSamsTreatBarSystem(Ref<PlayFieldContext> playField) : _playField(std::move(playField)) {}
  void Initialize() override;

 private:
  virtual void Fill(SamsTreatProgressBarView& bar, PlayFieldEntity& reward) = 0;
  Ref<PlayFieldContext> _playField;
};

class EnableBoneNestsViewSystem : public FillSamsTreatBarSystem {
  using FillSamsTreatBarSystem::FillSamsTreatBarSystem;
  void Fill(SamsTreatProgressBarView& bar, PlayFieldEntity& reward) override;
};

/// None for a reward that an earlier play has collected.
class CreateBoneRewardViewsSystem : public FillSamsTreatBarSystem {
  using FillSamsTreatBarSystem::FillSamsTreatBarSystem;
  void Fill(SamsTreatProgressBarView& bar, PlayFieldEntity& reward) override;
};

/// Flies bones, one after the other, until the bar shows the count. Then the fill and the rewards follow.
class UpdateSamsTreatViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  UpdateSamsTreatViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas);

 private:
  bool Filter(PlayFieldEntity& counter) override;
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Task<> FlyBones();

  Ref<PlayFieldContext> _playField;
  Ref<PlayfieldCanvas> _canvas;
  bool _isFlying = false;
};

class ApplyUndoToSamsTreatBarViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 public:
  explicit ApplyUndoToSamsTreatBarViewSystem(Ref<PlayFieldContext> playField);

 private:
  void Execute(EntitySpan<PlayFieldEntity>) override;
  Ref<PlayFieldContext> _playField;
};

class ApplyUndoToBoneViewSystem : public TemplateSystem<AnimatedBoneView>, public IExecuteSystem {
 public:
  explicit ApplyUndoToBoneViewSystem(BoosterViewNeeds needs);
  void Execute() override;

 private:
  Task<> FlyBack(Engine::Link<AnimatedBoneView> bone, int number);
  PlayFieldGroup _restored;
};

}  // namespace Features::Playfield::SamsTreat::View
