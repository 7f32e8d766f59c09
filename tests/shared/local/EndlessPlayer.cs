using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>A program with a server and a player who deposits one coin after another, until the process is killed.</summary>
static class EndlessPlayer
{
    /// <param name="args">The folder for the server's files.</param>
    static async Task Main(string[] args)
    {
        TestServices.Use<IIdMapperService>(new IdMapperStub(args[0]));
        var server = new LocalServer(SharedLogicCore.Instance!, args[0], Logger.Current);
        server.Start();
        var session = new LocalSession(server.Client);
        await session.LogIn();
        while (true)
        {
            // The server has confirmed these coins, so they must still exist after the process was killed.
            Console.WriteLine(Ledger.From(session.Client).coins);
            await session.Play(new Ledger.Deposit { amount = 1 });
        }
    }
}
