#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/repositories/SaveNotifier.h"
#include "engine/ui/Button.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/UIWindow.h"
#include "session/compliance/consent/ConsentService.h"

namespace Features::Compliance {

/// The popup that asks for the consent and the one that prepares for it both look so. The one button is the agreement.
class ConsentPopupView : public Common::UIWindow {
 public:
  Engine::Link<Engine::Button> Button;
  static void Describe(Fields<ConsentPopupView>& f);
};

/// The place of the system's question about tracking; a device without one passes it in a frame.
class IdfaController : public Controller<> {
 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override { return DelayFrames(1, std::move(token)); }
};

/// Changes the record of the video adverts, and saves.
struct ConsentRecordNeeds {
  Ref<Common::IRepository<Common::VideoAdPlayerData>> VideoAds;
  Ref<Common::IRequestSaveNotifier> Saves;

  void Change(const std::function<void(Common::VideoAdPlayerData&)>& change) const;
};

/// Shows its popup until the player has agreed; then the question about tracking follows.
class AgreementController : public ConsentController, public Common::OpensViews {
 public:
  struct AgreementNeeds {
    ConsentRecordNeeds Record;
    Ref<IIdfaService> Idfa;
    Factory<IdfaController> Tracking;
    Ref<EventStream::IZebEventStream> Stream;
    Ref<Common::CommonEventFactory> Events;
  };

 protected:
  AgreementController(AgreementNeeds needs, const char* templateKey)
      : _use(std::move(needs)), _templateKey(templateKey) {}

  virtual EventStream::Event Impression() const = 0;
  virtual void OnShown() const {}
  virtual void OnAgreed() const = 0;
  Task<> OnInitialize(ConsentPopupRequest request, CancellationToken token) final;
  Task<> Running(CancellationToken token) final;
  Task<> OnStop(bool) final { return _view ? _view->Hide(true) : Task<>(); }

  AgreementNeeds _use;

 private:
  const char* _templateKey;
  Ref<ConsentPopupView> _view;
};

class ConsentControllerImplementation : public AgreementController {
 public:
  static constexpr auto ConsentPopupKey = "ConsentPopup";
  explicit ConsentControllerImplementation(AgreementNeeds needs)
      : AgreementController(std::move(needs), ConsentPopupKey) {}

 private:
  EventStream::Event Impression() const override { return _use.Events->Create("consent_va_impression"); }
  void OnShown() const override;
  void OnAgreed() const override;
};

class PreparationController : public AgreementController {
 public:
  static constexpr auto PreparationPopupKey = "PreparationConsentPopup";
  explicit PreparationController(AgreementNeeds needs) : AgreementController(std::move(needs), PreparationPopupKey) {}

 private:
  EventStream::Event Impression() const override {
    return _use.Events->CreateImpression("promotion", "idfa_preparation_popup");
  }
  void OnAgreed() const override;
};

class ConsentPreparationLogicControllerImplementation : public KeepsPayload<ConsentPreparationLogicController> {
 public:
  struct Needs {
    ConsentRecordNeeds Record;
    Ref<ConsentService> Gates;
    Ref<IIdfaService> Idfa;
    Factory<ConsentController> Consent;
    Factory<PreparationController> Preparation;
  };
  explicit ConsentPreparationLogicControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<bool> RunningForResult(CancellationToken token) override;

 private:
  Needs _use;
};

/// Keeps the templates loaded that the map's entry or the next spin may need.
class ConsentPreparationPrefabPoolController : public Controller<>, public Common::OpensViews {
 public:
  ConsentPreparationPrefabPoolController(Ref<ConsentService> gates,
                                         Ref<Common::IRepository<Common::VideoAdPlayerData>> videoAds)
      : _gates(std::move(gates)), _videoAds(std::move(videoAds)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Ref<ConsentService> _gates;
  Ref<Common::IRepository<Common::VideoAdPlayerData>> _videoAds;
};

/// Stands in the map's chain: shows a consent popup again that was left unanswered.
class ConsentRestoreState : public KeepsPayload<State<ConsentPopupRequest>> {
 public:
  ConsentRestoreState(Ref<ConsentService> gates, Factory<ConsentController> consent,
                      Factory<Common::BackgroundController> background)
      : _gates(std::move(gates)), _consent(std::move(consent)), _background(std::move(background)) {}

 protected:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  Ref<ConsentService> _gates;
  Factory<ConsentController> _consent;
  Factory<Common::BackgroundController> _background;
};

}  // namespace Features::Compliance
