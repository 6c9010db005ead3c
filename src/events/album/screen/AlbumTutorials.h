#pragma once
#include "common/player/records/TutorialRecords.h"
#include "common/player/repositories/IRepository.h"
#include "presentation/localization/Terms.h"
#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialStep.h"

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

/// The lesson about a set's button lies towards the middle of the screen.
Common::Tutorial::PromptLayout SetButtonLayout(bool isOnTheRight, bool isBelow);
Common::Tutorial::PromptLayout SetPrizeLayout();
Common::Tutorial::PromptLayout GrandPrizeLayout();
Common::Tutorial::PromptLayout AlbumBadgeLayout();

/// Explains one thing on the screen until the player taps. It shows nothing when that is out of sight.
class AlbumLesson : public Controller<Engine::Link<Engine::Node>> {
 public:
  void InjectBase(Common::Tutorial::PromptNeeds prompts) { _prompts = std::move(prompts); }

 protected:
  AlbumLesson(Common::LocalizationConstantData text) : _text(text) {}
  virtual Common::Tutorial::PromptLayout Layout(const Engine::Node& target) const = 0;

 private:
  Task<> OnInitialize(Engine::Link<Engine::Node> target, CancellationToken) override;
  Task<> Running(CancellationToken token) override;

  Common::LocalizationConstantData _text;
  Common::Tutorial::PromptNeeds _prompts;
  Engine::Link<Engine::Node> _target;
};

class AlbumSetButtonTutorialController : public AlbumLesson {
 public:
  AlbumSetButtonTutorialController() : AlbumLesson(Common::Localization::Tutorial::CollectiblesAlbumSetButtonText) {}

 private:
  Common::Tutorial::PromptLayout Layout(const Engine::Node& target) const override;
};
class AlbumSetPrizeTutorialController : public AlbumLesson {
 public:
  AlbumSetPrizeTutorialController() : AlbumLesson(Common::Localization::Tutorial::CollectiblesSetPrizeText) {}

 private:
  Common::Tutorial::PromptLayout Layout(const Engine::Node&) const override { return SetPrizeLayout(); }
};
class AlbumGrandPrizeTutorialController : public AlbumLesson {
 public:
  AlbumGrandPrizeTutorialController() : AlbumLesson(Common::Localization::Tutorial::CollectiblesGrandPrizeText) {}

 private:
  Common::Tutorial::PromptLayout Layout(const Engine::Node&) const override { return GrandPrizeLayout(); }
};

}  // namespace Features::Collectibles::Album
