/*
 * Bundles the stream, factory, record and settings that video events need, with helpers that add
 * the common fields. The helpers nest: Create calls WithPlacement, which calls WithMediator, so an
 * event made by Create already has both fields.
 */
#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/Event.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/options/Options.h"
#include "common/player/queries/VideoAdQueries.h"
#include "common/player/records/VideoAdRecords.h"
#include "common/player/repositories/IRepository.h"
#include "store/videos/VideoAdConfig.h"

namespace Common::VideoAdService {

/// What all events of videos are made with.
struct VideoAdEventNeeds {
  Ref<IAnalyticsStream> Stream;
  Ref<CommonEventFactory> Events;
  Ref<IRepository<VideoAdPlayerData>> Record;
  Ref<IOptionsMonitor<VideoAdConfig>> Config;

  static EventStream::Event WithMediator(EventStream::Event event) { return event.With("mediator", "MARLOCK"); }
  // Also adds the mediator, so callers needn't call WithMediator as well.
  static EventStream::Event WithPlacement(EventStream::Event event, VideoAdPlacement placement) {
    return WithMediator(std::move(event)).With("placement_id", int(placement));
  }
  EventStream::Event Create(const char* name, VideoAdPlacement placement) const {
    return WithPlacement(Events->Create(name), placement);
  }
  EventStream::Event WithAdsLeft(EventStream::Event event, VideoAdPlacement placement) const {
    // The cap is read once, so "cap" and the "ads_left" worked out from it agree within an event.
    // The settings are looked up at each call, so a changed cap shows in the next event.
    int cap = Config->CurrentValue()->GetPlacementConfig(placement).Cap;
    return event.With("ads_left", GetAdsLeftForPlacement(*Record->Get(), placement, cap)).With("cap", cap);
  }
};

}  // namespace Common::VideoAdService
