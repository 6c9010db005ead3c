#pragma once
#include "common/flags/ISegmentationProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "session/compliance/api/Consent.h"

namespace Features::Compliance {

/// The system's permission to track, on devices that ask for one.
struct IIdfaService {
  virtual ~IIdfaService() = default;
  virtual bool IsFeatureEnabled() const = 0;
  /// The system's question follows a popup whatever the player has answered there.
  virtual bool IsNewFlowEnabled() const = 0;
  virtual bool WasIdfaPopupProcessed() const = 0;
  /// Asked when a popup has closed: whether the system's question follows.
  virtual bool Show() const = 0;
  virtual bool IsIdfaShouldShow() const = 0;
  /// The device asks for the permission, so the preparation popup takes the consent popup's place.
  virtual bool CheckIdfaDeviceVersion() const = 0;
};

/// A device that doesn't ask.
struct IdfaServiceMock : IIdfaService {
  bool IsFeatureEnabled() const override { return false; }
  bool IsNewFlowEnabled() const override { return false; }
  bool WasIdfaPopupProcessed() const override { return true; }
  bool Show() const override { return true; }
  bool IsIdfaShouldShow() const override { return false; }
  bool CheckIdfaDeviceVersion() const override { return false; }
};

struct ConsentShowConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "consent_popup_configs";
  std::int32_t Level = 0;  ///< of the main map, from which on either popup may come
  static void Describe(Fields<ConsentShowConfigData>& f);
};

/// Knows when the consent popup or the preparation popup is due.
class ConsentService : public IConsentService {
 public:
  struct Needs {
    Ref<IIdfaService> Idfa;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::VideoAdPlayerData>> VideoAds;
    Ref<Common::IOptionsMonitor<ConsentShowConfigData>> Config;
  };
  explicit ConsentService(Needs needs) : _use(std::move(needs)) {}

  bool IsConsentEnable(int commonWheelCounter) const override;
  bool IsLevelCorrectForConsent() const override;
  bool IsConsentFeatureEnabled() const override;
  bool IsPreparationEnable(int commonWheelCounter) const;
  /// The game has ended while the consent popup was open.
  bool IsConsentUnanswered() const;

 private:
  Needs _use;
};

}  // namespace Features::Compliance
