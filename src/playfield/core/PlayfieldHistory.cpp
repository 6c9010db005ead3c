/*
 * Gives the fields of the history record their stored names, and reads and writes the record as a
 * whole under one key. Nothing is cached here: what Get returns is detached from the storage until
 * it is passed to Update.
 */
#include "playfield/core/PlayfieldHistory.h"

namespace Features::Playfield::Repository {

// The strings identify the fields, not the members' names. A member can be renamed freely, but a
// changed string no longer matches records that were stored under the old one.
void PlayfieldHistoryData::Describe(Fields<PlayfieldHistoryData>& f) {
  using T = PlayfieldHistoryData;
  // Spelt unlike the names below; records on devices already use it.
  f("AppCrashedInLevel", &T::AppCrashedInLevel);
  f("level", &T::Level);
  f("level_cost", &T::LevelCost);
  f("level_idx", &T::LevelIdx);
  f("map_idx", &T::MapIdx);
  f("crop_idx", &T::CropIdx);
  f("has_add_cards", &T::HasAddCards);
  f("has_bigcards", &T::HasBigCard);
  f("has_bomb", &T::HasBomb);
  f("has_challenge", &T::HasChallenge);
  f("has_changer", &T::HasChanger);
  f("has_codebreaker", &T::HasCodeBreaker);
  f("has_ladder", &T::HasLadder);
  f("has_rope", &T::HasRope);
  f("has_scrolling", &T::HasScrolling);
  f("has_wild_cards", &T::HasWildCards);
  f("is_alternative", &T::IsAlternative);
  f("is_free", &T::IsFree);
  f("max_cost_seen_plus5", &T::MaxCostSeenPlus5);
  f("max_cost_seen_undo", &T::MaxCostSeenUndo);
  f("max_cost_seen_wild", &T::MaxCostSeenWild);
  f("simulator_decks_used", &T::SimulatorDecksUsed);
  f("has_squirrel", &T::HasSquirrel);
  f("has_zav", &T::HasZav);
  f("has_frog", &T::HasFrog);
  f("is_replayed_level", &T::IsReplayedLevel);
  f("is_tutorial_level", &T::IsTutorialLevel);
  f("is_piggy", &T::IsPiggy);
  f("has_surprise", &T::HasSurprise);
  f("tournament_level", &T::TournamentLevel);
  f("lucky_cards", &T::LuckyCards);
  f("gems_balance_start", &T::GemsBalanceStart);
  f("has_mouse", &T::HasMouse);
  f("carrot_cards_received", &T::CarrotCardsReceived);
  f("carrots_in_streak_meter", &T::CarrotsInStreakMeter);
  f("rv_is_active", &T::RvIsActive);
  f("actual_level_cost", &T::ActualLevelCost);
  f("mode", &T::Mode);
  f("level_config_id", &T::LevelConfigId);
  f("playfield_constraint", &T::PlayfieldConstraint);
  f("deck_constraint", &T::DeckConstraint);
}

Ref<PlayfieldHistoryData> PlayfieldHistoryRepository::Get() {
  // Two callers never share an object, so an edit that isn't passed to Update is lost.
  return std::make_shared<PlayfieldHistoryData>(
      _dataProvider->Get<PlayfieldHistoryData>(Key).value_or(PlayfieldHistoryData()));
}
void PlayfieldHistoryRepository::Update(Ref<PlayfieldHistoryData> data, Common::RepositoryUpdateReason reason) {
  // Stored before anyone is told, so a listener that calls Get finds the new record. The data must
  // not be null.
  _dataProvider->Set(Key, *data);
  OnUpdated(reason);
}

}  // namespace Features::Playfield::Repository
