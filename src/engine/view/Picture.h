#pragma once
#include "engine/view/Canvas.h"
#include "engine/view/Texture.h"
#include "engine/view/Widget.h"

// A whole texture, or none, on its rectangle.
class Picture : public Widget {
public:
    static void Describe(ComponentInfo& info);
    Picture() { _width = _height = -1; }

    void SetTexture(const Asset<Texture>& texture);
    const Asset<Texture>& GetTexture() const { return _texture; }

    // Each picture has its own parameters, which may be set before anything was drawn:
    //   MaskedPhoto "_Photo", a texture: shown in the shape of the picture's own
    //   LightBand   "_AccTime", seconds times 3: a light runs over whatever lies below, in the picture's shape
    //   FocusHole   "_FocusPos", centre x, y, width, height, 0 to 1 of the view: where the cover is open
    void SetEffect(Effect effect);
    Effect GetEffect() const { return _effect; }
    void SetParameter(std::string_view name, const Asset<Texture>& texture);
    void SetParameter(std::string_view name, float value) { SetParameter(name, Vector4 { value, 0, 0, 0 }); }
    void SetParameter(std::string_view name, Vector4 value);

    Vector2 NaturalSize() const override;
    void Paint(Brush& brush) const override;

protected:
    void Measure() const override;

private:
    Asset<Texture> _texture, _photo;
    Effect _effect = Effect::None;
    Vector4 _focus;
    float _time = 0;
};
