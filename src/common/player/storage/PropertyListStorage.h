#pragma once
#include <map>
#include <mutex>

#include "common/storage/PersistentStorage.h"

namespace Common {

using PropertyListFields = std::map<std::string, std::string>;
std::string WritePropertyList(const PropertyListFields& fields);
/// Fails with ArgumentError when it is none. Values that are no texts come as they are written.
PropertyListFields ReadPropertyList(std::string_view xml);

/// One file for all keys, an XML property list, as clients on other systems keep the main save. For SaveStore.
class PropertyListStorage : public Object, public IPersistentStorage {
 public:
  /// A file that cannot be read counts as empty.
  explicit PropertyListStorage(std::string path);
  void Write(const std::string& key, const std::string& text) override;
  std::optional<std::string> Read(const std::string& key) override;
  bool RemoveData(const std::string& key) override;

 private:
  void Save();
  std::string _path;
  std::mutex _lock;  // over the fields and the file
  PropertyListFields _fields;
};

}  // namespace Common
