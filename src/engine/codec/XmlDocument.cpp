#include "engine/codec/XmlDocument.h"

#include <stdexcept>

std::vector<XmlElement> XmlElement::Children() const
{
    std::vector<XmlElement> children;
    for (const pugi::xml_node child : _node) {
        if (child.type() == pugi::node_element)
            children.emplace_back(child);
    }
    return children;
}

std::optional<std::string_view> XmlElement::Attribute(const std::string& name) const
{
    const pugi::xml_attribute attribute = _node.attribute(name.c_str());
    return attribute ? std::optional<std::string_view>(attribute.value()) : std::nullopt;
}

void XmlElement::SetAttribute(const std::string& name, const std::string& value)
{
    pugi::xml_attribute attribute = _node.attribute(name.c_str());
    if (!attribute)
        attribute = _node.append_attribute(name.c_str());
    attribute.set_value(value.c_str());
}

XmlDocument::XmlDocument(std::string_view text)
{
    const pugi::xml_parse_result result = _document.load_buffer(text.data(), text.size());
    if (!result)
        throw std::runtime_error(std::string("the XML text is broken at byte ") + std::to_string(result.offset) + ": "
            + result.description());
    if (!Root())
        throw std::runtime_error("the XML text has no element");
}
