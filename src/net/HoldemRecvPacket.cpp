/*
 * Compares a received head with the category and number that the caller expects; a mismatch is
 * only logged, and the caller is not told.
 */
#include "net/HoldemRecvPacket.h"

#include "base/log/LogWriter.h"

void CheckWire(const Kuv::Net::KuvCommonHead& head, Binding expected)
{
    if (head.Category == uint8_t(expected.Kind) && head.Command == uint16_t(expected.Number))
        return;
    LogWriter::WriteErrorAll("[Network] mismatch Category type or Command id. packet Category:{0}, "
                             "packet Command:{1}, req Category:{2}, req Command:{3}",
        head.Category, head.Command, int(expected.Kind), int(expected.Number));
}
