#include <cstdlib>
#include <filesystem>

namespace {

// Each run of the tests keeps its files in a folder of its own: tests run side by side, and never
// touch what the developer plays with.
struct OwnFolder {
    std::string path = (std::filesystem::temp_directory_path() / "velmora-tests-XXXXXX").string();

    OwnFolder()
    {
        if (!mkdtemp(path.data()))
            std::abort();
        setenv("TMPDIR", path.c_str(), 1);
        setenv("XDG_DATA_HOME", path.c_str(), 1);
    }
    ~OwnFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
};

const OwnFolder ownFolder;

} // namespace
