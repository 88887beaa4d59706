/*
 * Plays music on one looping source and effects on a pool of sources, all of them children of the
 * manager's object. Get makes the manager on first use. Each frame moves the music volume towards
 * its target, and pausing the app pauses the whole mixer.
 */
#include "engine/sound/SoundManager.h"

#include "engine/basics/Random.h"
#include "engine/core/App.h"
#include "engine/sound/Mixer.h"

static Ref<SoundManager> s_manager;

SoundManager& SoundManager::Get()
{
    // Counts on OnCreated running within AddComponent, as it sets the s_manager that is used next.
    if (!s_manager)
        SceneObject::Create("SoundManager").AddComponent<SoundManager>();
    return *s_manager;
}

void SoundManager::OnCreated() { s_manager = this; }

static SoundSource& AddSource(SceneObject& parent, std::string name)
{
    auto& source = SceneObject::Create(std::move(name), &parent).AddComponent<SoundSource>();
    source.IsInSpace = false;
    return source;
}

void SoundManager::PlayMusic(Asset<SoundClip> clip)
{
    if (!_music) {
        _music = &AddSource(Object(), "music");
        _music->IsMusic = true;
    }
    _music->Clip = std::move(clip);
    _music->Play({ .Loops = true });
}

void SoundManager::SetMusicVolume(float volume, float seconds)
{
    _musicTarget = std::clamp(volume, 0.0f, 1.0f);
    // Volume per second: from 1 to 0.25 in 3 seconds is 0.25. The lower bound avoids dividing by
    // zero.
    _musicSpeed = std::abs(_musicTarget - _musicVolume) / std::max(seconds, 1e-6f);
    if (seconds <= 0)
        _musicVolume = _musicTarget;
}

void SoundManager::OnAnimate()
{
    const float most = _musicSpeed * Delta(true);
    // The clamp keeps the last step from overshooting the target.
    _musicVolume += std::clamp(_musicTarget - _musicVolume, -most, most);
}

SoundSource& SoundManager::PlayEffect(Asset<SoundClip> clip, SoundOptions options)
{
    // Sources that are gone must leave first, since the search below calls each one that remains.
    std::erase_if(_sources, [](const auto& source) { return !source; });
    auto free = std::find_if(_sources.begin(), _sources.end(), [](const auto& source) { return !source->IsPlaying(); });
    if (free == _sources.end())
        free = _sources.insert(free, &AddSource(Object(), "effect"));
    SoundSource& source = **free;
    source.Clip = std::move(clip);
    // An earlier user of this source may have changed them. The same goes for the returned
    // reference: once the sound is over, a later effect may take the source.
    source.Volume = source.Pitch = 1;
    source.Play(std::move(options));
    return source;
}

SoundSource& SoundManager::PlayEffectOn(SceneObject& object, Asset<SoundClip> clip, SoundOptions options)
{
    // The object's own source keeps the volume and pitch set on it, unlike one from the pool.
    auto& source = object.GetOrAddComponent<SoundSource>();
    source.Clip = std::move(clip);
    source.Play(std::move(options));
    return source;
}

void SoundManager::StopEffects()
{
    // Covers sources anywhere in the app, also those of PlayEffectOn, not just the pool.
    for (SoundSource* source : Playing()) {
        if (!source->IsMusic)
            source->Stop();
    }
}

void SoundManager::AddToGroup(const std::string& group, Asset<SoundClip> clip)
{
    // A group comes into being with its first clip, so PickFrom doesn't meet an empty one made
    // here.
    _groups[group].push_back(std::move(clip));
}

Asset<SoundClip> SoundManager::PickFrom(std::string_view group)
{
    const auto found = _groups.find(group);
    if (found == _groups.end())
        return nullptr;
    return found->second[size_t(Random().Range(0, int(found->second.size())))];
}

std::vector<SoundSource*> SoundManager::Playing() const
{
    std::vector<SoundSource*> playing = App::Get().FindComponents<SoundSource>();
    std::erase_if(playing, [](const SoundSource* source) { return !source->IsPlaying(); });
    return playing;
}

void SoundManager::OnAppPause(bool paused)
{
    if (Mixer* mixer = Mixer::Find())
        mixer->SetPaused(paused);
}
