#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/time/ITimeService.h"
#include "engine/content/Catalogue.h"

namespace Common {

class IDefaultPlayerDataProvider {
 public:
  virtual ~IDefaultPlayerDataProvider() = default;
  /// The default record with this text, which may be empty, read onto it. Only without a text is its wallet filled.
  /// Fails with JsonError when the text is broken.
  virtual Task<Ref<PlayerData>> GetOrCreatePlayerData(std::string playerData) = 0;
  virtual Task<Ref<PlayerData>> CreateDefaultFromTarnu() = 0;
};

/// A new player starts with the content "DefaultPlayerData".
class DefaultPlayerDataProvider : public Object, public IDefaultPlayerDataProvider {
 public:
  DefaultPlayerDataProvider(Ref<Engine::Catalogue> content, Lazy<ITimeService> time)
      : _content(std::move(content)), _time(std::move(time)) {}
  Task<Ref<PlayerData>> GetOrCreatePlayerData(std::string playerData) override;
  Task<Ref<PlayerData>> CreateDefaultFromTarnu() override;

 private:
  Ref<Engine::Catalogue> _content;
  Lazy<ITimeService> _time;
};

/// A new device starts with the content "DefaultUnsyncedData".
class DefaultUnsyncedDataProvider : public Object {
 public:
  explicit DefaultUnsyncedDataProvider(Ref<Engine::Catalogue> content) : _content(std::move(content)) {}
  /// As for the player's record. A device without an id gets one.
  Task<Ref<UnsyncedData>> GetOrCreateUnsyncedData(std::string unsyncedData);
  Task<Ref<UnsyncedData>> CreateDefaultFromTarnu();

 private:
  Ref<Engine::Catalogue> _content;
};

}  // namespace Common
