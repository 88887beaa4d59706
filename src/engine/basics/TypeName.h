#pragma once
#include <string>
#include <typeinfo>

// A class's name as log lines show it, with dots: "Kuv.Net.TcpServer".
std::string TypeName(const std::type_info& type);
