// The build with checks reports memory that is lost. SDL keeps its last error message for each thread
// until it is shut down, which single tests don't do.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libSDL2";
}
