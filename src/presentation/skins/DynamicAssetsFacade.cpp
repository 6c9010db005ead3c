/*
 * Puts a skin on a view and reports where the two don't fit. ApplyDynamicView has the view collect
 * its parts, then ApplyTasks hands each task to the parts whose key matches and gathers the
 * mismatches as bits. The error or the warnings go back to the caller and also to analytics. What
 * a part throws isn't caught here, so the tasks before it stay applied and no event is sent.
 */
#include <algorithm>
#include <cctype>

#include "assets/features/AssetServiceAnalytics.h"
#include "base/Container.h"
#include "base/Log.h"
#include "presentation/skins/DynamicComponents.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

namespace Common::DynamicAssets {

std::string DynamicAssetsApplyResult::WarningsText() const {
  static constexpr const char* kNames[] = {"DynamicViewWithoutComponents", "DynamicAssetTaskIsNull",
                                           "ComponentWithAssetKeyNotFound", "NotAppliedComponentsFound"};
  std::string text;
  // The bit moves on for each name, matched or not, so the names must stand in the order of the
  // mask's values. Warnings of 6 meet 1, 2, 4 and 8 in turn and give the second and the third
  // name.
  for (int bit = 0; auto* name : kNames) {
    if (Warnings & 1 << bit++) text += (text.empty() ? "" : ", ") + std::string(name);
  }
  return text;
}

class DynamicAssetsFacade : public Object, public IDynamicAssetsFacade {
 public:
  explicit DynamicAssetsFacade(Ref<AssetService::IAssetServiceAnalytics> analytics)
      : _analytics(std::move(analytics)) {}

  DynamicAssetsApplyResult ApplyDynamicView(const DynamicAssetConfig* config, DynamicView& view) override {
    DynamicAssetsApplyResult result;
    // ApplyTasks only reads the list of parts, so it has to be filled before.
    view.UpdateComponents();
    if (config && config->Tasks) {
      result.Warnings = ApplyTasks(*config, view);
    } else {
      std::string error = config ? "dynamic assets tasks is null in config, bundle not valid!"
                                 : "dynamic config is null, bundle not valid!";
      _logger->Error(error);
      result.Error = " " + error;
    }
    auto& name = view.Owner().Name();
    auto key = config ? config->Key : "";
    if (result.HasErrors()) _analytics->SendAssetPackageViewApplyErrorEvent(name, key);
    if (result.HasWarnings()) _analytics->SendAssetPackageViewApplyWarningEvent(name, key, result.WarningsText());
    return result;
  }

 private:
  /// Gives the warnings.
  int ApplyTasks(const DynamicAssetConfig& config, const DynamicView& view) const {
    using namespace DynamicAssetsWarningMask;
    int warnings = None;
    auto warn = [&](int warning, const std::string& text) {
      warnings |= warning;
      _logger->Warning(text);
    };
    auto lower = [](unsigned char c) { return std::tolower(c); };
    auto& name = view.Owner().Name();
    if (view.Components().empty()) {
      warn(DynamicViewWithoutComponents, "dynamic view not contains any components! view name: " + name);
    }
    size_t applied = 0;
    for (auto& task : *config.Tasks) {
      if (!task) {
        warn(DynamicAssetTaskIsNull, "dynamicAssetTask is null. dynamicAssetConfig: key: " + config.Key);
        continue;
      }
      // A copy, because the parts that don't match are erased from it, and the view needs its
      // whole list for the next task.
      auto selected = view.Components();
      // The key of each part is asked for every task, so one part without a key makes the whole
      // call throw, even when the task is meant for another. Case doesn't count: "DEFAULT/icon"
      // matches "default/Icon".
      std::erase_if(selected, [&](auto& each) {
        return !std::ranges::equal(each->AssetKey(), task->AssetKey, {}, lower, lower);
      });
      if (selected.empty()) {
        warn(ComponentWithAssetKeyNotFound,
             "Dynamic component with asset key " + task->AssetKey + " not found in the view " + name);
      }
      for (auto& component : selected) component->ApplyDynamicAssetTask(*task);
      applied += selected.size();
    }
    // With four parts and a single task that matches one of them, 1 < 4 gives the warning.
    if (applied < view.Components().size()) warn(NotAppliedComponentsFound, "Not applied components found");
    return warnings;
  }

  Ref<AssetService::IAssetServiceAnalytics> _analytics;
  Ref<ILogger> _logger = GetLogger<DynamicAssetsFacade>();
};

void InstallDynamicAssets(Container& container) {
  container.Bind<DynamicAssetsFacade>().As<IDynamicAssetsFacade>().Single();
  Engine::RegisterComponents<DynamicView, DynamicGameObject, DynamicRectTransform, DynamicText, DynamicImage,
                             DynamicCanvasSpriteRenderer, DynamicSpriteRenderer>();
}

}  // namespace Common::DynamicAssets
