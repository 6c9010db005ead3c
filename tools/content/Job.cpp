#include "Job.h"

Job MakeJob(std::string key, Engine::AssetKind kind, std::string folder, std::uint64_t inputs,
            std::function<Job::Blocks()> make) {
  return {{std::move(key)}, kind, inputs, [make] { return std::vector<Job::Blocks>{make()}; }, std::move(folder)};
}

Job TextJob(std::string key, std::string folder, std::string text) {
  return MakeJob(std::move(key), Engine::AssetKind::File, std::move(folder), Hash(text),
                 [text] { return Job::Blocks{Engine::Pack(text, Engine::Packing::Fast)}; });
}
