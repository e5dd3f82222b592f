/*
 * Hands orders to the game's own server after waiting until one exists; a friend's server, if
 * there is one, takes precedence over the session's.
 */
namespace Lanelight.Drive;

/// <summary>Commands for the server that the game brings along.</summary>
static class ServerCommands
{
    [Command("server ORDER...", "gives the game's own server an order, such as time +1d; 'server help' lists them")]
    static void Order(Driver driver, string order)
    {
        driver.WaitUntil(() => Server() == null ? "The game has no server of its own" : null);
        Server()!.Order(order);

        Server.LocalServer? Server() => driver.Friend?.Server ?? driver.Session.Server;
    }
}
