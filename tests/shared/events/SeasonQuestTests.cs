using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the daily and the long-term quests of a season.</summary>
public class SeasonQuestTests
{
    [Fact]
    public async Task EachDayBringsThreeNewSeasonQuests()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        var asked = new HashSet<ItemId>();
        for (int day = 0; day < 28; day++)
        {
            if (day > 0)
                await player.Play(new SeasonPass.UpdateDailyQuests());
            AssertCanBeDoneInADay(season.TodaysQuests);
            asked.UnionWith(season.TodaysQuests.Select(quest => quest.data.itemId));
            // At midnight UTC, it is still the same day in the time zone UTC+13, so the server must refuse new quests.
            await player.Refused(new SeasonPass.UpdateDailyQuests { timezone = Duration.Hours(13) });
            player.Wait(Duration.Days(1));
        }
        Assert.Equal(SeasonRun.Data.dailyQuestsGeneratorData.dailyQuests.Length, asked.Count);
    }

    [Fact]
    public async Task FinishedDailyQuestCanBeCompletedTheNextDay()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        var (finished, unfinished) = (season.TodaysQuests[0], season.TodaysQuests[1]);
        await DoTask(player, finished);
        await ReportAction(player, finished);
        // Progress beyond the target doesn't count.
        Assert.Equal(finished.GetTargetValue(), GetProgress(player, finished));

        player.Wait(Duration.Days(1));
        await player.Play(new SeasonPass.UpdateDailyQuests());
        // Yesterday's unfinished quest must not progress. Its action is reported only once, so that it doesn't complete one of today's quests.
        await ReportAction(player, unfinished);
        Assert.Equal(0, GetProgress(player, unfinished));

        await player.Exchange(new SeasonPass.FinishReadyQuests(), price: [], finished.data.awards);
        Assert.Equal(3, season.Progress.dailyQuests.quests.Count);
        Assert.Equal(7, CountSeasonQuests(player)); // Three daily and four long-term ones
    }

    [Fact]
    public async Task EachWeekBringsFourLongTermQuests()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        Assert.Equal(4, season.Progress.activeLongTermQuests.Count);
        player.Wait(Duration.Days(7));
        await player.Play(new SeasonPass.UpdateLongTermQuests());
        Assert.Equal(2, season.Progress.activeLongTermPacks);
        Assert.Equal(8, season.Progress.activeLongTermQuests.Count);

        // The table of targets leaves out some player levels. The targets calculated for these levels must be whole numbers, too.
        var quests = player.Server<Quests>().progress.Values.Where(quest => quest.data is LongTermQuestData);
        Assert.All(quests, quest => Assert.Equal(0, quest.GetTargetValue() % 1));
    }

    /// <summary>The next new quest gets the id of the completed one, and the season must leave it alone.</summary>
    [Fact]
    public async Task CompletedLongTermQuestGivesItsPointsAndItsIdToTheNextQuest()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        var done = ContentFiles.Get<LongTermQuestData>("walkBread");
        var id = player.Server<Quests>().Find(done)!.questId;
        await player.Give(ItemStack.Item(GlobalConfigs.Instance.items.bread, 20));
        // The points complete the second stage, which uses up only some of them.
        var usedPoints = ItemStack.SpecialItem(SeasonRun.Data.pointsItem, SeasonRun.Stages[1].points);
        await player.Exchange(new SeasonPass.FinishReadyQuests(), price: [usedPoints], done.awards);
        Assert.Equal(1, season.Progress.lastCompletedStage);
        Assert.Equal([done], season.Progress.completedLongTermQuests);

        var next = ContentFiles.Get<StoryQuestData>("firstLoaves");
        await player.Play(new Quests.StartQuest { quest = next });
        Assert.Equal(id, player.Server<Quests>().Find(next)!.questId);
        Assert.DoesNotContain(id, season.Progress.activeLongTermQuests);
    }

    /// <summary>One of today's quests is missing, because its event has ended. Yesterday's quests must be removed nevertheless.</summary>
    [Fact]
    public async Task UnfinishedQuestsOfYesterdayAreRemoved()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        player.Wait(Duration.Days(1));
        await player.Play(new SeasonPass.UpdateDailyQuests());
        await player.Play(new DropDailyQuests());
        Assert.True(CanCompleteAnyQuest());
        await player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal(2, season.TodaysQuests.Length);
        Assert.False(CanCompleteAnyQuest());

        bool CanCompleteAnyQuest() => player.Ask(() => SeasonPass.InstanceReadonly.progress!.CanCompleteAnyQuest);
    }

    /// <summary>An update of the game has replaced the task of a quest that was finished yesterday, so its progress is gone.</summary>
    [Fact]
    public async Task FinishedQuestWithANewTaskIsRemoved()
    {
        var season = await SeasonRun.Begin();
        var player = season.Player;
        var done = season.TodaysQuests.First(quest => quest.data.elements[0] is CollectRecipeStep);
        await DoTask(player, done);
        player.Wait(Duration.Days(1));
        await player.Play(new SeasonPass.UpdateDailyQuests());
        await player.Play(new ForgetProgress { id = done.questId });
        await player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal(3, season.Progress.dailyQuests.quests.Count);
        Assert.Equal(0, season.Points);
    }

    [Fact]
    public async Task SeasonQuestsCannotBeCompletedIndividually()
    {
        var player = (await SeasonRun.Begin()).Player;
        foreach (var id in player.Server<Quests>().progress.Keys.ToArray())
            await player.Refused(new Quests.CompleteQuest { questId = id }, "Players can't complete quests of the season, because the season does so");
    }

    /// <summary>Checks that the player gets three quests with reasonable targets, of which at most one is about orders.</summary>
    static void AssertCanBeDoneInADay(QuestProgress[] quests)
    {
        Assert.Equal(3, quests.Length);
        Assert.All(quests, quest => Assert.InRange(quest.GetTargetValue(), 1, 60));
        int questsAboutOrders = quests.Select(quest => quest.data.elements[0]).OfType<GenericTriggerStep>()
            .Count(step => step.trigger is Quests.QuestTrigger.OrderCompleted or Quests.QuestTrigger.BureauOrderCompleted);
        Assert.InRange(questsAboutOrders, 0, 1);
    }

    static int CountSeasonQuests(GamePlayer player) =>
        player.Server<Quests>().progress.Values.Count(quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData);

    static float GetProgress(GamePlayer player, QuestProgress quest) => player.Server<Quests>().GetProgress(quest.questId)!.GetProgress();

    /// <summary>Reports the action that a quest asks for as often as the quest needs it.</summary>
    static async Task DoTask(GamePlayer player, QuestProgress quest)
    {
        for (int i = 0; i < quest.GetTargetValue(); i++)
            await ReportAction(player, quest);
    }

    /// <summary>Reports the action that a quest asks for once.</summary>
    static Task ReportAction(GamePlayer player, QuestProgress quest)
    {
        var task = quest.data.elements[0];
        return player.Play(task is CollectRecipeStep collect
            ? new TestRequests.ReportAction { collected = collect.GetItems(quest.GetStep(task)) }
            : new TestRequests.ReportAction { trigger = ((GenericTriggerStep)task).trigger });
    }

    /// <summary>Removes two of yesterday's three daily quests and one of today's.</summary>
    sealed class DropDailyQuests : Module<SeasonPass>.Request
    {
        protected override void Process(SeasonPass season)
        {
            // The oldest quests come first.
            var quests = season.progress!.dailyQuests.quests;
            quests.RemoveRange(0, 2);
            quests.RemoveAt(quests.Count - 1);
        }
    }

    sealed class ForgetProgress : Module<Quests>.Request
    {
        public QuestId id;

        protected override void Process(Quests quests) => quests.GetProgress(id)!.steps.Clear();
    }
}
