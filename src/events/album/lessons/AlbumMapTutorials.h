#pragma once
#include "events/album/map/AlbumBadge.h"
#include "events/album/screen/AlbumTutorials.h"
#include "presentation/windows/ClosableWindow.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::Collectibles {

class TutorialAlbumInfoPopupView : public Common::ClosableWindow {
 public:
  static void Describe(Fields<TutorialAlbumInfoPopupView>& f) { f.Base<ClosableWindow>(); }
};

/// Introduces the album with a popup, once for each player.
class CollectiblesTutorialInfoController : public Common::Tutorial::MapTutorialStep, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Album::AlbumTutorialDataProvider> Tutorials;
    Ref<CollectiblesFeature> Feature;
    Ref<Common::Tutorial::TutorialCanvas> Overlay;
  };
  explicit CollectiblesTutorialInfoController(Needs needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

/// The badge that has been introduced. The player comes back to the map's lessons when the album fails to open, and
/// must not be led there again before the next visit, which has another badge.
struct AlbumIntroducedBadge {
  Engine::Link<Engine::Node> Badge;
};

/// Has a player with new cards tap the badge, until the album's own lesson has been seen.
class AlbumFirstImpressionBadgeTutorialController : public Common::Tutorial::MapTutorialStep {
 public:
  struct Needs {
    Ref<Album::AlbumTutorialDataProvider> Tutorials;
    Ref<CollectiblesFeature> Feature;
    Ref<Album::AlbumDataProvider> Album;
    Ref<AlbumBadgeNotifier> Notifier;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<AlbumIntroducedBadge> Introduced;
    Common::Tutorial::PromptNeeds Prompts;
  };
  explicit AlbumFirstImpressionBadgeTutorialController(Needs needs) : _use(std::move(needs)) {}
  bool IsEnabledTutorial() override;

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::Collectibles
