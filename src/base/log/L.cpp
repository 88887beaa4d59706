#include "base/log/L.h"

namespace Kuv::Common {
// Never destroyed: socket threads may log until the very end.
L& L::O()
{
    static L& instance = *new L;
    return instance;
}
} // namespace Kuv::Common
