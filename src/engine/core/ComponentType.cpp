#include "engine/core/ComponentType.h"

#include "engine/basics/TypeName.h"
#include "engine/core/ComponentInfo.h"

ComponentType::ComponentType(const std::type_info& type, Component* (*make)(), void (*describe)(ComponentInfo&))
    : _make(make)
    , _info(std::make_shared<ComponentInfo>(TypeName(type)))
{
    describe(*_info);
    _fullName = _info->FullName();
}

static std::string_view LastWord(std::string_view name) { return name.substr(name.rfind('.') + 1); }

std::string_view ComponentType::ShortName() const { return LastWord(_fullName); }

void ComponentInfo::FullName(std::string name)
{
    if (LastWord(name) == LastWord(_fullName))
        _fullName = std::move(name);
}

void Types::Add(const ComponentType& type)
{
    if (const ComponentType* other = Find(type.ShortName()); other && other != &type)
        throw std::logic_error("two component classes are named " + std::string(type.ShortName()));
    if (std::find(_all.begin(), _all.end(), &type) == _all.end())
        _all.push_back(&type);
}

const ComponentType* Types::Find(std::string_view shortName) const
{
    for (const ComponentType* type : _all) {
        if (type->ShortName() == shortName)
            return type;
    }
    return nullptr;
}

void ComponentInfo::AddField(std::unique_ptr<FieldType> field)
{
    // A derived class may say a field of its base anew.
    std::erase_if(_fields, [&](auto& other) { return other->Name == field->Name; });
    _fields.push_back(std::move(field));
}

void ComponentInfo::AddHandler(std::unique_ptr<HandlerType> handler)
{
    std::erase_if(_handlers, [&](auto& other) { return other->Name == handler->Name; });
    _handlers.push_back(std::move(handler));
}

const ComponentInfo::FieldType* ComponentInfo::FindField(std::string_view name) const
{
    for (const auto& field : _fields) {
        if (field->Name == name)
            return field.get();
    }
    return nullptr;
}

const ComponentInfo::HandlerType* ComponentInfo::FindHandler(std::string_view name) const
{
    for (const auto& handler : _handlers) {
        if (handler->Name == name)
            return handler.get();
    }
    return nullptr;
}
