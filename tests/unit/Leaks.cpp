// The build with checks reports memory that is lost. What SDL and the graphics drivers keep is not
// ours; they are recognised by who called them, which takes whole call chains.
extern "C" const char* __asan_default_options()
{
    return "fast_unwind_on_malloc=0";
}

extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libSDL2";
}
