using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>The profile of one player on a server and on a predicting client. All messages between them are serialized, as on a real connection.</summary>
sealed class ProfilePair : PredictingClient
{
    ProfilePair(ServerProfile server) => Server = server;

    public ServerProfile Server { get; private set; }

    /// <summary>The client's copy of the test module <see cref="Tests.Ledger"/>.</summary>
    public Ledger Ledger => Ledger.From(Client);

    /// <summary>The server's profile in its stored form.</summary>
    public byte[] Stored => StoredProfile.Write(Server.source);

    /// <summary>Starts the server with a stored profile, or with a new one if that is null, and loads it into the client.</summary>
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

    /// <summary>Loads the server's whole profile into the client, through its stored form.</summary>
    public void Load() => Load(StoredProfile.Read(Stored));

    /// <summary>Replaces the server's profile by the stored one, as hosts do after an error: a failed request may have changed only half of it.</summary>
    public void ReloadServer() => Server = new(StoredProfile.Read(Stored));

    public override async Task<SharedMessage> Send(SharedMessage message) =>
        Transfer((await Server.Handle(Transfer(message), seed: 1)).Message);

    /// <summary>Checks that server and client have the same hash and the same documents, byte for byte.</summary>
    public void AssertSame()
    {
        Assert.Equal(Server.hash, Client.hash);
        var (server, client) = (Server.source, Client.source);
        Assert.Equal(server.Data!.Keys.Order(), client.Data!.Keys.Order());
        foreach (var (name, document) in server.Data)
            Assert.True(document.AsSpan().SequenceEqual(client[name]), $"{name} differs");
    }

    /// <summary>
    /// Returns a profile in which the game's own modules have empty documents, so that tests of the framework don't depend on the
    /// game's content.
    /// </summary>
    public static ProfileData NewProfile()
    {
        var profile = new ProfileData { Id = "player", Data = new() };
        foreach (var (name, type) in Module.allModules)
            if (type.Namespace == typeof(Modules.Status).Namespace)
                profile[name] = new BsonDocument("v", ReflectionInitialization.GetModuleVersion(type)).ToBson();
        return profile;
    }

    /// <summary>Returns the stored profile of a player who has never played.</summary>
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
