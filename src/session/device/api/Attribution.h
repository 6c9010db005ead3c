#pragma once

#include <string>

#include "base/Event.h"
#include "base/Object.h"

// How the player came to the game, as the attribution service tells it.
namespace Features::Device {

struct IQuillfenCouponObserver {
  virtual ~IQuillfenCouponObserver() = default;
  /// Tells the gift code of a link that opened the game; each code once.
  Event<const std::string&> CouponCodeChanged;
};

struct IQuillfenDeepLinkObserver {
  virtual ~IQuillfenDeepLinkObserver() = default;
  Event<const std::string&> DeepLinkChanged;
};

/// What is known in this run; nothing of it is stored. One for the application, also bound under both observers.
class QuillfenData : public Object, public IQuillfenCouponObserver, public IQuillfenDeepLinkObserver {
 public:
  std::string AppsflyerId;  ///< of this installation
  bool IsFirstLaunch = false, IsOrganic = false;
  bool IsStatusGetFailed = false;
  std::string SourceId, CampaignId, ChannelId, ReferrerCustomerId;  ///< of the campaign that brought the player

  const std::string& CouponCode() const { return _couponCode; }
  const std::string& DeepLink() const { return _deepLink; }
  void SetCouponCode(std::string code) { Change(_couponCode, std::move(code), CouponCodeChanged); }
  void SetDeepLink(std::string link) { Change(_deepLink, std::move(link), DeepLinkChanged); }

 private:
  static void Change(std::string& held, std::string value, const Event<const std::string&>& changed) {
    if (held == value) return;
    held = value;
    changed.SafeInvoke(value);
  }

  std::string _couponCode, _deepLink;
};

}  // namespace Features::Device
