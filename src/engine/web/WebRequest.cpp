/*
 * Hands a transfer to the shared thread on construction and answers from that transfer's state.
 * The thread holds it too, so it can finish its work after the request is gone.
 */
#include "engine/web/WebRequest.h"

#include "engine/web/WebThread.h"
#include "engine/web/WebTransfer.h"

WebRequest::WebRequest(std::string address, WebOptions options)
    : _transfer(std::make_shared<WebTransfer>(std::move(address), std::move(options)))
{
    WebThread::Start(_transfer);
}

WebRequest::~WebRequest() { WebThread::Cancel(_transfer); }

bool WebRequest::IsSent() const { return _transfer->IsSent() || _transfer->IsDone(); }
bool WebRequest::IsDone() const { return _transfer->IsDone(); }
float WebRequest::Progress() const { return _transfer->Progress(); }
const std::string& WebRequest::Error() const { return _transfer->Error(); }
const Bytes& WebRequest::Body() const { return _transfer->Body(); }

std::string_view WebRequest::Text() const
{
    std::string_view text = AsText(Body());
    if (text.starts_with("\xEF\xBB\xBF"))
        text.remove_prefix(3);
    return text;
}

// Afterwards the request counts as done, with an error and an empty body. What Error, Body or Text
// returned earlier refers to the old transfer and must not be used any more.
void WebRequest::Release()
{
    WebThread::Cancel(_transfer);
    _transfer = std::make_shared<WebTransfer>("", WebOptions());
    _transfer->Finish("The request was cancelled");
}

void WebRequest::SetUp(WebSettings settings) { WebThread::SetUp(std::move(settings)); }
std::atomic<int> WebRequest::LeftWaiting = 0;
bool WebRequest::IsAnyRunning() { return WebThread::IsAnyRunning(); }
void WebRequest::StopAll() { WebThread::Stop(); }
