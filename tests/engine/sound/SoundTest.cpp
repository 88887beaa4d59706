/*
 * Runs the sound manager, the mixer and the decoders without a sound device. Time passes only when
 * a test steps the app, and output exists only where a test creates a Mixer and asks it to mix, so
 * ends, fades and levels can be checked closely. Sounds started through the manager reach such a
 * Mixer without being handed to it. The last tests read real sounds by a relative path, so the
 * working directory must be the one that holds the content folder.
 */
#include <SDL.h>

#include "engine/basics/Log.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/OggDecoder.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"
#include "tests/engine/core/CoreTest.h"

namespace {
// A steady value for a while.
Asset<SoundClip> Tone(float seconds, int16_t value = 8192)
{
    auto samples = std::make_shared<Samples>();
    samples->Count = size_t(seconds * float(samples->Rate));
    samples->Values.assign(samples->Count, value);
    return MakeAsset<SoundClip>(samples);
}

class SoundTest : public CoreTest {
protected:
    SoundManager& manager = SoundManager::Get();
    int ended = 0;
    SoundOptions Counting(bool loops = false, float delay = 0)
    {
        return { .Loops = loops, .Delay = delay, .OnEnded = Callback([this] { ++ended; }) };
    }
};
} // namespace

// There is no mixer here: nothing is heard.
TEST_F(SoundTest, EveryEndIsToldOnce)
{
    struct Case {
        const char* What;
        std::function<void(SoundSource&)> Do;
        bool Loops;
        double Seconds; // until the end, within two frames
    };
    // A pitch of 2 halves 0.4 seconds to 0.2. A loop has no end of its own, so the one counted
    // there comes from the call.
    const Case cases[] = {
        { "on time", [](auto&) {}, false, 0.4 },
        { "higher is shorter", [](auto& source) { source.Pitch = 2; }, false, 0.2 },
        { "stopped loop", [](auto& source) { source.Stop(); }, true, 0 },
        { "faded loop", [](auto& source) { source.FadeOut(0.6f); }, true, 0.6 },
        { "faded at once", [](auto& source) { source.FadeOut(0); }, true, 0 },
        { "hidden", [](auto& source) { source.Object().SetActive(false); }, true, 0 },
        { "all stopped", [](auto&) { SoundManager::Get().StopEffects(); }, true, 0 },
        { "clip destroyed", [](auto& source) { source.Clip->Destroy(); }, true, 0 },
        { "played anew", [](auto& source) { source.Play(); }, true, 0 },
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.What);
        ended = 0;
        SceneObject& place = SceneObject::Create("place");
        one.Do(manager.PlayEffectOn(place, Tone(0.4f), Counting(one.Loops)));
        if (one.Seconds > 0) {
            // Stops one frame short of the end, where nothing may be told yet; the next two frames
            // reach one frame past it.
            app.Step(one.Seconds - App::kFrame);
            EXPECT_EQ(ended, 0);
        }
        app.Step(2 * App::kFrame);
        EXPECT_EQ(ended, 1);
        app.Step(2);
        EXPECT_EQ(ended, 1);
        // The manager is shared by all cases, so a loop left running would go on into the next
        // one.
        place.Destroy();
    }
}

TEST_F(SoundTest, MissingClipsAreHarmless)
{
    manager.PlayMusic(nullptr);
    manager.PlayEffect(manager.PickFrom("unknown"), Counting());
    app.Step(0.1);
    // The missing effect still tells its end, so a caller that waits for it is not stuck.
    EXPECT_EQ(ended, 1);
}

TEST_F(SoundTest, ADestroyedSourceIsSilentAndForgotten)
{
    SceneObject& place = SceneObject::Create("place");
    SoundSource& source = manager.PlayEffectOn(place, Tone(1), Counting(true));
    source.FadeOut(1, Callback([this] { ++ended; }));
    place.Destroy();
    app.Step(2);
    // Neither the end callback nor that of the fade is called, unlike after a stop.
    EXPECT_EQ(ended, 0);
}

TEST_F(SoundTest, FallsToSilenceWithTheDistanceToTheListener)
{
    SceneObject& camera = SceneObject::Create("camera");
    camera.AddComponent<SoundListener>();
    SceneObject& table = SceneObject::Create("table");
    const SoundSource& source = manager.PlayEffectOn(table, Tone(1));
    manager.SetEffectVolume(0.5f);
    // The volume falls in a straight line to zero at 2.5: at 1.25 it is 0.5 * (1 - 1.25 / 2.5) =
    // 0.25. The side does not matter, and farther away it stays at zero.
    for (const auto& [x, volume] : { std::pair(0.0f, 0.5f), { 1.25f, 0.25f }, { -2.5f, 0.0f }, { 9.0f, 0.0f } }) {
        table.SetLocalPosition({ x, 0 });
        EXPECT_NEAR(source.HeardVolume(), volume, 1e-5f) << x;
    }
    EXPECT_EQ(manager.PlayEffect(Tone(1)).HeardVolume(), 0.5f);
}

