#include "base/Types.h"
#include "base/AutoRotation.h"
#include "base/CameraAspect.h"
#include "base/CsvFileReaderExam.h"
#include "base/FitUIRootHeightOnDevice.h"
#include "base/ResourceLoader.h"
#include "base/TimerEvent.h"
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
