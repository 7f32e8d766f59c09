/*
 * Feeds broken BSON to both ways of reading a profile: LoadFromServer on a client, and a
 * ServerProfile that handles a command. Each test first deposits 7 coins on top of the starting
 * 10, so 17 coins show that the valid state survived. One test swaps the Ledger document for a
 * prepared one, the other overwrites random bytes. Succeeds and SucceedsAsync turn an exception
 * into false, since a refusal is as acceptable as a complete read.
 */
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks that damaged or manipulated profiles never destroy the valid profile that is already loaded.</summary>
public class HostileProfileTests
{
    /// <summary>
    /// A BSON document begins with its own length in 4 bytes, so replacing these and keeping [4..]
    /// falsifies only the length.
    /// </summary>
    public static readonly TheoryData<string, byte[]> Documents = new()
    {
        { "no document", [] },
        { "cut", Document("coins", 5)[..^4] },
        { "length beyond the end", [.. BitConverter.GetBytes(int.MaxValue), .. Document("coins", 5)[4..]] },
        { "negative length", [.. BitConverter.GetBytes(-1), .. Document("coins", 5)[4..]] },
        { "text longer than the document", LongText() },
        { "nested a hundred thousand deep", Nested(100_000) },
        { "a document for a number", Document("coins", new BsonDocument("a", 1)) },
        { "texts for a set", Document("notes", "text") },
        { "numbers for a text", Document("loginToken", 12.5) },
        { "an item that doesn't exist", Document("favourite", 12345) },
        { "unknown members", Document("treasure", new BsonArray { 1, "a", BsonNull.Value }) },
    };

    [Theory]
    [MemberData(nameof(Documents))]
    public async Task DamagedModuleDocumentIsReadCompletelyOrRefused(string kind, byte[] document)
    {
        var pair = await ProfilePair.Start();
        await pair.Play(new Ledger.Deposit { amount = 7, note = "good" });
        byte[] good = pair.Stored;
        var hostile = StoredProfile.Read(good);
        hostile["Ledger"] = document;
        byte[][] documents = [.. hostile.Data!.Values];

        // The counter covers only this thread, so no await may come between the two readings.
        long before = GC.GetAllocatedBytesForCurrentThread();
        bool loaded = Succeeds(() => pair.OnClient(() => pair.Client.LoadFromServer(hostile)));
        // Memory may grow with the real size of the document, but not with a length that it merely
        // claims, such as int.MaxValue.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000 + 40L * document.Length);
        if (!loaded)
        {
            Assert.Equal(17, pair.Ledger.coins);
            pair.AssertSame();
        }

        // The server meets the same damage when it handles a command. If that succeeds, the client
        // must have accepted the document too. If it fails, the stored documents must be
        // unchanged.
        var server = new ServerProfile(hostile);
        var command = pair.Prepare(new Ledger.Deposit { amount = 1 });
        if (await SucceedsAsync(() => server.Handle(command, seed: 1)))
            Assert.True(loaded, kind);
        else
            Assert.Equal(documents, hostile.Data!.Values);
    }

    [Fact]
    public async Task RandomDamageNeverLeavesAHalfReadProfile()
    {
        var pair = await ProfilePair.Start();
        await pair.Play(new Ledger.Deposit { amount = 7, note = "good" });
        var good = pair.Server.source;
        string[] names = [.. good.Data!.Keys];
        var random = new Random(3);

        for (int round = 0; round < 300; round++)
        {
            var damaged = StoredProfile.Read(pair.Stored);
            byte[] document = damaged[names[random.Next(names.Length)]]!;
            for (int i = 0; i <= round % 3; i++)
                document[random.Next(document.Length)] = (byte)random.Next(256);

            // Damaged bytes can still form a readable profile, which then replaces the good one,
            // so the valid state is loaded again before the comparison.
            if (Succeeds(() => pair.OnClient(() => pair.Client.LoadFromServer(damaged))))
                pair.Load();
            pair.AssertSame();
            Assert.Equal(17, pair.Ledger.coins);
        }
    }

    static bool Succeeds(Action action) => Record.Exception(action) == null;

    static async Task<bool> SucceedsAsync(Func<Task> action) => await Record.ExceptionAsync(action) == null;

    static byte[] Document(string name, BsonValue value) => new BsonDocument { { "v", 2 }, { name, value } }.ToBson();

    static byte[] LongText()
    {
        byte[] document = Document("loginToken", "text");
        // The document ends with the text's length (4 bytes), "text" with its zero byte (5) and
        // the final zero byte (1), so the length starts 10 bytes before the end.
        BitConverter.GetBytes(int.MaxValue).CopyTo(document, document.Length - 10);
        return document;
    }

    /// <summary>Returns the document {"a": {"a": …}}, assembled byte by byte because the library would overflow the stack.</summary>
    static byte[] Nested(int depth)
    {
        const int LevelSize = 8; // The length (4 bytes), the type, the name "a" with its zero byte, and the final zero byte.
        byte[] document = new byte[depth * LevelSize + 5];
        // Each level starts 7 bytes after its parent and ends one byte before it. With depth 1,
        // the outer length is 13 at position 0 and the inner one 5 at position 7.
        for (int level = 0, start = 0; level <= depth; level++, start += 7)
        {
            BitConverter.GetBytes(document.Length - level * LevelSize).CopyTo(document, start);
            if (level < depth)
                new byte[] { 3, (byte)'a', 0 }.CopyTo(document, start + 4);
        }
        return document;
    }
}
