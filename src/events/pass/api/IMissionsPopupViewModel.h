#pragma once

#include <vector>

#include "common/rewards/Sku.h"
#include "engine/scene/Node.h"
#include "presentation/skins/DynamicView.h"

// What other features see of the missions popup. Only for as long as the popup is open.

namespace Features::Missions {

struct MissionCellInfo {
  Engine::Link<Engine::Node> Transform;  ///< its x counts from the middle of the popup
  bool HasNarrativeEnergy = false;       ///< among the rewards of the mission in play
};

class IMissionsPopupViewModel {
 public:
  virtual ~IMissionsPopupViewModel() = default;

  virtual Engine::Link<Engine::Node> Transform() const = 0;
  virtual Engine::Link<Engine::Node> NarrativeButtonTransform() const = 0;
  virtual bool IsNarrativeButtonActive() const = 0;
  /// The button is hidden until this is called.
  virtual void InitializeNarrativeButton(bool showNarrativeButton) = 0;
  /// The icons of that reward which take a skin, cell by cell.
  virtual std::vector<Engine::Link<Common::DynamicAssets::DynamicView>> GetDynamicViews(Common::SkuId skuId) const = 0;
  /// The cells that are shown, from left to right.
  virtual std::vector<MissionCellInfo> MissionCells() const = 0;
};

class INarrativeButtonViewModel {
 public:
  virtual ~INarrativeButtonViewModel() = default;

  /// None while the popup is closed.
  virtual Engine::Link<Common::DynamicAssets::DynamicView> DynamicView() const = 0;
  /// 0 hides the bell.
  virtual void SetBellAmount(int amount) = 0;
};

}  // namespace Features::Missions
