// The game as a player starts it.

#include "app/Main.hpp"
#include "app/Launch.hpp"
#include "platform/files/Files.hpp"

#include <cstdio>
#include <string_view>

int main(int argc, char** argv) {
    if (argc == 2 && argv[1] == std::string_view("--version")) return std::puts("Florim Vostrel " VERSION) < 0;
    return Main::play({.install = Files::installFolder(), .hasEvents = true});
}
