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

        int nextGroup = (given.ToGroup() + 1) % TestContent.Experiment.groups;
        var other = TestContent.Experiment.ToExperimentId((uint)nextGroup);
        ulong firstHash = player.Server<Experiments>().CalculateHashCode();
        await player.Play(new Experiments.ChangeGroup { id = other });
        ulong hash = player.Server<Experiments>().CalculateHashCode();
        Assert.NotEqual(firstHash, hash);
        await player.Play(new Experiments.ChangeGroup { id = TestContent.EndedExperiment.ToExperimentId(0) });
        Assert.Equal(hash, player.Server<Experiments>().CalculateHashCode());
        await player.Refused(new Experiments.ChangeGroup(), "Invalid ExperimentId: 0");

        var restarted = await GamePlayer.Create(player.Stored);
        Assert.Equal([other], restarted.Server<Experiments>().ids);
    }

    /// <summary>Version 0 stored groups as numbers. Only those of one experiment are still needed.</summary>
    [Fact]
    public async Task ExperimentGroupsOfOldProfilesAreConverted()
    {
        const int oldTestGroup = 0x30001; // The control group was 0x30000.
        // The experiment's id, 681328987, is stored in the upper 32 bits, and the group in the lower ones.
        const ExperimentId testGroup = (ExperimentId)((681328987UL << 32) | 1);
        var player = await GamePlayer.Create();
        var stored = StoredProfile.Read(player.Stored);
        stored["Experiments"] = new BsonDocument("groups", new BsonArray { oldTestGroup }).ToBson();
        var module = Serialization.Deserialize<Experiments>(stored["Experiments"]!.ToByteBuffer())!;

        module.Migrate(1, new RawBsonDocument(stored["Experiments"]));

        Assert.Equal([testGroup], module.ids);
    }
}
