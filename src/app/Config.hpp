#pragma once

// What is fixed when the game is built, and the settings of the makers' accounts, read from settings.json beside the game.

#include <filesystem>
#include <string>

namespace Config {

struct Record {
    std::string gameid = "florimvostrel";
    int version = 291;
    bool paid = false; // the player has bought something: no advertisements in this run

    // Settings; an empty one switches its service off.
    std::string backend;           // address of the server, with its path
    std::string backendKey;        // names the game there
    std::string graph;             // address of the social network's pictures, without a slash at its end
    std::string terms, policy;     // web pages
    std::string support;           // address for players' letters
    std::string googleid;          // of the game in the store
    std::string payments;          // web page where players find the numbers of their orders
    std::string androidlicensekey; // checks the store's signatures
    std::string admobid, admobbannerid, adsProviderAppKey;
    std::string batchsenderid;    // of push messages
    std::string promoClicks;      // counts who comes by a link, and leads on to the store
    std::string promoImpressions; // counts how often other games are shown

    int levelsVersion() const { return 10 * version; } // of those packaged with the game
};
inline Record CONFIG;

void read(const std::filesystem::path& settings); // at start; without the file all services are off

} // namespace Config
