#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/core/Callbacks.h"
#include "engine/core/Content.h"

// Sets one field of each copy that is made of an object file.
class Setter {
public:
    virtual ~Setter() = default;
    virtual void Apply(void* holder, const Copy& copy) const = 0;
};

// Calls one operation with the values that the file gives.
using Call = std::function<void(Component&)>;
class StoredCall {
public:
    virtual ~StoredCall() = default;
    virtual Call Make(const Copy& copy) const = 0;
};

// A component, or a record in a list, says here what content may set and call.
class ComponentInfo {
public:
    explicit ComponentInfo(std::string className = {})
        : _fullName(std::move(className))
    {
    }

    // The printed name, where it differs from the class's. A derived class doesn't take it over.
    void FullName(std::string name);

    template <class C, class T> void Field(std::string name, T C::*member)
    {
        AddField(std::make_unique<MemberField<C, T>>(std::move(name), member));
    }
    // A field that is set through a method.
    template <class C, class T> void Field(std::string name, void (C::*set)(T))
    {
        AddField(std::make_unique<MethodField<C, std::remove_cvref_t<T>, T>>(std::move(name), set));
    }
    template <class C, class R, class... Args> void Handler(std::string name, R (C::*method)(Args...))
    {
        AddHandler(std::make_unique<MethodHandler<C, R, Args...>>(std::move(name), method));
    }

    class FieldType {
    public:
        explicit FieldType(std::string name)
            : Name(std::move(name))
        {
        }
        virtual ~FieldType() = default;
        virtual std::unique_ptr<Setter> Read(const FileValue& value, FileReader& reader) const = 0;
        const std::string Name;
    };
    class HandlerType {
    public:
        explicit HandlerType(std::string name)
            : Name(std::move(name))
        {
        }
        virtual ~HandlerType() = default;
        virtual std::unique_ptr<StoredCall> Read(
            const std::vector<std::string_view>& arguments, FileReader& reader) const = 0;
        // With one text, or none if it takes none. False when it takes anything else.
        virtual bool CallWith(Component& target, const std::string& argument) const = 0;
        const std::string Name;
    };

    const FieldType* FindField(std::string_view name) const;
    const HandlerType* FindHandler(std::string_view name) const;
    const std::string& FullName() const { return _fullName; }
    const std::vector<std::unique_ptr<FieldType>>& Fields() const { return _fields; }

private:
    template <class C> static C& Holder(void* holder)
    {
        if constexpr (std::is_base_of_v<Component, C>)
            return static_cast<C&>(*static_cast<Component*>(holder));
        else
            return *static_cast<C*>(holder);
    }

    template <class T, class Put> struct PutSetter final : Setter {
        PutSetter(typename Content<T>::Stored stored, Put put)
            : _stored(std::move(stored))
            , _put(put)
        {
        }
        void Apply(void* holder, const Copy& copy) const override { _put(holder, _stored, copy); }
        typename Content<T>::Stored _stored;
        Put _put;
    };
    template <class T, class Put> static std::unique_ptr<Setter> MakeSetter(auto stored, Put put)
    {
        return std::make_unique<PutSetter<T, Put>>(std::move(stored), put);
    }

    template <class C, class T> struct MemberField final : FieldType {
        MemberField(std::string name, T C::*member)
            : FieldType(std::move(name))
            , _member(member)
        {
        }
        std::unique_ptr<Setter> Read(const FileValue& value, FileReader& reader) const override
        {
            return MakeSetter<T>(
                ReadValue<T>(value, reader), [member = _member](void* holder, const auto& stored, const Copy& copy) {
                    Content<T>::Set(Holder<C>(holder).*member, stored, copy);
                });
        }
        T C::*_member;
    };
    template <class C, class T, class Parameter> struct MethodField final : FieldType {
        MethodField(std::string name, void (C::*set)(Parameter))
            : FieldType(std::move(name))
            , _set(set)
        {
        }
        std::unique_ptr<Setter> Read(const FileValue& value, FileReader& reader) const override
        {
            return MakeSetter<T>(
                ReadValue<T>(value, reader), [set = _set](void* holder, const auto& stored, const Copy& copy) {
                    T made {};
                    Content<T>::Set(made, stored, copy);
                    (Holder<C>(holder).*set)(made);
                });
        }
        void (C::*_set)(Parameter);
    };

    template <class C, class R, class... Args> struct MethodHandler final : HandlerType {
        using Method = R (C::*)(Args...);
        using StoredArguments = std::tuple<typename Content<std::remove_cvref_t<Args>>::Stored...>;

        MethodHandler(std::string name, Method method)
            : HandlerType(std::move(name))
            , _method(method)
        {
        }

        struct Bound final : StoredCall {
            Method method;
            StoredArguments arguments;
            Call Make(const Copy& copy) const override { return MakeCall(copy, std::index_sequence_for<Args...>()); }
            template <size_t... I> Call MakeCall(const Copy& copy, std::index_sequence<I...>) const
            {
                std::tuple<std::remove_cvref_t<Args>...> made;
                (Content<std::remove_cvref_t<Args>>::Set(std::get<I>(made), std::get<I>(arguments), copy), ...);
                return [method = method, made](Component& target) {
                    std::apply([&](const auto&... values) { Invoke(target, method, values...); }, made);
                };
            }
        };

        std::unique_ptr<StoredCall> Read(
            const std::vector<std::string_view>& arguments, FileReader& reader) const override
        {
            if (arguments.size() != sizeof...(Args))
                reader.Fail(this->Name + " takes " + std::to_string(sizeof...(Args)) + " values");
            return ReadArguments(arguments, reader, std::index_sequence_for<Args...>());
        }
        template <size_t... I>
        std::unique_ptr<StoredCall> ReadArguments(
            const std::vector<std::string_view>& arguments, FileReader& reader, std::index_sequence<I...>) const
        {
            auto bound = std::make_unique<Bound>();
            bound->method = _method;
            bound->arguments =
                StoredArguments { ReadValue<std::remove_cvref_t<Args>>(FileValue(arguments[I]), reader)... };
            return bound;
        }

        bool CallWith(Component& target, const std::string& argument) const override
        {
            if constexpr (sizeof...(Args) == 0) {
                Invoke(target, _method);
                return true;
            } else if constexpr (std::is_invocable_v<Method, C&, const std::string&>) {
                Invoke(target, _method, argument);
                return true;
            } else {
                return false;
            }
        }

        static void Invoke(Component& target, Method method, const auto&... values)
        {
            C& object = static_cast<C&>(target);
            if constexpr (std::is_same_v<R, Routine>)
                StartRoutineOn(target, (object.*method)(values...));
            else
                (object.*method)(values...);
        }
        Method _method;
    };

    void AddField(std::unique_ptr<FieldType> field);
    void AddHandler(std::unique_ptr<HandlerType> handler);

    std::string _fullName;
    std::vector<std::unique_ptr<FieldType>> _fields;
    std::vector<std::unique_ptr<HandlerType>> _handlers;
};
