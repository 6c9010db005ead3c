/*
 * Maps the members of the progress records to the keys they have in the service's JSON, and finds
 * one lesson in a fetched answer.
 */
#include "tutorials/core/online/TutorialProgress.h"

namespace Common::Tutorial {

void TutorialStepData::Describe(Fields<TutorialStepData>& f) {
  f("id", &TutorialStepData::StepId);
  f("completed", &TutorialStepData::IsCompleted);
  f("rewards", &TutorialStepData::Rewards);
}

void TutorialData::Describe(Fields<TutorialData>& f) {
  f("id", &TutorialData::TutorialId);
  f("name", &TutorialData::TutorialName);
  f("completed", &TutorialData::IsCompleted);
  f("steps", &TutorialData::TutorialSteps);
  f("rewards", &TutorialData::Rewards);
}

void TutorialsGetProgressResponse::Describe(Fields<TutorialsGetProgressResponse>& f) {
  f("tutorials", &TutorialsGetProgressResponse::Tutorials);
}

const TutorialData* TutorialsGetProgressResponse::GetTutorialDataForFeature(TutorialId tutorialId) const {
  // Goes through the list from the front, so of two entries with the same id the first wins.
  auto found = std::ranges::find(Tutorials, tutorialId, &TutorialData::TutorialId);
  // Points into Tutorials: it holds only while the response lives and its list isn't changed.
  return found == Tutorials.end() ? nullptr : &*found;
}

void TutorialCompleteStepRequest::Describe(Fields<TutorialCompleteStepRequest>& f) {
  f("id", &TutorialCompleteStepRequest::StepId);
}

}  // namespace Common::Tutorial
