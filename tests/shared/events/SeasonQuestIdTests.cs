using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that a season leaves other quests alone. It stores the ids of its quests, and other quests get these ids again later.</summary>
public class SeasonQuestIdTests
{
    /// <summary>A finished season must neither complete nor remove new quests.</summary>
    [Fact]
    public async Task FinishedSeasonLeavesOtherQuestsAlone()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        await season.GivePoints(200);
        player.MoveTo(season.Progress.endTime);
        await player.Play(new SeasonPass.CompleteProgress { getAwards = true });
        Assert.True(player.Server<SeasonPass>().CanReceiveFinalAwards);

        var other = ContentFiles.Get<LongTermQuestData>("walkShips");
        await player.Play(new TestRequests.StartQuest { quest = other });
        Assert.Contains(player.Server<Quests>().Find(other)!.questId, season.Progress.activeLongTermQuests);
        await player.Play(new SeasonPass.FinishReadyQuests());
        Assert.NotNull(player.Server<Quests>().Find(other));
    }

    /// <summary>The season's quests no longer exist in the configuration, so their ids are free while the season is still running.</summary>
    [Fact]
    public async Task DeletedSeasonQuestsLeaveOtherQuestsAlone()
    {
        const int deletedRecord = 12345;
        byte[] stored = StoredProfile.Edit((await SeasonRun.Begin()).Player.Stored, quests =>
        {
            foreach (var quest in quests["progress"].AsBsonDocument.Values)
                quest["dataId"] = deletedRecord;
        }, nameof(Quests));
        var player = await GamePlayer.Create(stored);
        Assert.Empty(player.Server<Quests>().progress);

        string[] others = ["firstLoaves", "neighbourOrders", "lilyMovesIn", "peopleForHarbour"];
        foreach (string name in others)
            await player.Play(new Quests.StartQuest { quest = ContentFiles.Get<QuestBaseData>(name) });
        await player.ReportActions(Quests.QuestTrigger.OrderCompleted, times: 8);
        var finished = player.Server<Quests>().Find(ContentFiles.Get<QuestBaseData>("neighbourOrders"))!;
        Assert.True(player.Ask(() => Quests.InstanceReadonly.CanComplete(finished.questId)));
        await player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal(others.Length, player.Server<Quests>().progress.Count);
    }
}
