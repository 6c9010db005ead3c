/*
 * Turns clicks and events of the idle glade into the next state. Each provider is a part of
 * GladeHub: it subscribes in OnInitialize and completes the idle state with a target such as the
 * store, a level proposal, another glade map or an explaining popup. The providers share no fields
 * with each other; what they have in common is the canvas, the pyramids and the player's records
 * behind GladeSceneNeeds. Clicks on slots and arrows are dropped while a page is turning.
 */
#include "farm/glade/states/GladeStateProviders.h"

#include <fmt/format.h>

#include "base/Container.h"
#include "engine/graphics/Camera.h"
#include "events/pass/api/MissionsPopupState.h"
#include "farm/glade/api/GladeTerms.h"
#include "farm/glade/states/GladeStates.h"
#include "framework/states/State.h"
#include "map/level-start/api/LevelProposalRequests.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::GoldenGlade {

namespace {

using Common::CropGladeIndex;
using Common::GetTranslation;
using StateMachineTools::GoTo;
namespace GladeTerms = Common::Localization::GoldenGlade;

// Handles the controls whose target doesn't depend on the player's progress, so no listener here
// checks anything before it completes.
class GladeButtonsProvider : public Hub::HubPart {
 public:
  struct Needs {
    Ref<GladeCanvas> Canvas;
    Ref<Missions::MissionsShowPopupObserver> MissionsRequests;
    Factory<Common::StoreRootState> Store;
    Factory<GladeMenuState> Menu;
    Factory<GladeBackToFarmState> BackToFarm;
    Factory<Missions::MissionsPopupState> MissionsPopup;
  };
  explicit GladeButtonsProvider(Needs needs) : _use(std::move(needs)) {}

  void OnInitialize() override {
    Listen(_use.Canvas->CreditsMeter->Clicked, [this] {
      Complete(GoTo(_use.Store)
                   .WithPayload({Common::PurchaseSourceType::SHOP_BUTTON_OF_CREDITS_METER_ON_GLADE_MAP, Canvas()}));
    });
    Listen(_use.Canvas->MenuButtonClicked, [this] {
      Complete(GoTo(_use.Menu).WithPayload(Common::RequestMenuStateEvent::QuitFromGladeMenuRequest(Canvas())));
    });
    Listen(_use.Canvas->ToFarmButtonClicked, [this] { Complete(GoTo(_use.BackToFarm).WithoutPayload()); });
    // The request comes from an observer and not from the canvas; its source is passed on as the
    // popup's payload.
    Listen(_use.MissionsRequests->MissionsPopupRequested, [this](Missions::MissionsPopupRequestSource source) {
      Complete(GoTo(_use.MissionsPopup).WithPayload(source));
    });
  }

 private:
  Needs _use;
};

/// Base of providers that explain something in the stock popup.
class GladePopupProvider : public Hub::HubPart {
 protected:
  using PopupText = Common::GenericPopupRequest::PopupText;
  explicit GladePopupProvider(Factory<Common::GenericPopupStateWithBackground> popup) : _popup(std::move(popup)) {}

  // Completes the idle state, so a caller has to make its changes to the player's record before
  // this call. Title and text may be translations that are still loading, as the callers pass
  // tasks.
  void Explain(PopupText title, PopupText text, int width) {
    constexpr int kButtonsSpacing = 10;
    Complete(GoTo(_popup).IgnoreInHistory().WithPayload({Canvas(),
                                                         std::move(title),
                                                         std::move(text),
                                                         {Common::PopupButtonConfiguration::GoldOk()},
                                                         Common::PopupClosing::Backdrop,
                                                         width,
                                                         kButtonsSpacing}));
  }

 private:
  Factory<Common::GenericPopupStateWithBackground> _popup;
};

/// An open slot leads to its level; the locked golden slot says what opens it.
class LevelProposalGladeProvider : public GladePopupProvider {
 public:
  LevelProposalGladeProvider(GladeSceneNeeds scene, Factory<Common::GenericPopupStateWithBackground> popup,
                             Factory<LevelProposal::LevelProposalChoiceState> proposal)
      : GladePopupProvider(std::move(popup)), _scene(std::move(scene)), _proposal(std::move(proposal)) {}

  void OnInitialize() override {
    Listen(_scene.Group->OnChallengeClicked, [this](const CropGladeIndex& level) { OnChallengeClicked(level); });
  }

 private:
  // Has three outcomes: an enabled level opens its proposal, the golden slot of a locked top row
  // gets an explanation, and a click on another closed slot is only logged.
  void OnChallengeClicked(const CropGladeIndex& level) {
    // Rows count from 0, so with 5 rows the top one would be row 4.
    constexpr int kTopRow = MaxRowsInPyramid - 1;
    auto log = GetLogger("GoldenGlade");
    // Logged ahead of the checks, so that ignored clicks show up too.
    log->Debug(
        fmt::format("Challenge level stone clicked: CropIndex {} - LevelIndex: {}", level.CropIndex, level.Index));
    // The player returns from the level to the stored page.
    if (_scene.Canvas->IsTurningPage() || level.CropIndex != _scene.Progress.ShownCrop()) return;
    auto crops = _scene.Progress.Crops->Get();
    // A level without a record gives null and is treated like one that isn't enabled.
    if (auto played = TryGetPlayerGladeLevelProperty(*crops, level); played && played->IsEnabled) {
      // The level is stored before the state completes, so the record already points to it when
      // the proposal opens.
      Update(
          *_scene.Progress.Player, [&](auto& player) { player.GladeIndex = level; }, Common::UpdateReasonType::Common);
      return Complete(GoTo(_proposal).WithPayload(LevelProposal::GoldenGladeLevelProposalStateEvent(
                                                      level, played->NumStars, Canvas(), _scene.Canvas->UICamera())
                                                      .Copy()));
    }
    log->Debug("Challenge is not enabled. Do nothing.");
    // Both tests are needed: a closed slot in a lower row gets no popup, and neither does one in a
    // top row that is already unlocked.
    if (GetRowIndexForGladeIndex(level) == kTopRow && !IsGladeRowUnlocked(*crops, level.CropIndex, kTopRow)) {
      constexpr int kHighestGladePopupWidth = 1100;
      Explain(TextAboutCrop(GladeTerms::TopInfoPopup_Title, level.CropIndex),
              TextAboutCrop(GladeTerms::TopInfoPopup_Info, level.CropIndex), kHighestGladePopupWidth);
    }
  }

