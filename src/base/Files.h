#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Whole files. Failures other than a missing file throw Error with the path and the system's reason. Any thread.
namespace Files {
/// None when there is no such file.
std::optional<std::string> Read(const std::string& path);
/// The last bytes of a text file that may still grow; empty when there is none.
std::string ReadTail(const std::string& path, size_t bytes);

/// What a written file outlives.
enum class Outlives {
  PowerCut,  ///< the write waits for the disk, which takes milliseconds
  Crash,     ///< after a power cut the file may be empty: for what can be fetched again
};
/// Afterwards the file holds exactly this. Whenever the program or the device stops, the file is whole: the old one or
/// the new one. Makes the folder when it is missing. One writer at a time for each file.
void Replace(const std::string& path, std::string_view content, Outlives outlives = Outlives::PowerCut);
/// Adds all of it to the end of a file, or nothing; a crash may leave a part. Makes the file and its folder when they
/// are missing. Doesn't wait for the disk.
void Append(const std::string& path, std::string_view content);

/// The names, in order, of the folder's files that match, like "batch_*.json"; none without the folder.
std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*");
/// Whether there was such a file.
bool Delete(const std::string& path);
/// Renames a damaged file to "name.damaged", or "name.damaged2" and so on where that is taken. Returns the new path.
std::string MoveAside(const std::string& path);
}  // namespace Files
