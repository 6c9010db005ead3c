/*
 * Gathers jobs, spreads their assets over bundles by rules, and writes just those bundles whose
 * inputs changed. Add gives each job a hash of its inputs, keys and calling sources; Build then
 * sorts, finds stale bundles, makes their jobs in parallel, writes, lists and cleans up, in that
 * order. A bundle's .made file holds its hash and those of its inputs, which the next build
 * compares with. Bundles and made results point into _rules and _jobs, so all jobs must be added
 * before Build.
 */
#include "Builder.h"

#include <atomic>
#include <future>
#include <sstream>
#include <thread>

#include "Cache.h"
#include "Files.h"

using Engine::BundleWriter;
namespace fs = std::filesystem;

void InParallel(std::size_t count, const std::function<void(std::size_t)>& work) {
  std::atomic<std::size_t> next = 0;
  std::vector<std::future<void>> workers;
  // One worker per core, but no more than there are indices; hardware_concurrency may return 0
  // when it can't tell, hence the floor of 1. With a count of 0 no worker starts.
  for (unsigned i = 0; i < std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++i) {
    workers.push_back(std::async(std::launch::async, [&] {
      for (std::size_t at; (at = next++) < count;) {
        try {
          work(at);
        } catch (...) {
          // Sends the counter past the last index, so the other workers finish what they hold and
          // take no more.
          next = count;
          throw;
        }
      }
    }));
  }
  for (auto& worker : workers) worker.wait();
  for (auto& worker : workers) worker.get();
}

namespace {

// '*' stands for anything.
bool Matches(std::string_view pattern, std::string_view key) {
  if (pattern.empty()) return key.empty();
  if (pattern[0] != '*') return !key.empty() && key[0] == pattern[0] && Matches(pattern.substr(1), key.substr(1));
  // Lets the star swallow 0, 1, 2 and more characters until the rest fits. For a*c and abc, the
  // rest c fails against bc and then fits c.
  for (std::size_t skip = 0; skip <= key.size(); ++skip) {
    if (Matches(pattern.substr(1), key.substr(skip))) return true;
  }
  return false;
}

/// A source file of the tool with all that it includes, each header with its .cpp. The build puts a copy of the sources
/// beside the program.
void CollectSources(const fs::path& name, std::map<std::string, std::string>& texts) {
  static const fs::path folder = fs::read_symlink("/proc/self/exe").parent_path() / "sources";
  for (const char* ending : {".h", ".cpp"}) {
    fs::path file = name.filename().replace_extension(ending);
    if (texts.contains(file) || !fs::exists(folder / file)) continue;
    // The text is stored before its includes are followed, so files that include each other end
    // the recursion at the contains check.
    std::istringstream lines(texts[file] = ReadFile(folder / file));
    for (std::string line; std::getline(lines, line);) {
      if (!line.starts_with("#include \"")) continue;
      std::size_t from = line.find('"') + 1;
      CollectSources(line.substr(from, line.find('"', from) - from), texts);
    }
  }
}

std::uint64_t HashOfSources(const fs::path& name) {
  std::map<std::string, std::string> texts;
  CollectSources(name, texts);
  if (texts.empty()) throw std::runtime_error("there is no copy of " + name.string() + " beside the tool");
  std::string all;
  for (auto& [file, text] : texts) all += text;
  return Hash(all);
}

}  // namespace

Builder::Builder(fs::path out, const std::string& rules) : _out(std::move(out)) {
  std::istringstream file(rules);
  for (std::string line; std::getline(file, line);) {
    std::istringstream words(line);
    Rule rule;
    if (!(words >> rule.Bundle) || rule.Bundle[0] == '#') continue;
    for (std::string word; words >> word;) {
      if (word == "remote") {
        rule.IsRemote = true;
      } else if (word.starts_with("label=")) {
        rule.Label = word.substr(6);
      } else {
        rule.Keys.push_back(word);
      }
    }
    auto range = rule.Bundle.find('{');  // map_{1-46}: one bundle for each number, which stands for {} in the line
    if (range == std::string::npos) {
      _rules.push_back(rule);
      continue;
    }
    // For map_{1-46}, stoi reads 1 and stops at the dash, then reads 46 and stops at the brace.
    // The loop adds map_1 to map_46, and a key level_{}_* becomes level_7_* for number 7.
    int from = std::stoi(rule.Bundle.substr(range + 1)),
        to = std::stoi(rule.Bundle.substr(rule.Bundle.find('-', range) + 1));
    std::string name = rule.Bundle.substr(0, range);
    for (int number = from; number <= to; ++number) {
      Rule one{name + std::to_string(number), Replaced(rule.Label, "{}", std::to_string(number)), rule.Keys,
               rule.IsRemote};
      for (auto& key : one.Keys) key = Replaced(key, "{}", std::to_string(number));
      _rules.push_back(one);
    }
  }
}

void Builder::Add(Job job, std::source_location caller) {
  // Sources are hashed once per calling file. Their hash and the keys go into Inputs, which names
  // the job's entry in the cache, so a change to the code that makes an asset also has it made
  // again.
  auto [source, isNew] = _sources.try_emplace(caller.file_name());
  if (isNew) source->second = HashOfSources(caller.file_name());
  std::string all = std::to_string(job.Inputs) + " " + std::to_string(source->second);
  for (auto& key : job.Keys) all += " " + key;
  job.Inputs = Hash(all);
  _jobs.push_back(std::move(job));
}

