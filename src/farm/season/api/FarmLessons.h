#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"

namespace Features::Farm {

enum class FarmLesson {
  LobbyBadge,
  IntroPopup,
  FirstTask,
  ProgressBar,
  MeetTheGems,
  SecondTask,
  FinalPrize,
  DailyHarvestChapterIntro,
  DailyHarvestChapterReward
};

/// Which lessons the player has had in this season. Without flags of a season none is due.
class FarmLessonFlags : public Object {
 public:
  explicit FarmLessonFlags(Ref<Common::IRepository<Common::ITutorialDataPart>> tutorials)
      : _tutorials(std::move(tutorials)) {}

  bool IsDue(FarmLesson lesson) const;
  void Finish(FarmLesson lesson);

 private:
  static bool* FlagOf(FarmLesson lesson, Common::ITutorialDataPart& tutorials);

  Ref<Common::IRepository<Common::ITutorialDataPart>> _tutorials;
};

struct FarmLessonRequest {
  FarmLesson Lesson;
  Engine::Link<Engine::Node> Target;
};

/// The door to the prompts on the farm. True after the player's tap; false for a lesson that isn't due, or whose target
/// is missing or out of sight. The two of the daily harvest store their flags; those of the others are the caller's.
class FarmLessonController : public ControllerWithResult<FarmLessonRequest, bool> {};

}  // namespace Features::Farm
