#pragma once
#include <string_view>

// What this build is called; set by the variables of the same names in cmake/Settings.cmake.
struct AppInfo {
    static const std::string_view Version; // numbers joined by "."
    static const std::string_view PackageId; // as the store knows the app
    static const std::string_view WebServer; // the maker's pages, as "https://www.example.com"
    static const std::string_view StoreServer; // the store's, which show the newest version
};
