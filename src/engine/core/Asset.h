#pragma once
#include <cstddef>
#include <string>
#include <utility>

#include "engine/core/Entity.h"

enum class AssetKind { Any, Template, Scene, Text, Texture, Sound, Font, Clip };

// Something loaded and shared: an object template, a text, a texture, a sound. It lives while anything holds it.
class AssetObject : public Entity {
public:
    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    virtual AssetKind GetKind() const = 0;
    virtual size_t MemorySize() const { return 0; }
    // False while another thread still makes a part of it, such as a picture's pixels. It can be used all the same.
    virtual bool IsReady() const { return true; }

    // Its owner gives it up: whoever else holds it reads none from now on.
    void Destroy()
    {
        if (!std::exchange(_destroyed, true))
            OnDestroyed();
    }
    bool IsDestroyed() const { return _destroyed; }
    int HolderCount() const { return _holders; }

protected:
    // Gives back what costs memory.
    virtual void OnDestroyed() { }

private:
    template <class T> friend class Asset;
    std::string _name;
    int _holders = 0;
    bool _destroyed = false;
};

// Shares an asset. Reads as none when empty or when the asset was destroyed by its owner.
template <class T> class Asset {
public:
    Asset() = default;
    Asset(std::nullptr_t) { }
    explicit Asset(T* asset)
        : _asset(asset)
    {
        Hold(+1);
    }
    Asset(const Asset& other)
        : Asset(other._asset)
    {
    }
    Asset(Asset&& other) noexcept
        : _asset(std::exchange(other._asset, nullptr))
    {
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Asset(const Asset<U>& other)
        : Asset(other.GetEvenDestroyed())
    {
    }
    Asset& operator=(Asset other) noexcept
    {
        std::swap(_asset, other._asset);
        return *this;
    }
    ~Asset() { Hold(-1); }

    explicit operator bool() const { return _asset && !static_cast<const AssetObject*>(_asset)->IsDestroyed(); }
    T* Get() const { return *this ? _asset : nullptr; }
    T* GetEvenDestroyed() const { return _asset; }
    T* operator->() const
    {
        if (!*this) [[unlikely]]
            ThrowEmptyReference();
        return _asset;
    }
    T& operator*() const { return *operator->(); }
    template <class U> bool operator==(const Asset<U>& other) const { return _asset == other.GetEvenDestroyed(); }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    void Hold(int change)
    {
        if (!_asset)
            return;
        AssetObject* object = const_cast<AssetObject*>(static_cast<const AssetObject*>(_asset));
        if ((object->_holders += change) == 0)
            delete object;
    }
    T* _asset = nullptr;
};

template <class T, class... Args> Asset<T> MakeAsset(Args&&... args)
{
    return Asset<T>(new T(std::forward<Args>(args)...));
}

// None when the asset is of another kind.
template <class T> Asset<T> AssetCast(const Asset<AssetObject>& asset)
{
    return Asset<T>(dynamic_cast<T*>(asset.Get()));
}
