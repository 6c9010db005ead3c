#pragma once
#include <cstdint>
#include <exception>
#include <string>

namespace EventStream {

/// Something that a stream tells its observers.
struct StreamReport {
  enum class Kind {
    BatchFull,
    BatchEviction,
    BatchSetAside,
    SendFailed,
    AuthorisedSendFinished,
    UnAuthorisedSendFinished,
    EventProcessorServiceEvent,
    // From here on something is wrong with the device's files.
    EventCouldNotBeStored,
    ReadError,
    WriteError,
    MoveError,
    DeleteError,
  };
  Kind Is;
  std::string Message = {};
  std::string Path = {};
  std::int64_t Size = 0;  ///< of a batch, in bytes
  std::exception_ptr Failure = nullptr;
};

}  // namespace EventStream
