// The game as a player starts it.

#include "app/Main.hpp"
#include "app/Launch.hpp"
#include "platform/files/Files.hpp"

int main() {
    return Main::play({.install = Files::installFolder(), .hasEvents = true});
}
