#pragma once
#include "base/Object.h"
#include "base/Task.h"
#include "engine/device/Kits.h"

// Stand-ins for the kits. What they are told is kept for tests and developers; nothing leaves the machine.
namespace Engine {

/// The link that opened the game.
struct LaunchLink {
  std::string Address;
};

/// Answers in the next frame: every installation is organic, and every receipt with a signature is valid.
class DesktopAttribution : public Object, public IAttributionKit {
 public:
  std::string Link;  ///< that opened the game; empty: none did
  bool IsAnonymous = false;
  bool IsSilent = false;  ///< for tests, which then raise the answers themselves
  std::vector<KitEvent> Events;
  std::vector<Receipt> Receipts;

  std::string InstallId() override;
  void AnonymizeUser(bool isAnonymous) override { IsAnonymous = isAnonymous; }
  void Start(Setup setup) override;
  bool IsStarted() const override { return _isStarted; }
  void SendEvent(KitEvent event) override { Events.push_back(std::move(event)); }
  void ValidateAndSendPurchase(Receipt receipt) override;

 private:
  Task<> AnswerStart();
  Task<> AnswerReceipt(bool isValid);

  std::string _installId;
  bool _isStarted = false, _isFirstLaunch = false;
};

struct DesktopAnalytics : IAnalyticsKit {
  std::vector<KitEvent> Events;
  void LogEvent(KitEvent event) override { Events.push_back(std::move(event)); }
};

struct DesktopMarketingMessages : IMarketingMessagesKit {
  std::string UserId;
  void ChangeUser(const std::string& userId) override { UserId = userId; }
};

/// Registers at once. No message ever comes.
struct DesktopPush : IPushKit {
  void RegisterForRemoteNotifications() override { TokenReceived("desktop", ""); }
  void ProcessLaunchOptions() override {}
};

}  // namespace Engine
