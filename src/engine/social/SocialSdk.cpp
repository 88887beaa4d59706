/*
 * Keeps the pointer behind Current: the newest instance sets it, and destroying one clears it.
 */
#include "engine/social/SocialSdk.h"

SocialSdk* SocialSdk::s_current;

SocialSdk::SocialSdk() { s_current = this; }

SocialSdk::~SocialSdk() { s_current = nullptr; }
