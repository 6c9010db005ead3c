#pragma once
#include "tests/ShopPlayer.h"

/// The whole game with its wheels and daily goodies. It stands wherever the start has led it.
struct GiftsPlayer : ShopPlayer {
  explicit GiftsPlayer(const std::filesystem::path& folder, LocalServices::Options options, bool hasLessons = false)
      : ShopPlayer(NotWaiting(), folder, WithoutPromo(std::move(options))) {
    AskForGifts();
    if (hasLessons) AskForMapLessons();
  }

  static LocalServices::Options WithoutPromo(LocalServices::Options options) {
    options.Flags.emplace("Mpp", false);
    return options;
  }

  void Draw(const std::string& name) {
    if (PictureTest::WantedPictures()) WritePictures("gift_" + name);
  }
  /// Finds the button by the label that is seen: a wheel's button has several.
  Engine::Button* FindButton(std::string_view label) const {
    for (auto* button : Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
      auto* text = button->Owner().GetBelow<Engine::Text>(Engine::Search::ActiveOnly);
      if (text && text->Get() == label && button->CanBeUsed()) return button;
    }
    return nullptr;
  }
  void TouchButton(std::string_view label) {
    PlayUntil(std::string(label).c_str(), [&] { return FindButton(label) != nullptr; });
    Play(0.5);
    Touch(FindButton(label)->Owner());
  }
  /// The "bonus" events of this type.
  std::vector<std::string> Bonuses(const std::string& type) {
    std::vector<std::string> found;
    for (auto& event : SentEvents("bonus")) {
      if (event.Json.contains("\"bonus_type\":\"" + type + "\"")) found.push_back(event.Json);
    }
    return found;
  }
};
