#pragma once
#include "engine/core/Component.h"
#include "engine/core/TextAsset.h"

// A sample of reading and writing comma-separated text: prints its asset's rows and writes them to "output.csv" in the
// data folder.
class CsvFileReaderExam : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnStarted() override;

    Asset<TextAsset> _asset;
};
