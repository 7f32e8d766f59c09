using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks quests that ask for the next level of a building in the town. Each building can have one.</summary>
public class BuildingQuestTests
{
    /// <summary>The client names the building and its current level in the request, so the server must check both.</summary>
    [Fact]
    public async Task QuestForABuildingIsRefusedIfTheRequestIsWrong()
    {
        var player = await CreatePlayer();
        var building = FindBuildings(player)[0];
        int id = (int)building.sceneId, level = building.level;
        foreach (int wrongLevel in (int[])[level - 1, level + 1])
            await player.Refused(Start(building.sceneId, wrongLevel), $"Building {id} can't be upgraded from level {wrongLevel}. Its level is {level}");
        await player.Refused(Start((SceneId)(-99999), level), "The lot -99999 has no building");

        await player.Play(Start(building.sceneId, level));
        await player.Refused(Start(building.sceneId, level), $"Another quest already asks for building {id}");
    }

    /// <summary>The player restarts the game before the building is upgraded.</summary>
    [Fact]
    public async Task UpgradeOfABuildingCompletesOnlyItsOwnQuest()
    {
        var player = await CreatePlayer();
        var buildings = FindBuildings(player);
        foreach (var (sceneId, level) in buildings)
            await player.Play(Start(sceneId, level));
        QuestId[] quests = [.. player.Server<Quests>().progress.Keys];
        Assert.Equal(buildings.Length, quests.Length);
        player = await GamePlayer.Create(player.Stored);
        Assert.False(player.Ask(() => Quests.InstanceReadonly.CanComplete(quests[1])));

        var upgraded = buildings[1];
        var reward = player.Ask(() => ((PlayerCitySlotBuilding)PlayerCity.InstanceReadonly.slots[upgraded.sceneId]!).LevelData!.todoReward);
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Play(new TestRequests.SetCityLevel { sceneId = upgraded.sceneId, level = upgraded.level + 1 });
        Assert.Equal(reward, await player.PlayForRewards(new Quests.CompleteQuest { questId = quests[1] }));

        // The same template is used for all buildings, so it never counts as completed.
        Assert.Empty(player.Server<Quests>().completed);
        Assert.Equal([quests[0]], player.Server<Quests>().progress.Keys);
    }

    static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 6 });
        return player;
    }

    /// <summary>Returns two buildings whose next level has a reward, and their current levels.</summary>
    static (SceneId sceneId, int level)[] FindBuildings(GamePlayer player) => player.Ask(() => PlayerCity.InstanceReadonly.slots.Values
        .OfType<PlayerCitySlotBuilding>()
        .Where(building => building is { level: > 0, LevelData.todoReward.Length: > 0 })
        .Select(building => (building.sceneId, building.level))
        .Take(2).ToArray());

    static Quests.StartCityBuildingQuest Start(SceneId building, int level) => new() { slotId = building, level = level };
}
