using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>A process with a server and a player who deposits coin after coin, until somebody kills it.</summary>
static class EndlessPlayer
{
    /// <param name="args">The folder of the server's files.</param>
    static async Task Main(string[] args)
    {
        TestServices.Use<IIdMapperService>(new IdMapperStub(args[0]));
        var server = new LocalServer(SharedLogicCore.Instance!, args[0], Logger.Current);
        server.Start();
        var session = new LocalSession(server.Client);
        await session.LogIn();
        while (true)
        {
            // What is told here the player has seen.
            Console.WriteLine(Ledger.From(session.Client).coins);
            await session.Play(new Ledger.Deposit { amount = 1 });
        }
    }
}
