#include "store/offers/personal/states/TriggerStates.h"

#include "base/SharedTask.h"
#include "base/Timeout.h"
#include "common/localization/Localization.h"
#include "framework/controllers/RunController.h"
#include "store/offers/OffersTerms.h"
#include "store/offers/personal/states/ShowPersonalOfferPopupState.h"

namespace Features::Offers {

Task<StackInstruction> TriggerPersonalOfferState::RunningForResult(CancellationToken token) {
  if (!_use.Offers->IsFeatureAvailable() || _use.Observer->ActiveOffer()) co_return Exit();

  SharedTask<OfferRef> triggered = _use.Offers->TriggerOffer(Payload(), {});
  Deadline loaderIsDue(LoaderDelay, Clock::Real);
  while (!triggered.IsDone() && !loaderIsDue.IsOver()) co_await NextFrame(token);
  Ref<ControllerBase> loader;
  if (!triggered.IsDone()) {
    auto text = co_await Common::GetTranslation(Common::Localization::PersonalOffers::PersonalOfferLoader_LoadingText);
    token.ThrowIfCancelled();
    loader = co_await Children().Run(_use.Loader, {_use.Overlay->Transform(), text}, {.Token = token});
  }
  OfferRef offer;
  try {
    offer = co_await WithTimeout(WithToken(triggered, token));
  } catch (const TimedOut&) {           // the badge will show it
  } catch (const OperationCanceled&) {  // by a change of the user, or the token says so below
  }
  token.ThrowIfCancelled();
  if (loader) co_await TryStop(loader);
  if (offer) co_return GoTo(_use.Popup).IgnoreInHistory().WithPayload(offer);
  Logger().Debug("No offers found");
  co_return Exit();
}

Task<StackInstruction> LoginPersonalOfferState::RunningForResult(CancellationToken) {
  if (auto active = _use.Observer->ActiveOffer()) co_return GoTo(_use.Popup).IgnoreInHistory().WithPayload(active);
  int logins = 0;
  Common::Update(*_use.Logins, [&](auto& data) {
    logins = data.ProcessLoginCounter(_use.Device->Get()->UserID, _use.Time->GetCurrentTime());
  });
  auto trigger = logins == 1 ? PersonalOfferTrigger::Login : PersonalOfferTrigger::SecondLogin;
  co_return GoTo(_use.Trigger).IgnoreInHistory().WithPayload({trigger});
}

}  // namespace Features::Offers
