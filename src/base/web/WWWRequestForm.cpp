/*
 * Passes fields on to a form that the first of them creates, so an untouched request has none.
 */
#include "base/web/WWWRequestForm.h"

// Later fields get the same form, which keeps those added before.
static WebForm& Made(std::optional<WebForm>& form) { return form ? *form : form.emplace(); }

void WWWRequestForm::AddField(std::string fieldName, std::string_view data)
{
    Made(form).AddText(std::move(fieldName), data);
}

void WWWRequestForm::AddBinaryData(std::string fieldName, Bytes data, std::string fileName)
{
    Made(form).AddBinary(std::move(fieldName), std::move(data), std::move(fileName));
}

void WWWRequestForm::AddBinaryData(std::string fieldName, Bytes data, std::string fileName, std::string mimeType)
{
    Made(form).AddBinary(std::move(fieldName), std::move(data), std::move(fileName), std::move(mimeType));
}
