#pragma once
#include "engine/motion/Animator.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/skins/DynamicView.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/windows/OpensViews.h"
#include "store/offers/OfferAssets.h"

namespace Features::Offers {

/// A badge with a countdown, whose picture is downloaded.
class SkinnedBadgeView : public Common::TimerBadgeView {
 public:
  Common::DynamicAssets::DynamicView& DynamicView() const { return *Owner().Get<Common::DynamicAssets::DynamicView>(); }
  virtual Task<> InitView() { return {}; }
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  static void Describe(Fields<SkinnedBadgeView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
};

/// Keeps the badge of one message or offer on the map. Whatever is asked meanwhile, a badge that is coming or going
/// finishes that first; there is never more than one.
class SkinnedBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct BadgeNeeds {
    Ref<Common::IBadgesAligner> Aligner;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<OfferAssetsProvider> Downloads;
  };

 protected:
  struct Look {
    Ref<FeatureAssets> Assets;
    Offers::Skin Skin;  ///< without one no badge is shown
  };

  SkinnedBadgeController(BadgeNeeds needs, const char* templateKey, Common::BadgeType type)
      : _badge(std::move(needs)), _templateKey(templateKey), _type(type) {}

  /// Changes to the badge of this message or offer; an empty id takes the badge away.
  void ShowBadgeOf(std::string id);
  void UpdateTimer() const;

  // These three are asked of what was last named.
  virtual Task<Look> LoadLook(OfferAssetsProvider& downloads, CancellationToken token) = 0;
  virtual double SecondsLeft() const = 0;
  virtual void OnBadgeClicked() = 0;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Change(CancellationToken token);
  Task<> AddBadge(CancellationToken token);
  void RemoveBadge();
  bool IsCurrent() const { return _view && _shown == _wanted; }

  BadgeNeeds _badge;
  const char* _templateKey;
  Common::BadgeType _type;
  std::string _wanted, _shown;
  bool _isChanging = false;
  Engine::Link<SkinnedBadgeView> _view;
  Look _look;
  Subscription _clicks;
};

}  // namespace Features::Offers
