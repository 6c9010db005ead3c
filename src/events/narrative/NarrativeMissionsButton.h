#pragma once
#include "events/narrative/NarrativeAssets.h"
#include "events/narrative/api/NarrativeInMissionsPopup.h"
#include "events/pass/api/IMissionsPopupViewModel.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

namespace Features::Narrative {

/// Shows the narrative button of the missions popup with its bell, and skins it and the icons of the energy.
class NarrativeMissionsButtonController : public NarrativeMissionsPopupController {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<NarrativeAssetHolder> Holder;
    Ref<NarrativeStateProvider> State;
    Ref<NarrativeEventDataProvider> Event;
    Ref<NarrativeDataProvider> Data;
    Ref<Missions::IMissionsPopupViewModel> Popup;
    Ref<Missions::INarrativeButtonViewModel> Button;
  };
  explicit NarrativeMissionsButtonController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  void UpdateNarrativeIcons() const;
  void UpdateNarrativeBell() const { _use.Button->SetBellAmount(_use.Data->NotCollectedPiecesCount()); }

  Needs _use;
};

}  // namespace Features::Narrative
