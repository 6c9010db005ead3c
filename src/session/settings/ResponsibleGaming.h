/*
 * Declares the two halves of the responsible gaming entry in the settings: a handler that tracks
 * the click and opens the page, and a controller that decides whether the button is seen. They
 * don't know each other; the settings window runs the controller on its button and calls the
 * handler on a tap.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/ui/Button.h"
#include "framework/controllers/Controller.h"

namespace Features::Settings {

/// The page on which players can exclude themselves from play.
class SelfExclusionLinkHandler {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
  };
  explicit SelfExclusionLinkHandler(Needs needs) : _use(std::move(needs)) {}

  // True only while the player is online and has a user ID that isn't blank. Ask right before
  // opening, since either can change.
  bool IsResponsibleGamingAvailable() const;
  void OpenResponsibleGaming() const;
  void SendSelfExclusionImpressionClick() const;

 private:
  Needs _use;
};

/// Shows the page's button unless a flag hides it.
class ResponsibleGamingController : public Controller<Engine::Link<Engine::Button>> {
 public:
  explicit ResponsibleGamingController(Ref<Common::ISegmentationProvider> flags) : _flags(std::move(flags)) {}

 protected:
  Task<> OnInitialize(Engine::Link<Engine::Button> button, CancellationToken token) override;
  // Nothing is left to wait for: OnInitialize sets the button and leaves a listener for later
  // flags.
  Task<> Running(CancellationToken) override { return {}; }

 private:
  Ref<Common::ISegmentationProvider> _flags;
};

}  // namespace Features::Settings
