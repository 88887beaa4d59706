#pragma once
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

// A place in an XmlDocument, valid as long as that is. It may be none.
class XmlElement {
public:
    XmlElement() = default;
    explicit XmlElement(pugi::xml_node node)
        : _node(node)
    {
    }

    explicit operator bool() const { return bool(_node); }
    std::string_view Name() const { return _node.name(); }
    std::string_view Text() const { return _node.text().get(); }
    std::vector<XmlElement> Children() const;
    XmlElement Child(const std::string& name) const { return XmlElement(_node.child(name.c_str())); }

    std::optional<std::string_view> Attribute(const std::string& name) const;
    void SetAttribute(const std::string& name, const std::string& value);

private:
    pugi::xml_node _node;
};

// An XML text, read into memory.
class XmlDocument {
public:
    explicit XmlDocument(std::string_view text); // throws when it is not well formed

    XmlElement Root() const { return XmlElement(_document.document_element()); }

private:
    pugi::xml_document _document;
};
