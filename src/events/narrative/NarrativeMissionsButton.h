#pragma once
#include "events/narrative/NarrativeAssets.h"
#include "events/narrative/api/NarrativeInMissionsPopup.h"
#include "events/pass/api/IMissionsPopupViewModel.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

namespace Features::Narrative {

/// Asks for the story's skin on further views of the missions popup. A request is lost while that isn't open.
class NarrativeDynamicDataObserver : public Object {
 public:
  using Views = std::vector<Engine::Link<Common::DynamicAssets::DynamicView>>;
  Event<const Views&> DataApplyRequested;
  void RequestApplyData(const Views& dynamicViews) const { DataApplyRequested(dynamicViews); }
};

/// Shows the narrative button of the missions popup with its bell, and skins it and the icons of the energy.
class NarrativeMissionsPopupControllerImplementation : public NarrativeMissionsPopupController {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<NarrativeDynamicDataObserver> SkinRequests;
    Ref<NarrativeAssetHolder> Holder;
    Ref<NarrativeStateProvider> State;
    Ref<NarrativeEventDataProvider> Event;
    Ref<NarrativeDataProvider> Data;
    Ref<Missions::IMissionsPopupViewModel> Popup;
    Ref<Missions::INarrativeButtonViewModel> Button;
  };
  explicit NarrativeMissionsPopupControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  void UpdateNarrativeIcons() const;
  void ApplyConfigToDynamicViews(const NarrativeDynamicDataObserver::Views& views) const;
  void UpdateNarrativeBell() const { _use.Button->SetBellAmount(_use.Data->NotCollectedPiecesCount()); }

  Needs _use;
};

}  // namespace Features::Narrative
