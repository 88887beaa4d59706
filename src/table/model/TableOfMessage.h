#pragma once
#include "base/log/LogWriter.h"
#include "table/model/HoldemGameManager.h"

// The joined table that a message is for. None is logged with the handler's name: the player has left it meanwhile.
template <class T> HoldemTableCtrler* TableOf(const T& message, const char* handler)
{
    HoldemTableCtrler* const table = HoldemGameManager::Instance()->GetTableCtrler(message.TableNumber);
    if (!table) {
        LogWriter::WriteErrorAll("[Game] invalid table tableNumber: {} in {}", message.TableNumber, handler);
    }
    return table;
}
