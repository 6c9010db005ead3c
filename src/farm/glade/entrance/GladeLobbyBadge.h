/*
 * Declares the map badge of the glade and the controller that drives it. The controller loads the
 * view, hands it to the aligner, passes it the wins and the fruit picture, and turns its click
 * into a request to the glade observer.
 */
#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "engine/graphics/Sprite.h"
#include "farm/glade/api/GladeFeature.h"
#include "farm/glade/rules/GladeProgressNeeds.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/windows/OpensViews.h"

namespace Engine {
class Image;
class Slider;
}  // namespace Engine

namespace Features::GoldenGlade {

class GladeLobbyBadgeView : public Common::BadgeView {
 public:
  void SetProgress(int won, int levels);
  void SetFruitImage(const Engine::Sprite& fruit);
  static void Describe(Fields<GladeLobbyBadgeView>& f);

 private:
  // The links are filled by the field names given in Describe, so a renamed field must still match
  // the name stored in the badge asset.
  Engine::Link<Engine::Slider> _badgeProgressBar;
  Engine::Link<Engine::Image> _fruitImage;
  Engine::Link<Engine::Text> _progressBarText;
};

/// The glade's button on the map. It shows, and leads to, the pyramid that owes a prize or is closest to its end.
class GladeLobbyBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    GladeProgressNeeds Progress;
    Ref<IGladeFeatureStatusProvider> Status;
    // Used only to hear of flag updates; whether the badge may show is asked of Status.
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<GladeEventStateObserver> Observer;
  };
  explicit GladeLobbyBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;
  Task<> ShowBadge(CancellationToken token);
  void OpenGlade();

  Needs _use;
  // Never reset, so one controller adds at most one badge.
  bool _isShown = false;
};

}  // namespace Features::GoldenGlade
