#pragma once
#include "base/shared/SingletonComponent.h"
#include "base/web/WWWRequest.h"
#include "base/web/WWWRequestForm.h"

// Web requests that expect a text or send a form. The callback always comes, once; test IsValid first:
//
//   WWWRequester::Instance()->Call(address, { this, [this](const auto& request) {
//       if (request->IsValid() && !request->IsError())
//           Show(request->GetText());
//   } }, 10);
class WWWRequester : public SingletonComponent<WWWRequester> {
public:
    static void Describe(ComponentInfo& info);

    using Request = std::shared_ptr<WWWRequest>;
    using Answer = Delegate<Request>;

    // Starts at once and outlives the caller. timeout: seconds, the app's time in the background included. Without
    // isWWWAutoDispose the request stays valid for whoever keeps it.
    void Call(std::string url, Answer callback, float timeout, bool isCaching = false, bool isWWWAutoDispose = true);
    void Call(std::string url, const WWWRequestForm& form, Answer callback, float timeout, bool isCaching = false,
        bool isWWWAutoDispose = true);
    // The same as a part of the caller's routine, which ends after the callback. Stopped, it is silent.
    Routine CallCoroutine(
        std::string url, Answer callback, float timeout, bool isCaching = false, bool isWWWAutoDispose = true);
    Routine CallCoroutine(std::string url, WWWRequestForm form, Answer callback, float timeout, bool isCaching = false,
        bool isWWWAutoDispose = true);

    static WWWRequestForm CreateFormData() { return {}; }

private:
    static Request Build(std::string url, const WWWRequestForm& form, bool isCaching);
    static Routine _Call(Request request, Answer callback, float timeout, bool isWWWAutoDispose);
};
