/*
 * Remembers the listener enabled last; Find gives its object, or null without one.
 */
#include "engine/sound/SoundListener.h"

#include "engine/core/SceneObject.h"

static Ref<SoundListener> s_listener;

const SceneObject* SoundListener::Find() { return s_listener ? &s_listener->Object() : nullptr; }

void SoundListener::OnEnabled() { s_listener = this; }
