/*
 * Runs a whole visit: the free wheel, then the paid one if there is a product for it, then the
 * popups that follow. A restoring visit skips the free wheel and returns to a paid wheel that was
 * offered or bought before. The wheels share one LuckyWheelStateData, through which a product that
 * is loaded in the background reaches the free wheel while it turns.
 */
#include "store/wheel/LuckyWheelMainController.h"

#include "base/FrameLoop.h"
#include "common/data/LoaderType.h"
#include "common/player/records/ShopProduct.h"
#include "common/player/records/WheelRecords.h"
#include "store/purchase/api/PaymentRecords.h"
#include "store/wheel/api/LuckyWheelFlags.h"

namespace Features::LuckyWheel {

Task<> LuckyWheelMainController::OnInitialize(LuckyWheelMainStateData data, CancellationToken token) {
  _isRestore = data.RestoreSuperLuckyWheel;
  _visit = std::make_shared<LuckyWheelStateData>(data.ParentTransform, data.LuckyWheelSource, _coinsWait.Token());
  Resources().Attach(_use.Assets);
  auto missingBytes = co_await _use.Assets->GetAssetsDownloadSize(token, {LuckyWheelConsts::SuperLuckyWheelPopup});
  // A restoring visit does not need the feature to be active, so switching it off does not take
  // away a wheel that was already bought. The popup has to be complete in both cases.
  _isSuperLuckyWheelStateResourceReady =
      missingBytes == 0 && (_isRestore || _use.Flags->IsActiveFeature(Common::FeaturesID::SuperLuckyWheel));
}

Task<> LuckyWheelMainController::Running(CancellationToken token) {
  if (_isRestore) {
    if (!_isSuperLuckyWheelStateResourceReady) co_return;
    // Until its wedges have come, a wheel that is paid for stays owed.
    if (!Validate(_use.Configs->SuperOf(*_use.Record.Wheels->Get()))) co_return _use.Record.DropOffer();
    // Only an offer needs the product. A wheel that is paid for turns without a network too.
    if (!_use.Record.IsPaid()) co_await LoadProductBehindLoader(token);
    // An offer without a product cannot be sold, so the visit ends here and the record stays as it
    // is.
    if (!_use.Record.IsPaid() && !_visit->Product) co_return;
  }
  token.ThrowIfCancelled();
  auto background = co_await Children().InitAndRun(_use.Background, _visit->ParentTransform, token);
  token.ThrowIfCancelled();
  if (!_isRestore) co_await RunFreeWheel(token);
  if (_isRestore || _visit->ShouldTransitToSuperLuckyWheel()) {
    // The offer is recorded before its wheel opens. A wheel that is already paid for must not be
    // set back to a mere offer.
    if (!_use.Record.IsPaid()) _use.Record.SetState(Common::SuperLuckyWheelRestoreState::TRIGGERED);
    co_await Children().RunToDispose(_use.SuperWheel, _visit, {.Token = token});
    token.ThrowIfCancelled();
  }
  // Comes after both wheels, so that their prizes are counted up together.
  _coinsWait.Cancel();
  co_await RunAfterWheelPopups(token);
  co_await background->Stop();
}

Task<> LuckyWheelMainController::RunFreeWheel(CancellationToken token) {
  // Counted before the wheel opens, so a visit that is broken off during the spin counts too.
  Update(*_use.VideoAds, [](auto& record) { ++record.CommonLuckyWheelCounter; });
  _use.Record.Save->RequestSave();
  // Not awaited, so a slow answer does not hold up the free wheel.
  if (_isSuperLuckyWheelStateResourceReady) LoadProductUntilAnswered(token).Forget();
  co_await Children().Run(_use.FreeWheel, _visit, {.Token = token});
  token.ThrowIfCancelled();
}

Task<> LuckyWheelMainController::RunAfterWheelPopups(CancellationToken token) {
  auto parent = _visit->ParentTransform;
  // If this popup returns true, the visit ends without the request for a rating.
  if (co_await Children().RunToDisposeForResult(_use.Consent, {parent}, {.Token = token})) co_return;
  token.ThrowIfCancelled();
  co_await Children().RunToDispose(_use.RateUs, {RateUs::RateUsSource::LuckyWheel, parent, _isRestore},
                                   {.Token = token});
}

// False means that no proper answer came and that asking again makes sense. A good answer with an
// empty list gives true and leaves Product null, so there is neither an offer nor another try.
Task<bool> LuckyWheelMainController::TryLoadProduct(CancellationToken token) {
  auto answer = co_await _use.Payments->GetShopProducts(Common::ShopProductsGroupType::LUCKY_WHEEL, token);
  token.ThrowIfCancelled();
  if (answer.Result != Payments::ShopProductsReceivedResult::Ok) co_return false;
  if (!answer.ShopProducts.empty()) _visit->Product = answer.ShopProducts.front();
  co_return true;
}

Task<> LuckyWheelMainController::LoadProductUntilAnswered(CancellationToken token) {
  // Nobody waits for this loop, so its token is also tied to the controller, whose visit it writes
  // to.
  token = GetCancellationToken(token);
  while (!co_await TryLoadProduct(token)) co_await Delay(LoadProductsDelayTime, token);
}

Task<> LuckyWheelMainController::LoadProductBehindLoader(CancellationToken token) {
  auto loader = Children().Create(_use.Loader);
  co_await loader->Initialize(Common::LoaderType::LoadingShop(), token);
  // Tried once, without a look at the result: Running checks the product itself.
  co_await TryLoadProduct(token);
  co_await loader->Execute(token);
  co_await loader->Stop();
}

}  // namespace Features::LuckyWheel
