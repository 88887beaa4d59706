#pragma once
#include <array>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/basics/EnumNames.h"
#include "engine/core/Asset.h"
#include "engine/core/Callbacks.h"
#include "engine/core/Maths.h"
#include "engine/core/SceneObject.h"

// How object files write values. Content<T> has
//   Stored                               what reading a T gives, once a file
//   Read(text, reader)                   throws through reader.Fail when the text is no T
//   Set(field, stored, copy)             fills the field of one copy
// A record in a list needs none: it says its fields itself, in Describe.

class ComponentInfo;
class FileReader;
class Setter;
class StoredCall;

// The objects and components of the copy being made, in the file's order.
struct Copy {
    SceneObject* const* Objects;
    Component* const* Components;
    SceneObject* Owner = nullptr; // whose component is being set
};

// An attribute's text, or the elements that are named like the field.
class FileValue {
public:
    explicit FileValue(std::string_view text)
        : Text(text)
    {
    }
    explicit FileValue(std::vector<const void*> elements)
        : Elements(std::move(elements))
        , IsList(true)
    {
    }
    std::string_view Text;
    std::vector<const void*> Elements;
    bool IsList = false;
};

// Reads the values of one file; knows what the links in it point to.
class FileReader {
public:
    virtual ~FileReader() = default;
    // Ends the reading, with file and line.
    [[noreturn]] virtual void Fail(const std::string& what) const = 0;

    // The place of a linked object or component in the copy, or -1 for an empty link.
    virtual int FindObject(std::string_view path) = 0;
    using Fits = bool (*)(Component&);
    virtual int FindComponent(std::string_view path, Fits fits) = 0;
    // An asset by "folder/name"; none, and a warning, when it is missing.
    virtual Asset<AssetObject> FindAsset(std::string_view path, AssetKind kind) = 0;

    struct Target {
        int Component; // place in the copy; -1: the one component of the type, found when called
        const ComponentType* Type;
        std::shared_ptr<const StoredCall> Call;
    };
    virtual std::vector<Target> ReadCalls(std::string_view text) = 0;
    virtual std::vector<std::shared_ptr<const Setter>> ReadRecord(const ComponentInfo& info, const void* element) = 0;
    virtual std::string_view TextOf(const void* element) const = 0;
};

template <class T> struct Content;

template <class T> struct PlainContent {
    using Stored = T;
    static void Set(T& field, const Stored& stored, const Copy&) { field = stored; }
};

namespace ContentDetail {
template <class T> struct IsList : std::false_type {
};
template <class T> struct IsList<std::vector<T>> : std::true_type {
};
template <class T, size_t N> struct IsList<std::array<T, N>> : std::true_type {
};

template <class T>
concept Record = requires(ComponentInfo& info)
{
    T::Describe(info);
}
&&!std::is_base_of_v<Component, T>;

double ReadFloat(std::string_view text, const FileReader& reader);
double ReadWhole(std::string_view text, const FileReader& reader, double least, double most);
std::vector<float> ReadFloats(std::string_view text, const FileReader& reader, size_t least, size_t most);
const ComponentInfo& RecordInfo(void (*describe)(ComponentInfo&));
void ApplyRecord(void* record, const std::vector<std::shared_ptr<const Setter>>& setters, const Copy& copy);
void ReadRecordFile(std::string_view text, const std::string& file, const ComponentInfo& info, void* record);
Callback MakeCall(const FileReader::Target& target, const Copy& copy);
} // namespace ContentDetail

template <class T> typename Content<T>::Stored ReadValue(const FileValue& value, FileReader& reader)
{
    if constexpr (ContentDetail::IsList<T>::value) {
        return Content<T>::ReadList(value, reader);
    } else {
        if (value.IsList && value.Elements.size() != 1)
            reader.Fail("this field takes one value");
        if constexpr (ContentDetail::Record<T>)
            return Content<T>::ReadElement(value, reader);
        else
            return Content<T>::Read(value.IsList ? reader.TextOf(value.Elements[0]) : value.Text, reader);
    }
}

// Whole numbers and floats; "12p" is in points of the design and becomes interface units, rounded for whole numbers.
template <class T>
requires std::is_arithmetic_v<T>
struct Content<T> : PlainContent<T> {
    static T Read(std::string_view text, const FileReader& reader)
    {
        if constexpr (std::is_same_v<T, bool>) {
            if (text == "true" || text == "false")
                return text == "true";
            reader.Fail("\"" + std::string(text) + "\" is neither true nor false");
        } else if constexpr (std::is_integral_v<T>) {
            using Limits = std::numeric_limits<T>;
            return T(ContentDetail::ReadWhole(text, reader, double(Limits::min()), double(Limits::max())));
        } else {
            return T(ContentDetail::ReadFloat(text, reader));
        }
    }
};

template <class T>
requires std::is_enum_v<T>
struct Content<T> : PlainContent<T> {
    static T Read(std::string_view text, const FileReader& reader)
    {
        if (const auto value = ParseEnum<T>(text))
            return *value;
        reader.Fail("\"" + std::string(text) + "\" is not one of the values that this field takes");
    }
};

