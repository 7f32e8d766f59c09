using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks running quests that refer to records which have been removed from the configuration.</summary>
public class OutdatedQuestTests
{
    const int DeletedRecord = 12345;

    static readonly StoryQuestData Loaves = ContentFiles.Get<StoryQuestData>("firstLoaves");

    /// <summary>A quest that asks for a house.</summary>
    static readonly StoryQuestData House = ContentFiles.Get<StoryQuestData>("lilyMovesIn");

    [Fact]
    public async Task DeletedQuestIsRemovedFromTheProfile()
    {
        var player = await StartQuests(Loaves, House);
        player = await EditQuest(player, Loaves, quest => quest["dataId"] = DeletedRecord);
        Assert.Equal([House], player.Server<Quests>().progress.Values.Select(quest => quest.data));
    }

    /// <summary>All quests observe every harvest. If one of them threw an exception, the player couldn't harvest any more.</summary>
    [Fact]
    public async Task QuestForADeletedItemDoesNotPreventHarvests()
    {
        var task = (CollectRecipeStep)Loaves.elements[0];
        var player = await StartQuests(Loaves);
        player = await EditQuest(player, Loaves, quest => ReplaceTask(quest, task, new() { { "value", 3.0 }, { "anyItem", new BsonArray { DeletedRecord } } }));
        await player.Play(new TestRequests.ReportAction { collected = [task.anyItem[0]] });
        Assert.False(player.Ask(() => Quests.InstanceReadonly.Find(Loaves)!.CanComplete));
    }

    /// <summary>A running quest can replace its configured building. If the replacement has been deleted, the configured building applies again.</summary>
    [Fact]
    public async Task QuestForADeletedBuildingAsksForTheConfiguredOne()
    {
        var task = (HaveCityBuildingsStep)House.elements[0];
        var player = await StartQuests(House);
        player = await EditQuest(player, House, quest => ReplaceTask(quest, task, new("playerEntity", DeletedRecord)));
        Assert.Equal(task.entityData.ToVariant(), player.Ask(() => task.GetEntity(Quests.InstanceReadonly.Find(House)!.GetStep(task))));
    }

    static async Task<GamePlayer> StartQuests(params StoryQuestData[] quests)
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 2 });
        foreach (var quest in quests)
            await player.Play(new Quests.StartQuest { quest = quest });
        return player;
    }

    /// <summary>Edits a running quest in the stored profile, and starts the game again with it.</summary>
    static Task<GamePlayer> EditQuest(GamePlayer player, QuestBaseData quest, Action<BsonDocument> edit)
    {
        int id = (int)player.Server<Quests>().Find(quest)!.questId;
        return GamePlayer.Create(StoredProfile.Edit(player.Stored, quests => edit(quests["progress"][$"{id}"].AsBsonDocument), nameof(Quests)));
    }

    /// <summary>Replaces what a running quest asks for in one of its tasks, as if it had been chosen when the quest started.</summary>
    static void ReplaceTask(BsonDocument quest, QuestStep task, BsonDocument target) =>
        quest["steps"] = new BsonDocument($"{(int)task.fileId}", new BsonDocument("xtra", target));
}
