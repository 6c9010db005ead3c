#pragma once
#include <curl/curl.h>

namespace Http {

/// An address in a library, as a pointer to whichever function it is.
struct LibraryFunction {
  void* Address;
  template <class F>
  operator F*() const {
    return reinterpret_cast<F*>(Address);
  }
};

/// What we call of libcurl. It brings over twenty other libraries, so the program loads it with its first request.
class Curl {
 public:
  /// Loading takes some 20 ms, so let a worker ask first. Throws where the library is missing.
  static const Curl& Library();

 private:
  Curl();
  void* _library;
  LibraryFunction Find(const char* name) const;

 public:
  decltype(&curl_easy_cleanup) EasyCleanup = Find("curl_easy_cleanup");
  decltype(&curl_easy_getinfo) EasyGetInfo = Find("curl_easy_getinfo");
  decltype(&curl_easy_init) EasyInit = Find("curl_easy_init");
  decltype(&curl_easy_setopt) EasySetOption = Find("curl_easy_setopt");
  decltype(&curl_easy_strerror) EasyErrorText = Find("curl_easy_strerror");
  decltype(&curl_multi_add_handle) MultiAddHandle = Find("curl_multi_add_handle");
  decltype(&curl_multi_cleanup) MultiCleanup = Find("curl_multi_cleanup");
  decltype(&curl_multi_info_read) MultiReadInfo = Find("curl_multi_info_read");
  decltype(&curl_multi_init) MultiInit = Find("curl_multi_init");
  decltype(&curl_multi_perform) MultiPerform = Find("curl_multi_perform");
  decltype(&curl_multi_poll) MultiPoll = Find("curl_multi_poll");
  decltype(&curl_multi_remove_handle) MultiRemoveHandle = Find("curl_multi_remove_handle");
  decltype(&curl_multi_wakeup) MultiWakeUp = Find("curl_multi_wakeup");
  decltype(&curl_slist_append) ListAppend = Find("curl_slist_append");
  decltype(&curl_slist_free_all) ListFree = Find("curl_slist_free_all");
};

}  // namespace Http
