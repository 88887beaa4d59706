#pragma once

// A small number for the calling thread, for the log; the main thread's is 1.
int ThreadNumber();
