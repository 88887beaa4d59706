/*
 * Turns the paths and calls written in an object file into indices into the template's lists of
 * objects and components. A path is walked step by step from Holder or, with a leading "/", from
 * the top; the component lookups add a type to that, and the reading of calls builds on them. The
 * indices hold for each copy too, as ObjectTemplate::Copy makes objects and components in list
 * order.
 */
#include "engine/core/ObjectLinks.h"

#include <algorithm>

#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

// A parent of -1 searches the roots. Among children of the same name the first in the list wins.
int ObjectLinks::FindChild(int parent, std::string_view name) const
{
    for (int i = 0; i < int(_file._objects.size()); ++i) {
        if (_file._objects[i].Parent == parent && _file._objects[i].Name == name)
            return i;
    }
    return -1;
}

int ObjectLinks::FindObject(std::string_view path) const
{
    // In a scene "/" starts above the roots, at -1, so the first step picks a root; in a template
    // it starts at object 0. With Holder 3 under object 1, "../Title" goes to 1 and then to its
    // child Title.
    int object = path.starts_with('/') ? (_file._isScene ? -1 : 0) : Holder;
    for (const std::string_view step : SplitDroppingEmpty(path.substr(0, path.rfind(':')), "/")) {
        if (step == ".")
            continue;
        // ".." from a root gives -1, which ends the walk and fails, even if more steps follow.
        object = step == ".." ? (object < 0 ? -1 : _file._objects[object].Parent) : FindChild(object, step);
        if (object < 0)
            break;
    }
    if (object < 0)
        _reader.Fail("\"" + std::string(path) + "\" leads nowhere");
    return object;
}

int ObjectLinks::FindComponent(std::string_view path, std::string_view type) const
{
    const int object = FindObject(path);
    for (int i = 0; i < int(_file._components.size()); ++i) {
        if (_file._components[i].Object == object && _file._components[i].Type->ShortName() == type)
            return i;
    }
    _reader.Fail("\"" + std::string(path) + "\" has no " + std::string(type));
}

int ObjectLinks::FindComponent(std::string_view path, FileReader::Fits fits) const
{
    const int object = FindObject(path);
    const size_t colon = path.rfind(':');
    const std::string_view type = colon == path.npos ? "" : path.substr(colon + 1);
    for (int i = 0; i < int(_file._components.size()); ++i) {
        const ObjectTemplate::ComponentEntry& entry = _file._components[i];
        if (entry.Object == object && (type.empty() || entry.Type->ShortName() == type) && fits(*entry.Type->Create()))
            return i;
    }
    _reader.Fail("\"" + std::string(path) + "\" has no component that fits here");
}

std::vector<FileReader::Target> ObjectLinks::ReadCalls(std::string_view text) const
{
    std::vector<FileReader::Target> targets;
    // The cut at ";" comes before arguments are looked at, so no argument can contain one.
    for (const std::string_view call : SplitDroppingEmpty(text, ";"))
        targets.push_back(ReadCall(Trim(call)));
    return targets;
}

FileReader::Target ObjectLinks::ReadCall(std::string_view call) const
{
    const std::string_view name = call.substr(0, call.find('('));
    const size_t colon = name.rfind(':'), dot = name.rfind('.');
    // In "../Box:Door.Open(1, 2)" the name ends before "(", colon is 6 and dot is 11: the path is
    // "../Box" and the type the 4 characters between.
    if (colon == name.npos || dot == name.npos || dot < colon)
        _reader.Fail("\"" + std::string(call) + "\" is no call: write path:Type.Operation");
    const std::string_view path = name.substr(0, colon), type = name.substr(colon + 1, dot - colon - 1);
    const std::vector<std::string_view> arguments = ReadArguments(call);

    FileReader::Target target { -1, App::Get().ComponentTypes.Find(type), nullptr };
    if (!target.Type)
        _reader.Fail("there is no component type " + std::string(type));
    // With "*" Component stays -1 and only the type is known; an empty path means the holder
    // itself.
    if (path != "*")
        target.Component = FindComponent(path.empty() ? "." : path, type);
    const auto* const handler = target.Type->Info().FindHandler(name.substr(dot + 1));
    if (!handler)
        _reader.Fail(std::string(type) + " has no operation " + std::string(name.substr(dot + 1)));
    target.Call = handler->Read(arguments, _reader);
    return target;
}

std::vector<std::string_view> ObjectLinks::ReadArguments(std::string_view call) const
{
    const size_t open = call.find('(');
    if (open == call.npos)
        return {};
    if (!call.ends_with(')'))
        _reader.Fail("a \")\" is missing in \"" + std::string(call) + "\"");
    // Leaves out both parentheses: "Open(1, 2)" has open 4 and size 10, so 4 characters from 5 on
    // remain.
    const std::string_view inside = call.substr(open + 1, call.size() - open - 2);
    if (Trim(inside).empty())
        return {};
    std::vector<std::string_view> arguments = SplitKeepingEmpty(inside, ",");
    std::ranges::transform(arguments, arguments.begin(), &Trim);
    return arguments;
}
