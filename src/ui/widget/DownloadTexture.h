#pragma once
#include <string>

#include "engine/core/Callbacks.h"
#include "engine/core/Component.h"
#include "engine/view/Texture.h"

// Shows a picture from the web on the Picture of its object: when it starts, and after each Reload.
class DownloadTexture : public Component {
public:
    static void Describe(ComponentInfo& info);

    std::string url; // http or https
    bool pixelPerfect = true; // in its own size
    CallbackList onFinished; // after each download, failed ones too

    // Ends with the download.
    Routine Reload() { return Start(); }
    bool IsSucceeded() const { return _error.empty(); }
    const std::string& error() const { return _error; } // of the last download

private:
    void OnStarted() override { StartRoutine(Start()); }
    void OnEnabled() override;
    Routine Start();
    void Show(const Asset<Texture>& texture);

    std::string _error;
    int _starts = 0;
    bool _isCut = false; // it began, and has not ended
};
