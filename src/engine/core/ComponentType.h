#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/core/Component.h"

class ComponentInfo;

// What is known of a component class: its name, what content may set, and what may be called by name.
class ComponentType {
public:
    template <class T> static const ComponentType& Of()
    {
        static const ComponentType type(typeid(T), &Make<T>, &T::Describe);
        return type;
    }

    // With dots, as log lines and the objects of single instances show it.
    const std::string& FullName() const { return _fullName; }
    // The last word, as object files write it.
    std::string_view ShortName() const;
    const ComponentInfo& Info() const { return *_info; }

    // A component outside of any object; null for an abstract class.
    std::unique_ptr<Component> Create() const { return std::unique_ptr<Component>(_make()); }

private:
    template <class T> static Component* Make()
    {
        if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
            return nullptr;
        else
            return new T;
    }

    ComponentType(const std::type_info& type, Component* (*make)(), void (*describe)(ComponentInfo&));

    std::string _fullName;
    Component* (*_make)();
    std::shared_ptr<ComponentInfo> _info;
};

// As dynamic_cast, at once where the type is exactly T.
template <class T> T* ComponentCast(Component* component)
{
    if constexpr (std::is_same_v<T, Component>) {
        return component;
    } else {
        if constexpr (std::is_base_of_v<Component, T>) {
            if (&component->Type() == &ComponentType::Of<T>())
                return static_cast<T*>(component);
            if constexpr (std::is_final_v<T>)
                return nullptr;
        }
        return dynamic_cast<T*>(component);
    }
}

// The component classes that object files may name. Every folder enters its own; nothing registers itself.
class Types {
public:
    template <class T> void Add() { Add(ComponentType::Of<T>()); }
    // None when unknown.
    const ComponentType* Find(std::string_view shortName) const;
    const std::vector<const ComponentType*>& All() const { return _all; }

private:
    void Add(const ComponentType& type);
    std::vector<const ComponentType*> _all;
};
