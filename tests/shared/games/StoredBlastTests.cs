using Corvane.Modules;
using MongoDB.Bson;
using static Corvane.Tests.BlastSteps;

namespace Corvane.Tests;

/// <summary>Checks that players can use the sorting yard although their saved game lacks data of the puzzle or contains invalid data.</summary>
public class StoredBlastTests
{
    /// <summary>In profiles of older builds, the sorting yard may already be built, but there is no puzzle level.</summary>
    [Fact]
    public async Task SortingYardOfAnOldProfileGetsItsFirstLevelAtLogin()
    {
        var player = await CreatePlayer();
        player = await Edit(player, blast => blast.Remove("level"));
        Assert.True(player.Ask(() => Blast.InstanceReadonly.NeedValidate));
        await Validate(player);
        Assert.Equal(FirstLevel, player.Ask(() => Level.data.name));
        Assert.False(player.Ask(() => Blast.InstanceReadonly.NeedValidate));
    }

    /// <summary>The pool contains the next levels. These don't exist.</summary>
    [Fact]
    public async Task WinLeadsToTheNextLevelEvenIfTheStoredPoolIsInvalid()
    {
        var player = await CreatePlayer();
        await FinishTutorials(player);
        player = await Edit(player, blast => blast["pool"] = new BsonArray { -1, int.MaxValue });
        await WinRound(player);
        Assert.NotEqual(FirstLevel, player.Ask(() => Level.data.name));
    }

    /// <summary>Some of the stored scores belong to goals that don't exist.</summary>
    [Fact]
    public async Task StoredScoresOfUnknownGoalsDoNotBlockThePlayer()
    {
        var player = await CreatePlayer();
        await player.Play(new Blast.Start());
        player = await Edit(player, blast => blast["level"]["score"] = new BsonDocument { { "300", 1 }, { "tin", 1 }, { "0", 7 } });
        Assert.Equal(7, player.Ask(() => Level.score[0]));
    }

    /// <summary>Restarts the game with an edited module <see cref="Blast"/>.</summary>
    static Task<GamePlayer> Edit(GamePlayer player, Action<BsonDocument> edit) =>
        GamePlayer.Create(StoredProfile.Edit(player.Stored, edit, nameof(Blast)));
}
