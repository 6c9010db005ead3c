#include "net/http/Curl.h"

#include <dlfcn.h>

#include "base/Errors.h"

namespace Http {

const Curl& Curl::Library() {
  static const Curl library;
  return library;
}

Curl::Curl() : _library(dlopen("libcurl.so.4", RTLD_NOW)) {
  if (!_library) throw Error(dlerror());
  decltype(&curl_global_init) start = Find("curl_global_init");
  start(CURL_GLOBAL_DEFAULT);
}

LibraryFunction Curl::Find(const char* name) const {
  auto* function = dlsym(_library, name);
  if (!function) throw Error(dlerror());
  return {function};
}

}  // namespace Http
