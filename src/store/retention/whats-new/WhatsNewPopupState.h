/*
 * Combines a configurable news text and a gift of credits in one popup. The view writes the values
 * it is given, while the state decides whether to open, works out the gift and pays it. The
 * request is a flag in the CommonData repository, and clearing it there is what keeps the popup
 * from returning.
 */
#pragma once
#include <string>

#include "base/Cancellation.h"
#include "base/Fields.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/rewards/Transactions.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "presentation/windows/UIWindow.h"
#include "presentation/windows/WindowState.h"

namespace Features::WhatsNew {

struct WhatsNewConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "whats_new";
  // If empty, a localized text is shown instead. Line breaks may be written as a backslash and the
  // letter n.
  std::string WhatsNewText;
  static void Describe(Fields<WhatsNewConfigData>& f) { f("text", &WhatsNewConfigData::WhatsNewText); }
};

// The button and the coins' starting point are public because the state listens to the one and
// passes the other to the particles. The texts are set only through SetupValues.
class WhatsNewPopupView : public Common::UIWindow {
 public:
  Engine::Link<Engine::Button> TakeItButton;
  Engine::Link<Engine::Node> CoinsFlyOutTransform;

  void SetupValues(std::string newInfoText, std::string giftText, std::int32_t creditsAmount) const;
  static void Describe(Fields<WhatsNewPopupView>& f);

 private:
  Engine::Link<Engine::Text> _newInfoText, _nameText, _rewardCreditsText;
};

/// Tells of a new version, once, with a gift of credits. Takes the popup's parent.
class WhatsNewPopupState : public Common::WindowState<WhatsNewPopupView, Engine::Link<Engine::Node>> {
 public:
  // Counted in costs of the last level, so the gift grows with that cost.
  static constexpr int WhatsNewCreditsMultiplier = 2;

  struct Needs {
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::ICommonDataPart>> CommonData;
    // Tells whether the player uses Facebook, and the first name for the gift text.
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IOptionsMonitor<WhatsNewConfigData>> Config;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IUserOnlineStatusProvider> Online;
  };
  explicit WhatsNewPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;

  Task<std::string> GetNewInfoText() const;
  Task<std::string> GetGiftText() const;
  // Only updates the repository; OnShow asks for the save afterwards, so that it covers the
  // payment as well.
  void ClearRequest() const;

  Needs _use;
  // Null until OnOpen has passed its checks. OnShow and OnClose rely on it being set.
  Ref<Common::RewardWithAmount> _gift;
};

}  // namespace Features::WhatsNew
