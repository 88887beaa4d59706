#pragma once
#include <string>
#include <string_view>

#include "engine/core/Animated.h"
#include "engine/view/MotionClip.h"

// Plays clips on its object, each under a name. One plays at a time, in scaled time.
class ClipPlayer : public Animated {
public:
    static void Describe(ComponentInfo& info);

    void Add(std::string name, Asset<MotionClip> clip);
    bool Has(std::string_view name) const { return Find(name); }

    // From the clip's present time. An unknown name plays nothing.
    void Play(const std::string& name);
    // From its beginning, whatever played before. Current counts at once.
    void PlayState(const std::string& name);
    void Stop() { _playing = false; }

    float Length(std::string_view name) const;
    float Speed(std::string_view name) const; // negative: backward
    void SetSpeed(std::string_view name, float speed);
    void SetTime(std::string_view name, float seconds);
    // The pose of a time, without playing.
    void Show(std::string_view name, float seconds);

    const std::string& Current() const { return _current; }
    // 0 to 1; 1 or more once it has ended. A repeated one counts its rounds.
    float CurrentShare() const;

private:
    struct Entry {
        static void Describe(ComponentInfo& info);
        std::string Name;
        Asset<MotionClip> Clip;
        float Speed = 1;
        float Time = 0;
    };
    void OnAnimate() override;
    void OnAppearing() override;
    void ShowNow(const Entry& entry);
    const Entry* Find(std::string_view name) const;
    Entry* Find(std::string_view name) { return const_cast<Entry*>(std::as_const(*this).Find(name)); }

    std::vector<Entry> _clips;
    std::string _current;
    bool _playing = false;
};
