/*
 * Keeps a progress bar and its flying bones in step with BonesCollectedCount. The bar is created
 * at the start of a level that has such a count, and the fill systems then put nests and rewards
 * on it, so they must initialize after it. A higher count starts one coroutine that flies bones in
 * until the bar has caught up. A count restored by an undo moves the fill and the rewards back,
 * while the bones fly back to the streak meter. Both directions share the one bone view that the
 * context holds.
 */
#include "playfield/animals/presentation/TreatViewSystems.h"

#include "ecs/components/LevelViews.h"
#include "ecs/components/Obstacles.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/boosters/presentation/StreakMeterSystems.h"
#include "playfield/views/boosters/StreakMeterView.h"

using M = PlayFieldMatcher;

namespace Features::Playfield::SamsTreat::View {

// Matches the count's entity while an undo is applied to it. UpdateSamsTreatViewSystem filters out
// that same state, so a restored count is not also played forwards.
static constexpr auto kRestoredCounter = M::AllOf(M::BonesCollectedCount, M::ApplyUndoAction);

static SamsTreatProgressBarView& BarOf(PlayFieldContext& playField) { return *playField.samsTreatBarView().View; }
static int BonesOf(PlayFieldContext& playField) { return playField.bonesCollectedCount().Value; }

// ---- the views

void CreateSamsTreatViewSystem::Initialize() {
  if (!Use.PlayField->hasBonesCollectedCount()) return;
  auto& bar = Use.Canvas->Create(Template, Use.Canvas->Owner());
  Use.PlayField->ReplaceSamsTreatBarView(bar);
  Use.Canvas->AddToWinCanvasGroup(bar.CanvasGroup());
  Use.Canvas->AddToExplosionCanvasGroup(bar.CanvasGroup());
  bar.ShowProgressBarView();

  constexpr Engine::vec2 kLowerRight(1, 0), kBesideCornerWild(-400, 140);
  // The anchor and position are read before they are overwritten, since TearDown restores the
  // basket from these copies.
  _movedBasket = Use.Canvas->GemsBasketRoot();
  _basketAnchor = _movedBasket->AnchorMin();
  _basketPosition = _movedBasket->AnchoredPosition();
  _movedBasket->SetAnchors(kLowerRight, kLowerRight);
  _movedBasket->SetAnchoredPosition(kBesideCornerWild);
}

void CreateSamsTreatViewSystem::TearDown() {
  // Null when Initialize returned early: without a count the basket was not moved.
  if (!_movedBasket) return;
  _movedBasket->SetAnchors(_basketAnchor, _basketAnchor);
  _movedBasket->SetAnchoredPosition(_basketPosition);
}

void InitializeAnimatedBoneViewSystem::Initialize() {
  Use.PlayField->ReplaceAnimatedBoneView(Use.Canvas->Create(Template, Use.Canvas->LocationViewTransform()));
}

void FillSamsTreatBarSystem::Initialize() {
  for (auto& reward : _playField->GetGroup(M::BonesReward)) {
    // Rewards placed beyond Top have no slot here and are skipped. The bar is looked up only for a
    // reward that passes, so a level without rewards doesn't touch the missing bar.
    if (reward.bonesRewardPosition().Value <= Data::SamsTreat::BonesRewardPosition::Top)
      Fill(BarOf(*_playField), reward);
  }
}

void EnableBoneNestsViewSystem::Fill(SamsTreatProgressBarView& bar, PlayFieldEntity& reward) {
  bar.EnableNests(int(reward.bonesRewardPosition().Value), reward.bonesReward().BonesCount);
}

void CreateBoneRewardViewsSystem::Fill(SamsTreatProgressBarView& bar, PlayFieldEntity& reward) {
  // Without a BoneRewardView the reward also stays out of the groups that FlyBones and the undo
  // walk, so neither moves it.
  if (reward.isCollectedOnPreviousSession()) return;
  reward.AddBoneRewardView(bar.AddRewardGettingView(reward.bonesRewardPosition().Value, reward.bonesReward().Type,
                                                    reward.bonesReward().Quantity));
}

// ---- forwards

UpdateSamsTreatViewSystem::UpdateSamsTreatViewSystem(Ref<PlayFieldContext> playField, Ref<PlayfieldCanvas> canvas)
    : ReactiveEcsSystemController(playField, {M::AllOf(M::BonesCollectedCount).Added()}),
      _playField(playField),
      _canvas(std::move(canvas)) {}
bool UpdateSamsTreatViewSystem::Filter(PlayFieldEntity& counter) {
  return _playField->hasSamsTreatBarView() && !counter.isApplyUndoAction() && BonesOf(*_playField) > 0;
}
void UpdateSamsTreatViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  // The flag admits one coroutine at a time. A count that rises from 2 to 3 during a flight needs
  // no second one, because the running loop reads the count afresh on each round.
  if (!std::exchange(_isFlying, true)) FlyBones().Forget();
}

