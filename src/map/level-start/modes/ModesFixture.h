#pragma once
#include "map/level-start/modes/ModesFacade.h"

namespace Features::Modes {

/// For tests: a configuration as from the server. The modes open at levels 25 and 30; the second brings two free
/// rounds.
inline ModesConfigData ServersModes() {
  struct FromServer : Common::ISegmentConfig {
    std::string Text = "hash";
    const std::string& GetName() const override { return Text; }
    const JsonText* GetRawValue() const override { return nullptr; }
    const std::string& GetHash() const override { return Text; }
    double GetStartTimestamp() const override { return 0; }
    double GetEndTimestamp() const override { return 0; }
    void RequestUpdateState() override {}
    void RequestUpdateAndUnstickState() override {}
  };

  auto config = ParseJson<ModesConfigData>(
      R"({"openingLevelMode2":25,"openingLevelMode3":30,"rewards":{"4200274":{"skuData":{"amount":2}}}})");
  config.Raw = std::make_shared<FromServer>();
  return config;
}

}  // namespace Features::Modes
