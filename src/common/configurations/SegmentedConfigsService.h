#pragma once
#include "base/Container.h"
#include "base/Log.h"
#include "common/configurations/RawSegmentedConfig.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"
#include "common/time/ITimeService.h"

namespace Common {

/// Keeps the configurations that features have registered: their variants from run to run, and which is in force.
class ISegmentedConfigsService {
 public:
  virtual ~ISegmentedConfigsService() = default;
  /// Other variants may be in force.
  Event<> LocalSegmentedConfigsUpdated;

  virtual void Register(const std::string& configName) = 0;
  /// The same object for the whole run. The name must be registered.
  virtual Ref<RawSegmentedConfig> GetConfig(const std::string& configName) = 0;
  /// They stand in the order in which they were registered.
  virtual const std::vector<Ref<RawSegmentedConfig>>& GetConfigs() const = 0;
  /// Everything is to be asked for again.
  virtual void UpdateRegistered() = 0;
  /// The server's answer to this user's request. Names that nobody registered are ignored.
  virtual void FetchResponse(const std::string& userId, const SegmentedConfigAnswers& answers) = 0;
  /// True once the server has answered this user in this run. Until then a configuration that is missing may be yet to
  /// come.
  virtual bool HasServerAnswered() const = 0;
  virtual void UpdateConfigs() = 0;
  /// Updates when a variant has begun or ended.
  virtual void CheckForExpiredConfigs() = 0;
};

class SegmentedConfigsService : public Object, public ISegmentedConfigsService {
 public:
  SegmentedConfigsService(Named<IDataProvider, DataProviderId::SegmentConfig> dataProvider,
                          Ref<IRepository<UnsyncedData>> unsyncedData, Ref<ITimeService> time);
  void Register(const std::string& configName) override;
  Ref<RawSegmentedConfig> GetConfig(const std::string& configName) override;
  const std::vector<Ref<RawSegmentedConfig>>& GetConfigs() const override { return _configs; }
  void UpdateRegistered() override;
  void FetchResponse(const std::string& userId, const SegmentedConfigAnswers& answers) override;
  bool HasServerAnswered() const override;
  void UpdateConfigs() override;
  void CheckForExpiredConfigs() override;

 private:
  struct Entry {
    Ref<RawSegmentedConfig> InForce;
    RawSegmentedConfigContainer Variants;
  };
  Entry& Add(const std::string& configName);
  void CheckForNewUserId();
  void Save();

  Ref<IDataProvider> _dataProvider;
  Ref<IRepository<UnsyncedData>> _unsyncedData;
  Ref<ITimeService> _time;
  std::vector<std::string> _registered;           // in their order
  std::vector<Ref<RawSegmentedConfig>> _configs;  // those in force, in the same order
  std::map<std::string, Entry> _entries;
  double _nearestChangeTime = -1;
  std::string _userId;
  std::optional<std::string> _answeredUserId;
  Subscription _timeChanges;
};

}  // namespace Common
