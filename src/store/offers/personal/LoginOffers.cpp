/*
 * Keeps the login counts of the personal offers by user, and notices when the app returns from a
 * long pause. Counts live in a stored record from which ended periods are dropped at loading. The
 * pause watch is separate: it keeps its state in memory and holds its trigger until ResetTimer.
 */
#include "store/offers/personal/LoginOffers.h"

namespace Features::Offers {

void LoginPersonalOfferData::Describe(Fields<LoginPersonalOfferData>& f) {
  f("PersonalOfferLoginTimestamp", &LoginPersonalOfferData::PersonalOfferLoginTimestamp);
  f("PersonalOfferLoginCounter", &LoginPersonalOfferData::PersonalOfferLoginCounter);
}

void PersonalOffersData::Describe(Fields<PersonalOffersData>& f) {
  f("PersonalOffersData", &PersonalOffersData::LoginOffersData);
}

// Later logins don't move the period's start. Logins at 1000, 5000 and 87400 seconds return 1, 2
// and 1, as the last is exactly 86400 after the first and opens a new period.
int PersonalOffersData::ProcessLoginCounter(const std::string& userId, double currentTime) {
  auto [found, isNew] = LoginOffersData.try_emplace(userId);
  auto& period = found->second;
  if (isNew || !period.IsSameDay(currentTime)) {
    period.PersonalOfferLoginTimestamp = currentTime;
    period.PersonalOfferLoginCounter = 0;
  }
  return ++period.PersonalOfferLoginCounter;
}

Task<> PersonalOffersDataRepository::Initialize() {
  auto data = DataProvider()->Get<PersonalOffersData>(Key).value_or(PersonalOffersData());
  auto ended = std::erase_if(data.LoginOffersData,
                             [this](auto& entry) { return !entry.second.IsSameDay(_time->GetCurrentTime()); });
  SetLoaded(std::make_shared<PersonalOffersData>(std::move(data)));
  // Loading alone needs no save; one is asked for when an ended period was dropped.
  if (ended) SetNeedSave(true);
  return {};
}

void PersonalOffersDataRepository::Erase() {
  SetLoaded(std::make_shared<PersonalOffersData>());
  SetNeedSave(false);
  DataProvider()->Remove(Key);
}

Task<> PersonalOfferResumeCooldown::Initialize() {
  _pauses = _lifecycle->ApplicationPauses.Subscribe(this, [this](bool isPaused) {
    if (isPaused) {
      // A pause at 1000 sets the end to 1900: a return at 1900 doesn't trigger yet, one at 1901
      // does. A later short pause doesn't undo the trigger.
      _cooldownEndTimestamp = _time->GetCurrentTime() + Cooldown;
    } else {
      _isCooldownTriggered |= _cooldownEndTimestamp < _time->GetCurrentTime();
    }
  });
  return {};
}

}  // namespace Features::Offers
