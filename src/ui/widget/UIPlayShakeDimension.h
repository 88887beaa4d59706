#pragma once
#include "ui/widget/UIPlayShakePos.h"

// Shakes an object's scale.
class UIPlayShakeDimension : public UIPlayShakePos {
protected:
    void SetInitPos() override { initPos = target->LocalScale(); }
    void UpdatePos(Vector3 value) override { target->SetLocalScale(value); }
};
