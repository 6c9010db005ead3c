/*
 * Declares the states behind the crate info, how-to and preview popups. Each opens its window on
 * the map's canvas and takes its data and its ways onward from what it is constructed with. The
 * info and how-to states hold factories for each other, so a player can go back and forth between
 * them.
 */
#pragma once
#include "farm/crop-master/popups/InfoPopupViews.h"
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"

namespace Features::CropMaster {

// Decides whether opening the info popup is reported: FromMap is, FromHowTo isn't.
enum class InfoPopupOpening { FromMap, FromHowTo };
// Declared ahead because the two states name each other in their factories.
class HowToPopupState;

/// The player's crate among all of the crop's. It and the explanation take each other's place.
class InfoPopupState : public Common::WindowState<CratesInfoPopupView, InfoPopupOpening>,
                       public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Ref<CropMasterAnalytics> Analytics;
    Ref<Map::Views::MapCanvas> Canvas;
    Optional<Map::IFacebookPictureService> Pictures;
    Factory<HowToPopupState> HowTo;
  };
  explicit InfoPopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  Needs _use;
};

class HowToPopupState : public Common::WindowState<HowToPopupView>, public Common::UseBackgroundAttribute {
 public:
  struct Needs {
    Ref<CropMasterAnalytics> Analytics;
    Ref<Map::Views::MapCanvas> Canvas;
    Factory<InfoPopupState> Info;
  };
  explicit HowToPopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  // Leads to the info popup with FromHowTo instead of just ending the flow.
  Task<> OnClose() override;

 private:
  Needs _use;
};

class PreviewPopupState : public Common::WindowState<PreviewPopupView>, public Common::UseBackgroundAttribute {
 public:
  PreviewPopupState(Ref<CropMasterFacade> facade, Ref<Map::Views::MapCanvas> canvas)
      : _facade(std::move(facade)), _canvas(std::move(canvas)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  Ref<CropMasterFacade> _facade;
  Ref<Map::Views::MapCanvas> _canvas;
};

}  // namespace Features::CropMaster
