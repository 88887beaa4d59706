#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound/SoundSource.h"

// The game's music and sound effects. Made from a template; without one it makes itself when it is needed.
class SoundManager : public Animated {
public:
    static SoundManager& Get();

    // At once, and again and again. It plays on at volume 0.
    void PlayMusic(Asset<SoundClip> clip);
    // 0 to 1, reached within this time.
    void SetMusicVolume(float volume, float seconds = 0);
    float MusicVolume() const { return _musicVolume; }

    // Heard everywhere alike.
    SoundSource& PlayEffect(Asset<SoundClip> clip, SoundOptions options = {});
    // On the source of an object, where it stands; the object gets one when it has none.
    SoundSource& PlayEffectOn(SceneObject& object, Asset<SoundClip> clip, SoundOptions options = {});
    void StopEffects();
    // 0 to 1, for all at once.
    void SetEffectVolume(float volume) { _effectVolume = std::clamp(volume, 0.0f, 1.0f); }
    float EffectVolume() const { return _effectVolume; }

    void AddToGroup(const std::string& group, Asset<SoundClip> clip);
    // One of the group's clips; none when there is no such group.
    Asset<SoundClip> PickFrom(std::string_view group);

    // Music and effects that play now, heard or not.
    std::vector<SoundSource*> Playing() const;

private:
    void OnCreated() override;
    void OnAnimate() override;
    void OnAppPause(bool paused) override;

    Ref<SoundSource> _music;
    std::vector<Ref<SoundSource>> _sources; // of effects without a place; used again
    std::map<std::string, std::vector<Asset<SoundClip>>, std::less<>> _groups;
    float _musicVolume = 1, _musicTarget = 1, _musicSpeed = 0;
    float _effectVolume = 1;
};
