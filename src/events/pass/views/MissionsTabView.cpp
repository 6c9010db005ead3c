/*
 * Fills the cells of the missions tab and plays what happens to completed missions: a completion
 * animation, points that fly to a target, and the change from the top item to the bottom one. The
 * tab hands rows to its cells, and a cell hands its two missions to two items that show title,
 * progress and rewards. Fill also gathers the shown cells in _activeCells, which the animation
 * methods go through, so a Setup call has to come first. A cell decides by its own mission whether
 * it takes part.
 */
#include "events/pass/views/MissionsTabView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/finance/RewardTexts.h"
#include "common/localization/Localization.h"
#include "events/pass/MissionsTerms.h"
#include "events/pass/views/MissionsViewData.h"
#include "presentation/localization/TermBuilders.h"

namespace Features::Missions {

using namespace Common;

// ---- a reward

void MissionRewardView::Describe(Fields<MissionRewardView>& f) {
  f("_skuIcon", &MissionRewardView::_skuIcon);
  f("_dynamicView", &MissionRewardView::_dynamicView);
  f("_amountField", &MissionRewardView::_amountField);
}

void MissionRewardView::Initialize(RewardSkuId kind, const std::string& amount) const {
  bool isDynamic = kind == RewardSkuId::NarrativeEnergy;
  // Exactly one of the two icons is active, whichever kind the slot showed before.
  _dynamicView->Owner().SetActive(isDynamic);
  _skuIcon->Owner().SetActive(!isDynamic);
  _amountField->Set(amount);
  if (!isDynamic) _skuIcon->SetGraphicBySkuId(kind);
}

// ---- a mission

void MissionCellItemView::Describe(Fields<MissionCellItemView>& f) {
  f("_titleField", &MissionCellItemView::_titleField);
  f("_progressField", &MissionCellItemView::_progressField);
  f("_missionPointsField", &MissionCellItemView::_missionPointsField);
  f("_progressBar", &MissionCellItemView::_progressBar);
  f("_progressBarFill", &MissionCellItemView::_progressBarFill);
  f("_progressFillGreenSprite", &MissionCellItemView::_progressFillGreenSprite);
  f("_missionIconByType", &MissionCellItemView::_missionIconByType);
  f("_icon", &MissionCellItemView::_icon);
  f("_missionRewardViews", &MissionCellItemView::_missionRewardViews);
}

// The numbers, icon and rewards are set before the first wait, and the translated texts follow
// when they are ready. The mission is taken by value because it is still read after the coroutine
// may have been suspended.
Task<> MissionCellItemView::Initialize(Mission mission, bool isNext) {
  bool isCompleted = !isNext && mission->Completed;
  // For an amount of 10, a completed mission shows 10 whatever its progress says, a next mission
  // shows 0, and one under way with a progress of 4 shows 4.
  auto progress = isCompleted ? mission->MissionAmount : isNext ? 0 : GetDisplayProgress(*mission);
  ShowMissionProgress(*_progressBar, *_progressField, float(progress), mission->MissionAmount);
  if (isCompleted) _progressBarFill->SetPicture(_progressFillGreenSprite);
  ShowMissionIcon(*_icon, *_missionIconByType, mission->MissionType);
  InitializeRewards(mission->RewardsList);

  auto title =
      co_await GetTranslation(Localization::MissionTypes::GetLocalizedMissionName(ToText(mission->MissionType)));
  _titleField->Set(title);
  if (!isCompleted) co_return;
  // Until this translation arrives, a completed mission shows its numbers, such as "10/10"; then
  // the word replaces them.
  auto completed = co_await GetTranslation(Localization::Missions::ProgressBar_State_Completed);
  _progressField->Set(completed);
}

// Mission points go to their own field and take no slot; the other rewards fill the slots in
// order, and those beyond the last slot are not shown. With points, narrative energy and one more
// reward, count ends at 2, so a third slot would be hidden.
void MissionCellItemView::InitializeRewards(const RewardList& rewards) {
  size_t count = 0;
  // Cleared first, so that filling the item again doesn't list views of the earlier mission.
  _dynamicViews.clear();
  for (auto& reward : Combine(rewards)) {
    if (reward->Kind == RewardSkuId::MissionPoints) {
      _missionPointsField->Set(AmountTextOf(*reward));
    } else if (count < _missionRewardViews.size()) {
      auto& slot = *_missionRewardViews[count++];
      slot.Initialize(reward->Kind, AmountTextOf(*reward));
      if (reward->Kind == RewardSkuId::NarrativeEnergy) _dynamicViews.push_back(slot.DynamicView());
    }
  }
  for (size_t index = 0; auto& slot : _missionRewardViews) slot->Owner().SetActive(index++ < count);
}

// ---- flying points

void MissionPointsParticles::Describe(Fields<MissionPointsParticles>& f) {
  f("_missionPointsParticle", &MissionPointsParticles::_missionPointsParticle);
  f("_sparklingParticle", &MissionPointsParticles::_sparklingParticle);
}

Task<> MissionPointsParticles::FlyTo(Engine::Link<Engine::Node> particleTarget, CancellationToken token) {
  // Both groups need their target before they are emitted.
  _missionPointsParticle->SetTarget(particleTarget);
  _sparklingParticle->SetTarget(particleTarget);
  return WhenAll(TaskList(_missionPointsParticle->EmitGroup(token), _sparklingParticle->EmitGroup(token)));
}

// ---- a cell

void MissionCellView::Describe(Fields<MissionCellView>& f) {
  f("_animator", &MissionCellView::_animator);
  f("_topItem", &MissionCellView::_topItem);
  f("_bottomItem", &MissionCellView::_bottomItem);
  f("_particles", &MissionCellView::_particles);
  f("_energyIconTransform", &MissionCellView::_energyIconTransform);
  f("_progressDelay", &MissionCellView::_progressDelay);
}

// An animator forgets its pose while the other tab is shown.
void MissionCellView::OnEnabled() {
  if (_isChanged) PlayAsync(_animator, "changed", Destroyed()).Forget();
}

// The items fill themselves without being waited for, so their texts can appear after this
// returns. The mission is kept because the animation methods read its Completed flag; they must
// not be called before this.
void MissionCellView::Initialize(Mission active, Mission next) {
  _mission = std::move(active);
  _topItem->Initialize(_mission, false).Forget();
  _bottomItem->Owner().SetActive(next != nullptr);
  if (next) _bottomItem->Initialize(std::move(next), true).Forget();
}

Task<> MissionCellView::ShowProgress(CancellationToken token) {
  // An unfinished mission ends at once, so the tab waits just for the cells that have something to
  // play.
  if (!_mission->Completed) co_return;
  co_await TriggerAsync(_animator, "completed", token);
  co_await Delay(_progressDelay, token);
}

Task<> MissionCellView::TryTriggerMissionPointsParticles(Engine::Link<Engine::Node> particleTarget,
                                                         CancellationToken token) {
  if (!_mission->Completed) return {};
  // The emitter is moved to the icon before the flight, so the points start from this cell
  // wherever it stands.
  _particles->Owner().SetWorldPosition(_energyIconTransform->WorldPosition());
  return _particles->FlyTo(particleTarget, std::move(token));
}

Task<> MissionCellView::TryChangeCompletedMission(CancellationToken token) {
  if (!_mission->Completed) return {};
  // Set before the animation starts: ShownItem already gives the bottom item during the change,
  // and OnEnabled can restore the changed pose if the tab is hidden and shown again.
  _isChanged = true;
  return TriggerAsync(_animator, "changing", std::move(token));
}

DynamicViewList MissionCellView::DynamicViews() const {
  // This is a copy, so adding the bottom item's views leaves the top item's own list as it was.
  auto views = _topItem->DynamicViews();
  std::ranges::copy(_bottomItem->DynamicViews(), std::back_inserter(views));
  return views;
}

// ---- the tab

void MissionsTabView::Describe(Fields<MissionsTabView>& f) {
  f("_cellViews", &MissionsTabView::_cellViews);
  f("_changeCompletedMissionAudio", &MissionsTabView::_changeCompletedMissionAudio);
  f("_refreshTimer", &MissionsTabView::_refreshTimer);
  f("_comingSoonField", &MissionsTabView::_comingSoonField);
  f("_rewardsRow", &MissionsTabView::_rewardsRow);
}

// A row without an active mission hides its cell but keeps its place: for A, none, C the first and
// third cells are shown, and _activeCells holds those two. Rows beyond the last cell are ignored.
// The coming-soon text depends on the number of rows, not on how many of them are shown.
void MissionsTabView::Fill(const std::vector<MissionRow>& rows, bool areMissionsOver) {
  _refreshTimer->SetActive(!areMissionsOver);
  _comingSoonField->SetActive(rows.empty());
  _activeCells.clear();
  for (size_t index = 0; index < _cellViews.size(); ++index) {
    auto& cell = _cellViews[index];
    bool isShown = index < rows.size() && rows[index].Active;
    cell->Owner().SetActive(isShown);
    if (!isShown) continue;
    cell->Initialize(rows[index].Active, rows[index].Next);
    _activeCells.push_back(cell);
  }
}

void MissionsTabView::SetupCells(const std::vector<MissionRow>& rows) { Fill(rows, false); }
void MissionsTabView::SetupEmptyCells() { Fill({}, true); }

void MissionsTabView::SetupCompletedCells(const MissionList& activeMissions) {
  std::vector<MissionRow> rows;
  // An unfinished mission still adds a row, an empty one, so that the completed ones stay in their
  // own cells.
  for (auto& mission : activeMissions) rows.push_back({mission->Completed ? mission : nullptr, nullptr});
  Fill(rows, true);
}

Task<> MissionsTabView::ShowProgress(CancellationToken token) const {
  // Capturing by reference is enough here, because AnimateEach calls the lambda for all cells
  // before it returns.
  return AnimateEach(_activeCells, [&](auto& cell) { return cell->ShowProgress(token); });
}

Task<> MissionsTabView::TriggerMissionPointsParticles(Engine::Link<Engine::Node> particleTarget,
                                                      CancellationToken token) const {
  return AnimateEach(_activeCells,
                     [&](auto& cell) { return cell->TryTriggerMissionPointsParticles(particleTarget, token); });
}

Task<> MissionsTabView::ChangeCompletedMissions(CancellationToken token) const {
  // Played here and not in the cells, so that several changes at once give one sound.
  _changeCompletedMissionAudio->Play();
  return AnimateEach(_activeCells, [&](auto& cell) { return cell->TryChangeCompletedMission(token); });
}

}  // namespace Features::Missions
