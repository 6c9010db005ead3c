#include "map/hub/ProgressPopupViews.h"

#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/localization/Terms.h"

namespace Features::Hub {

void UnlockCropPopupView::Describe(Fields<UnlockCropPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_cropNameText", &UnlockCropPopupView::_cropNameText);
  f("_closeButtonText", &UnlockCropPopupView::_closeButtonText).In("_closeButton");
  f("_cropImage", &UnlockCropPopupView::_cropImage);
  f("_harvestClockDingAudio", &UnlockCropPopupView::_harvestClockDingAudio);
}

void UnlockCropPopupView::PlayShowAudio() { _harvestClockDingAudio->Play(); }
void UnlockCropPopupView::SetCropNameText(std::string cropName) { _cropNameText->Set(std::move(cropName)); }
void UnlockCropPopupView::SetCropImage(const Engine::Sprite& sprite) { _cropImage->SetPicture(sprite); }

void UnlockCropPopupView::SetButtonText(std::string text, bool isOkButton) {
  _closeButtonText->Set(std::move(text));
  auto& button = *_closeButtonText->Owner().Parent();
  button.SetSize({isOkButton ? OkButtonSizeX : LetsHarvestButtonSizeX, button.Size().y});
}

void MapCompletedPopupView::Describe(Fields<MapCompletedPopupView>& f) {
  f.Base<ClosableWindow>();
  f("_titleText", &MapCompletedPopupView::_titleText);
  f("_bodyText", &MapCompletedPopupView::_bodyText);
  f("_okButton", &MapCompletedPopupView::_okButton);
}

void MapCompletedPopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_okButton, OnClose);
}

Task<> MapCompletedPopupView::Init(int startCropNumber, int endCropNumber, bool needLoadResources) {
  namespace Terms = Common::Localization::Map;
  auto title = co_await Common::GetTranslation(Terms::Popups_MapCompletedPopup_popup_map_complete_info1,
                                               {startCropNumber, endCropNumber});
  auto body = co_await Common::GetTranslation(needLoadResources
                                                  ? Terms::Popups_MapCompletedPopup_popup_map_complete_needs_download
                                                  : Terms::Popups_MapCompletedPopup_popup_map_complete_downloaded);
  _titleText->Set(std::move(title));
  _bodyText->Set(std::move(body));
}

}  // namespace Features::Hub
