#pragma once
#include "engine/graphics/Sprite.h"
#include "presentation/windows/ClosableWindow.h"

namespace Common {
class Audio;
}
namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Features::Hub {

/// Names the crop whose levels are all won now.
class UnlockCropPopupView : public Common::ClosableWindow {
 public:
  static constexpr auto TemplateKey = "CropUnlockedPopup";
  static constexpr float OkButtonSizeX = 380, LetsHarvestButtonSizeX = 600;

  void PlayShowAudio();
  void SetButtonText(std::string text, bool isOkButton);
  void SetCropNameText(std::string cropName);
  void SetCropImage(const Engine::Sprite& sprite);
  static void Describe(Fields<UnlockCropPopupView>& f);

 private:
  Engine::Link<Engine::Text> _cropNameText, _closeButtonText;
  Engine::Link<Engine::Image> _cropImage;
  Engine::Link<Common::Audio> _harvestClockDingAudio;
};

/// Both of its buttons raise OnClose.
class MapCompletedPopupView : public Common::ClosableWindow {
 public:
  /// The crops are counted from 1.
  Task<> Init(int startCropNumber, int endCropNumber, bool needLoadResources);
  static void Describe(Fields<MapCompletedPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Text> _titleText, _bodyText;
  Engine::Link<Engine::Button> _okButton;
};

}  // namespace Features::Hub
