/*
 * Registers the base components with the type registry that the caller passes in. Each class is
 * handed over as a template argument, so its header must be included here.
 */
#include "base/Types.h"

#include "base/resource/ResourceLoader.h"
#include "base/screen/AutoRotation.h"
#include "base/screen/CameraAspect.h"
#include "base/screen/FitUIRootHeightOnDevice.h"
#include "base/text/CsvFileReaderExam.h"
#include "base/time/TimerEvent.h"
#include "engine/core/ComponentType.h"

void RegisterBase(Types& types)
{
    types.Add<AutoRotation>();
    types.Add<CameraAspect>();
    types.Add<CsvFileReaderExam>();
    types.Add<FitUIRootHeightOnDevice>();
    types.Add<ResourceLoader>();
    types.Add<TimerEvent>();
}
