using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>
/// One player on both sides: a server profile over a stored document, and a client profile that predicts. Everything
/// between them goes through the bytes of the wire.
/// </summary>
sealed class ProfilePair : PredictingClient
{
    ProfilePair(ServerProfile server) => Server = server;

    public ServerProfile Server { get; private set; }

    /// <summary>The client's ledger.</summary>
    public Ledger Ledger => Ledger.From(Client);

    /// <summary>The server's document in its stored form.</summary>
    public byte[] Stored => StoredProfile.Write(Server.source);

    /// <summary>Starts both sides from a stored profile, or a new one, as a login does.</summary>
    public static async Task<ProfilePair> Start(byte[]? stored = null)
    {
        var source = stored == null
            ? NewProfile()
            : StoredProfile.Read(stored);
        var pair = new ProfilePair(new(source));
        await pair.Send(pair.Prepare(new Ledger.Deposit()));
        pair.Client.SyncWithServerTime(pair.Server.time, force: true, frozen: false);
        pair.Load();
        return pair;
    }

    /// <summary>The client takes over the whole profile, through its stored form.</summary>
    public void Load() => Load(StoredProfile.Read(Stored));

    /// <summary>After an error the host drops the profile, half changed as it is, and reads the stored one again.</summary>
    public void ReloadServer() => Server = new(StoredProfile.Read(Stored));

    public override async Task<SharedMessage> Send(SharedMessage message) =>
        Transfer((await Server.Handle(Transfer(message), seed: 1)).Message);

    /// <summary>Both sides hold the same documents, byte for byte, and name their state alike.</summary>
    public void AssertSame()
    {
        Assert.Equal(Server.hash, Client.hash);
        var (server, client) = (Server.source, Client.source);
        Assert.Equal(server.Data!.Keys.Order(), client.Data!.Keys.Order());
        foreach (var (name, document) in server.Data)
            Assert.True(document.AsSpan().SequenceEqual(client[name]), $"{name} differs");
    }

    /// <summary>
    /// A player whose documents of the game's own modules are empty, so that the tests of the framework don't depend on
    /// the content.
    /// </summary>
    public static ProfileData NewProfile()
    {
        var profile = new ProfileData { Id = "player", Data = new() };
        foreach (var (name, type) in Module.allModules)
            if (type.Namespace == typeof(Modules.Status).Namespace)
                profile[name] = new BsonDocument("v", ReflectionInitialization.GetModuleVersion(type)).ToBson();
        return profile;
    }

    /// <summary>A player who has never played, in the stored form.</summary>
    public static byte[] NeverPlayed() => StoredProfile.Write(new() { Id = "player", Data = new() });

    static SharedMessage Transfer(SharedMessage message) =>
        Helpers.DeserializeSharedMessage(new MemoryStream(Write(stream => Helpers.SerializeSharedMessage(message, stream))))!;

    static byte[] Write(Action<Stream> write)
    {
        using var stream = new MemoryStream();
        write(stream);
        return stream.ToArray();
    }
}
