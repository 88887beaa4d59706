#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The program around the app: on a phone it has the store, the alerts, the picture library. Its methods are called by
// name and give nothing back. Answers come in later frames as events: "OnEventCallback" is called on the scene object
// that "initPlugin" has named, with
//
//   {"type":"ui_select_alert","data":"{\"tag\":\"1\",\"caption\":\"Yes\"}"}
class NativeHost {
public:
    using Argument = std::variant<bool, int32_t, std::string>;
    using Arguments = std::vector<Argument>;

    virtual ~NativeHost();
    // That of the running app; none when it has none, or has ended.
    static NativeHost* Current() { return s_current; }

    // Throws when there is no such method, or it takes other values.
    virtual void Call(std::string_view method, const Arguments& arguments = {}) = 0;

protected:
    NativeHost();

private:
    static NativeHost* s_current;
};