template <> struct Content<std::string> : PlainContent<std::string> {
    static std::string Read(std::string_view text, const FileReader&) { return std::string(text); }
};
template <> struct Content<Vector2> : PlainContent<Vector2> {
    static Vector2 Read(std::string_view text, const FileReader& reader);
};
template <> struct Content<Vector3> : PlainContent<Vector3> {
    static Vector3 Read(std::string_view text, const FileReader& reader);
};
template <> struct Content<Vector4> : PlainContent<Vector4> {
    static Vector4 Read(std::string_view text, const FileReader& reader);
};

// "linear", "easeIn", "easeOut", "easeInOut", or keys: "0 0, 0.6 1.1, 1 1" are times with their values. After them may
// stand the slopes before and behind the key; without them it is level there.
template <> struct Content<Curve> : PlainContent<Curve> {
    static Curve Read(std::string_view text, const FileReader& reader);
};

template <> struct Content<Ref<SceneObject>> {
    using Stored = int;
    static int Read(std::string_view text, FileReader& reader) { return reader.FindObject(text); }
    static void Set(Ref<SceneObject>& field, int place, const Copy& copy)
    {
        field = place < 0 ? nullptr : copy.Objects[place];
    }
};

template <class T> struct Content<Ref<T>> {
    using Stored = int;
    static int Read(std::string_view text, FileReader& reader)
    {
        return reader.FindComponent(text, [](Component& one) { return dynamic_cast<T*>(&one) != nullptr; });
    }
    static void Set(Ref<T>& field, int place, const Copy& copy)
    {
        if constexpr (std::is_base_of_v<Component, T>)
            field = place < 0 ? nullptr : static_cast<T*>(copy.Components[place]);
        else
            field = place < 0 ? nullptr : dynamic_cast<T*>(copy.Components[place]);
    }
};

template <class T> struct Content<Asset<T>> : PlainContent<Asset<T>> {
    static Asset<T> Read(std::string_view text, FileReader& reader)
    {
        return text.empty() ? Asset<T>() : AssetCast<T>(reader.FindAsset(text, T::Kind));
    }
};

template <> struct Content<CallbackList> {
    using Stored = std::vector<FileReader::Target>;
    static Stored Read(std::string_view text, FileReader& reader) { return reader.ReadCalls(text); }
    static void Set(CallbackList& field, const Stored& targets, const Copy& copy)
    {
        for (const FileReader::Target& target : targets)
            field.Add(ContentDetail::MakeCall(target, copy));
    }
};

template <class... Args> struct Content<Event<Args...>> {
    using Stored = std::vector<FileReader::Target>;
    static Stored Read(std::string_view text, FileReader& reader) { return reader.ReadCalls(text); }
    static void Set(Event<Args...>& field, const Stored& targets, const Copy& copy)
    {
        for (const FileReader::Target& target : targets)
            field.Add([call = ContentDetail::MakeCall(target, copy)](const Args&...) { call(); });
    }
};

template <ContentDetail::Record T> struct Content<T> {
    using Stored = std::vector<std::shared_ptr<const Setter>>;
    static Stored ReadElement(const FileValue& value, FileReader& reader)
    {
        if (!value.IsList)
            reader.Fail("this field takes an element with values of its own");
        return reader.ReadRecord(ContentDetail::RecordInfo(&T::Describe), value.Elements[0]);
    }
    static void Set(T& field, const Stored& stored, const Copy& copy)
    {
        ContentDetail::ApplyRecord(&field, stored, copy);
    }
};

template <class T> struct Content<std::vector<T>> {
    using Stored = std::vector<typename Content<T>::Stored>;
    static Stored ReadList(const FileValue& value, FileReader& reader)
    {
        if (!value.IsList)
            reader.Fail("a list has one element for each entry");
        Stored stored;
        for (const void* element : value.Elements)
            stored.push_back(ReadValue<T>(FileValue(std::vector { element }), reader));
        return stored;
    }
    static void Set(std::vector<T>& field, const Stored& stored, const Copy& copy)
    {
        field.clear();
        field.resize(stored.size());
        for (size_t i = 0; i < stored.size(); ++i)
            Content<T>::Set(field[i], stored[i], copy);
    }
};

template <class T, size_t N> struct Content<std::array<T, N>> {
    using Stored = std::vector<typename Content<T>::Stored>;
    static Stored ReadList(const FileValue& value, FileReader& reader)
    {
        Stored stored = Content<std::vector<T>>::ReadList(value, reader);
        if (stored.size() > N)
            reader.Fail("this list has at most " + std::to_string(N) + " entries");
        return stored;
    }
    static void Set(std::array<T, N>& field, const Stored& stored, const Copy& copy)
    {
        for (size_t i = 0; i < stored.size(); ++i)
            Content<T>::Set(field[i], stored[i], copy);
    }
};

// Fills a record from a file whose one element holds its fields. Throws with file and line.
template <ContentDetail::Record T> void ReadRecordFile(std::string_view text, const std::string& file, T& record)
{
    ContentDetail::ReadRecordFile(text, file, ContentDetail::RecordInfo(&T::Describe), &record);
}
