#pragma once
#include <filesystem>
#include <string>

/// The files that the log is written to, beside the console. GetLogger gives the loggers.
namespace Common::LogManager {

/// From now on the log goes to "logs.log" in this folder, and the console gets only errors: warnings belong to healthy
/// runs too, such as the first, which has no login to renew. The log of the run before is kept as "Backuplogs.log". The
/// game goes on when they can't be written.
void Start(const std::filesystem::path& folder);
/// The end of this run's log, and of the one before; empty when there is none.
std::string GetLogs(size_t bytes);
std::string GetBackupLogs(size_t bytes);

/// Forgets what this run and the one before have logged.
void Clear();

}  // namespace Common::LogManager