TEST_F(SoundTest, MusicGoesOnAtVolumeZeroAndWhenEffectsStop)
{
    manager.PlayMusic(Tone(0.1f));
    manager.PlayEffect(Tone(5));
    manager.SetEffectVolume(0);
    // The volume goes from 1 to 0.2 within a second, so 0.52 is expected after 0.6 seconds.
    manager.SetMusicVolume(0.2f, 1);
    app.Step(0.6);
    EXPECT_NEAR(manager.MusicVolume(), 1 - 0.8f * 0.6f, 1e-3f);
    manager.SetMusicVolume(0);
    manager.StopEffects();
    app.Step(3);
    // By now 3.6 seconds have passed for a clip of 0.1, so the music must be looping.
    ASSERT_EQ(manager.Playing().size(), 1u);
    EXPECT_TRUE(manager.Playing()[0]->IsMusic);
}

TEST_F(SoundTest, TheMixerPlaysWhatIsPlayed)
{
    Mixer mixer;
    // Mixes 441 frames of two channels and returns the first channel of the last one.
    const auto loudness = [&] {
        float out[2 * 441];
        mixer.Mix(out, 441);
        return out[2 * 440];
    };
    SoundSource& loop = manager.PlayEffect(Tone(0.05f), Counting(true));
    EXPECT_NEAR(loudness(), 0.25f, 1e-3f);
    SoundSource& late = manager.PlayEffect(Tone(0.3f), Counting(false, 0.2f));
    app.Step(0.1);
    EXPECT_NEAR(loudness(), 0.25f, 1e-3f);
    // The delay of 0.2 is over by one frame, so both tones add up: 0.25 + 0.25.
    app.Step(0.1 + App::kFrame);
    EXPECT_NEAR(loudness(), 0.5f, 1e-3f);
    loop.Stop();
    late.Volume = 0.5f;
    app.StepFrame();
    EXPECT_NEAR(loudness(), 0.125f, 1e-3f);
    EXPECT_EQ(mixer.CountVoices(), 1);

    // Thirty tones of nearly full scale would add up to about 30; the output must stay within 1
    // and still be loud.
    for (int i = 0; i < 30; ++i)
        manager.PlayEffect(Tone(1, 32767));
    EXPECT_LE(loudness(), 1);
    EXPECT_GT(loudness(), 0.9f);
}

TEST_F(SoundTest, WithoutADeviceNoSoundIsKept)
{
    // SDL has no driver of this name, so no device can be opened. The variable stays set for the
    // rest of the process.
    SDL_setenv("SDL_AUDIODRIVER", "none", 1);
    EngineLog::SetConsole(false);
    EXPECT_EQ(Mixer::OnDevice(), nullptr);
    EngineLog::SetConsole(true);
    EXPECT_EQ(Mixer::Find(), nullptr);
}

TEST_F(SoundTest, AClipStartsOnceItIsDecodedUnlessThatIsFarTooLate)
{
    Mixer mixer;
    const struct {
        float Seconds; // until it is decoded
        bool Loops;
        int Voices;
    } cases[] = { { 0.2f, false, 1 }, { 1, false, 0 }, { 1, true, 1 } };
    for (const auto& [seconds, loops, voices] : cases) {
        SCOPED_TRACE(seconds);
        const auto samples = std::make_shared<Samples>();
        samples->Count = 2 * size_t(samples->Rate);
        samples->IsReady = false;
        ended = 0;
        SoundSource& source = manager.PlayEffect(MakeAsset<SoundClip>(samples), Counting(loops));
        app.Step(seconds);
        EXPECT_EQ(mixer.CountVoices(), 0);
        samples->Values.resize(samples->Count);
        // Set after the values are in place, because the samples may be read as soon as the flag
        // is true.
        samples->IsReady = true;
        app.Step(0.1);
        EXPECT_EQ(mixer.CountVoices(), voices);
        // Time counts from the play and not from the decoding: seconds + 0.1 + (2 - seconds) is
        // 2.1, just past the two-second clip. So even the sound that got no voice tells its end.
        app.Step(2 - seconds);
        EXPECT_EQ(ended, loops ? 0 : 1);
        source.Stop();
        float out[2 * 3 * Mixer::kRate];
        // Three seconds are more than the clip lasts, so no voice is left for the next case.
        mixer.Mix(out, 3 * Mixer::kRate);
    }
}

TEST_F(SoundTest, BytesThatAreNoSoundGiveNone)
{
    for (const std::string& bytes :
        { std::string(), std::string("OggS"), std::string(5000, 'x'), std::string("RIFF\x10\0\0\0WAVEfmt ", 16) }) {
        EXPECT_EQ(Samples::FromOgg(bytes), nullptr);
        EXPECT_EQ(Samples::FromWav(bytes), nullptr);
    }
}

