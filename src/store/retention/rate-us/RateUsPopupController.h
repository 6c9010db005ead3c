#pragma once
#include <functional>
#include <string>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "base/Need.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/SocialRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "framework/controllers/Controller.h"
#include "framework/controllers/ControllerEvent.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/OpensViews.h"
#include "session/compliance/api/Support.h"
#include "store/retention/api/RateUs.h"
#include "store/retention/rate-us/RateUsAnalytics.h"
#include "store/retention/rate-us/RateUsViews.h"

namespace Features::RateUs {

struct RateUsSettings {
  std::string StoreLink;
  static void Describe(Fields<RateUsSettings>& f) { f("_storeLink", &RateUsSettings::StoreLink); }
};

struct RateUsRecordNeeds {
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  Ref<Common::IRequestSaveNotifier> Save;

  /// Changes the counters that pace the offer, and saves.
  void Change(const std::function<void(Common::AppRateData&)>& change) const;
};

/// The credits for any number of stars: two and a half level costs, to the nearest thousand.
std::int32_t GetFeedbackReward(std::int32_t levelStartCost);

/// One conversation: the stars, a gift, and then the store's page for a happy player or the support for any other.
class RateUsPopupController : public Controller<RateUsRequest>, public Common::OpensViews {
 public:
  static constexpr double FeedbackRewardDelay = 0.5, ClosingDelay = 0.5;

  struct Needs {
    RateUsRecordNeeds Record;
    Ref<RateUsAnalytics> Analytics;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ITransactionParticleProvider> Particles;
    Factory<Compliance::ContactSupportController> ContactSupport;
  };
  explicit RateUsPopupController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(RateUsRequest request, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

  Task<int> ShowRateUsPopup(CancellationToken token);
  void PayAndSetAppRated() const;
  /// Whether the player has pressed the action button.
  Task<bool> ShowRateUsFeedback(Engine::Link<RateUsFeedbackPopupView> view, int stars, CancellationToken token);

  Needs _use;
  Engine::Link<Engine::Node> _parent;
  Engine::Link<RateUsRootView> _view;
  Ref<const RateUsSettings> _settings;
  Ref<Common::RewardWithAmount> _thanks;
};

}  // namespace Features::RateUs
