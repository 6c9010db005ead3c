/*
 * Writes the fields of the full "level_ended" event from one LevelEndFacts. AddLevelEndedFields
 * runs six helpers in turn, each adding its share to the same event, so the order of the helpers
 * and of the calls inside them is the order of the fields. The helpers keep no state and change
 * none of the facts. Most values are copied straight from the records; a few are summed, clamped
 * or replaced by 0 when their source is missing. Some groups of fields are added only for levels
 * that have the feature.
 */
#include "playfield/finish/report/LevelEndedEvent.h"

#include "common/player/queries/LevelNumbers.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/texts/UpperCaseGuid.h"
#include "playfield/data/LevelQueries.h"

// The names and their order are the server's, odd spellings too.

namespace Features::Playfield::Events {

// Identifies the board and tells what it cost and paid. Each call draws a new board_id, so calling
// this twice for one level would report two different boards.
static void AddBoardAndRewards(EventStream::Event& event, const LevelEndFacts& facts) {
  auto& level = facts.Level;
  auto& player = facts.Player;
  auto& wallet = facts.Wallet;
  auto& deal = facts.Deal;
  // balance_start comes from the record, but balance_end is read from the wallet as it stands when
  // the event is built. The event must therefore be built after the rewards are booked if they are
  // to show in balance_end. board_type and row_number are constants and tell nothing about the
  // level.
  event.With("level_end_type", level.LevelEndType)
      .With("board_id", Common::NewUpperCaseGuid())
      .With("board_type", "progress")
      .With("map_idx", player.MapIndex)
      .With("crop_idx", player.LevelIndex.CropIndex)
      .With("level_idx", player.LevelIndex.Index)
      .With("is_alternative", int(deal.UsesAlternativeLevel))
      .With("row_number", 0)
      .With("level", Common::GetCurrentLevel(player).Number())
      .With("level_cost", level.LevelStartCost)
      .With("balance_start", level.BalanceStart)
      .With("balance_end", wallet.Credits)
      .With("board_start_ts", level.BoardStartTs)
      .With("bonus_cards_left", level.RewardUnplayedCards)
      .With("bonus_cards_played", level.RewardPlayedCards)
      .With("bonus_multiplicator", level.RewardMultiplicator)
      .With("bonus_finished_level", level.LevelClearedReward)
      .With("bonus_challenge_completed", level.ChallengeCompletedReward)
      .With("bonus_sum", level.TotalReward);
}

// Reports the power-ups chosen before the start, then what was left on the board and in the stack,
// then the surprise cards met.
static void AddPowerUpsAndCards(EventStream::Event& event, const LevelEndFacts& facts) {
  auto& level = facts.Level;
  auto& start = facts.Start;
  auto& deal = facts.Deal;
  // Power-up flags are cast to int so that they go out as 0 or 1. boosters_count adds up the same
  // six members: with the wild drop and the suicide remover chosen and the others not, it is 1 + 0
  // + 0 + 0 + 1 + 0 = 2. A new power-up needs both its own field and a place in this sum. is_free
  // follows actual_level_cost and not the level_cost sent earlier, so the two costs may differ
  // while is_free is true.
  event.With("booster_wild_drop_used", int(start.PowerUpWildDrop))
      .With("booster_clear_playables_used", int(start.PowerUpClearPlayables))
      .With("booster_remove_cards_at_start_used", int(start.PowerUpRemoveCardsAtStart))
      .With("booster_remove_code_breaker_used", int(start.PowerUpRemoveCodeBreaker))
      .With("booster_remove_suicide_used", int(start.PowerUpRemoveSuicide))
      .With("booster_value_changer_used", int(start.PowerUpRemoveValueChanger))
      .With("boosters_count", start.PowerUpWildDrop + start.PowerUpClearPlayables + start.PowerUpRemoveCardsAtStart +
                                  start.PowerUpRemoveCodeBreaker + start.PowerUpRemoveSuicide +
                                  start.PowerUpRemoveValueChanger)
      .With("has_zav", int(Data::Extensions::HasBones(deal)))
      .With("amount_of_zav_streak_completed", level.BoneRewardsCount)
      .With("score", level.StarPoints)
      .With("cards_remain_playfield", level.PlayfieldCardsCount)
      .With("cards_remain_stack", level.StackCardsCount)
      .With("wilds_remain_stack", level.WildsInStackCount)
      .With("windmill_remain_stack", level.WindmillInStackCount)
      .With("percentage_playable_cards_in_stack", level.PercentageOfPlayableCardsInStack)
      .With("highest_unplayable_cards_in_a_row", level.HighestUnplayableCardsInRow)
      .With("simulator_decks_used", level.SimulatorDecksUsed)
      .With("IsOnline", int(facts.IsOnline))
      .With("sc_wild", level.SurpriseWildCollected)
      .With("sc_add_cards", level.SurpriseAddCardsCollected)
      .With("sc_bomb", level.SurpriseBombEncountered)
      .With("sc_vc", level.SurpriseValueChangerEncountered)
      .With("sc_color_card", level.SurpriseColorCardEncountered)
      .With("actual_level_cost", level.ActualLevelCost)
      .With("rv_is_active", 0)
      .With("is_free", level.ActualLevelCost == 0);
}

// Covers the helpers used during play. For undo, plus5 and wild the record keeps the number of
// uses, the credits spent and the free ones spent apart, and they are sent apart too; wilds
// brought back by undo have their own three fields.
static void AddBoosters(EventStream::Event& event, const LevelEndFacts& facts) {
  auto& level = facts.Level;
  auto& deal = facts.Deal;
  event.With("undo_used", level.UndoUsedCount)
      .With("undo_spent", level.UndoCreditsSpent)
      .With("undo_free", level.UndoFreeSpent)
      .With("plus5_used", level.Plus5UsedCount)
      .With("plus5_spent", level.Plus5CreditsSpent)
      .With("plus5_free", level.Plus5FreeSpent)
      .With("wild_to_inventory", level.WildToInventoryCount)
      .With("wild_used_count", level.WildUsedCount)
      .With("wild_spent", level.WildCreditsSpent)
      .With("wild_free", level.WildFreeSpent)
      .With("stars", level.CountStars)
      .With("stars_achieved", level.StarsAchieved)
      .With("streakbonus_count", level.StreaksCount)
      .With("streakbonus_credits", level.StreaksCreditsSum)
      .With("streakbonus_plus1", level.StreaksPlus1Count)
      .With("streakbonus_wilds", level.StreaksWildsCount)
      .With("uses_help_info", facts.HelpName)
      .With("mouse_win_cheese", level.MouseWinCheese)
      .With("frog_jump_count", level.FrogJumpCount)
      .With("is_replayed_level", facts.IsReplayed)
      .With("undo_wild_used", level.UndoWildUsed)
      .With("undo_free_wild", level.UndoFreeWild)
      .With("undo_wild_spent", level.UndoWildSpent)
      .With("is_tutorial_level", int(level.IsTutorialLevel));
  // The two constraint fields exist only in events of tutorial levels. In other events they are
  // missing altogether, which is not the same as being 0.
  if (level.IsTutorialLevel) {
    event.With("playfield_constraint", int(deal.SimulateBoundPlayfield))
        .With("deck_constraint", int(deal.SimulateBoundStack));
  }
  // Added for every level, so these fields follow the constraints in a tutorial and
  // is_tutorial_level otherwise.
  event.With("remained_cards_on_playfield_first_oom", level.PlayfieldCardsFirstOOM)
      .With("wilds_used_after_oom", level.WildsUsedAfterOOM)
      .With("free_wilds_used_after_oom", level.FreeWildsUsedAfterOOM)
      .With("undo_wilds_used_after_oom", level.UndoWildsUsedAfterOOM)
      .With("undo_free_wilds_used_after_oom", level.UndoFreeWildsUsedAfterOOM);
}

// Joins the totals with a set of flags for the kinds of cards in the deal. The flags are worked
// out from the deal itself, so they tell what the level contained, not what the player met or
// collected.
static void AddTotalsAndCardKinds(EventStream::Event& event, const LevelEndFacts& facts) {
  auto& level = facts.Level;
  auto& player = facts.Player;
  auto has = Data::Extensions::GetLevelFeatures(facts.Deal);
  // credits_spent is the sum of the credits paid for undo, wilds and plus5; with 100, 200 and 0 it
  // is 300. The price of the level is not part of it, and free uses add nothing. credits_gained
  // sends the same TotalReward as bonus_sum, so a change to one meaning must be made in both. A
  // player without dice quest data has an energy_balance of 0, because the pointer is tested
  // before it is read.
  event.With("dice_balance", facts.DiceBalance)
      .With("dice_collected", level.DiceCollected)
      .With("energy_balance", player.DiceQuestPlayerData ? player.DiceQuestPlayerData->Energy : 0)
      .With("energy_collected", level.EnergyCollected)
      .With("cards_with_dice_energy", level.EnergyCardsCollected)
      .With("credits_spent", level.UndoCreditsSpent + level.WildCreditsSpent + level.Plus5CreditsSpent)
      .With("credits_gained", level.TotalReward)
      .With("is_piggy", int(facts.IsPiggyActive))
      .With("first_try", int(facts.IsWinWithFirstTry))
      .With("has_codebreaker", has.HasCodeBreaker)
      .With("has_challenge", has.HasChallenge)
      .With("has_add_cards", has.HasExtraAddCards)
      .With("has_wild_cards", has.HasExtraWildCards)
      .With("has_rope", has.HasConnectedCards)
      .With("has_bomb", has.HasAddonSuicide)
      .With("has_changer", has.HasAddonChanger)
      .With("has_scrolling", has.HasScrolling)
      .With("has_bigcards", has.HasBigCards)
      .With("has_ladder", has.HasLadder)
      .With("has_squirrel", has.HasSquirrel)
      .With("has_mouse", has.HasMouse)
      .With("has_frog", has.HasFrog)
      .With("has_surprise", has.HasSurpriseCards)
      .With("has_reflection_card", has.HasReflectionCard)
      .With("has_color_cards", has.HasColorCards);
}

// Sends what the player still owns. The values come from the wallet at the time of sending, not
// from the level's record.
static void AddBalances(EventStream::Event& event, const LevelEndFacts& facts) {
  auto& player = facts.Player;
  auto& wallet = facts.Wallet;
  // balance_turbo_harvest is the time left in whole minutes, the fraction cut off: 150 seconds
  // left give 2.5 and are sent as 2. An end time that has passed gives a negative difference,
  // which the maximum turns into 0: 120 seconds ago gives -2 and is sent as 0. Both times must be
  // in seconds for the division by 60 to hold.
  event.With("balance_clear_playables", wallet.PowerUpClearPlayables)
      .With("balance_remove_cards_at_start", wallet.PowerUpRemoveCardsAtStart)
      .With("balance_remove_codebreaker", wallet.PowerUpRemoveCodeBreaker)
      .With("balance_remove_suicide", wallet.PowerUpRemoveSuicide)
      .With("balance_remove_value_changer", wallet.PowerUpRemoveValueChanger)
      .With("balance_wild_drop", wallet.PowerUpWildDrop)
      .With("balance_plus_5", wallet.FreePlus5)
      .With("balance_wilds", wallet.FreeWild)
      .With("balance_undo", wallet.FreeUndo)
      .With("balance_free_rounds", wallet.FreeRounds)
      .With("balance_vip_points", wallet.VipPoints)
      .With("balance_turbo_harvest",
            std::max<std::int64_t>(0, std::int64_t((player.DoubleHarvestEndTime - facts.Now) / 60)));
}

// Adds the tournament, loot, deco currency and carrot figures. The tournament fields are sent even
// for a level outside a tournament, with whatever the record holds.
static void AddMetaFeatures(EventStream::Event& event, const LevelEndFacts& facts) {
  auto& level = facts.Level;
  auto& deal = facts.Deal;
  event.With("tournament_level", level.TournamentLevel)
      .With("tournament_accumulated_points", level.TournamentAccumulatedPoints)
      .With("tournament_total_points", level.TournamentTotalPoints)
      .With("tournament_time_to_end", level.TournamentTimeToEnd)
      .With("lucky_cards", level.TournamentLuckyCardsCollected);
  // Asks the deal, not the record: a level with a loot card sends these fields even when none was
  // collected, and the counts then show it.
  if (deal.HasLootCard) {
    event.With("gems_balance_start", level.GemsBalanceStart)
        .With("gems_balance_finish", level.GemsBalanceFinish)
        .With("gems_collected_from_loot", level.GemsCollectedFromLoot)
        .With("gems_level_won", level.GemsLevelWon)
        .With("credits_collected_from_loot", level.CreditsCollectedFromLoot)
        .With("loot_cards_collected", level.LootCardsCollected)
        .With("gems_multiplier", level.GemsMultiplier);
  }
  // Here the record decides, so HasDecoCurrency has to be set before the event is built, or the
  // three amounts are left out.
  if (level.HasDecoCurrency) {
    event.With("decocurrency_start_amount", level.DecoCurrencyStartAmount)
        .With("decocurrency_amonut", level.DecoCurrencyAmount)
        .With("decocurrency_end_amount", level.DecoCurrencyEndAmount);
  }
  // The two config ids and level_costs_service_enabled are constants; only the carrot figures and
  // the mode depend on the level.
  event.With("carrot_cards_received", level.ReceivedCarrotCards)
      .With("carrot_cards_used", level.UsedCarrotCards)
      .With("carrots_in_streak_meter", level.CarrotsInStreakMeter)
      .With("level_config_id", 0)
      .With("latest_map_level_config_id", 0)
      .With("mode", level.GameCostMode)
      .With("level_costs_service_enabled", true);
}

// Expects an event that is already created and only appends to it; sending is left to the caller.
void AddLevelEndedFields(EventStream::Event& event, const LevelEndFacts& facts) {
  // The list deduces a single function pointer type, so each helper must keep the signature
  // (Event&, const LevelEndFacts&). Moving a name in the list moves its whole block of fields.
  for (auto add :
       {AddBoardAndRewards, AddPowerUpsAndCards, AddBoosters, AddTotalsAndCardKinds, AddBalances, AddMetaFeatures}) {
    add(event, facts);
  }
}

}  // namespace Features::Playfield::Events
