/*
 * Parses the asset when the component starts, logs the rows as one text, then writes the same grid
 * to a file.
 */
#include "base/text/CsvFileReaderExam.h"

#include "base/text/CsvFileWriter.h"
#include "base/text/CsvReader.h"
#include "engine/basics/Log.h"
#include "engine/core/ComponentInfo.h"
#include "engine/device/HostSetup.h"

void CsvFileReaderExam::Describe(ComponentInfo& info) { info.Field("asset", &CsvFileReaderExam::_asset); }

void CsvFileReaderExam::OnStarted()
{
    const CsvGrid grid = CsvReader::ReadAll(_asset->Bytes);
    std::string text;
    for (const CsvRow& row : grid) {
        // Values are joined without quotes for the log; the file written below has them where they
        // are needed.
        for (size_t i = 0; i < row.size(); ++i)
            text += (i > 0 ? "," : "") + row[i];
        text += "\r\n";
    }
    EngineLog::Write(text);
    CsvFileWriter::WriteAll(grid, HostSetup::Get().Folders.Data + "/output.csv", "utf-8");
}
