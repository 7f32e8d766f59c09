using Corvane.Modules;
using Corvane.Tests;
using MongoDB.Bson;
using MongoDB.Bson.Serialization;

namespace Corvane.Bench;

/// <summary>Creates player profiles for the benchmarks, with the game's real content.</summary>
static class GrownProfile
{
    /// <summary>Creates a player with a large farm and town, whose profile takes about <paramref name="kilobytes"/> KB.</summary>
    public static async Task<ProfileData> Create(int kilobytes = 300)
    {
        var profile = await NewPlayer();
        Grow(profile, "PlayerMap", "objects", kilobytes * 6 / 10);
        Grow(profile, "PlayerCity", "slots", kilobytes * 3 / 10);
        Grow(profile, "Recipes", "buildings", kilobytes / 15);
        return profile;
    }

    public static async Task<ProfileData> NewPlayer()
    {
        var core = await BenchedLogic.Start();
        await core.LoadConfigs(TestContent.Read(), "bench", initGlobalData: true);
        await core.InitContext();

        var request = new Status.UpdateSoundSettings();
        var server = new ServerProfile(new() { Id = "player", Data = new() });
        await server.Handle(new()
        {
            Route = new("1.0-1", request.service, request.module, request.name),
            Data = Serialization.Serialize(request).ToByteArray(),
        }, seed: 1);
        return server.source;
    }

    /// <summary>Makes the client of this process play as the given player.</summary>
    public static ClientProfile Play(ProfileData player)
    {
        var client = new ClientProfile();
        Profile.current = client;
        client.LoadFromServer(player);
        return client;
    }

    /// <summary>Makes a module larger by adding copies of its objects.</summary>
    static void Grow(ProfileData profile, string module, string member, int kilobytes)
    {
        var document = BsonSerializer.Deserialize<BsonDocument>(profile[module]);
        var entities = document[member].AsBsonDocument;
        var samples = entities.Values.ToArray();
        int perEntity = entities.ToBson().Length / samples.Length;
        int last = entities.Names.Select(int.Parse).MaxBy(Math.Abs);
        for (int i = 0; i < kilobytes * 1000 / perEntity; i++)
        {
            // Ids count up on the farm and down in the town, where they are negative.
            last += Math.Sign(last);
            entities.Add($"{last}", samples[i % samples.Length].DeepClone());
        }
        profile[module] = document.ToBson();
        Console.WriteLine($"{module}: {entities.ElementCount} entities, {profile[module]!.Length / 1000} KB");
    }
}
