/*
 * Loads skins from a bundle file and puts them on views made from templates, with analytics that
 * send nothing. SkinBundle registers the atlases and parses the configurations.
 * DynamicAssetEmulator lets one of them be chosen by key and put on or taken off a single view,
 * while the other two emulators build views of several parts and skin each with its own
 * configuration. All of them apply skins through the facade.
 */
#include "presentation/skins/emulator/DynamicAssetEmulator.h"

#include "assets/features/AssetServiceAnalytics.h"
#include "base/Container.h"
#include "base/Log.h"
#include "common/rewards/Sku.h"
#include "engine/content/Bundle.h"
#include "presentation/graphics/RewardSprites.h"
#include "presentation/skins/DynamicComponents.h"

namespace Common::DynamicAssets::Emulator {

SkinBundle::SkinBundle(const std::filesystem::path& file) {
  auto bundle = Engine::Bundle::Open(file);
  if (!bundle) throw Engine::ContentError(file.string() + " is no bundle.");
  // Files wait here until the loop is over, so that every atlas is registered before a
  // configuration that names its sprites is parsed.
  std::vector<Engine::AssetData> files;
  for (auto& key : bundle->Keys()) {
    auto asset = bundle->Read(key);
    if (asset.Kind == Engine::AssetKind::Image) {
      Engine::Sprites::Add(key, _atlases.emplace_back(Engine::AssetReader<Engine::ImageData>::Read(asset)));
    } else if (asset.Kind == Engine::AssetKind::File) {
      files.push_back(std::move(asset));
    }
  }
  for (auto& asset : files) {
    auto data = Engine::AssetReader<Engine::FileData>::Read(asset);
    // Only the top level is read first, to tell by its members what the file holds. One with
    // neither member is skipped.
    auto members = ParseJson<std::map<std::string, JsonText>>(data->Text);
    if (members.contains("_tasks")) Configs.emplace_back(asset.Key, ParseJson<DynamicAssetConfig>(data->Text));
    if (members.contains("_list")) {
      Collections.emplace_back(asset.Key, ParseJson<DynamicAssetConfigCollection>(data->Text));
    }
  }
}

template <class T>
static const T& ItemOf(const std::vector<std::pair<std::string, T>>& files, std::string_view item) {
  for (auto& [name, content] : files) {
    // The dots make it match whole parts at the end of a name: "popup" finds "popup" and
    // "autumn.popup", but not "bigpopup". The first match wins.
    if (("." + name).ends_with("." + std::string(item))) return content;
  }
  throw Engine::ContentError("The bundle has no item " + std::string(item) + ".");
}

const DynamicAssetConfig& SkinBundle::Config(std::string_view item) const { return ItemOf(Configs, item); }

const DynamicAssetConfigCollection& SkinBundle::Collection(std::string_view item) const {
  return ItemOf(Collections, item);
}

// ---- one view

void DynamicAssetEmulator::LoadBundle() {
  // The map points into the bundle, so it is emptied before the old bundle is destroyed.
  _configsMap.clear();
  _keys.clear();
  _bundle.emplace(_settings.BundlePath);
  auto add = [this](const std::string& key, const DynamicAssetConfig& config) {
    // A repeated key takes the later configuration but keeps its one place in the list.
    if (_configsMap.insert_or_assign(key, &config).second) _keys.push_back(key);
  };
  for (auto& [_, config] : _bundle->Configs) add(config.Key, config);
  for (auto& [_, collection] : _bundle->Collections) {
    for (auto& config : collection.List) add(config.Key, config);
  }
  // Comes last, so the plain keys lead the list. If two collections both have "popup", the plain
  // key gives the later one, while "autumn/popup" still tells them apart.
  for (auto& [_, collection] : _bundle->Collections) {
    for (auto& config : collection.List) add(collection.Key + "/" + config.Key, config);
  }
  if (!_keys.empty()) SelectedKey = _keys.front();
}

void DynamicAssetEmulator::InstantiatePrefab() {
  // One view serves for all skins, so a second call makes no other.
  if (_dynamicView) return;
  _dynamicView = _settings.DynamicViewPrefab.MakeUnder(*_settings.Canvas).Get<DynamicView>();
  if (!_dynamicView) GetLogger<DynamicAssetEmulator>()->Error("Dynamic View not found in the root of object");
}

// Needs the view that InstantiatePrefab found. A key that isn't in the map passes null, which the
// facade logs and answers with an error instead of throwing.
void DynamicAssetEmulator::ApplyView() {
  auto found = _configsMap.find(SelectedKey);
  _facade->ApplyDynamicView(found == _configsMap.end() ? nullptr : found->second, *_dynamicView);
  _viewWasApplyed = true;
}

void DynamicAssetEmulator::ResetDefault() {
  _dynamicView->SetDefault();
  _viewWasApplyed = false;
}

// ---- views of several parts

void PersonalOfferAssetEmulator::Apply(IDynamicAssetsFacade& facade) const {
  SkinBundle bundle(BundlePath);
  auto& popup = PopupPrefab.MakeUnder(*Canvas);
  // The same item name serves twice, as single configurations and collections are searched in
  // separate lists.
  facade.ApplyDynamicView(&bundle.Config("popup"), popup);
  for (auto& config : bundle.Collection("popup").List) {
    auto& layout = LayoutPrefab.MakeUnder(popup.Owner());
    for (auto& task : config.Tasks.value()) {
      auto sku = task ? FromText<SkuId>(task->AssetKey) : std::nullopt;
      // Takes only keys that are written exactly as the SKU writes itself; a null task or a key
      // for another part of the layout makes no reward.
      if (!sku || ToText(*sku) != task->AssetKey) continue;
      // Made inactive, so its parts get their keys before the reward is switched on.
      auto& reward = RewardPrefab.MakeUnder(layout.Owner(), Engine::Template::Start::Inactive);
      for (auto& part : reward.Components()) {
        auto* dynamic = dynamic_cast<DynamicComponent*>(part.get());
        // SetAssetKey throws for a part whose key is fixed by the template, hence the test.
        if (dynamic && dynamic->IsDynamicKey()) dynamic->SetAssetKey(task->AssetKey);
      }
    }
    // After the rewards are made, because the facade collects the parts at the start of the call.
    facade.ApplyDynamicView(&config, layout);
  }
}

void NarrativeAssetEmulator::Apply(IDynamicAssetsFacade& facade) const {
  SkinBundle bundle(BundlePath);
  auto* container = PopupPrefab.MakeUnder(*Canvas).FindBelow("PuzzleContainer");
  auto* pieces = container ? container->Find("Pieces") : nullptr;
  // Covers both a missing container and one without pieces.
  if (!pieces) throw InvalidOperation("The popup has no PuzzleContainer with Pieces.");
  // The view is added here if the template's container has none.
  facade.ApplyDynamicView(&bundle.Config("backgrounds"), container->GetOrAdd<DynamicView>());
  for (auto& piece : bundle.Collection("pieces").List) {
    facade.ApplyDynamicView(&piece, PuzzleElementPrefab.MakeUnder(*pieces));
  }
}

namespace {

// Swallows every event, so trying out a skin reports nothing.
struct MockAssetServiceAnalytics : Object, AssetService::IAssetServiceAnalytics {
  using Text = const std::string&;
  void SendAssetPackageDownloadStartedEvent(Text, const std::vector<std::string>&) override {}
  void SendAssetPackageWasDownloadedEvent(Text) override {}
  void SendAssetPackageUnsuccessfulPreloadEvent(Text) override {}
  void SendAssetPackageUnsuccessfulLoadEvent(Text) override {}
  void SendAssetPackageWasFailedEvent(Text) override {}
  void SendAssetPackageWillBeUsedFromOfflineModeEvent(Text) override {}
  void SendAssetPackageWillBeUsedFromCdnEvent(Text) override {}
  void SendAssetPackageViewApplyErrorEvent(Text, Text) override {}
  void SendAssetPackageViewApplyWarningEvent(Text, Text, Text) override {}
};

}  // namespace

void InstallDynamicAssetEmulator(Container& container) {
  InstallDynamicAssets(container);
  InstallRewardSprites(container);
  // The facade's constructor asks for these analytics, so it couldn't be built without a binding
  // for them.
  container.Bind<MockAssetServiceAnalytics>().As<AssetService::IAssetServiceAnalytics>().Single();
}

}  // namespace Common::DynamicAssets::Emulator
