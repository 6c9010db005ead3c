#pragma once
#include "engine/graphics/Texture.h"
#include "farm/crop-master/popups/PicksTextView.h"
#include "farm/crop-master/rules/CropMasterData.h"
#include "presentation/windows/UIWindow.h"

namespace Features::CropMaster {

/// What one crate costs and gives.
class CrateInfoView : public Engine::Component {
 public:
  Task<> Init(CropProgressionData progression);
  /// Marks the player's crate, with the player's picture if there is one.
  void ShowPin(const Ref<Engine::Texture>& picture);
  CrateType Crate() const { return _crateType; }
  static void Describe(Fields<CrateInfoView>& f);

 private:
  CrateType _crateType{};
  Engine::Link<Engine::Text> _minStarsText;
  Engine::Link<PicksTextView> _pickText;
  Engine::Link<Engine::Node> _noPicks, _pin;
  Engine::Link<Engine::Image> _pinPicture;
};

/// All crates of a crop, and how far the stars are.
class InfoPopupView : public Common::UIWindow {
 public:
  Event<> OkClicked, HowToClicked;
  Task<> Init(CropProgressionData progression, Ref<Engine::Texture> playerImage);
  static void Describe(Fields<InfoPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _howToButton, _okButton;
  Engine::Link<Engine::Text> _starsCountText, _starsInCropText, _nextCrateText;
  Engine::Link<Engine::Image> _progress;
  std::vector<Engine::Link<CrateInfoView>> _cratesInfo;  // by CrateType
};

class HowToPopupView : public Common::UIWindow {
 public:
  Event<> OkClicked, CloseClicked;
  static void Describe(Fields<HowToPopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _okButton, _closeButton;
};

/// Says from which crop on there are crates.
class PreviewPopupView : public Common::UIWindow {
 public:
  Event<> OkClicked;
  Task<> Init(int openingCrop);
  static void Describe(Fields<PreviewPopupView>& f);

 protected:
  void OnCreated() override {
    UIWindow::OnCreated();
    Bind(_ctaButton, OkClicked);
  }

 private:
  Engine::Link<Engine::Button> _ctaButton;
  Engine::Link<Engine::Text> _openingText;
};

}  // namespace Features::CropMaster
