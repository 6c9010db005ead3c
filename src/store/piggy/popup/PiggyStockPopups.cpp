#include "store/piggy/popup/PiggyStockPopups.h"

#include "common/localization/Localization.h"
#include "store/piggy/PiggyTerms.h"

namespace Features::Piggy {

static Task<std::string> NoTitle() { co_return ""; }

static Common::GenericPopupRequest MessageOf(Engine::Link<Engine::Node> parent, Common::LocalizationConstantData text) {
  constexpr int kTextContainerWidth = 1120, kButtonsSpacing = 10;
  return {parent,
          NoTitle(),
          Common::GetTranslation(std::move(text)),
          {Common::PopupButtonConfiguration::Ok()},
          Common::PopupClosing::Backdrop,
          kTextContainerWidth,
          kButtonsSpacing};
}

Common::GenericPopupRequest GetPiggyNoInternetPopupRequest(Engine::Link<Engine::Node> parent) {
  return MessageOf(parent, Common::Localization::Piggy::PiggyMainPopup_NoInternetPopupText);
}

Common::GenericPopupRequest GetPiggyPurchaseInterruptedRequest(Engine::Link<Engine::Node> parent) {
  return MessageOf(parent, Common::Localization::Piggy::PiggyPurchasInterruptedPopup_Text);
}

}  // namespace Features::Piggy
