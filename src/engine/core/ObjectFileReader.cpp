/*
 * Turns the XML of an object or scene into the flat lists of an ObjectTemplate: objects,
 * components and the setters that fill their fields, tied together by index. Walking the tree
 * appends entries and queues component and <set> elements, which are worked off once the walk is
 * done. Field types call back into the reader for links, assets and records, so _element, the
 * place named in errors, and _links.Holder, the object links are looked up for, must be set
 * beforehand. AddReaders hooks all this into the asset library.
 */
#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/basics/Log.h"
#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/Layers.h"
#include "engine/core/ObjectLinks.h"
#include "engine/core/TextAsset.h"

// Reads an object file in two passes: first all objects and components, so that links have something to point to,
// then the fields.
class ObjectFileReader final : public FileReader {
public:
    using Unknown = ObjectTemplate::Unknown;

    // Keeps a view of the text and a reference to the file name, so both must outlive the reader.
    ObjectFileReader(std::string_view text, const std::string& file, ObjectTemplate& out, Unknown unknown)
        : _text(text)
        , _file(file)
        , _out(out)
        , _unknown(unknown)
    {
        const pugi::xml_parse_result result = _document.load_buffer(text.data(), text.size());
        if (!result)
            throw std::runtime_error(Place(result.offset) + result.description());
    }

    void Read()
    {
        _element = _document.document_element();
        const std::string_view kind = _element.name();
        if (kind == "scene") {
            _out._isScene = true;
            for (const pugi::xml_node root : _element.children("object"))
                ReadObject(root, -1);
        } else if (kind == "object") {
            ReadObject(_element, -1);
        } else {
            Fail("an object file begins with <object> or <scene>");
        }
        // Fields go before sets, so the setters of a <set> stand in the list behind those of the
        // component elements. Setters from files taken in were added during the walk and stand
        // before both.
        for (const Todo& todo : _todo)
            ReadFields(todo);
        for (const auto& [element, object] : _sets)
            ReadSet(element, object);
    }

    // The fields of a file that holds no objects.
    std::vector<std::shared_ptr<const Setter>> ReadRoot(const ComponentInfo& info)
    {
        return ReadRecord(info, _document.document_element().internal_object());
    }

    [[noreturn]] void Fail(const std::string& what) const override
    {
        throw std::runtime_error(Place(_element.offset_debug()) + what);
    }

    int FindObject(std::string_view path) override
    {
        // An empty path means no link and gives -1; it doesn't count as a broken one.
        return path.empty() ? -1 : ReadLink([&] { return _links.FindObject(path); });
    }

    int FindComponent(std::string_view path, Fits fits) override
    {
        return path.empty() ? -1 : ReadLink([&] { return _links.FindComponent(path, fits); });
    }

    Asset<AssetObject> FindAsset(std::string_view path, AssetKind kind) override
    {
        Asset<AssetObject> asset = App::Get().Assets.Find(path, kind);
        // Unlike a broken link, a missing asset is just logged, and the field gets an empty one.
        if (!asset)
            EngineLog::Warn(Place(_element.offset_debug()) + "there is no asset \"" + std::string(path) + "\"");
        return asset;
    }

    std::vector<Target> ReadCalls(std::string_view text) override
    {
        return ReadLink([&] { return _links.ReadCalls(text); });
    }

    std::vector<std::shared_ptr<const Setter>> ReadRecord(const ComponentInfo& info, const void* element) override
    {
        std::vector<std::shared_ptr<const Setter>> setters;
        ReadInto(info, Node(element), [&](std::unique_ptr<Setter> setter) { setters.push_back(std::move(setter)); });
        return setters;
    }

    std::string_view TextOf(const void* element) const override { return Node(element).child_value(); }

private:
    // Holds an index, not a pointer, because the list of components still grows while these are
    // queued.
    struct Todo {
        pugi::xml_node Element;
        int Component;
    };

    // Without its links and calls a screen would stand there dead, so one that is broken ends the reading in any case.
    template <class F> std::invoke_result_t<const F&> ReadLink(const F& read)
    {
        // ReadField's catch runs after this frame is gone and looks at the count to tell a broken
        // link from a bad value. Lowering it while unwinding, as a guard object would, makes that
        // catch swallow broken links.
        ++_openLinks; // for good when this throws
        auto link = read();
        --_openLinks;
        return link;
    }

    // For what a later version may know.
    void LeaveOut(const std::string& what) const
    {
        // Fail throws, but after a warning this returns, so callers must go on without the thing
        // or return themselves.
        if (_unknown == Unknown::Fails)
            Fail(what);
        EngineLog::Warn(Place(_element.offset_debug()) + what);
    }

