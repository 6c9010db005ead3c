#pragma once
#include "common/player/records/TutorialRecords.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/KeepsPayload.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialStep.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Collectibles::Album {

/// Which lessons of the album the player has had.
class AlbumTutorialDataProvider : public Object {
 public:
  explicit AlbumTutorialDataProvider(Ref<Common::IRepository<Common::ITutorialDataPart>> tutorials)
      : _tutorials(std::move(tutorials)) {}
  bool IsAlbumInfoCompleted() const { return _tutorials->Get()->TutorialFlags->TutorialCollectiblesAlbumInfoCompleted; }
  bool IsInfoPopupCompleted() const { return _tutorials->Get()->TutorialFlags->TutorialCollectiblesInfoPopupCompleted; }
  void SetAlbumInfoAsCompleted() const;
  void SetInfoPopupAsCompleted() const;

 private:
  Ref<Common::IRepository<Common::ITutorialDataPart>> _tutorials;
};

Common::Tutorial::PromptLayout SetButtonLayout();
Common::Tutorial::PromptLayout SetPrizeLayout();
Common::Tutorial::PromptLayout GrandPrizeLayout();
Common::Tutorial::PromptLayout AlbumBadgeLayout();

/// Explains one thing on the screen until the player taps. It shows nothing when that is out of sight.
class AlbumLesson : public KeepsPayload<Controller<Engine::Link<Engine::Node>>> {
 public:
  void InjectBase(Common::Tutorial::PromptNeeds prompts) { _prompts = std::move(prompts); }

 protected:
  AlbumLesson(Common::LocalizationConstantData text, const Common::Tutorial::PromptLayout& layout)
      : _text(text), _layout(layout) {}

 private:
  Task<> Running(CancellationToken token) override;

  Common::LocalizationConstantData _text;
  Common::Tutorial::PromptLayout _layout;
  Common::Tutorial::PromptNeeds _prompts;
};

struct AlbumMainScreenSetButtonTutorialController : AlbumLesson {
  AlbumMainScreenSetButtonTutorialController()
      : AlbumLesson(Common::Localization::Tutorial::CollectiblesAlbumSetButtonText, SetButtonLayout()) {}
};
struct AlbumInnerPageTutorialController : AlbumLesson {
  AlbumInnerPageTutorialController()
      : AlbumLesson(Common::Localization::Tutorial::CollectiblesSetPrizeText, SetPrizeLayout()) {}
};
struct AlbumMainScreenGrandPrizeTutorialController : AlbumLesson {
  AlbumMainScreenGrandPrizeTutorialController()
      : AlbumLesson(Common::Localization::Tutorial::CollectiblesGrandPrizeText, GrandPrizeLayout()) {}
};

}  // namespace Features::Collectibles::Album
