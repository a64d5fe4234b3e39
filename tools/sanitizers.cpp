// Linked into every program of a build with sanitizers. What the libraries of renderer and fonts never free is no finding;
// to know it as theirs, they must still be loaded at the end.

extern "C" {

int dlclose(void*) {
    return 0;
}

const char* __lsan_default_suppressions() {
    return "leak:libEGL\nleak:libGLX\nleak:libGLdispatch\n"
           "leak:libgallium\nleak:_dri.so\nleak:libLLVM\nleak:libfontconfig\n";
}
}