    static pugi::xml_node Node(const void* element)
    {
        // FileReader passes elements as bare pointers; this rebuilds the pugixml handle from what
        // internal_object() gave. The nodes belong to _document, so such a pointer is good only as
        // long as the reader lives.
        return pugi::xml_node(static_cast<pugi::xml_node_struct*>(const_cast<void*>(element)));
    }

    std::string Place(ptrdiff_t offset) const
    {
        const auto end = _text.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(_text.size()));
        return _file + ":" + std::to_string(1 + std::count(_text.begin(), end, '\n')) + ": ";
    }

    template <class T> void ReadAttribute(pugi::xml_node element, const char* name, T& value)
    {
        // Without the attribute, value keeps its default. Errors thrown here aren't caught as in
        // ReadField and end the reading, whatever _unknown says.
        if (const pugi::xml_attribute attribute = element.attribute(name))
            value = ReadValue<T>(FileValue(attribute.value()), *this);
    }

    // Over all files being read: one that takes in itself would never end.
    struct Depth {
        // Taking in a file can start another reader inside this one, so the count is static, and
        // the destructor lowers it also when reading throws. It is a plain int: two threads must
        // not read at once.
        Depth() { ++s_depth; }
        ~Depth() { --s_depth; }
    };

    void ReadObject(pugi::xml_node element, int parent)
    {
        _element = element;
        const Depth depth;
        if (s_depth > kDeepest)
            Fail("objects lie too deep within each other, or the file takes in itself");
        // Taken before anything is added. With from, this is the index of the first object copied
        // in, so the attributes and children here are applied on top of the other file's root.
        const int object = int(_out._objects.size());
        if (const pugi::xml_attribute from = element.attribute("from"))
            TakeIn(from.value(), parent);
        else
            _out._objects.push_back({ {}, parent });

        ReadAttributes(element, object, "from");
        ReadInside(element, object);
    }

    // What an object is, but for its components; other names an attribute that is read elsewhere.
    void ReadAttributes(pugi::xml_node element, int object, std::string_view other)
    {
        // Nothing in the loop may add objects, or this reference would dangle.
        ObjectTemplate::ObjectEntry& entry = _out._objects[object];
        for (const pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name(), value = attribute.value();
            if (name == "name") {
                entry.Name = value;
            } else if (name == "active") {
                ReadAttribute(element, "active", entry.Active);
            } else if (name == "at") {
                ReadAttribute(element, "at", entry.Position);
            } else if (name == "turn") {
                const std::vector<float> turn = ContentDetail::ReadFloats(value, *this, 1, 3);
                // A single number turns about z: "30" gives { 0, 0, 30 }.
                entry.Rotation = Quaternion::Euler(
                    turn.size() == 3 ? Vector3 { turn[0], turn[1], turn[2] } : Vector3 { 0, 0, turn[0] });
            } else if (name == "scale") {
                const std::vector<float> scale = ContentDetail::ReadFloats(value, *this, 1, 3);
                // A single number scales all axes: "2" gives { 2, 2, 2 }.
                entry.Scale = scale.size() == 3 ? Vector3 { scale[0], scale[1], scale[2] } : Vector3::One() * scale[0];
            } else if (name == "layer") {
                entry.Layer = Layers::Find(value).value_or(-1);
                if (entry.Layer < 0)
                    LeaveOut("there is no layer \"" + std::string(value) + "\"");
            } else if (name != other) {
                LeaveOut("an object has no \"" + std::string(name) + "\"");
            }
        }
    }

    void ReadInside(pugi::xml_node element, int object)
    {
        for (const pugi::xml_node inner : element.children()) {
            const std::string_view name = inner.name();
            if (inner.type() != pugi::node_element)
                continue;
            _element = inner;
            if (name == "object") {
                ReadObject(inner, object);
            } else if (name == "set") {
                _sets.push_back({ inner, object });
            } else if (name == "in") {
                // A part of what was taken in gets another place, more components or children.
                _links.Holder = object;
                // Looked up during the walk, not queued, so the path can only reach objects
                // already added. Holder is set anew for each <in>, since reading nested ones
                // changes it.
                const int part = _links.FindObject(inner.attribute("path").value());
                ReadAttributes(inner, part, "path");
                ReadInside(inner, part);
            } else if (name == "sample") {
                // The contents join the surrounding object as if the element weren't there;
                // without samples they aren't even checked.
                if (App::Get().Assets.WithSamples)
                    ReadInside(inner, object);
            } else {
                const ComponentType* type = App::Get().ComponentTypes.Find(name);
                if (!type) {
                    LeaveOut("there is no component type " + std::string(name));
                    continue;
                }
                // The index is taken before the entry is added, so it is that of the entry pushed
                // next.
                _todo.push_back({ inner, int(_out._components.size()) });
                _out._components.push_back({ type, object });
                ReadAttribute(inner, "enabled", _out._components.back().Enabled);
            }
        }
    }

    // Another file's object, whose links stay within it.
    void TakeIn(const char* path, int parent)
    {
        const auto other = AssetCast<ObjectTemplate>(App::Get().Assets.Find(path, AssetKind::Template));
        if (!other)
            Fail("there is no object file \"" + std::string(path) + "\"");
        const int firstObject = int(_out._objects.size()), firstComponent = int(_out._components.size());
        for (ObjectTemplate::ObjectEntry entry : other->_objects) {
            // Roots there get the parent given here, and the others are shifted: with 5 objects
            // already in the list, a child of object 0 becomes a child of object 5.
            entry.Parent = entry.Parent < 0 ? parent : entry.Parent + firstObject;
            _out._objects.push_back(std::move(entry));
        }
        for (ObjectTemplate::ComponentEntry entry : other->_components) {
            entry.Object += firstObject;
            _out._components.push_back(entry);
        }
        for (ObjectTemplate::SetterEntry entry : other->_setters) {
            entry.Component += firstComponent;
            // The links inside a setter still count from its own file, so the shift is kept beside
            // it. It adds up through nested files: taken in at 5 and then, with that file, at 10,
            // it becomes 15.
            entry.FirstObject += firstObject;
            entry.FirstComponent += firstComponent;
            _out._setters.push_back(std::move(entry));
        }
    }

    void ReadFields(const Todo& todo)
    {
        // Stays valid because no components are added once the walk is done.
        const ObjectTemplate::ComponentEntry& entry = _out._components[todo.Component];
        _links.Holder = entry.Object;
        ReadInto(entry.Type->Info(), todo.Element,
            [&](std::unique_ptr<Setter> setter) { AddSetter(std::move(setter), todo.Component); });
    }

    void AddSetter(std::unique_ptr<Setter> setter, int component)
    {
        // No shift, since links read here already count in this file's own lists.
        _out._setters.push_back({ std::move(setter), component, 0, 0 });
    }

    // Attributes give single values, elements lists and records.
    template <class Take> void ReadInto(const ComponentInfo& info, pugi::xml_node element, const Take& take)
    {
        _element = element;
        const auto read = [&](pugi::xml_attribute attribute) {
            ReadField(info, element.name(), attribute.name(), FileValue(std::string_view(attribute.value())), take);
        };
        for (const pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            // Where the component has a field named style of its own, the attribute is that field.
            // Otherwise it names a set of attributes, and those the element writes itself win over
            // the style's. A missing style has no attributes, so after the warning nothing is read
            // from it.
            if (name == "style" && !info.FindField("style")) {
                for (const pugi::xml_attribute part : FindStyle(attribute.value()).attributes()) {
                    if (!element.attribute(part.name()))
                        read(part);
                }
            } else if (name != "enabled" || info.FindField("enabled")) {
                // "enabled" was already read during the walk, so it is skipped unless the
                // component has a field of that name.
                read(attribute);
            }
        }
        std::vector<std::string_view> done;
        for (const pugi::xml_node inner : element.children()) {
            // Elements of one name make up one value, even with others between them: a, b, a gives
            // field a two elements and b one. The list of done names keeps the second a from being
            // read again.
            if (inner.type() != pugi::node_element || std::find(done.begin(), done.end(), inner.name()) != done.end())
                continue;
            done.push_back(inner.name());
            std::vector<const void*> all;
            for (pugi::xml_node one = inner; one; one = one.next_sibling(inner.name()))
                all.push_back(one.internal_object());
            // Errors inside the field should point to its first element; afterwards the place goes
            // back for the next one.
            _element = inner;
            ReadField(info, element.name(), inner.name(), FileValue(std::move(all)), take);
            _element = element;
        }
    }

    template <class Take>
    void ReadField(const ComponentInfo& info, std::string_view type, std::string_view name, const FileValue& value,
        const Take& take)
    {
        const ComponentInfo::FieldType* const field = info.FindField(name);
        if (!field)
            return LeaveOut(std::string(type) + " has no field " + std::string(name));
        try {
            // The setter is handed on only once reading has succeeded, so a value that is skipped
            // leaves no trace in the list.
            take(field->Read(value, *this));
        } catch (const std::runtime_error& error) {
            if (_unknown == Unknown::Fails || _openLinks > 0)
                throw;
            EngineLog::Warn(error.what()); // a colour, or a choice, that a later version knows
        }
    }

    // Attributes that stand together under a name, in Config/styles.txt.
    pugi::xml_node FindStyle(const char* name)
    {
        // Loaded at the first use and kept for this reader. The parser works on its own copy, so
        // the text asset may go afterwards.
        if (!_styles.first_child()) {
            if (const auto list = AssetCast<TextAsset>(App::Get().Assets.Load("Config", "styles", AssetKind::Text)))
                _styles.load_buffer(list->Bytes.data(), list->Bytes.size());
        }
        const pugi::xml_node style = _styles.first_child().child(name);
        if (!style)
            LeaveOut("there is no style \"" + std::string(name) + "\"");
        return style;
    }

    // <set field="path:Type.field" to="value"/>
    void ReadSet(pugi::xml_node element, int object)
    {
        _element = element;
        _links.Holder = object;
        const std::string_view field = element.attribute("field").value();
        // The last colon and dot count, so a path may hold both. "a/b:Image.colour" has them at 3
        // and 9, which gives path "a/b", type "Image" and field "colour". A last dot before the
        // colon belongs to the path, so the type and field are missing.
        const size_t colon = field.rfind(':'), dot = field.rfind('.');
        if (dot == std::string_view::npos || (colon != std::string_view::npos && dot < colon))
            Fail("write field=\"path:Type.field\"");
        const bool hasPath = colon != std::string_view::npos;
        const std::string_view type = field.substr(hasPath ? colon + 1 : 0, dot - (hasPath ? colon + 1 : 0));
        // Checked before the component is looked up, so that an unknown type can be left out like
        // an unknown component element.
        if (!App::Get().ComponentTypes.Find(type))
            return LeaveOut("there is no component type " + std::string(type));
        const int component = _links.FindComponent(hasPath && colon > 0 ? field.substr(0, colon) : ".", type);
        const ComponentInfo& info = _out._components[component].Type->Info();
        const std::string_view name = field.substr(dot + 1);
        // Changes the entry itself instead of adding a setter. Entries taken in are copies, so the
        // other file's template keeps its own value.
        if (name == "enabled" && !info.FindField(name))
            return ReadAttribute(element, "to", _out._components[component].Enabled);
        ReadField(info, type, name, FileValue(std::string_view(element.attribute("to").value())),
            [&](std::unique_ptr<Setter> setter) { AddSetter(std::move(setter), component); });
    }

    static constexpr int kDeepest = 100;
    static inline int s_depth = 0;

    const std::string_view _text;
    const std::string& _file;
    ObjectTemplate& _out;
    const Unknown _unknown;
    pugi::xml_document _document, _styles;
    // Must follow each step of the reading, or messages name the wrong line.
    pugi::xml_node _element; // where an error is reported
    ObjectLinks _links { _out, *this };
    int _openLinks = 0; // being read, or broken
    std::vector<Todo> _todo;
    std::vector<std::pair<pugi::xml_node, int>> _sets;
};

