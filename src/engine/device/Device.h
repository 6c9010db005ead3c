#pragma once
#include <functional>
#include <string>

#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Task.h"
#include "base/WallClock.h"

namespace Engine {

enum class DeviceKind { Unknown, Handheld, Console, Desktop };

struct DeviceFacts {
  std::string ApplicationVersion = "1.0.0";
  std::string Name, Model;
  std::string Manufacturer, AdvertisingId;  ///< empty: unknown
  std::string SystemName, SystemVersion;    ///< "Linux", "6.1.0"
  DeviceKind Kind = DeviceKind::Unknown;
  std::string Language;  ///< two letters: "en"
  std::string Region;    ///< two letters: "US"; empty: unknown
  int MemoryMegabytes = 0;
  float DotsPerInch = 0;  ///< 0: unknown
};

/// How the device reaches the net. The numbers are those that the game's data uses.
enum class Reachability { None = 0, Carrier = 1, LocalNetwork = 2 };

enum class AlertAnswer { Unknown = 0, Positive = 1, Neutral = 2, Negative = 3, Cancelled = -1 };

struct AlertText {
  std::string Title, Message;
  std::string Positive, Neutral, Negative;  ///< of the buttons; an empty one isn't there
  bool CanBeCancelled = false;              ///< by the back key or a touch beside it
};

/// Messages in the system's own way, above everything.
struct IAlerts {
  virtual ~IAlerts() = default;
  /// Goes away when the token is cancelled.
  virtual Task<AlertAnswer> Show(AlertText text, CancellationToken token) = 0;
};

/// What reminds the player while the game isn't in use.
struct Notification {
  int Id = 0;  ///< a later one of the same id replaces it
  std::string Title, Text;
  IWallClock::Moment At;
  std::string Data;  ///< comes back when the player opens the game with it
};
struct INotifications {
  virtual ~INotifications() = default;
  virtual void Schedule(Notification notification) = 0;
  virtual void Cancel(int id) = 0;  ///< waiting or shown
  /// The data of the one that opened the game; empty: none did.
  virtual std::string OpenedWith() const = 0;
};

/// What the device does for the game beside screen, touch and sound. At the start these are the desktop's; tests put
/// their own in their place.
struct DeviceServices {
  DeviceFacts Facts;
  std::function<Reachability()> FindReachability;
  /// Since the device started, sleep included. Setting the date doesn't move it.
  std::function<std::chrono::milliseconds()> Uptime;
  /// Shows an address outside of the game. Only reached through OpenAddress.
  std::function<bool(const std::string& address)> Open;
  std::function<void(bool show)> ShowKeyboard;
  Ref<IAlerts> Alerts;
  Ref<INotifications> Notifications;
};
DeviceServices& Device();

/// Opens a page of the web or a store, a mail, or a document that came with the game: "document:terms-of-service" is
/// the page of that name in content/documents. False when the address is of another kind or nothing can show it.
bool OpenAddress(const std::string& address);

}  // namespace Engine