  // Static and with its parameters by value, because the coroutine may still be waiting for the
  // crop's name after the click handler has returned. The name has to be there first, as it is
  // inserted into the translated term.
  static Task<std::string> TextAboutCrop(Common::Localization::Term term, int cropIndex) {
    auto name = co_await Common::GetCropPluralName(cropIndex);
    co_return co_await GetTranslation(term, {name});
  }

  GladeSceneNeeds _scene;
  Factory<LevelProposal::LevelProposalChoiceState> _proposal;
};

/// An arrow that turns no page leads to the neighbouring glade map, or says why it can't.
class ChangeGladeProvider : public GladePopupProvider {
 public:
  ChangeGladeProvider(GladeSceneNeeds scene, Factory<Common::GenericPopupStateWithBackground> popup,
                      Factory<Common::RootGladeState> glade)
      : GladePopupProvider(std::move(popup)), _scene(std::move(scene)), _glade(std::move(glade)) {}

  void OnInitialize() override {
    Listen(_scene.Canvas->ArrowClicked, [this](GladeArrowType arrow) { OnArrowClicked(arrow); });
  }

 private:
  // Tries the neighbouring map first. Only when there is no page to go to does it look for a
  // reason to show, and some clicks end without either.
  void OnArrowClicked(GladeArrowType arrow) {
    constexpr int kComingSoonGladePopupWidth = 1080, kNotYetGladePopupWidth = 1200;
    // A click during a page turn would be judged by a page that is just changing.
    if (_scene.Canvas->IsTurningPage()) return;
    auto crops = _scene.Progress.Crops->Get();
    if (auto page = GetPageOnNeighbouringMap(*crops, _scene.Progress.ShownPage(), arrow)) {
      // Exit leaves the glade's own machine, since the other map is a new root state with its own
      // data and view.
      return Complete(StateMachineTools::Exit(_glade).WithPayload(
          Common::RootGladeStatePayload::GoToGladeFromMap(page->GladeMapIndex, page->GladeScreenIndex)));
    }
    // Both explanations are about glades further on, so a left arrow without a target does
    // nothing.
    if (arrow != GladeArrowType::Right) return;
    // The last crop is tested first, so there the player reads that more is coming, whatever the
    // state of the secret glade.
    if (int crop = _scene.Progress.ShownCrop(); crop >= MaxGladeCropIndex) {
      Explain(GetTranslation(GladeTerms::ComingSoonPopup_Title), GetTranslation(GladeTerms::ComingSoonPopup_Info),
              kComingSoonGladePopupWidth);
    } else if (IsPossibleToPlaySecretGlade(*crops, 0) && !CanGladeScrollMoveRight(*crops, crop)) {
      // Reached only when the secret glade of crop 0 can be played and the scroll can't move right
      // from the shown crop. Otherwise the click stays without an answer.
      Explain(GetTranslation(GladeTerms::NotYetPopup_Title), GetTranslation(GladeTerms::NotYetPopup_Info),
              kNotYetGladePopupWidth);
    }
  }

  GladeSceneNeeds _scene;
  Factory<Common::RootGladeState> _glade;
};

// Tells the player once about the secret glade, when the pyramid changes to crop 0.
// SecretGoldenCarrotShown in the player's record keeps it from coming back on later visits.
class SecretGladeDiscoveredPopupProvider : public GladePopupProvider {
 public:
  SecretGladeDiscoveredPopupProvider(GladeSceneNeeds scene, Factory<Common::GenericPopupStateWithBackground> popup)
      : GladePopupProvider(std::move(popup)), _scene(std::move(scene)) {}

  void OnInitialize() override {
    Listen(_scene.Group->PyramidChanged, [this] {
      constexpr int kSecretGladePopupWidth = 1050;
      if (_scene.Progress.ShownCrop() != 0 || _scene.Progress.Player->Get()->SecretGoldenCarrotShown) return;
      // Set before the popup, so that another change of the pyramid finds the flag and doesn't
      // explain again.
      Update(
          *_scene.Progress.Player, [](auto& player) { player.SecretGoldenCarrotShown = true; },
          Common::UpdateReasonType::Common);
      Explain(GetTranslation(GladeTerms::SecretCarrotPopup_Title), GetTranslation(GladeTerms::SecretCarrotPopup_Info),
              kSecretGladePopupWidth);
    });
  }

 private:
  GladeSceneNeeds _scene;
};

}  // namespace

// Joins puts a provider among the parts that CoreGladeState receives as Joined<GladeHub>. A new
// provider needs its own line here, or the idle state won't create it.
void InstallGladeStateProviders(Container& container) {
  container.Bind<ChangeGladeProvider>().Transient().Joins<GladeHub>();
  container.Bind<LevelProposalGladeProvider>().Transient().Joins<GladeHub>();
  container.Bind<GladeButtonsProvider>().Transient().Joins<GladeHub>();
  container.Bind<SecretGladeDiscoveredPopupProvider>().Transient().Joins<GladeHub>();
}

}  // namespace Features::GoldenGlade
