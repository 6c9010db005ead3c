#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/records/TutorialRecords.h"
#include "common/player/repositories/IRepository.h"
#include "farm/deco/service/DecoReports.h"

namespace Features::Deco {

/// Which lessons of the store the player has had.
class DecoStoreTutorialFacade : public Object {
 public:
  DecoStoreTutorialFacade(Ref<Common::IRepository<Common::ITutorialDataPart>> tutorials,
                          Ref<DecoCollectionAnalytics> analytics)
      : _tutorials(std::move(tutorials)), _analytics(std::move(analytics)) {}

  bool IsDecoStoreLobbyBadgeComplete() const { return Is(&Flags::DecoStoreLobbyBadgeComplete); }
  bool IsDecoStorePopup1Completed() const { return Is(&Flags::DecoStorePopup1Completed); }
  bool IsDecoStoreStarterKitCompleted() const { return Is(&Flags::DecoStoreStarterKitCompleted); }
  bool IsDecoStorePopup2Completed() const { return Is(&Flags::DecoStorePopup2Completed); }
  bool IsDecoStoreInfoPopupCompleted() const { return Is(&Flags::DecoStoreInfoPopupCompleted); }

  void SetDecoStoreLobbyBadgeComplete() { Set(&Flags::DecoStoreLobbyBadgeComplete); }
  void SetDecoStorePopup1Completed() { Set(&Flags::DecoStorePopup1Completed); }
  void SetDecoStoreStarterKitCompleted() { Set(&Flags::DecoStoreStarterKitCompleted); }
  void SetDecoStorePopup2Completed() { Set(&Flags::DecoStorePopup2Completed); }
  void SetDecoStoreInfoPopupCompleted() {
    Set(&Flags::DecoStoreInfoPopupCompleted);
    _analytics->SendTutorialImpression(DecoCollectionEventNames::DecoStoreInfoPopupTutorial);
  }

  /// The item that the first purchase is taught with stands first.
  bool ShouldSortDecoStoreInTutorialOrder() const { return !IsDecoStorePopup2Completed(); }
  bool ShouldShowDecoStoreIntroInFarm() const {
    return IsDecoStorePopup2Completed() && !IsDecoStoreInfoPopupCompleted();
  }
  bool IsLastFarmTutorialCompleted() const {
    auto& farm = _tutorials->Get()->TutorialFlags->Farm;
    return farm && farm->SecondTaskComplete;
  }

 private:
  using Flags = Common::DecoCollectionTutorialFlags;
  bool Is(bool Flags::* flag) const {
    auto& flags = _tutorials->Get()->TutorialFlags->DecoCollection;
    return flags && (*flags).*flag;
  }
  void Set(bool Flags::* flag) {
    Update(*_tutorials, [&](auto& tutorials) {
      auto& flags = tutorials.TutorialFlags->DecoCollection;
      if (!flags) flags = std::make_shared<Flags>();
      (*flags).*flag = true;
    });
  }

  Ref<Common::IRepository<Common::ITutorialDataPart>> _tutorials;
  Ref<DecoCollectionAnalytics> _analytics;
};

}  // namespace Features::Deco
