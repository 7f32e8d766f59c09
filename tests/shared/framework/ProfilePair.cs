using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>
/// One player on both sides: a server profile over a stored document, and a client profile that predicts. Everything
/// between them goes through the bytes of the wire.
/// </summary>
sealed class ProfilePair
{
    int _lastId;

    ProfilePair(ServerProfile server, ClientProfile client)
    {
        Server = server;
        Client = client;
    }

    public ServerProfile Server { get; private set; }
    public ClientProfile Client { get; }

    /// <summary>The client's ledger.</summary>
    public Ledger Ledger => Ledger.From(Client);

    /// <summary>The server's document in its stored form.</summary>
    public byte[] Stored => Write(stream => Helpers.SerializeProfileData(Server.source, stream));

    /// <summary>Starts both sides from a stored profile, or a new one, as a login does.</summary>
    public static async Task<ProfilePair> Start(byte[]? stored = null)
    {
        var source = stored == null
            ? NewProfile()
            : Helpers.DeserializeProfileData(new MemoryStream(stored));
        var pair = new ProfilePair(new(source), new());
        await pair.Send(pair.Prepare(new Ledger.Deposit()));
        pair.Load();
        return pair;
    }

    /// <summary>The client takes over the whole profile, through its stored form.</summary>
    public void Load()
    {
        var profile = Helpers.DeserializeProfileData(new MemoryStream(Stored));
        OnClient(() => Client.LoadFromServer(profile));
        Client.hash = profile.Hash;
    }

    /// <summary>After an error the host drops the profile, half changed as it is, and reads the stored one again.</summary>
    public void ReloadServer() => Server = new(Helpers.DeserializeProfileData(new MemoryStream(Stored)));

    /// <summary>Does something as the client's main thread does it. An await may go on on any thread of the tests.</summary>
    public void OnClient(Action action)
    {
        var before = Profile.current;
        Profile.current = Client;
        try
        {
            action();
        }
        finally
        {
            Profile.current = before;
        }
    }

    /// <summary>Predicts a request, runs it on the server and checks that both made the same of it.</summary>
    public async Task Play(RequestBase request)
    {
        var message = Prepare(request);
        ((IRequestBaseInternals)request).ClientContext = new OfflineRequest();
        SharedMessage predicted = null!;
        OnClient(() =>
        {
            predicted = Client.Predict(request, message);
            request.Success(Client, predicted);
        });

        var reply = await Send(message);
        Assert.Null(ProfileDataUtilities.CompareDiff(predicted.ProfileData!, reply.ProfileData!, "local", "remote"));
        Assert.Equal(reply.PostHash, Client.hash);
        Assert.Equal(reply.Data, predicted.Data);
        request.SetServerApprove();
    }

    /// <summary>Lets the server alone run a request; the client gets the answer and the patch.</summary>
    public async Task Ask(RequestBase request)
    {
        var reply = await Send(Prepare(request));
        Client.hash = reply.PostHash;
        OnClient(() => request.Success(Client, reply));
        request.SetServerApprove();
    }

    public SharedMessage Prepare(RequestBase request) => new()
    {
        Id = ++_lastId,
        Route = new("1.0-1", request.service, request.module, request.name),
        Data = Serialization.Serialize(request).ToByteArray(),
        GameSessionTime = Client.time.value,
        PreHash = Client.hash,
    };

    public async Task<SharedMessage> Send(SharedMessage message) =>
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
    public static byte[] NeverPlayed() =>
        Write(stream => Helpers.SerializeProfileData(new() { Id = "player", Data = new() }, stream));

    static SharedMessage Transfer(SharedMessage message) =>
        Helpers.DeserializeSharedMessage(new MemoryStream(Write(stream => Helpers.SerializeSharedMessage(message, stream))))!;

    static byte[] Write(Action<Stream> write)
    {
        using var stream = new MemoryStream();
        write(stream);
        return stream.ToArray();
    }

    sealed class OfflineRequest : IRequesClientData
    {
        public int clientRequestId => 0;
        public SharedMessage? offlineResponse => null;
        public bool executedOffline => true;
    }
}
