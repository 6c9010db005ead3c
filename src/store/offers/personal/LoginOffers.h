#pragma once
#include "common/data/JsonData.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/repositories/DeviceRepositories.h"
#include "common/time/ITimeService.h"
#include "session/compliance/api/IPlayerTraces.h"

// What decides whether the player's coming counts as a login for the offers, and as which.

namespace Features::Offers {

/// A period begins with a login and lasts 24 hours.
struct LoginPersonalOfferData : Common::JsonData {
  double PersonalOfferLoginTimestamp = 0;
  std::int32_t PersonalOfferLoginCounter = 0;

  bool IsSameDay(double currentTime) const { return currentTime - PersonalOfferLoginTimestamp < 86'400; }
  static void Describe(Fields<LoginPersonalOfferData>& f);
};

struct PersonalOffersData : Common::JsonData {
  std::map<std::string, LoginPersonalOfferData> LoginOffersData;  ///< by the user's id

  /// Counts a login; the first of a period is 1.
  int ProcessLoginCounter(const std::string& userId, double currentTime);
  static void Describe(Fields<PersonalOffersData>& f);
};

/// A record that can't be read starts anew.
class PersonalOffersDataRepository : public Common::StoredRepository<PersonalOffersData>,
                                     public Common::IPostBaseInitialize,
                                     public ::Features::Compliance::IPlayerTraces {
 public:
  static constexpr auto Key = "PersonalOffersData";

  PersonalOffersDataRepository(Named<Common::IDataProvider, Common::DataProviderId::DravPlist> store,
                               Ref<Common::IRequestSaveNotifier> saveNotifier, Ref<Common::ITimeService> time)
      : StoredRepository(std::move(store), saveNotifier, Key), _time(std::move(time)) {}

  Task<> Initialize() override;
  void Erase() override;

 private:
  Ref<Common::ITimeService> _time;
};

/// A long stay in the background counts as a new login.
class PersonalOfferResumeCooldown : public Object, public Common::IBootstrapInitialize {
 public:
  static constexpr double Cooldown = 900;  ///< seconds

  PersonalOfferResumeCooldown(Ref<Common::IApplicationLifecycleNotifier> lifecycle, Ref<Common::ITimeService> time)
      : _lifecycle(std::move(lifecycle)), _time(std::move(time)) {}

  Task<> Initialize() override;
  bool IsCooldownTriggered() const { return _isCooldownTriggered; }
  void ResetTimer() {
    _cooldownEndTimestamp = 0;
    _isCooldownTriggered = false;
  }

 private:
  Ref<Common::IApplicationLifecycleNotifier> _lifecycle;
  Ref<Common::ITimeService> _time;
  double _cooldownEndTimestamp = 0;
  bool _isCooldownTriggered = false;
  Subscription _pauses;
};

}  // namespace Features::Offers
