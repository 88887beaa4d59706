/*
 * Gives each thread its number at its first call: 1 where thread and process ids match, otherwise
 * counting from 2.
 */
#include "engine/log/ThreadNumber.h"

#include <atomic>
#include <unistd.h>

int ThreadNumber()
{
    static std::atomic<int> last = 1;
    thread_local const int number = gettid() == getpid() ? 1 : ++last;
    return number;
}
