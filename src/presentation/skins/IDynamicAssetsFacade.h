#pragma once

#include <string>

class Container;

namespace Common::DynamicAssets {

struct DynamicAssetConfig;
class DynamicView;

namespace DynamicAssetsWarningMask {
enum : int {
  None = 0,
  DynamicViewWithoutComponents = 1,
  DynamicAssetTaskIsNull = 2,
  ComponentWithAssetKeyNotFound = 4,
  NotAppliedComponentsFound = 8,
};
}

struct DynamicAssetsApplyResult {
  std::string Error;
  int Warnings = DynamicAssetsWarningMask::None;

  bool HasErrors() const { return !Error.empty(); }
  bool HasWarnings() const { return Warnings != DynamicAssetsWarningMask::None; }
  /// The names of the warnings, joined with ", ".
  std::string WarningsText() const;
};

struct IDynamicAssetsFacade {
  virtual ~IDynamicAssetsFacade() = default;
  /// Puts a skin on a view; without a skin the result has an error. Fails where a component has no key or can't do
  /// what its task says.
  virtual DynamicAssetsApplyResult ApplyDynamicView(const DynamicAssetConfig* config, DynamicView& view) = 0;
};

void InstallDynamicAssets(Container& container);

}  // namespace Common::DynamicAssets
