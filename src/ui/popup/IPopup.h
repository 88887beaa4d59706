#pragma once
#include <vector>

#include "engine/core/AnyValue.h"
#include "engine/core/Maths.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Subscriptions.h"
#include "ui/popup/PopupLayer.h"

class IPopupBackground;
class ObjectTemplate;
class Panel;
class PopupTarget;
class Rect;
class Tween;
template <class T> class Asset;
enum class PopupType : int;

// A dialog: the component on the root of its object file. Its class fills OnOpen and what else it needs of the hooks;
// PopupManager does the rest. A closed pop-up is kept and opened again, so OnOpen sets all that is shown.
class IPopup : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Once, when it is made: finds its widgets and sets what is unlike the others (layer, closable, how many at once).
    virtual void OnInit() { }
    // The opener's two values; each class says what it takes.
    virtual void OnOpen(const AnyValue& data, const AnyValue& subData) = 0;
    // Whoever closes it.
    virtual void OnClose() { }
    virtual void OnPreload() { }
    // It counts as open, or closed, when these end.
    virtual Routine BeginOpen();
    virtual Routine BeginClose();
    // As the back key and the pop-up's own buttons ask for it.
    virtual void Close();

    void SetLayer(PopupLayer layer) { _popupLayer = layer; }
    PopupLayer popupLayer() const;
    PopupType popupType() const;
    // One that isn't closable stays until its own class, or a call that includes such ones, closes it.
    void SetClosable(bool isClosable) { _isClosable = isClosable; }
    bool IsClosable() const { return _isClosable; }
    // Or it is open at a table, or at the slot machine, while the player looks at another.
    bool IsInView() const;
    // Through the background, and so with it.
    void SetVisible(bool isVisible);
    // On a tablet, which sees the whole interface smaller, it comes as large as it was drawn, or as there is room for.
    float ScaleOnScreen() const;
    // Is this place of the screen within popupArea?
    bool IsContainedInPopupArea(Vector2 screenPosition) const;

    // A part that is made later, such as a tab's page; it is drawn above all that is there.
    SceneObject& AddChild(SceneObject& parent, const Asset<ObjectTemplate>& file);

    // The default effects, for classes with a BeginOpen or BeginClose of their own.
    void ResetOpeningPopupEffect();
    Routine PlayDefaultOpeningPopupEffect() { return PlayEffects(true); }
    Routine PlayDefaultClosingPopupEffect() { return PlayEffects(false); }

    // --- for the manager
    void Init(PopupType popupType);
    void ReadyOpen(const Ref<PopupTarget>& target, const Ref<IPopupBackground>& background);
    void ReadyClose(); // from now on its buttons do nothing, though it covers what is below until it has gone
    void SetDefaultPopupEffects(const std::vector<Tween*>& effects);
    int popupDepth() const { return _popupDepth; }
    void SetPopupDepth(int depth);
    int GetLastDepthOfPanel() const; // -1 without a panel

    Subscriptions whileOpen; // what it listens to until it closes
    Ref<PopupTarget> popupTarget; // of the last opening
    Ref<IPopupBackground> popupBackground;

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    [[noreturn]] void ThrowWithoutRecord() const;

private:
    struct Effect {
        Ref<Tween> Play;
        float Duration; // as it was at first
    };
    void CollectPanels(const SceneObject& object);
    void ReorderChildrenPanelDepth();
    Routine PlayEffects(bool opens);

    std::vector<Effect> _popupEffects;
    std::vector<Ref<Panel>> _childPanels; // in the order of their depths
    Ref<Rect> popupArea; // counts as inside the pop-up for touches
    int _popupDepth = 0;
    PopupLayer _popupLayer = PopupLayer::Normal;
    PopupType _popupType { -1 }; // None
    bool _isClosable = true;
};
