/*
 * Keeps one log file for this run and one for the run before. Start moves the old file aside, then
 * puts a filter before the existing sinks and adds the file; the readers and Clear work on the
 * folder it has stored.
 */
#include "common/logging/LogManager.h"

#include "base/Files.h"
#include "base/Log.h"

namespace Common::LogManager {

static std::filesystem::path gFolder;
static std::filesystem::path LogFile() { return gFolder / "logs.log"; }
static std::filesystem::path BackupFile() { return gFolder / "Backuplogs.log"; }

namespace {
class ErrorsOnly : public ILogSink {
 public:
  explicit ErrorsOnly(Ref<ILogSink> sink) : _sink(std::move(sink)) {}
  void Write(const LogEntry& entry) override {
    if (entry.Level >= LogLevel::Error) _sink->Write(entry);
  }

 private:
  Ref<ILogSink> _sink;
};
}  // namespace

void Start(const std::filesystem::path& folder) {
  gFolder = folder;
  std::error_code failure;
  // Must come before the file sink is made, or this run would write into the old log. An earlier
  // backup is replaced.
  if (std::filesystem::exists(LogFile(), failure)) std::filesystem::rename(LogFile(), BackupFile(), failure);
  if (failure) std::filesystem::resize_file(LogFile(), 0, failure);
  SetMinimumLogLevel(LogLevel::Debug);
  auto sinks = SetLogSinks({});
  // Wraps the sinks that were there. The file sink is added after this loop and so gets the lower
  // levels too.
  for (auto& sink : sinks) sink = std::make_shared<ErrorsOnly>(sink);
  sinks.push_back(MakeFileSink(LogFile()));
  SetLogSinks(std::move(sinks));
  if (failure) GetLogger("Global")->Warning("The log of the last run could not be kept: " + failure.message());
}

std::string GetLogs(size_t bytes) { return Files::ReadTail(LogFile(), bytes); }
std::string GetBackupLogs(size_t bytes) { return Files::ReadTail(BackupFile(), bytes); }

void Clear() {
  // Without a folder the names would point into the working directory.
  if (gFolder.empty()) return;
  std::error_code ignored;  // either file may be missing
  // Emptied rather than removed, as this run's sink goes on writing to it.
  std::filesystem::resize_file(LogFile(), 0, ignored);
  std::filesystem::remove(BackupFile(), ignored);
}

}  // namespace Common::LogManager
