using Corvane.Modules;
using MongoDB.Bson;
using static Corvane.Tests.ExpeditionSteps;

namespace Corvane.Tests;

/// <summary>Checks the course of the story's expedition.</summary>
public sealed class ExpeditionTests
{
    /// <summary>The expedition is planned for about twelve days. The simulated player may need up to a quarter more or less.</summary>
    [Fact]
    public async Task ExpeditionUpriverTakesAboutTwelveDays()
    {
        var player = await SetOff();
        await new ExpeditionPlayer(player, Upriver).AssertDays(least: 9.2, most: 15.4);
    }

    /// <summary>A player who could complete the expedition too early would start it again and get its first rewards twice.</summary>
    [Fact]
    public async Task UnfinishedExpeditionCannotBeCompleted()
    {
        var player = await SetOff();
        await player.Play(new Expeditions.CompleteExpedition { id = Upriver });
        Assert.Equal(ExpeditionState.Active, player.Ask(() => Expeditions.InstanceReadonly.GetExpeditionState(Upriver)));
    }

    /// <summary>The stored position can't be reached, for example because the map has changed since then.</summary>
    [Fact]
    public async Task AvatarAtAnUnreachablePositionReturnsToTheStart()
    {
        var player = await SetOff();
        var map = await EnterMap(player, Upriver);
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored,
            scenes => scenes["progress"][map.itemId.ToKeyString()]["avatarPosition"] = new BsonDocument { { "x", 1 }, { "y", 1 } },
            nameof(ExpeditionScenes)));
        await EnterMap(player, Upriver);
        var position = player.Ask(() => ExpeditionScenes.InstanceReadonly.GetAvatarPosition(map));
        Assert.Equal(map.avatarSpawn, position);
        await player.Play(new ExpeditionScenes.MoveAvatar { scene = map, position = position });
    }
}
