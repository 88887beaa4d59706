/*
 * Makes the newest network the current one until one is destroyed.
 */
#include "engine/ads/AdSdk.h"

AdSdk* AdSdk::s_current;

AdSdk::AdSdk() { s_current = this; }

AdSdk::~AdSdk() { s_current = nullptr; }
