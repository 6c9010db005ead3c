#pragma once
#include "base/Container.h"
#include "common/localization/Localization.h"
#include "engine/device/Device.h"
#include "framework/controllers/Controller.h"

namespace Common {
class SaveTroubles;

/// A message in the device's own way. An empty text is no button.
struct NativeAlertConfig {
  LocalizationConstantData TitleKey, MessageKey;
  LocalizationConstantData PositiveButtonKey = {}, NeutralButtonKey = {}, NegativeButtonKey = {};
  bool IsCancellable = false;  ///< without a button, by the back key or a touch beside it
  bool IsOfFailure = false;    ///< something can't be done now; a full disk may be the reason

  /// An alert with a button that only closes it.
  static NativeAlertConfig Notice(LocalizationConstantData title, LocalizationConstantData message);
  static NativeAlertConfig NoInternet();
  static NativeAlertConfig StoreIsNotAvailable();
  static NativeAlertConfig DownloadFailed();
  static NativeAlertConfig ProductIsNotPurchasable();
  static NativeAlertConfig ContactSupportConfirm();
};

Task<Engine::AlertText> Translate(NativeAlertConfig config);

/// Asks and ends with the button that was pressed.
class NativePopupController : public ControllerWithResult<NativeAlertConfig, Engine::AlertAnswer> {
 public:
  explicit NativePopupController(Optional<SaveTroubles> troubles) : _troubles(std::move(troubles)) {}

 protected:
  Task<> OnInitialize(NativeAlertConfig config, CancellationToken token) override;
  Task<Engine::AlertAnswer> RunningForResult(CancellationToken token) override;

 private:
  Optional<SaveTroubles> _troubles;
  Engine::AlertText _text;
};

}  // namespace Common
