// The game as its makers start it: with their tools over it.

#include "app/Main.hpp"
#include "app/Launch.hpp"
#include "devtools/Cheats.hpp"
#include "platform/files/Files.hpp"

int main() {
    return Main::play({.install = Files::installFolder(), .hasEvents = true, .makeTools = make<Cheats>});
}
