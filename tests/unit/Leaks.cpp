// The build with checks reports memory that is lost, but what SDL, ALSA and the graphics drivers keep until
// the end is not ours. Drivers stay loaded, so that what they keep can be told from what is lost.
extern "C" int dlclose(void*)
{
    return 0;
}

extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libSDL\nleak:libasound";
}
