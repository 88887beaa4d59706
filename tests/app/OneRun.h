#pragma once
#include <spawn.h>
#include <stdexcept>
#include <string>
#include <string_view>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

// A test of this program that runs in a process of its own, where it can be killed. Otherwise it is disabled.
namespace OneRun {
// The variables, as "NAME=value", tell it what to do.
inline pid_t Launch(const std::string& test, const std::vector<std::string>& variables)
{
    std::vector<char*> environment;
    for (const std::string& variable : variables)
        environment.push_back(const_cast<char*>(variable.c_str()));
    for (char** variable = environ; *variable; ++variable) {
        if (!std::string_view(*variable).starts_with("GTEST_")) // this run's share of the cases isn't the child's
            environment.push_back(*variable);
    }
    environment.push_back(nullptr);
    const std::string filter = "--gtest_filter=" + test;
    const char* arguments[] = { "run", filter.c_str(), "--gtest_also_run_disabled_tests", "--gtest_brief=1", nullptr };
    pid_t process;
    if (posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environment.data())
        != 0)
        throw std::runtime_error("there is no other process");
    return process;
}

// Whether it has succeeded.
inline bool WaitFor(pid_t process)
{
    int status = -1;
    waitpid(process, &status, 0);
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}
} // namespace OneRun
