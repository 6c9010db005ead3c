#include "playfield/hooks/deco/DecoHook.h"

#include "common/player/queries/CropQueries.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/api/DecoCurrencyMeter.h"
#include "framework/states/StateMirrorEvent.h"
#include "framework/systems/EcsInstaller.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "playfield/flow/LevelResultParts.h"
#include "playfield/hooks/deco/LevelWonDecoCurrencyRewardSystem.h"
#include "playfield/requests/IDecoSpinner.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"

namespace Features::Playfield::DecoCurrency {
namespace {

/// Whether a level of the newest crop can bring currency now.
struct DecoAvailabilityNeeds {
  Ref<Deco::IDecoCurrencyFeature> Currency;
  Ref<Deco::IDecoStoreFeature> Store;
  Ref<Common::IRepository<Common::ICropDataPart>> Crops;
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;

  bool AreFeaturesAvailable() const { return Currency->IsFeatureAvailable() && Store->IsFeatureAvailable(); }
  bool CanBringCurrency() const {
    return AreFeaturesAvailable() && Common::IsLatestOpenedCrop(*Crops->Get(), *Player->Get());
  }
};

class DecoLevelFeature : public Object, public ILevelMetaFeature {
 public:
  explicit DecoLevelFeature(Ref<Deco::IDecoCurrencyFeature> currency) : _currency(std::move(currency)) {}
  bool TakesPart(const RequestPlayfieldStatePayload&) const override { return _currency->IsFeatureAvailable(); }

 private:
  Ref<Deco::IDecoCurrencyFeature> _currency;
};

/// The popup with price modes tells that a higher mode brings more currency.
class DecoProposalPart : public LevelProposal::LevelProposalPart {
 public:
  explicit DecoProposalPart(DecoAvailabilityNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken) override {
    bool isInGlade = popup->Request().GameLevelType == Common::GameLevelType::Glade;
    if (auto& modes = popup->Content().ModeRequest; modes && !isInGlade && _use.CanBringCurrency()) {
      modes->EnabledFeaturesList.push_back(LevelProposal::DynamicAreaFeatureType::DynamicDecoCurrency);
    }
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }

  DecoAvailabilityNeeds _use;
};

/// The meter stays hidden until the window of a won level counts the currency into it.
class LevelDecoCurrencyMeter : public Controller<LevelRequest> {
 public:
  LevelDecoCurrencyMeter(Ref<Views::PlayfieldCanvas> canvas, Factory<Deco::DecoCurrencyMeterController> meter)
      : _canvas(std::move(canvas)), _meter(std::move(meter)) {}

 private:
  Task<> OnInitialize(LevelRequest, CancellationToken token) override {
    co_await Children().Run(_meter, {false, _canvas->DecoCurrencyMeterRoot()}, {.Token = token});
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<Views::PlayfieldCanvas> _canvas;
  Factory<Deco::DecoCurrencyMeterController> _meter;
};

class ShowDecoCurrencyMeterWithResult : public Controller<Finish::FinishLevelStatsArgs> {
 public:
  explicit ShowDecoCurrencyMeterWithResult(DecoAvailabilityNeeds needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Finish::FinishLevelStatsArgs args, CancellationToken) override {
    _hasCurrency = args.Finish.IsWon && args.Finish.FinishLevelStats.CollectedDecoCurrency > 0;
    return {};
  }
  Task<> Running(CancellationToken) override {
    if (_hasCurrency && _use.AreFeaturesAvailable())
      BubbleEvent(StateMirrorEvent(*this, Deco::ShowDecoCurrencyMeterEvent()));
    return {};
  }

  DecoAvailabilityNeeds _use;
  bool _hasCurrency = false;
};

class DecoSpinner : public Object, public IDecoSpinner {
 public:
  using Config = Deco::DecoCurrencyAccumulationConfig;
  DecoSpinner(DecoAvailabilityNeeds needs, Ref<Common::IOptionsMonitor<Config>> config,
              Ref<Common::IRepository<Common::DecoCurrencyData>> currency)
      : _use(std::move(needs)), _config(std::move(config)), _currency(std::move(currency)) {}

  bool IsAvailable() const override { return _use.AreFeaturesAvailable(); }
  std::vector<int> GetRewards(Common::GamePriceMode mode) const override {
    auto config = _config->CurrentValue();
    auto* spinner = config->GetSpinnerConfig(mode);
    return spinner ? spinner->GetRewards() : std::vector<int>();
  }
  int CollectionId() const override {
    auto currency = _currency->Get();
    return currency ? currency->CollectionId : 0;
  }
  std::string GetCurrencyIconKey(int collectionId) const override {
    return Deco::DecoAddressableNames::GetDecoCurrencyIconKey(collectionId);
  }

 private:
  DecoAvailabilityNeeds _use;
  Ref<Common::IOptionsMonitor<Config>> _config;
  Ref<Common::IRepository<Common::DecoCurrencyData>> _currency;
};

}  // namespace

void InstallDecoHook(Container& container) {
  Common::Ecs::Installer::BindEcsSystems<LevelWonDecoCurrencyRewardSystem>(container);
  container.Bind<DecoLevelFeature>().Transient().Joins<LevelMetaFeatures>("DecoCurrency");
  container.Bind<DecoProposalPart>().Joins<LevelProposal::LevelProposalParts>();
  container.Bind<LevelDecoCurrencyMeter>().Joins<LevelParts>("DecoCurrencyMeter");
  container.Bind<ShowDecoCurrencyMeterWithResult>().Joins<LevelResultParts>("ShowDecoCurrencyMeter");
  container.Bind<DecoSpinner>().As<IDecoSpinner>().Single();
}

}  // namespace Features::Playfield::DecoCurrency
