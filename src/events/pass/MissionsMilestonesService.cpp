#include "events/pass/MissionsMilestonesService.h"

#include "base/UpperCase.h"
#include "common/analytics/EventFields.h"
#include "common/finance/RewardConversion.h"
#include "common/finance/RewardTexts.h"
#include "common/player/queries/TutorialQueries.h"
#include "common/random/WeightedPick.h"
#include "events/pass/FarmerPassConfigHandler.h"
#include "events/pass/MissionRules.h"

namespace Features::Missions {

using namespace Common;

Ref<FarmerPassData> MissionsMilestonesService::Pass() const { return PassOrEmpty(*_use.Pass); }

// ---- doors

int MissionsMilestonesService::HighestTarget() const {
  auto pass = Pass();
  auto& trail = pass->MysteryDoorsTrail.empty() ? pass->RegularMilestonesTrail : pass->MysteryDoorsTrail;
  return trail.empty() ? 0 : trail.back()->Target;
}

bool MissionsMilestonesService::GenerateDoor() const {
  auto pass = Pass();
  if (pass->RegularMilestonesTrail.empty() || pass->MysteryDoorsData.empty()) return false;
  auto door = std::make_shared<MilestoneData>(*GetRandomElements(pass->MysteryDoorsData, 1, *_use.Random).at(0));
  door->StartTarget = HighestTarget();
  if (door->Target <= 0 || door->Target > std::numeric_limits<int>::max() - door->StartTarget) return false;
  door->Target += door->StartTarget;
  pass->MysteryDoorsTrail.push_back(std::move(door));
  return true;
}

void MissionsMilestonesService::GenerateMysteryDoorsByBalance(int missionPointsAfterClaim) {
  while (missionPointsAfterClaim >= HighestTarget() && GenerateDoor()) {
  }
}

// ---- looking milestones up

int MissionsMilestonesService::OnRegularTrail(int points) const {
  auto pass = Pass();
  return pass->RegularMilestonesTrail.empty() ? 0 : std::min(points, pass->RegularMilestonesTrail.back()->Target);
}

int MissionsMilestonesService::GetMilestoneIndexByMissionPoints(int balance) {
  GenerateMysteryDoorsByBalance(balance);  // or doors that the balance has passed wouldn't count
  auto pass = Pass();
  auto isPassed = [balance](auto& milestone) { return milestone->Target <= balance; };
  return int(std::ranges::count_if(pass->RegularMilestonesTrail, isPassed) +
             std::ranges::count_if(pass->MysteryDoorsTrail, isPassed));
}

Milestone MissionsMilestonesService::Prepared(int index, int balance) const {
  if (index < 0) return nullptr;
  auto pass = Pass();
  auto &regular = pass->RegularMilestonesTrail, &doors = pass->MysteryDoorsTrail;
  auto place = size_t(index);
  while (place >= regular.size() + doors.size()) {
    if (!GenerateDoor()) return nullptr;
  }
  auto milestone = place < regular.size() ? regular[place] : doors[place - regular.size()];
  milestone->Index = index;
  milestone->CurrentProgressValue =
      std::max(0, std::min(balance - milestone->StartTarget, GetTargetToShow(*milestone)));
  milestone->IsPremiumRewardLocked = !pass->IsGoldenTrailActive && PremiumViewed() < milestone->Target;
  if (milestone->FreemiumRewardsList.empty())
    milestone->FreemiumRewardsList = GetKnownRewards(milestone->RewardsFreemium);
  if (milestone->PremiumRewardsList.empty()) milestone->PremiumRewardsList = GetKnownRewards(milestone->RewardsPremium);
  return milestone;
}

Milestone MissionsMilestonesService::GetMilestone(int balance, int indexOffset) {
  return Prepared(GetMilestoneIndexByMissionPoints(balance) + indexOffset, balance);
}

MilestoneList MissionsMilestonesService::Between(int from, int to) const {
  MilestoneList milestones;
  for (int index = from; index < to; ++index) milestones.push_back(Prepared(index, Viewed()));
  return milestones;
}

MilestoneList MissionsMilestonesService::GetRegularMilestones() {
  auto milestones = Between(0, RegularMilestonesCount());
  std::ranges::reverse(milestones);
  return milestones;
}

MilestoneList MissionsMilestonesService::GetRegularMilestonesWithUnclaimedPremiumRewards() {
  return Between(GetMilestoneIndexByMissionPoints(OnRegularTrail(PremiumViewed())),
                 GetMilestoneIndexByMissionPoints(OnRegularTrail(Viewed())));
}

MilestoneList MissionsMilestonesService::GetCompletedMilestones() {
  int from = GetViewedMilestoneIndex(), to = GetCurrentMilestoneIndex(), regular = RegularMilestonesCount();
  return Between(from, from < regular ? std::min(to, regular) : to);
}

int MissionsMilestonesService::GetRemainingMissionPointsToMilestone(int milestoneIndex) {
  auto milestone = Prepared(milestoneIndex, Viewed());
  return milestone ? milestone->Target - Balance() : 0;
}

bool MissionsMilestonesService::WillMilestonesBeCompletedByMissionPointsAddition(int amount) {
  auto viewed = GetViewedMilestone(0);
  return viewed && Viewed() + amount >= viewed->Target;
}

// ---- claims

void MissionsMilestonesService::Pay(const MilestoneData& milestone, RewardList rewards) const {
  auto source = !milestone.IsRegular ? SkuChangeSource::FarmerPassDoorMilestone
                : milestone.IsFinal  ? SkuChangeSource::FarmerPassFinalMilestone
                                     : SkuChangeSource::FarmerPassMilestone;
  bool hasTurbo = std::ranges::count(rewards, RewardSkuId::TurboHarvest, [](auto& reward) { return reward->Kind; });
  _use.Finance->Process(std::make_shared<RewardListContainer>(std::move(rewards)),
                        {source, ToUpperAscii(milestone.SourceUuid)}, false);
  if (hasTurbo) _use.Harvest->SetHarvestReady();
}

void MissionsMilestonesService::Report(const MilestoneData& milestone, bool isPremium) const {
  using namespace BonusEventFields;
  const char* type = !milestone.IsRegular
                         ? (isPremium ? BonusTypePremiumDoorMilestoneClaim : BonusTypeFreemiumDoorMilestoneClaim)
                     : milestone.IsFinal
                         ? (isPremium ? BonusTypePremiumTrailCompleted : BonusTypeFreemiumTrailCompleted)
                         : (isPremium ? BonusTypePremiumRegularMilestoneClaim : BonusTypeFreemiumRegularMilestoneClaim);
  _use.Analytics->SendBonusEvent(type,
                                 GetRewardListData(isPremium ? milestone.RewardsPremium : milestone.RewardsFreemium),
                                 ToUpperAscii(milestone.SourceUuid));
}

void MissionsMilestonesService::ClaimMilestonesRewardsAndFireBonusEvents() {
  bool isGolden = IsGoldenTrailActive();
  if (isGolden) ClaimMilestonesPremiumRewardsAndFireBonusEvents();  // the premium viewed points are about to pass them
  for (auto& milestone : GetCompletedMilestones()) {
    bool withPremium = isGolden && PremiumViewed() < milestone->Target;
    Update(*_use.Pass, [&](FarmerPassData& pass) {
      pass.MissionPointsViewedFreemium = milestone->Target;
      if (withPremium) pass.MissionPointsViewedPremium = milestone->Target;
    });
    Pay(*milestone, withPremium ? Combine(GetAllRewards({milestone})) : milestone->FreemiumRewardsList);
    if (withPremium) Report(*milestone, true);
    if (!milestone->RewardsFreemium.empty()) Report(*milestone, false);
  }
}

void MissionsMilestonesService::ClaimMilestonesPremiumRewardsAndFireBonusEvents() {
  for (auto& milestone : GetRegularMilestonesWithUnclaimedPremiumRewards()) {
    if (!IsGoldenTrailActive() && milestone->Index != kTutorialMilestoneIndex) break;
    Update(*_use.Pass, [&](FarmerPassData& pass) { pass.MissionPointsViewedPremium = milestone->Target; });
    Pay(*milestone, milestone->PremiumRewardsList);
    Report(*milestone, true);
  }
}

void MissionsMilestonesService::SaveViewedMissionPoints() {
  if (!HasRegularMilestones()) return;
  bool isPremiumPaid = IsGoldenTrailActive() && GetRegularMilestonesWithUnclaimedPremiumRewards().empty();
  int viewed = HasCompletedMilestones() ? Viewed() : Balance();
  Update(*_use.Pass, [&](FarmerPassData& pass) {
    pass.MissionPointsViewedFreemium = viewed;
    if (isPremiumPaid) pass.MissionPointsViewedPremium = viewed;
  });
}

// ---- the golden ticket

void MissionsMilestonesService::ActivateGoldenTrail() {
  if (!NeedToActivateGoldenTrail()) return;
  _use.Finance->Process(std::make_shared<PriceWithAmount>(RewardSkuId::GoldenTicket, 1),
                        SkuChangeSource::FarmerPassGoldenTicketActivation);
  Update(*_use.Pass, [](FarmerPassData& pass) { pass.IsGoldenTrailActive = true; });
  _use.Analytics->SendGoldenTicketActivatedEvent();
  _use.Notifier->GoldenTicketStatusChanged();
}

void MissionsMilestonesService::PurchaseGoldenTicket(int ticketsInProduct, const std::string& transactionTicket) {
  if (ticketsInProduct < 1) {
    _use.Finance->Process(std::make_shared<RewardWithAmount>(RewardSkuId::GoldenTicket, 1),
                          SkuChangeSource::InAppPurchase);
  } else if (!IsGoldenTrailActive()) {
    auto pass = Pass();
    pass->GoldenTicketTransactionTicket = transactionTicket;
    _use.Pass->Update(pass);
  }
}

bool MissionsMilestonesService::IsPremiumMilestoneTutorialRequired() {
  auto& shown = _use.Tutorials->Get()->TutorialFlags;
  auto first = Prepared(kTutorialMilestoneIndex, Viewed());
  return !(shown && shown->TutorialFarmerPassFirstPremiumUnlocked) && CanOpenGoldenTrail() && first &&
         !first->RewardsPremium.empty();
}

void MissionsMilestonesService::CompletePremiumMilestoneTutorial() {
  Update(*_use.Tutorials,
         [](ITutorialDataPart& tutorials) { FlagsOf(tutorials).TutorialFarmerPassFirstPremiumUnlocked = true; });
  ClaimMilestonesPremiumRewardsAndFireBonusEvents();  // moves the premium viewed points, unless the caller has claimed
}

}  // namespace Features::Missions
