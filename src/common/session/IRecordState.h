#pragma once

namespace Common {

class IRecordState {
 public:
  virtual ~IRecordState() = default;
  /// After a sign-in the device's record may stay, or the account's take its place. True once that is settled: until
  /// then the services speak of the account's events, which would end those of the device's record.
  virtual bool IsRecordOfUser() const = 0;
};

}  // namespace Common