Asset<ObjectTemplate> ObjectTemplate::Read(std::string_view text, const std::string& file, Unknown unknown)
{
    auto read = MakeAsset<ObjectTemplate>();
    ObjectFileReader(text, file, *read, unknown).Read();
    return read;
}

void ObjectTemplate::AddReaders(AssetLibrary& assets, Unknown unknown)
{
    const auto read = [unknown](FileBytes bytes, const std::string& path) -> AssetLibrary::Finish {
        // The bytes move into the returned function, which does the parsing when it is called;
        // holding them keeps the text valid until then.
        return [bytes = std::move(bytes), path, unknown]() -> Asset<AssetObject> {
            try {
                return Read(bytes, path, unknown);
            } catch (const std::exception& error) {
                // Errors end here as a log line and an empty asset, so one broken file doesn't
                // stop the caller.
                EngineLog::Error(error.what());
                return nullptr;
            }
        };
    };
    assets.AddReader("xml", AssetKind::Template, read);
    assets.AddReader("scene.xml", AssetKind::Scene, read);
}

void ContentDetail::ReadRecordFile(
    std::string_view text, const std::string& file, const ComponentInfo& info, void* record)
{
    ObjectTemplate none; // a record by itself has nothing to link to
    ObjectFileReader reader(text, file, none, ObjectTemplate::Unknown::Fails);
    // The whole file is read before the first setter is applied, so an error while reading leaves
    // the record untouched.
    ApplyRecord(record, reader.ReadRoot(info), {});
}
