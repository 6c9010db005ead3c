/*
 * Describes the device's alerts and runs one of them. The static makers choose translation keys
 * and flags, OnInitialize turns the keys into texts, and RunningForResult hands those to the
 * device and ends with its answer. The texts must be complete before the alert is shown, which is
 * why they are fetched while initializing.
 */
#include "presentation/windows/alerts/NativePopupController.h"

#include "common/player/storage/SaveTroubles.h"
#include "presentation/localization/Terms.h"

namespace Common {
namespace Terms = Localization::CommonTerms;

// The positive and negative keys stay at their defaults, so OK is the single button and the answer
// for it is Neutral.
NativeAlertConfig NativeAlertConfig::Notice(LocalizationConstantData title, LocalizationConstantData message) {
  return {.TitleKey = std::move(title),
          .MessageKey = std::move(message),
          .NeutralButtonKey = Terms::Common_Uppercase_Ok,
          .IsCancellable = true};
}

// Same look as a notice, but the flag makes the controller remind SaveTroubles when the alert is
// initialized.
static NativeAlertConfig Failure(LocalizationConstantData title, LocalizationConstantData message) {
  auto alert = NativeAlertConfig::Notice(std::move(title), std::move(message));
  alert.IsOfFailure = true;
  return alert;
}

NativeAlertConfig NativeAlertConfig::NoInternet() {
  return Failure(Localization::Map::DownloadErrorMessage_Attention, Terms::NoInternetPopup_Text);
}
NativeAlertConfig NativeAlertConfig::StoreIsNotAvailable() {
  return Failure(Localization::Map::DownloadErrorMessage_Attention,
                 Terms::StoreIsNotAvailablePopup_AndroidGoogleStoreText);
}
NativeAlertConfig NativeAlertConfig::DownloadFailed() {
  return Failure(Localization::Map::DownloadErrorMessage_DownloadFailedTitle,
                 Localization::Map::DownloadErrorMessage_DownloadFailedText);
}
NativeAlertConfig NativeAlertConfig::ProductIsNotPurchasable() {
  return Failure(Localization::DynamicStore::Payments_ProductIsNotPurchasable_Title,
                 Localization::DynamicStore::Payments_ProductIsNotPurchasable_Body);
}
// Asks for a choice: it has two buttons and, unlike a notice, keeps IsCancellable false.
NativeAlertConfig NativeAlertConfig::ContactSupportConfirm() {
  return {.TitleKey = Localization::SettingsPopup::ContactSupportPopup_Title,
          .MessageKey = Localization::SettingsPopup::ContactSupportPopup_Body,
          .PositiveButtonKey = Terms::Common_Uppercase_Ok,
          .NegativeButtonKey = Terms::Common_Cancel};
}

// The config is taken by value, so the coroutine owns the keys across all its awaits.
Task<Engine::AlertText> Translate(NativeAlertConfig config) {
  Engine::AlertText text;
  text.Title = co_await GetTranslation(config.TitleKey);
  text.Message = co_await GetTranslation(config.MessageKey);
  text.Positive = co_await GetTranslation(config.PositiveButtonKey);
  text.Neutral = co_await GetTranslation(config.NeutralButtonKey);
  text.Negative = co_await GetTranslation(config.NegativeButtonKey);
  text.CanBeCancelled = config.IsCancellable;
  co_return text;
}

Task<> NativePopupController::OnInitialize(NativeAlertConfig config, CancellationToken) {
  // Done before the first await, so the reminder stands even if translating fails. Without
  // SaveTroubles bound, the step is skipped.
  if (config.IsOfFailure && _troubles) _troubles->Remind();
  _text = co_await Translate(std::move(config));
}

Task<Engine::AlertAnswer> NativePopupController::RunningForResult(CancellationToken token) {
  return Engine::Device().Alerts->Show(_text, std::move(token));
}

}  // namespace Common
