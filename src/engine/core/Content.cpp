#include "engine/core/Content.h"

#include <algorithm>
#include <map>

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

// The design is drawn 1280 points wide, the interface is laid out 1136 units wide.
static constexpr double kUnitsPerPoint = 1136.0 / 1280;

namespace ContentDetail {

static bool IsInPoints(std::string_view text) { return Trim(text).ends_with('p'); }

static double ReadNumber(std::string_view text, const FileReader& reader, double least, double most)
{
    const std::string_view trimmed = Trim(text);
    const bool points = IsInPoints(text);
    const auto number = ParseNumber<double>(trimmed.substr(0, trimmed.size() - points));
    if (!number)
        reader.Fail("\"" + std::string(text) + "\" is no number");
    const double value = points ? *number * kUnitsPerPoint : *number;
    if (!(value > least - 0.5 && value < most + 0.5)) // "nan" is neither
        reader.Fail("\"" + std::string(text) + "\" is too large or too small");
    return value;
}

double ReadFloat(std::string_view text, const FileReader& reader)
{
    constexpr double kMost = 1e9; // so that sums of sizes can be made whole numbers
    return ReadNumber(text, reader, -kMost, kMost);
}

double ReadWhole(std::string_view text, const FileReader& reader, double least, double most)
{
    const double value = ReadNumber(text, reader, least, most), whole = std::round(value);
    if (!IsInPoints(text) && value != whole)
        reader.Fail("\"" + std::string(text) + "\" is no whole number");
    return whole;
}

std::vector<float> ReadFloats(std::string_view text, const FileReader& reader, size_t least, size_t most)
{
    std::vector<float> numbers;
    for (const std::string_view word : SplitDroppingEmpty(text, " "))
        numbers.push_back(float(ReadFloat(word, reader)));
    if (numbers.size() < least || numbers.size() > most)
        reader.Fail("\"" + std::string(text) + "\" has the wrong number of values");
    return numbers;
}

const ComponentInfo& RecordInfo(void (*describe)(ComponentInfo&))
{
    static std::map<void (*)(ComponentInfo&), ComponentInfo> known;
    const auto [info, isNew] = known.try_emplace(describe);
    if (isNew)
        describe(info->second);
    return info->second;
}

void ApplyRecord(void* record, const std::vector<std::shared_ptr<const Setter>>& setters, const Copy& copy)
{
    for (const auto& setter : setters)
        setter->Apply(record, copy);
}

static Component* FindOfType(const ComponentType& type, const std::vector<Component*>& components)
{
    const auto found = std::find_if(components.begin(), components.end(),
        [&](const Component* component) { return !component->IsDestroyed() && &component->Type() == &type; });
    return found == components.end() ? nullptr : *found;
}

// Above the object, itself included; without one there the first in the app.
static Component* Nearest(const ComponentType& type, const SceneObject* object)
{
    for (; object; object = object->Parent()) {
        if (Component* const component = FindOfType(type, object->Components()))
            return component;
    }
    return FindOfType(type, App::Get().FindComponents<Component>());
}

Callback MakeCall(const FileReader::Target& target, const Copy& copy)
{
    Call call = target.Call->Make(copy);
    if (target.Component >= 0) {
        Component* component = copy.Components[target.Component];
        return Callback(component, [component, call = std::move(call)] { call(*component); });
    }
    return Callback([type = target.Type, owner = Ref<SceneObject>(copy.Owner), call = std::move(call)] {
        if (Component* const component = Nearest(*type, owner.Get()))
            call(*component);
    });
}
} // namespace ContentDetail

Vector2 Content<Vector2>::Read(std::string_view text, const FileReader& reader)
{
    const std::vector<float> n = ContentDetail::ReadFloats(text, reader, 2, 2);
    return { n[0], n[1] };
}

Vector3 Content<Vector3>::Read(std::string_view text, const FileReader& reader)
{
    const std::vector<float> n = ContentDetail::ReadFloats(text, reader, 2, 3);
    return { n[0], n[1], n.size() > 2 ? n[2] : 0 };
}

Vector4 Content<Vector4>::Read(std::string_view text, const FileReader& reader)
{
    const std::vector<float> n = ContentDetail::ReadFloats(text, reader, 4, 4);
    return { n[0], n[1], n[2], n[3] };
}

Curve Content<Curve>::Read(std::string_view text, const FileReader& reader)
{
    if (text == "linear")
        return Curve::Linear();
    if (text == "easeIn")
        return Curve::EaseIn();
    if (text == "easeOut")
        return Curve::EaseOut();
    if (text == "easeInOut")
        return Curve::EaseInOut();
    std::vector<CurveKey> keys;
    for (const std::string_view key : SplitKeepingEmpty(text, ",")) {
        std::vector<float> n = ContentDetail::ReadFloats(key, reader, 2, 4);
        n.resize(4);
        if (!keys.empty() && n[0] <= keys.back().Time)
            reader.Fail("the keys of a curve stand in the order of their times");
        keys.push_back({ n[0], n[1], n[2], n[3] });
    }
    return Curve(std::move(keys));
}
