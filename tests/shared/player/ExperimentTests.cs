using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks the player's groups in A/B tests.</summary>
public class ExperimentTests
{
    [Fact]
    public async Task PlayersKeepOnlyGroupsOfRunningExperiments()
    {
        var player = await GamePlayer.Create();
        var given = Assert.Single(player.Server<Experiments>().ids);
        Assert.Equal(TestContent.Experiment.itemId, given.ToItemId());

        var other = GetOtherGroup(player);
        await player.Play(new Experiments.ChangeGroup { id = other });
        await player.Play(new Experiments.ChangeGroup { id = TestContent.EndedExperiment.ToExperimentId(0) });
        var restarted = await GamePlayer.Create(player.Stored);
        Assert.Equal([other], restarted.Server<Experiments>().ids);
    }

    /// <summary>Caches use the hash as their key, because their content depends on the player's groups.</summary>
    [Fact]
    public async Task HashDependsOnlyOnRunningExperiments()
    {
        var player = await GamePlayer.Create();
        ulong first = GetHash();
        await player.Play(new Experiments.ChangeGroup { id = GetOtherGroup(player) });
        ulong second = GetHash();
        Assert.NotEqual(first, second);
        await player.Play(new Experiments.ChangeGroup { id = TestContent.EndedExperiment.ToExperimentId(0) });
        Assert.Equal(second, GetHash());

        ulong GetHash() => player.Server<Experiments>().CalculateHashCode();
    }

    [Fact]
    public async Task PlayerCannotJoinAGroupWithoutAnExperiment() =>
        await (await GamePlayer.Create()).Refused(new Experiments.ChangeGroup { id = ExperimentId.None }, "Invalid ExperimentId: 0");

    /// <summary>Version 0 stored groups as numbers. Only those of one experiment are still needed.</summary>
    [Fact]
    public void ExperimentGroupsOfOldProfilesAreConverted()
    {
        const ItemId experiment = (ItemId)681328987;
        const int controlGroup = 0x30000, testGroup = controlGroup + 1;
        byte[] stored = new BsonDocument("groups", new BsonArray { testGroup }).ToBson();
        // This reads only what is stored in the same way in both versions. Migrate converts the rest.
        var module = Serialization.Deserialize<Experiments>(stored.ToByteBuffer())!;
        module.Migrate(version: 1, new RawBsonDocument(stored));
        // Now the experiment's id is in the upper 32 bits, and the group in the lower ones.
        Assert.Equal([(ExperimentId)(((ulong)experiment << 32) | 1)], module.ids);
    }

    /// <summary>Returns the group after the player's own one in the running experiment.</summary>
    static ExperimentId GetOtherGroup(GamePlayer player)
    {
        int own = player.Server<Experiments>().ids.Single().ToGroup();
        return TestContent.Experiment.ToExperimentId((uint)((own + 1) % TestContent.Experiment.groups));
    }
}
