#include "localservices/Store.h"

#include <sqlite3.h>
#include <unistd.h>

namespace LocalServices {

static void SetAside(const std::filesystem::path& place) {
  auto name = place.string() + ".damaged", free = name;
  for (int number = 2; exists(symlink_status(std::filesystem::path(free))); ++number)
    free = name + std::to_string(number);
  std::filesystem::rename(place, free);
}

/// Sets aside what no run could ever open: a thing of another kind under this name, or one without rights. Opening may
/// also fail for a passing reason, such as too many open files, and then the store has to stay.
static void MakeWay(const std::filesystem::path& place, std::filesystem::file_type kind) {
  if (!exists(symlink_status(place))) return;
  int rights = kind == std::filesystem::file_type::directory ? R_OK | W_OK | X_OK : R_OK | W_OK;
  if (status(place).type() != kind || ::access(place.c_str(), rights) != 0) SetAside(place);
}

Store::Store(const std::filesystem::path& folder, bool isDurable) : _database(nullptr, sqlite3_close) {
  if (folder.empty()) {
    Open(":memory:", isDurable);
    return;
  }
  MakeWay(folder, std::filesystem::file_type::directory);
  if (std::filesystem::create_directories(folder)) {
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);  // it holds the secret of the tokens
  }
  auto file = folder / "services.db";
  for (auto* end : {"", "-wal", "-shm"}) MakeWay(file.string() + end, std::filesystem::file_type::regular);
  try {
    Open(file, isDurable);
    if (IsSound()) return;
  } catch (const std::runtime_error&) {
    int code = sqlite3_errcode(_database.get());
    if (code != SQLITE_NOTADB && code != SQLITE_CORRUPT) throw;
  }
  _database.reset();
  SetAside(file);
  for (auto* rest : {"-wal", "-shm"}) std::filesystem::remove(file.string() + rest);
  Open(file, isDurable);
}

bool Store::IsSound() {
  auto check = Prepare("PRAGMA quick_check(1)", {});
  return Step(check) && std::string_view("ok") == reinterpret_cast<const char*>(sqlite3_column_text(check.get(), 0));
}

void Store::Open(const std::string& path, bool isDurable) {
  sqlite3* opened = nullptr;
  int result = sqlite3_open(path.c_str(), &opened);
  _database.reset(opened);
  if (result != SQLITE_OK) Fail();
  constexpr int kPatienceMs = 2000;  // two games may share a store
  sqlite3_busy_timeout(opened, kPatienceMs);
  Execute(isDurable ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = OFF");
  Execute("PRAGMA journal_mode = WAL");
  Execute("CREATE TABLE IF NOT EXISTS documents (key TEXT PRIMARY KEY, document TEXT NOT NULL) WITHOUT ROWID");
}

void Store::Fail() const {
  throw std::runtime_error(std::string("The store of the local services: ") + sqlite3_errmsg(_database.get()));
}

void Store::Execute(const char* sql) {
  if (sqlite3_exec(_database.get(), sql, nullptr, nullptr, nullptr) != SQLITE_OK) Fail();
}

Store::Statement Store::Prepare(const char* sql, std::initializer_list<std::string_view> parameters) {
  sqlite3_stmt* prepared = nullptr;
  if (sqlite3_prepare_v2(_database.get(), sql, -1, &prepared, nullptr) != SQLITE_OK) Fail();
  Statement statement(prepared, sqlite3_finalize);
  int index = 0;
  for (auto text : parameters) {
    if (sqlite3_bind_text(prepared, ++index, text.data(), int(text.size()), SQLITE_TRANSIENT) != SQLITE_OK) Fail();
  }
  return statement;
}

bool Store::Step(const Statement& statement) {
  int result = sqlite3_step(statement.get());
  if (result != SQLITE_ROW && result != SQLITE_DONE) Fail();
  return result == SQLITE_ROW;
}

Json Store::Get(const std::string& key, Json otherwise) {
  auto statement = Prepare("SELECT document FROM documents WHERE key = ?", {key});
  if (!Step(statement)) return otherwise;
  return Json::parse(reinterpret_cast<const char*>(sqlite3_column_text(statement.get(), 0)));
}

void Store::Set(const std::string& key, const Json& document) {
  Step(Prepare("INSERT OR REPLACE INTO documents VALUES (?, ?)", {key, document.dump()}));
}

void Store::Remove(const std::string& key) { Step(Prepare("DELETE FROM documents WHERE key = ?", {key})); }

std::vector<std::string> Store::NamesBelow(const std::string& begin) {
  std::vector<std::string> names;
  auto statement = Prepare(
      "SELECT substr(key, length(?1) + 1) FROM documents WHERE key > ?1 AND key < ?1 || char(0x10FFFF)", {begin});
  while (Step(statement)) names.emplace_back(reinterpret_cast<const char*>(sqlite3_column_text(statement.get(), 0)));
  return names;
}

bool Store::IsFirst(const std::string& key) {
  Step(Prepare("INSERT OR IGNORE INTO documents VALUES (?, 'true')", {key}));
  return sqlite3_changes(_database.get()) > 0;
}

Store::Transaction::~Transaction() {
  auto* database = _store._database.get();
  if (!sqlite3_get_autocommit(database)) sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace LocalServices
