#pragma once
#include "engine/view/Rect.h"

// A layer of widgets, drawn and touched by its depth among the panels of a camera. May cut what lies below it.
// Disabled, it hides what lies below while scripts, tweens and routines there run on.
class Panel : public Rect {
public:
    static void Describe(ComponentInfo& info);
    const Panel* AsPanel() const override { return this; }

    bool IsClipping() const { return _clips; }
    // The base region (centre and size) moved by the offset is what can be seen, in the panel's space.
    Vector4 BaseClipRegion() const;
    void SetBaseClipRegion(Vector4 centreAndSize);
    Vector2 ClipOffset() const { return _clipOffset; }
    void SetClipOffset(Vector2 offset);
    Vector4 FinalClipRegion() const;

    // Runs when region or offset change. One handler: setting it replaces the old one.
    void SetOnClipMoved(std::function<void(Panel&)> handler) { _onClipMoved = std::move(handler); }

private:
    void ClipMoved();

    Vector4 _clipRegion; // centre x, y, width, height; without a size the panel's own
    Vector2 _clipOffset;
    bool _clips = false;
    std::function<void(Panel&)> _onClipMoved;
};
