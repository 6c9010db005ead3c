#include "app/splash/DynamicHints.h"

#include "base/Utf8.h"
#include "common/flags/FeaturesID.h"
#include "presentation/localization/Terms.h"

namespace Common {

void DynamicHintsConfig::Describe(Fields<DynamicHintsConfig>& f) { f("hints", &DynamicHintsConfig::Hints); }

Task<> DynamicHintsConfigurator::Initialize() {
  int index = _use.Unsynced->Get()->DynamicHintsCounter;
  auto config = _use.Config->CurrentValue();
  auto& hints = config->Hints;
  if (_use.Segmentation->IsActiveFeature(FeaturesID::DynamicHints) && !hints.empty()) {
    index = int(unsigned(index) % hints.size());
    if (_use.Splash->View) _use.Splash->View->SetHintText(hints[size_t(index)]);
    ++index;
  }
  Update(*_use.Unsynced, [index](UnsyncedData& data) { data.DynamicHintsCounter = index; }, UpdateReasonType::Common);
  return {};
}

Task<> SplashScreenUserIdSetter::Initialize() {
  auto data = _unsyncedDataRepository->Get();
  auto view = _splashScreen->View;
  if (!view || (IsBlank(data->SupportToken) && IsBlank(data->UserID))) return {};
  view->ShowContactUsButton();
  if (!data->IsUserBanned && !IsBlank(data->UserID)) ShowUserId(view, data->UserID).Forget();
  return {};
}

Task<> SplashScreenUserIdSetter::ShowUserId(Engine::Link<SplashScreenView> view, std::string userId) {
  auto text = co_await GetTranslation(Localization::CommonTerms::LoadingScreen_UserIdText, {userId});
  view->SetUserId(text);
}

}  // namespace Common
