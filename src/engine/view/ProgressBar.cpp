#include "engine/view/ProgressBar.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Widget.h"

void ProgressBar::Describe(ComponentInfo& info)
{
    info.Field("value", &ProgressBar::_value);
    info.Field("foreground", &ProgressBar::_foregrounds);
    info.Field("onChange", &ProgressBar::Changed);
    info.Handler("SetValue", &ProgressBar::SetValue);
}

void ProgressBar::SetValue(float value)
{
    value = value > 0 ? std::min(value, 1.0f) : 0; // no number counts as 0
    if (value == _value)
        return;
    _value = value;
    ShowValue();
    Changed(*this);
}

void ProgressBar::ShowValue()
{
    for (size_t i = 0; i < _foregrounds.size(); ++i) {
        Widget* bar = _foregrounds[i].Get();
        if (!bar)
            continue;
        if (i == _fullWidths.size())
            _fullWidths.push_back(bar->Width());
        bar->SetWidth(int(std::lround(float(_fullWidths[i]) * _value)));
    }
}
