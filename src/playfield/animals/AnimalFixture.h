#pragma once
#include "playfield/animals/AnimalSystems.h"
#include "playfield/boosters/undo/UndoProof.h"
#include "playfield/data/PlayfieldStates.h"

namespace Features::Playfield {

/// For tests: a level with the rules of the animals, streaks and undo. Starting it cost 1000 credits.
class AnimalFixture : public BoosterFixture {
 public:
  explicit AnimalFixture(Data::LevelPropertyBase deal) : BoosterFixture(std::move(deal)) {
    Installers::InstallAnimalSystems(*Services);
    Costs->ChangeValue({.LevelStartCost = 1000});
  }
  /// The move, and all that plays itself after it.
  void Play(int boardCard) {
    Tap(BoardCard(boardCard));
    Settle();
    Tick();
  }
};

inline Data::Cards::CardProperty MakeCardWith(Data::Cards::CardAddonType addon, glm::vec2 position,
                                              Data::Cards::CardFaceType face = Data::Cards::CardFaceType::NONE) {
  auto card = MakeCard(face, position);
  card.AddonType = addon;
  return card;
}

/// Thirty cards in three rows that cover each other, with every animal among them, and faces that often fit.
inline Data::LevelPropertyBase BoardOfAllAnimals(int seed) {
  using enum Data::Cards::CardAddonType;
  using Data::Cards::CardFaceType;
  Random random(seed);
  auto face = [&] { return CardFaceType(random.Next(3, 7)); };
  Data::LevelPropertyBase deal;
  for (int i = 0; i < 30; ++i) deal.Playfield.push_back(MakeCard(face(), {i % 10 * 200, i / 10 * -150}));
  for (int i = 0; i < 25; ++i) deal.Stack.push_back(MakeCard(face()));
  for (auto [index, addon] : {std::pair(21, LILY),
                              {22, LILY},
                              {13, LILY},
                              {seed % 2 ? 14 : 24, FROG},
                              {25, NUT},
                              {16, NUT},
                              {27, SQUIRREL},
                              {28, MOUSE},
                              {19, CHEESE}}) {
    auto& card = deal.Playfield[size_t(index)];
    card.AddonType = addon;
    card.FrogQuality = index % 3 + 1;
    if (addon == SQUIRREL || addon == MOUSE || addon == CHEESE) card.CardFace = CardFaceType::NONE;
  }
  deal.Playfield[17].ShowFront = deal.Playfield[18].ShowFront = true;
  deal.FrogProperty = {.StrategyType = Data::Frog::FrogStrategyType(seed % 3),
                       .PrizeType = Data::Frog::FrogPrizeType::SMALL,
                       .ThresholdJumpPointsMin = 2,
                       .ThresholdJumpPointsMax = 4};
  deal.Streaks.emplace_back().StreakList = {
      {.StreakType = Data::Streaks::StreakType::COINS_SMALL, .BoneProperty = {{Data::Streaks::StreakBoneType::ON, 1}}}};
  deal.RestoredBoneRewards = std::make_shared<Data::Bones::BoneRewardsProperty>();
  for (int bones : {1, 2, 3}) {
    auto reward = std::make_shared<Data::Bones::BoneRewardsElementProperty>();
    reward->BonesCount = bones;
    reward->RewardsCount = 1;
    deal.RestoredBoneRewards->Rewards.Add(reward);
  }
  return deal;
}

}  // namespace Features::Playfield
