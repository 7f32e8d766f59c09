using System.Diagnostics;
using System.Globalization;

namespace Corvane.Tests;

public sealed class KilledServerTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("killed").FullName;

    /// <summary>A power cut or the system's task manager don't wait until a file is written.</summary>
    [Fact]
    public async Task WhatWasAnsweredOutlivesAKillAtAnyMoment()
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

    /// <returns>What the next process has to find.</returns>
    static async Task<int> PlayUntilKilled(string folder, int expected, int answers, int spin)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(EndlessPlayer).Assembly.Location, folder]) { RedirectStandardOutput = true })!;
        int first = Parse(await process.StandardOutput.ReadLineAsync());
        // The last deposit may have been stored, and its answer not yet heard.
        Assert.InRange(first, expected, expected + 1);
        for (int i = 0; i < answers; i++)
            await process.StandardOutput.ReadLineAsync();
        // A save takes some milliseconds, and each moment of it shall be hit.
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
