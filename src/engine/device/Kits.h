#pragma once
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/Event.h"

// The kits of outside services that a device's build brings along. All of them call back on the main thread.
namespace Engine {

/// An event in the form that kits take: texts by name, in their order.
struct KitEvent {
  std::string Name;
  std::vector<std::pair<std::string, std::string>> Values;
};

/// Learns how the player came to the game, and hears what the player achieves and buys.
struct IAttributionKit {
  virtual ~IAttributionKit() = default;

  struct Setup {
    std::string DevKey, AppId, InviteLinkId;
    bool IsDebug = false, WantsConversionData = false;
  };
  struct Receipt {
    std::string PublicKey, Signature, Json, Price, Currency;
  };

  virtual std::string InstallId() = 0;
  virtual void AnonymizeUser(bool isAnonymous) = 0;
  virtual void Start(Setup setup) = 0;
  virtual bool IsStarted() const = 0;
  virtual void SendEvent(KitEvent event) = 0;
  /// Only once the kit is started. The answer is ReceiptValidationFinished.
  virtual void ValidateAndSendPurchase(Receipt receipt) = 0;

  // Data come as a JSON object, errors as their reason.
  Event<const std::string&> ConversionData, ConversionDataError;          ///< of the installation
  Event<const std::string&> AppOpenAttribution, AppOpenAttributionError;  ///< of a link that opened the game
  Event<bool> ReceiptValidationFinished;
};

struct IAnalyticsKit {
  virtual ~IAnalyticsKit() = default;
  virtual void LogEvent(KitEvent event) = 0;
};

struct IMarketingMessagesKit {
  virtual ~IMarketingMessagesKit() = default;
  virtual void ChangeUser(const std::string& userId) = 0;
};

struct IPushKit {
  virtual ~IPushKit() = default;
  /// The answer is TokenReceived.
  virtual void RegisterForRemoteNotifications() = 0;
  /// Raises MessageOpened for the message that launched the game, if one did.
  virtual void ProcessLaunchOptions() = 0;

  Event<const std::string&, const std::string&> TokenReceived;  ///< the device's token; or none, and the error
  Event<const std::string&> MessageReceived, MessageOpened;     ///< with the message's JSON
};

struct ErrorReport {
  std::string Id;
  bool IsCrash = false;  ///< otherwise an error that the game lived through
};

struct ErrorAttachment {
  std::string FileName, Text;
};

struct ICrashKit {
  virtual ~ICrashKit() = default;
  /// Sends the report of the last run, if that one crashed.
  virtual void Start(const std::string& appSecret) = 0;
  virtual std::optional<ErrorReport> LastCrashReport() const = 0;
  virtual void SetUserId(const std::string& userId) = 0;
  /// Failures that nobody handles are reported from now on.
  virtual void ReportUnhandledExceptions() = 0;

  std::function<std::vector<ErrorAttachment>(const ErrorReport&)> GetErrorAttachments;
  Event<> Started;
  Event<const ErrorReport&> SendingErrorReport, SentErrorReport;
  Event<const ErrorReport&, const std::string&> FailedToSendErrorReport;  ///< with the reason
};

}  // namespace Engine
