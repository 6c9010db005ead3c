/*
 * Holds the spellings of event names, field names and trigger values as constants, with one
 * function that adds a level's power-ups to an event. The strings are what an event carries, so a
 * changed value parts new records from old ones, while a constant's own name can change freely.
 */
#pragma once
#include "common/analytics/Event.h"
#include "playfield/data/StartLevelConfig.h"

// The names in the map's analytics events.

namespace Features::Map::Data::Events {

namespace MapEventNames {
inline constexpr auto LevelStartEvent = "level_start", OutOfCreditsFirstEvent = "outofcredits_first",
                      HarvestImpression = "harvest_impression";
}

namespace MapEventFields {
inline constexpr auto Level = "level";
}

namespace LevelStartEventFields {
// One auto covers the whole list because the literals all decay to the same type, const char*. The
// sent name can be shorter than the constant's: Alternative goes out as alt.
inline constexpr auto LevelCost = "level_cost", Easy = "easy", Alternative = "alt", Multiplier = "multiplier",
                      BoardId = "board_id", BoardType = "board_type", MapIndex = "map_idx", CropIndex = "crop_idx",
                      LevelIndex = "level_idx";
// What the code calls a power-up is sent as a booster.
inline constexpr auto PowerUpWildDrop = "booster_wild_drop", PowerUpClearPlayables = "booster_clear_playables",
                      PowerUpRemoveCardsAtStart = "booster_remove_cards_at_start",
                      PowerUpRemoveCodeBreaker = "booster_remove_codebreaker",
                      PowerUpRemoveSuicide = "booster_remove_suicide",
                      PowerUpRemoveValueChanger = "booster_remove_value_changer";
}  // namespace LevelStartEventFields

namespace HarvestEventFields {
inline constexpr auto IsHarvestAvailable = "is_harvest_available", DurationOfTurboLeft = "duration_of_turbo_left",
                      DurationNextHarvest = "duration_next_harvest", Trigger = "trigger";
// Values of the trigger.
inline constexpr auto ResumeEngineTrigger = "resume_engine", FacebookTrigger = "facebook",
                      EnterMapTrigger = "enter_map";
}  // namespace HarvestEventFields

namespace GiftCouponsEventFields {
inline constexpr auto CouponToken = "coupon_token", CouponTypeId = "coupon_type_id", TypeId = "type_id",
                      GroupId = "group_id", GiftRewardType = "gift_reward_type", GiftTypeId = "gift_type_id",
                      DeviceId = "es_device_uuid", AppsflyerId = "es_appsflyer_id";
}

/// Marks that speed measurements look for in the log.
namespace MapApptimEventNames {
// The marks come in pairs, an OPEN and a CLOSE for each of three windows.
inline constexpr auto OpenInventoryPopup = "OPEN_INVENTORY_POPUP", CloseInventoryPopup = "CLOSE_INVENTORY_POPUP",
                      OpenStartLevelPopup = "OPEN_START_LEVEL_POPUP", CloseStartLevelPopup = "CLOSE_START_LEVEL_POPUP",
                      OpenDailyGoodies = "OPEN_DAILY_GOODIES", CloseDailyGoodies = "CLOSE_DAILY_GOODIES";
}

/// A field for each of the six power-ups: 1 when the level begins with it, else 0.
inline EventStream::Event& AddPowerUpsDataEvent(EventStream::Event& event,
                                                const Playfield::Data::StartLevelConfig& start) {
  using namespace LevelStartEventFields;
  // All six are added even when off, so an unused power-up shows as 0 and not as an absent field.
  event.With(PowerUpWildDrop, int(start.PowerUpWildDrop));
  event.With(PowerUpClearPlayables, int(start.PowerUpClearPlayables));
  event.With(PowerUpRemoveCardsAtStart, int(start.PowerUpRemoveCardsAtStart));
  event.With(PowerUpRemoveCodeBreaker, int(start.PowerUpRemoveCodeBreaker));
  event.With(PowerUpRemoveSuicide, int(start.PowerUpRemoveSuicide));
  event.With(PowerUpRemoveValueChanger, int(start.PowerUpRemoveValueChanger));
  // The same event comes back, not a copy, so that calls can be chained.
  return event;
}

}  // namespace Features::Map::Data::Events
