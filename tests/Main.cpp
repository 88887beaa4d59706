#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

#if __has_feature(address_sanitizer)
// Graphics drivers are unloaded at the end, and what they still hold would count as leaked from an unknown module.
extern "C" int dlclose(void*) { return 0; }
#endif
#if __has_feature(thread_sanitizer)
// Graphics drivers aren't compiled for it: how their threads wait for each other isn't seen.
extern "C" const char* __tsan_default_suppressions() { return "race:_dri.so\nrace:libgallium\n"; }
#endif

namespace {
// An ASSERT within a helper ends the test, and not only the helper: the rest would use what isn't there, and crash.
struct EndOfTest : testing::EmptyTestEventListener {
    void OnTestPartResult(const testing::TestPartResult& result) override
    {
        if (result.fatally_failed() && result.file_name()) // what was thrown has no place, and has ended it already
            throw testing::AssertionException(result);
    }
};

// All that the tests write lies in here. By the number of the process alone, one would find what a killed one has left.
struct TemporaryFolder {
    TemporaryFolder()
    {
        if (mkdtemp(Path.data()))
            setenv("TMPDIR", Path.c_str(), 1);
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(Path, ignored);
    }
    std::string Path = std::filesystem::temp_directory_path() / "poker-tests-XXXXXX";
};
} // namespace

int main(int count, char** arguments)
{
    const TemporaryFolder folder;
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new EndOfTest); // which owns it
    const int result = RUN_ALL_TESTS();
    if (testing::UnitTest::GetInstance()->test_to_run_count() == 0) {
        fprintf(stderr, "No test ran.\n");
        return 1;
    }
    return result;
}
