/*
 * Moves one named clip forward in time and poses the object with it. Each entry keeps its own time
 * and speed, so Play goes on from where the clip stood, while PlayState sets it back to 0 first.
 * Both only note the name and whether it can play; the pose follows in OnAnimate, or in
 * OnAppearing, and both take it through ShowNow.
 */
#include "engine/view/ClipPlayer.h"

#include "engine/core/ComponentInfo.h"

void ClipPlayer::Entry::Describe(ComponentInfo& info)
{
    info.Field("name", &Entry::Name);
    info.Field("clip", &Entry::Clip);
    info.Field("speed", &Entry::Speed);
}

void ClipPlayer::Describe(ComponentInfo& info)
{
    info.Field("clips", &ClipPlayer::_clips);
    info.Handler("Play", &ClipPlayer::Play);
    info.Handler("PlayState", &ClipPlayer::PlayState);
}

const ClipPlayer::Entry* ClipPlayer::Find(std::string_view name) const
{
    const auto found =
        std::find_if(_clips.begin(), _clips.end(), [name](const Entry& entry) { return entry.Name == name; });
    // An entry whose clip is absent counts as unknown, so callers may use Clip without asking.
    return found != _clips.end() && found->Clip ? &*found : nullptr;
}

void ClipPlayer::Add(std::string name, Asset<MotionClip> clip)
{
    // A name stands for one entry. The new one begins at time 0 and speed 1, whatever the replaced
    // one had.
    std::erase_if(_clips, [&name](const Entry& entry) { return entry.Name == name; });
    _clips.push_back({ std::move(name), std::move(clip) });
}

void ClipPlayer::Play(const std::string& name)
{
    _current = name;
    _playing = Has(name);
}

void ClipPlayer::PlayState(const std::string& name)
{
    SetTime(name, 0);
    Play(name);
}

float ClipPlayer::Length(std::string_view name) const
{
    const Entry* entry = Find(name);
    return entry ? entry->Clip->Length() : 0;
}

float ClipPlayer::Speed(std::string_view name) const
{
    const Entry* entry = Find(name);
    return entry ? entry->Speed : 1;
}

void ClipPlayer::SetSpeed(std::string_view name, float speed)
{
    if (Entry* entry = Find(name))
        entry->Speed = speed;
}

void ClipPlayer::SetTime(std::string_view name, float seconds)
{
    if (Entry* entry = Find(name))
        entry->Time = seconds;
}

void ClipPlayer::Show(std::string_view name, float seconds)
{
    if (const Entry* entry = Find(name))
        entry->Clip->Show(Object(), seconds);
}

float ClipPlayer::CurrentShare() const
{
    const Entry* entry = Find(_current);
    if (!entry)
        return 1;
    const float length = entry->Clip->Length();
    // Time isn't wrapped here: a repeated clip of 2 seconds at time 5 gives 2.5. Without a length
    // it counts as ended.
    return length > 0 ? entry->Time / length : 1;
}

static bool Repeats(const MotionClip& clip) { return clip.IsLooping() && clip.Length() > 0; }

void ClipPlayer::ShowNow(const Entry& entry)
{
    const MotionClip& clip = *entry.Clip;
    // At time 5 a clip of 2 seconds has made 2 rounds and shows second 1. Rounding down also
    // serves backward play: -0.5 is round -1 and shows 1.5.
    const float rounds = Repeats(clip) ? std::floor(entry.Time / clip.Length()) : 0;
    clip.Show(Object(), entry.Time - rounds * clip.Length());
}

void ClipPlayer::OnAppearing()
{
    if (const Entry* entry = _playing ? Find(_current) : nullptr)
        ShowNow(*entry);
}

void ClipPlayer::OnAnimate()
{
    Entry* entry = _playing ? Find(_current) : nullptr;
    if (!entry)
        return;
    entry->Time += Delta(false) * entry->Speed;
    if (!Repeats(*entry->Clip)) {
        const float length = entry->Clip->Length();
        // Speed decides which end counts. The clamp leaves the time exactly on that end, and the
        // last pose is still shown below.
        _playing = entry->Speed < 0 ? entry->Time > 0 : entry->Time < length;
        entry->Time = std::clamp(entry->Time, 0.0f, length);
    }
    ShowNow(*entry);
}
