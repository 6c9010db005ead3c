/*
 * Declares the records that the progress travels in, both over the network and into the store on
 * the device. A response holds lessons, a lesson holds its steps, and rewards can hang on either.
 */
#pragma once
#include "common/rewards/RewardRecords.h"

// What the service of the lessons' progress sends and takes.

namespace Common::Tutorial {

// The numbers are the service's ids, so they must not be renumbered: a lesson sent with "id":2 is
// found as DecoStore.
enum class TutorialId { MyFarm = 1, DecoStore = 2 };

struct TutorialStepData {
  std::int32_t StepId = 0;
  bool IsCompleted = false;
  std::vector<Ref<RewardListData>> Rewards;
  static void Describe(Fields<TutorialStepData>& f);
};

struct TutorialData {
  Tutorial::TutorialId TutorialId{};
  std::string TutorialName;
  bool IsCompleted = false;
  std::vector<TutorialStepData> TutorialSteps;
  std::vector<Ref<RewardListData>> Rewards;
  static void Describe(Fields<TutorialData>& f);
};
using TutorialGetDetailsResponse = TutorialData;

struct TutorialsGetProgressResponse {
  std::vector<TutorialData> Tutorials;
  /// None when the player doesn't have it.
  const TutorialData* GetTutorialDataForFeature(TutorialId tutorialId) const;
  static void Describe(Fields<TutorialsGetProgressResponse>& f);
};

struct TutorialCompleteStepRequest {
  std::int32_t StepId = 0;
  static void Describe(Fields<TutorialCompleteStepRequest>& f);
};

}  // namespace Common::Tutorial