TEST_F(SoundTest, ReadsAWave)
{
    // Four 8-bit samples a second, one channel.
    const std::string wave("RIFF\x28\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x40\x1f\0\0\x01\0\x08\0"
                           "data\x04\0\0\0\x80\xff\x00\x80",
        48);
    const auto samples = Samples::FromWav(wave);
    ASSERT_TRUE(samples);
    EXPECT_EQ(samples->Rate, 8000);
    ASSERT_EQ(samples->Count, 4u);
    // 8-bit wave samples are unsigned around 0x80, so 0x80 becomes 0, 0xff lands near the top and
    // 0x00 near the bottom.
    EXPECT_EQ(samples->Values[0], 0);
    EXPECT_GT(samples->Values[1], 32000);
    EXPECT_LT(samples->Values[2], -32000);
}

// Returns the samples with their channels interleaved: channel c of place p is at p * Channels +
// c. It blocks until IsReady is true, as decoding may still be under way.
static std::vector<int16_t> Decode(const SoundClip& clip)
{
    clip.GetSamples()->IsReady.wait(false);
    SampleReader reader(clip.GetSamples());
    std::vector<int16_t> values;
    for (size_t place = 0; place < reader.From().Count; ++place) {
        for (size_t channel = 0; channel < size_t(reader.From().Channels); ++channel)
            values.push_back(reader.At(place, channel));
    }
    return values;
}

// Every round of a long sound is the same, though it is decoded anew.
TEST_F(SoundTest, MusicIsDecodedWhileItPlays)
{
    SoundClip::AddReaders(app.Assets);
    app.Assets.AddBuiltIn(Bundle::FromFolder("content/base/sound"));
    const auto music = AssetCast<SoundClip>(app.Assets.Load("bgm", "main_bgm", AssetKind::Sound));
    ASSERT_TRUE(music);
    EXPECT_TRUE(music->GetSamples()->Values.empty());
    EXPECT_GT(music->Seconds(), 50);
    SampleReader reader(music->GetSamples());
    // Two neighbours, a far jump and the last place; the second round then goes from the last back
    // to 0, as a loop does.
    const size_t places[] = { 0, 4095, 4096, 100000, reader.From().Count - 1 };
    std::vector<int16_t> rounds[2];
    for (auto& round : rounds) {
        for (const size_t place : places)
            round.push_back(reader.At(place, 1));
    }
    EXPECT_EQ(rounds[0], rounds[1]);
    OggDecoder decoder(music->GetSamples()->Packed);
    std::vector<int16_t> all(decoder.Count() * 2);
    // Read may give fewer values than asked for, so it is called until the buffer is full.
    for (size_t filled = 0; filled < all.size();) {
        const long read = decoder.Read(&all[filled], all.size() - filled);
        ASSERT_GT(read, 0);
        filled += size_t(read);
    }
    EXPECT_TRUE(Decode(*music) == all);
    for (size_t i = 0; i < std::size(places); ++i)
        EXPECT_EQ(rounds[0][i], all[places[i] * 2 + 1]) << places[i];
}

TEST_F(SoundTest, TheGamesSoundsLoadAndItsLoopsJoin)
{
    SoundClip::AddReaders(app.Assets);
    app.Assets.AddBuiltIn(Bundle::FromFolder("content/base/sound"));
    const std::vector<Asset<AssetObject>> sounds = app.Assets.LoadAll("", AssetKind::Sound);
    EXPECT_GE(sounds.size(), 21u);
    for (const Asset<AssetObject>& sound : sounds) {
        SCOPED_TRACE(sound->Name());
        const std::vector<int16_t> values = Decode(*AssetCast<SoundClip>(sound));
        const auto [lowest, highest] = std::minmax_element(values.begin(), values.end());
        EXPECT_GT(*highest, 2000);
        // The negation is done as int, so a lowest value of -32768 gives 32768 and is caught too.
        EXPECT_LT(std::max(-*lowest, int(*highest)), 32767) << "it is cut off at full loudness";
    }
    for (const auto& [folder, name] : { std::pair("", "reel_music"), { "bgm", "main_bgm" } }) {
        SCOPED_TRACE(name);
        const auto loop = AssetCast<SoundClip>(app.Assets.Load(folder, name, AssetKind::Sound));
        ASSERT_TRUE(loop);
        const std::vector<int16_t> values = Decode(*loop);
        // Compares the first channel of the first and last places, since a large jump there would
        // click each time the loop starts over.
        EXPECT_LT(std::abs(values.front() - values[values.size() - size_t(loop->GetSamples()->Channels)]), 1200);
    }
}
