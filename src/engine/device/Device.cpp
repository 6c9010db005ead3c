/*
 * Gathers what the desktop can tell about itself and decides which addresses may leave the game.
 * The facts are found once, when Device() is first called, while reachability and uptime are asked
 * of the system at each call. OpenAddress checks an address or turns a document's name into a file
 * address, then hands it to the Open of the shared services, so a replaced Open receives what
 * passed those checks.
 */
#include "engine/device/Device.h"

#include <SDL2/SDL_misc.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/content/Catalogue.h"
#include "engine/device/DesktopNotifications.h"
#include "engine/device/DrawnAlerts.h"

namespace Engine {

// "de_AT.UTF-8": language and region, as the system's own programs take them.
static void FindLocale(DeviceFacts& facts) {
  // The first variable that is set and not empty wins: with LC_ALL="" and LANG="de_AT.UTF-8" the
  // locale is "de_AT.UTF-8".
  std::string_view locale;
  for (auto* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    if (locale.empty() && value) locale = value;
  }
  auto isPair = [](std::string_view text) { return text.size() == 2 && std::ranges::all_of(text, ::isalpha); };
  // "de_AT.UTF-8" gives "de". "C" has one letter and an unset locale none, so both end as "en".
  auto language = locale.substr(0, locale.find_first_of("_.@"));
  facts.Language = isPair(language) ? language : "en";
  auto mark = locale.find('_');
  if (mark == locale.npos) return;
  auto region = locale.substr(mark + 1);
  // "AT.UTF-8" becomes "AT"; anything but two letters leaves the region empty, which means
  // unknown.
  region = region.substr(0, region.find_first_of(".@"));
  if (isPair(region)) facts.Region = region;
}

static DeviceFacts FindFacts() {
  DeviceFacts facts;
  facts.Kind = DeviceKind::Desktop;
  utsname system{};
  if (uname(&system) == 0) {
    facts.Name = system.nodename;
    facts.Model = system.machine;
    facts.SystemName = system.sysname;
    facts.SystemVersion = system.release;
  }
  FindLocale(facts);
  // Widened before multiplying, as the bytes can exceed 32 bits: 4194304 pages of 4096 bytes are
  // 16384 megabytes.
  facts.MemoryMegabytes = int(std::int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) / (1024 * 1024));
  return facts;
}

static Reachability FindNetwork() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return Reachability::None;
  auto found = Reachability::None;
  for (auto* one = all; one; one = one->ifa_next) {
    bool hasAddress = one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    // Both flags must be set: an interface can be switched on and still have no connection.
    // Carrier is never the answer here.
    constexpr unsigned kWorks = IFF_UP | IFF_RUNNING;
    if (hasAddress && (one->ifa_flags & kWorks) == kWorks && !(one->ifa_flags & IFF_LOOPBACK)) {
      found = Reachability::LocalNetwork;
    }
  }
  freeifaddrs(all);
  return found;
}

static std::chrono::milliseconds ReadUptime() {
  using namespace std::chrono;
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return duration_cast<milliseconds>(seconds(time.tv_sec) + nanoseconds(time.tv_nsec));
}

static bool OpenInBrowser(const std::string& address) {
  // The desktop looks for a file of the whole name.
  auto end = address.starts_with("file://") ? address.find('?') : std::string::npos;
  return SDL_OpenURL(address.substr(0, end).c_str()) == 0;
}

DeviceServices& Device() {
  static DeviceServices services{
      .Facts = FindFacts(),
      .FindReachability = FindNetwork,
      .Uptime = ReadUptime,
      .Open = OpenInBrowser,
      .ShowKeyboard = [](bool) {},
      .Alerts = std::make_shared<DrawnAlerts>(),
      .Notifications = std::make_shared<DesktopNotifications>(),
  };
  return services;
}

/// The address of a document that came with the game; empty when there is none of that name.
static std::string AddressOfDocument(std::string_view name) {
  bool isName = std::ranges::all_of(name, [](char c) { return (c >= 'a' && c <= 'z') || c == '-'; });
  auto file = FindInstalledContent().parent_path() / "documents" / (std::string(name) + ".html");
  if (!isName || !std::filesystem::exists(file)) return "";
  std::string address = "file://";
  // Encoded byte by byte: a space (32) becomes "%20". A '?' in the folder's path is encoded too,
  // so the first plain one starts the query, which OpenInBrowser relies on.
  for (unsigned char c : file.string()) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    bool isPlain = c < 0x80 && (std::isalnum(c) || std::string_view("/-_.~").contains(char(c)));
    address += isPlain ? std::string{char(c)} : std::string{'%', kDigits[c / 16], kDigits[c % 16]};
  }
  return address;
}

bool OpenAddress(const std::string& address) {
  constexpr std::string_view kDocument = "document:";
  if (address.starts_with(kDocument)) {
    auto name = std::string_view(address).substr(kDocument.size());
    // "help?user_id=7" splits at 4 into "help" and "?user_id=7". Without a '?' the position is the
    // length, and the query is empty.
    auto query = std::min(name.find('?'), name.size());
    auto document = AddressOfDocument(name.substr(0, query));
    return !document.empty() && Device().Open(document.append(name.substr(query)));
  }
  // Addresses come from servers as well: nothing else that the system could start may be reached by one.
  constexpr std::string_view kSchemes[] = {"https://", "http://", "mailto:", "market://", "itms-apps://"};
  auto isScheme = [&](std::string_view scheme) {
    return std::ranges::equal(std::string_view(address).substr(0, scheme.size()), scheme, {},
                              [](char c) { return char(std::tolower(static_cast<unsigned char>(c))); });
  };
  // Refuses spaces and control characters anywhere in the address, line breaks included.
  bool isClean = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 0x7F; });
  return isClean && std::ranges::any_of(kSchemes, isScheme) && Device().Open(address);
}

}  // namespace Engine