Task<> UpdateSamsTreatViewSystem::FlyBones() {
  auto token = DisposeCancellation();
  auto& world = *_playField;
  auto bar = world.samsTreatBarView().View;
  auto bone = world.animatedBoneView().View;
  // Capped at the number of nests: with 10 nests and a count of 12, the loop ends at 10 shown
  // bones.
  auto isOwed = [&] { return bar->ShownBones() < std::min(BonesOf(world), bar->NestCount()); };
  // An undo of a later move ends the meter's show of a streak that still stands.
  auto hasMeterGiven = [&] {
    // A bone may leave once the meter is giving its reward, or once its displayed streak has
    // caught up with the real one.
    return Streak::IsAcquiringReward(world) || Extensions::StreaksCountVisual(world) >= Extensions::StreaksCount(world);
  };
  while (isOwed()) {
    co_await WaitUntil([&] { return hasMeterGiven() && !bone->IsActive(); }, token);
    // The wait can span an undo that lowers the count, so this bone may no longer be owed.
    if (!isOwed()) break;
    bar->TriggerZavFollowAnimation();
    // Targets are numbered from 0, so the number of bones already shown is the index of the next
    // nest: with 3 shown, the bone flies to target 3.
    bool hasArrived = co_await bone->PlayForward(_canvas->StreakMeter().CurrentReward().BoneTransform(),
                                                 bar->GetTargetBoneTransform(bar->ShownBones()));
    token.ThrowIfCancelled();
    // A flight that didn't arrive adds nothing to the bar. The loop checks the count again and
    // sends another bone only if one is still owed.
    if (!hasArrived) continue;
    bar->IncreaseBoneProgress();
    bone->Hide();
  }
  // Nothing below suspends, so a count that changes from here on can start a new coroutine.
  _isFlying = false;
  bar->MoveProgressBar(BonesOf(world));
  for (auto& reward : world.GetGroup(M::AllOf(M::BoneRewardView, M::Collected))) {
    if (reward.boneRewardView().View->TryMoveToCollectedPosition()) bar->TriggerZavJumpAnimation();
  }
}

// ---- backwards

ApplyUndoToSamsTreatBarViewSystem::ApplyUndoToSamsTreatBarViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {kRestoredCounter.Added()}), _playField(playField) {}
void ApplyUndoToSamsTreatBarViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  if (!_playField->hasSamsTreatBarView()) return;
  BarOf(*_playField).MoveProgressBar(BonesOf(*_playField));
  // Only rewards that are not Collected after the undo go back; the others keep their place.
  for (auto& reward : _playField->GetGroup(M::AllOf(M::BoneRewardView).NoneOf(M::Collected)))
    reward.boneRewardView().View->MoveToProgressPosition();
}

ApplyUndoToBoneViewSystem::ApplyUndoToBoneViewSystem(BoosterViewNeeds needs)
    : TemplateSystem(std::move(needs), "SamsTreatBoneView"), _restored(Use.PlayField->GetGroup(kRestoredCounter)) {}

void ApplyUndoToBoneViewSystem::Execute() {
  if (_restored.IsEmpty() || !Use.PlayField->hasSamsTreatBarView()) return;
  auto& bar = BarOf(*Use.PlayField);
  auto first = Use.PlayField->animatedBoneView().View;
  int bones = BonesOf(*Use.PlayField);
  // A bone in the air is not among the shown ones. With 4 shown, a fifth in flight and a count
  // restored to 3, it turns back as number 4. This must come before DecreaseBoneProgress, which
  // lowers ShownBones: afterwards the number would be 3, the same as that of the bone hidden next.
  if (first->IsFlyingForward() && bar.ShownBones() >= bones) FlyBack(first, bar.ShownBones()).Forget();
  // Bones leave from the top: if 5 were shown and 3 remain, the two hidden ones fly back as
  // numbers 4 and 3. The shared bone is used when it is idle, else a further one is created.
  for (int hidden = bar.DecreaseBoneProgress(bones); hidden > 0; --hidden) {
    auto& bone = first->IsActive() ? Use.Canvas->Create(Template, Use.Canvas->LocationViewTransform()) : *first;
    FlyBack(bone, bones + hidden - 1).Forget();
  }
}

// The link is taken by value because the coroutine outlives the loop round that starts it.
Task<> ApplyUndoToBoneViewSystem::FlyBack(Engine::Link<AnimatedBoneView> bone, int number) {
  // Looked up once, before the wait, so that the item whose bone is hidden is the one that gets it
  // back, even if the meter has moved on.
  Engine::Link item(Use.Canvas->StreakMeter().CurrentReward());
  item->HideBone();
  co_await bone->PlayBackward(item->BoneTransform(), BarOf(*Use.PlayField).GetTargetBoneTransform(number));
  item->ShowBone();
  bone->Hide();
}

}  // namespace Features::Playfield::SamsTreat::View
