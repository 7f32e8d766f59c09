using System.Diagnostics;
using System.Globalization;

namespace Corvane.Tests;

public sealed class KilledServerTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("killed").FullName;

    /// <summary>If the process is killed or the power fails, the server can't finish writing its files.</summary>
    [Fact]
    public async Task ConfirmedRequestsSurviveAKilledServer()
    {
        await Task.WhenAll(Enumerable.Range(0, 4).Select(async player =>
        {
            string folder = Path.Combine(_folder, $"{player}");
            var random = new Random(player);
            int answered = 10;
            for (int life = 0; life < 4; life++)
                answered = await PlayUntilKilled(folder, answered, answers: random.Next(1, 20), spin: random.Next(100_000));
        }));
    }

    /// <summary>Runs a server process that deposits one coin after another, kills it, and checks that no confirmed coin is lost.</summary>
    /// <param name="folder">The folder for the server's files.</param>
    /// <param name="expected">The player's confirmed coins before this run.</param>
    /// <param name="answers">The number of confirmed deposits before the kill.</param>
    /// <param name="spin">An additional delay before the kill, in iterations of an empty loop.</param>
    /// <returns>The player's confirmed coins after this run.</returns>
    static async Task<int> PlayUntilKilled(string folder, int expected, int answers, int spin)
    {
        using var process = Process.Start(
            new ProcessStartInfo("dotnet", ["exec", typeof(EndlessPlayer).Assembly.Location, folder]) { RedirectStandardOutput = true })!;
        int first = Parse(await process.StandardOutput.ReadLineAsync());
        // The last deposit may have been stored although its response never arrived.
        Assert.InRange(first, expected, expected + 1);
        for (int i = 0; i < answers; i++)
            await process.StandardOutput.ReadLineAsync();
        // Saving takes some milliseconds. The random delay makes the kill hit any moment of it.
        Thread.SpinWait(spin);
        process.Kill();
        string[] rest = (await process.StandardOutput.ReadToEndAsync()).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        await process.WaitForExitAsync();

        int answered = rest.Length > 0 ? Parse(rest[^1]) : first + answers;
        string file = Assert.Single(Directory.GetFiles(folder, "*.profile"));
        var ledger = Serialization.Deserialize<Ledger>(new ProfileFile(file).Read()![nameof(Ledger)]!.ToByteBuffer())!;
        Assert.InRange(ledger.coins, answered, answered + 1);
        return answered;
    }

    static int Parse(string? line) => int.Parse(line!, CultureInfo.InvariantCulture);

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
