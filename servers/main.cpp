// The local servers as a program of their own, for games on other machines or tests from outside.
#include "base/json.h"
#include "base/numbers.h"
#include "servers/local_servers.h"

#include <csignal>
#include <iostream>

int main(int count, char** words) {
    using namespace pelagor;
    std::string folder = count > 1 ? words[1] : "";
    // A first word with a dash, such as --help, asks for this text instead of naming a folder. The
    // exit code 2 differs from the 1 of servers that couldn't start.
    if (folder.empty() || folder.starts_with('-')) {
        std::cerr << "pelagor_servers FOLDER [HOST [ENTRANCE_PORT ENTRY_PORT GAME_PORT [NEW_VERSION]]]\n"
                     "Keeps players and keys in the folder. What a game must know stands in its keys.json.\n"
                     "HOST is a name or a number like 192.168.1.5. Without it, only games on this machine find the\n"
                     "servers. The entrance's port is for TCP, the others are for UDP; without them, the last ones\n"
                     "are taken again.\n"
                     "With the address of a new version, it sends all players there.\n";
        return 2;
    }

    sigset_t signals;  // blocked here and in all threads to come, until this one waits for them
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    // This must come before LocalServers is built: threads inherit the mask of the thread that
    // starts them. One without it could be handed the signal, whose default action ends the
    // process before the servers' destructor runs.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);

    auto word = [&](int at, const char* otherwise) { return at < count ? words[at] : otherwise; };
    // A port left out counts as "0", which means the last one or any. Only a word that was given
    // can fail to parse, so the message may read words[at] without asking count.
    auto port = [&](int at) {
        auto number = parseNumber<std::uint16_t>(word(at, "0"));
        if (!number) throw DataError(std::string(words[at]) + " is no port");
        return int(*number);
    };
    try {
        LocalServers servers({.folder = folder,
                              .beginning = CONTENT "/player.json",
                              .tables = PACKS,
                              .bundles = BUNDLES "/remote",
                              .host = word(2, "127.0.0.1"),
                              .entrancePort = port(3),
                              .entryPort = port(4),
                              .gamePort = port(5),
                              .newVersion = word(6, "")});
        // endl flushes, so whoever reads this through a pipe has the address before sigwait
        // blocks.
        std::cout << servers.forClients().entrance << std::endl;

        int signal;
        sigwait(&signals, &signal);
    } catch (const DataError& problem) {
        std::cerr << problem.what() << "\n";
        return 1;
    }
}
