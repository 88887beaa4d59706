/*
 * Adds the table guide's components to the type registry that the caller passes in.
 */
#include "table/guide/Types.h"

#include "engine/core/ComponentType.h"
#include "table/guide/HandTreePopup.h"
#include "table/guide/RangeGuidePopup.h"

void RegisterTableGuide(Types& types)
{
    types.Add<HandTreePopup>();
    types.Add<RangeGuideObj>();
    types.Add<RangeGuidePopup>();
}
