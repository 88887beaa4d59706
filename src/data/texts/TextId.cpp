/*
 * Looks up a text by its id in the current string table; empty without one.
 */
#include "data/texts/TextId.h"

#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"

std::string Text(TextId id)
{
    const ClientStringScript* const texts = LanguageManager::Instance()->stringTable();
    return texts ? texts->GetString(int32_t(id)) : "";
}
