#include "playfield/hooks/dice/DiceHook.h"

#include "ecs/components/LevelViews.h"
#include "engine/scene/ComponentType.h"
#include "framework/systems/EcsInstaller.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "playfield/hooks/dice/EnergyViewSystems.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/tutorial/PlayfieldTutorials.h"
#include "tutorials/core/TutorialTerms.h"

namespace Features::Playfield::DiceQuest {
namespace {

using Features::DiceQuest::IDiceQuestAnalytics, Features::DiceQuest::IDiceQuestFeature;

class DiceQuestInLevels : public Object, public ILevelMetaFeature {
 public:
  explicit DiceQuestInLevels(Ref<IDiceQuestFeature> quest) : _quest(std::move(quest)) {}
  bool TakesPart(const RequestPlayfieldStatePayload&) const override { return _quest->IsFeatureAvailable(); }

 private:
  Ref<IDiceQuestFeature> _quest;
};

/// The popup with price modes tells that a higher mode brings more energy.
class DiceQuestProposalPart : public LevelProposal::LevelProposalPart {
 public:
  explicit DiceQuestProposalPart(Ref<IDiceQuestFeature> quest) : _quest(std::move(quest)) {}

 private:
  Task<> OnInitialize(LevelProposal::ILevelProposalPopup* popup, CancellationToken) override {
    auto& modes = popup->Content().ModeRequest;
    if (modes && _quest->IsFeatureAvailable() && _quest->IsModesAvailable()) {
      modes->EnabledFeaturesList.push_back(LevelProposal::DynamicAreaFeatureType::DynamicAreaDice);
    }
    return {};
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<IDiceQuestFeature> _quest;
};

/// Explains the meter when the first energy flies to it.
class TutorialDiceQuestLevelController : public Common::Tutorial::PlayfieldTutorialStep {
 public:
  TutorialDiceQuestLevelController(Ref<IDiceQuestFeature> quest, Ref<IDiceQuestAnalytics> analytics)
      : _quest(std::move(quest)), _analytics(std::move(analytics)) {}

 private:
  bool IsEnabledTutorial() override {
    return _quest->IsFeatureAvailable() && !_step.Tutorials->Get()->TutorialDiceQuestLevelShown;
  }
  void CreateTutorialActions() override {
    Prewarm(Actions().Glow, Actions().Text, Actions().StaticArrow, Actions().ScreenButton);
  }
  Task<> OnRunningTutorial(CancellationToken token) override;

  Ref<IDiceQuestFeature> _quest;
  Ref<IDiceQuestAnalytics> _analytics;
};

Task<> TutorialDiceQuestLevelController::OnRunningTutorial(CancellationToken token) {
  using Common::Tutorial::PlayfieldPrompt;
  bool hasCome = co_await WaitForMoment(
      [this] { return World().isRequestDiceQuestEnergyTutorial() && World().hasDiceQuestEnergyBarView(); }, token);
  if (!hasCome) co_return;
  _analytics->SendImpressionLevelTutorial();
  auto text = co_await Common::GetTranslation(Common::Localization::Tutorial::DiceQuestLevelTutorialText);
  auto& meter = World().diceQuestEnergyBarView().Value->Owner();
  PlayfieldPrompt prompt(*this, meter, PlayfieldPrompt::Scale::AsMeters);
  prompt.AddGlow();
  prompt.AddText(text);
  prompt.AddArrow(Common::Tutorial::TutorialArrowKey::StraightArrowKey);
  prompt.AddScreenButton();
  if (co_await prompt.Run(token) == PlayfieldPrompt::Tap::Screen) {
    Store(&Common::ITutorialDataPart::TutorialDiceQuestLevelShown);
  }
}

}  // namespace

void InstallDiceHook(Container& container) {
  using namespace View;
  Engine::RegisterComponents<Views::DiceQuestEnergyMeterView, Views::AddDiceQuestEnergyEffectsView>();
  Common::Ecs::Installer::BindEcsSystems<InitializeDiceEnergySystem, AccumulateDiceQuestSystem,
                                         CreateDiceQuestEnergyCardViewSystem, InitializeDiceQuestEnergyBarViewSystem,
                                         UpdateDiceCountViewSystem, HideDiceQuestViewSystem>(container);
  container.Bind<DiceQuestInLevels>().Transient().Joins<LevelMetaFeatures>("DiceQuest");
  container.Bind<DiceQuestProposalPart>().Joins<LevelProposal::LevelProposalParts>();
  container.Bind<TutorialDiceQuestLevelController>().Joins<Tutorial::PlayfieldTutorials>("DiceQuestLevel");
}

}  // namespace Features::Playfield::DiceQuest