const Builder::Rule* Builder::RuleFor(const std::string& key) const {
  // The first rule in the file that fits wins, so narrow patterns must stand before wide ones.
  for (auto& rule : _rules) {
    if (std::ranges::any_of(rule.Keys, [&](auto& pattern) { return Matches(pattern, key); })) return &rule;
  }
  return nullptr;
}

int Builder::Build() {
  fs::create_directories(_out / "remote");
  SortIntoBundles();
  std::vector<BundlePlan*> stale;
  for (auto& [name, bundle] : _bundles) {
    if (IsStale(bundle)) stale.push_back(&bundle);
  }

  std::vector<const Job*> wanted;  // of all bundles together, so that every core has work
  for (auto* bundle : stale) {
    for (auto& [job, i] : bundle->Assets) {
      // Each job gets its place in the map here, before threads start, so that they fill separate
      // values and never change the map itself. A job spread over several bundles is wanted once.
      if (_made.try_emplace(job).second) wanted.push_back(job);
    }
  }
  Cache cache;
  InParallel(wanted.size(), [&](std::size_t i) { _made.at(wanted[i]) = cache.Get(*wanted[i]); });
  InParallel(stale.size(), [&](std::size_t i) { Write(*stale[i]); });
  WriteList();
  RemoveStrangers();
  cache.RemoveUnused();
  return cache.Made();
}

void Builder::SortIntoBundles() {
  std::set<std::string> keys;
  for (auto& job : _jobs) {
    for (std::size_t i = 0; i < job.Keys.size(); ++i) {
      if (!keys.insert(job.Keys[i]).second) throw std::runtime_error("two assets are named " + job.Keys[i]);
      const Rule* rule = RuleFor(job.Keys[i]);
      std::string name = rule ? rule->Bundle : job.Folder;
      BundlePlan& bundle = _bundles[name];
      bundle.By = rule;
      bundle.File = _out / (rule && rule->IsRemote ? "remote" : "") / (name + ".bundle");
      bundle.List = _out / (name + ".made");
      bundle.Assets.push_back({&job, i});
    }
  }
}

std::string Builder::InputsOf(const BundlePlan& bundle) {
  std::map<std::string, std::uint64_t> sorted;
  for (auto& [job, i] : bundle.Assets) sorted[job->Keys[i]] = job->Inputs;
  std::string lines = "\n";
  for (auto& [key, inputs] : sorted) lines += std::to_string(inputs) + " " + key + "\n";
  return lines;
}

bool Builder::IsStale(const BundlePlan& bundle) {
  if (!fs::exists(bundle.File) || !fs::exists(bundle.List)) return true;
  std::string list = ReadFile(bundle.List);
  // The list's first line is the bundle's hash. Erasing up to the first newline leaves the part
  // that InputsOf wrote, which begins with that newline.
  return list.erase(0, list.find('\n')) != InputsOf(bundle);
}

void Builder::Write(const BundlePlan& bundle) const {
  BundleWriter writer;
  for (auto& [job, i] : bundle.Assets) {
    Job::Blocks blocks = _made.at(job)[i];
    if (bundle.By && bundle.By->IsRemote) {
      for (auto& block : blocks) block = Engine::Repack(block, Engine::Packing::Small);
    }
    writer.Add(job->Keys[i], job->Kind, blocks);
  }
  fs::remove(bundle.List);  // until the bundle is whole
  std::string bytes = writer.Finish();
  WriteFile(bundle.File, bytes);
  // Written last: a build that stops earlier leaves no list, and IsStale then has the bundle
  // written again.
  WriteFile(bundle.List, std::to_string(Hash(bytes)) + InputsOf(bundle));
}

void Builder::WriteList() const {
  std::vector<Engine::ListedBundle> listed;
  for (auto& [name, bundle] : _bundles) {
    auto& entry = listed.emplace_back();
    entry.Name = bundle.File.filename();
    entry.Size = fs::file_size(bundle.File);
    entry.Hash = std::stoull(ReadFile(bundle.List));
    if (bundle.By && !bundle.By->Label.empty()) entry.Labels.push_back(bundle.By->Label);
    for (auto& [job, i] : bundle.Assets) entry.Keys.push_back(job->Keys[i]);
    std::ranges::sort(entry.Keys);
  }
  WriteFile(_out / "catalogue", Engine::WriteCatalogue(listed));
  fs::last_write_time(_out / "catalogue", fs::file_time_type::clock::now());  // newer than all that it was made from
}

/// Bundles that are no more, or have moved.
void Builder::RemoveStrangers() const {
  std::vector<fs::path> files;
  // Paths are gathered first, because removing files during the walk leaves it unspecified what
  // the iterator still sees.
  for (auto& entry : fs::recursive_directory_iterator(_out)) files.push_back(entry.path());
  for (auto& file : files) {
    bool isBundle = file.extension() == ".bundle", isList = file.extension() == ".made";
    auto known = _bundles.find(file.stem());
    // The whole path is compared: when a rule stops being remote, the old copy under remote has a
    // known name but the wrong place.
    bool isOurs = known != _bundles.end() && (file == known->second.File || file == known->second.List);
    if ((isBundle || isList) && !isOurs) fs::remove(file);
  }
}
