/*
 * Keeps s_current at the host constructed last, until one is destroyed.
 */
#include "engine/host/NativeHost.h"

NativeHost* NativeHost::s_current;

NativeHost::NativeHost() { s_current = this; }

NativeHost::~NativeHost() { s_current = nullptr; }
