#pragma once
#include <string>

// A wrong access or an abort ends the process before anything can be logged. This leaves a note for its next start:
//
//   SIGSEGV at 0x10
//   version 1.0.7       the next start may be another one's
//   +0x1a2b             a call in this program, the innermost first; addr2line -Cfpe poker 0x1a2b tells function and
//   line in a library
//
// The process ends as it would without it. To be called once, on the main thread: that may have run out of stack.
void LeaveNoteOfCrash(const std::string& file, const std::string& version);
