/*
 * Declares the controller that brings the advertising kit to life once its feature is on. Its work
 * is one pass through Running: wait, load the settings, start the kit with user and consent, and
 * pass the settings on to the interested objects.
 */
#pragma once
#include "base/Cancellation.h"
#include "base/Container.h"
#include "base/Need.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/OpensViews.h"
#include "store/videos/IVideoAdAdapter.h"
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"
#include "store/videos/kit/TukSdk.h"

namespace Common::VideoAdService {

/// Starts the advertising kit as soon as the flag of the videos is on.
class MarlockVideoAdInitializeController : public Controller<>, public OpensViews {
 public:
  static constexpr auto MarlockVideoAdSettingsKey = "MarlockVideoAdSettings";

  struct Needs {
    Ref<Wendmoor::ITukSdk> Sdk;
    // The kit takes its listener as a Weak, so it is a Ref like this one that keeps the listener
    // alive.
    Ref<MarlockVideoAdResultEventsListener> Results;
    Many<IMarlockInitialize> Interested;
    Ref<ISegmentationProvider> Flags;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRepository<VideoAdPlayerData>> Record;
  };
  explicit MarlockVideoAdInitializeController(Needs needs) : _use(std::move(needs)) {}

 private:
  // Returns at once; the wait for the flag, which may be long, belongs to Running.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

  Needs _use;
};

}  // namespace Common::VideoAdService
