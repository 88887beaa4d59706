/*
 * Runs zenity as a child process and collects the path that it prints through a pipe. The owner
 * calls Result again and again; the end of the pipe tells that the window has closed. The process
 * is waited for once, there or in the destructor.
 */
#include "engine/host/FileChooser.h"

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <system_error>
#include <unistd.h>

extern char** environ;

FileChooser::FileChooser()
{
    int ends[2];
    // O_NONBLOCK lets Result return at once while nothing is printed.
    if (pipe2(ends, O_CLOEXEC | O_NONBLOCK) != 0)
        throw std::system_error(errno, std::generic_category(), "The file chooser can't open");
    _output = ends[0];
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    const char* const words[] = { "zenity", "--file-selection", "--title=Choose a picture",
        "--file-filter=Pictures | *.png *.PNG *.jpg *.JPG *.jpeg *.JPEG", nullptr };
    const int error = posix_spawnp(&_process, words[0], &actions, nullptr, const_cast<char**>(words), environ);
    posix_spawn_file_actions_destroy(&actions);
    // As long as this process held a writing end too, read would never meet the end.
    close(ends[1]);
    if (error != 0) {
        // No destructor runs after a throw from here.
        close(_output);
        throw std::system_error(error, std::generic_category(), "The file chooser \"zenity\" can't open");
    }
}

FileChooser::~FileChooser()
{
    close(_output);
    if (_process > 0) {
        kill(_process, SIGTERM);
        waitpid(_process, nullptr, 0);
    }
}

std::optional<std::string> FileChooser::Result()
{
    char part[512];
    ssize_t count;
    while ((count = read(_output, part, sizeof part)) > 0)
        _text.append(part, size_t(count));
    if (count < 0 && (errno == EAGAIN || errno == EINTR))
        return std::nullopt;
    if (_process > 0) {
        waitpid(_process, nullptr, 0);
        // Keeps later calls and the destructor from waiting for a process that is gone; they still
        // find the same text.
        _process = -1;
        if (_text.ends_with('\n'))
            _text.pop_back();
    }
    return _text;
}
