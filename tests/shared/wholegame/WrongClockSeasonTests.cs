using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that a season ends while the clock of the device is wrong, and continues as before once the clock is right again.</summary>
public class WrongClockSeasonTests
{
    /// <summary>The number of days that a season lasts. The next one begins at its end.</summary>
    const int SeasonDays = 28;

    static readonly CoreEventPromoData TownWeek = ContentFiles.Get<CoreEventPromoData>("townWeek");

    public WrongClockSeasonTests() => TestServices.Use(new TestAccounts().Service);

    /// <summary>The client asks the server to end events that are over. If the server disagreed, the request would fail at each start of the game.</summary>
    /// <param name="days">By how many days the wrong clock is ahead, or behind if negative. Always whole seasons, so that a town week is running, too.</param>
    [Theory]
    [InlineData(28), InlineData(84), InlineData(392), InlineData(-28), InlineData(-392)]
    public async Task ClientAndServerAgreeWhenSeasonTownWeekAndTaleEnd(int days)
    {
        var player = await DeviceClock.CreatePlayer();
        await player.Play(new Tales.StartTale { id = TestTales.Fair });
        var now = player.Ask(() => TownWeek.NearestSchedule.startTime) + Duration.Days(2);
        player = await UpdateEventsAt(now, player);
        player = await UpdateEventsAt(now + Duration.Days(days), player);
        await UpdateEventsAt(now + Duration.Hours(1), player);
    }

    /// <summary>After the correction, the player has all progress and the golden pass back, but gets no award twice.</summary>
    [Fact]
    public async Task SeasonProgressReturnsAfterAWrongClock()
    {
        var (player, now) = await BeginSeason();
        int pointsOfThreeStages = SeasonRun.Stages.Take(3).Sum(stage => stage.points);
        await player.Give(SeasonRun.GoldenPass, ItemStack.SpecialItem(SeasonRun.Data.pointsItem, pointsOfThreeStages + 7));
        await player.Play(new SeasonPass.GetAward { index = 2, isGolden = true });
        var earned = new Progress(LastStage: 2, Points: 7, GoldenPasses: 1, StoragePerk: 1);
        Assert.Equal(earned, Progress.Read(player));

        // When the clock shows the next season, this one ends and gives the awards that the player hadn't collected yet.
        player = await VisitNextSeason(player, now, earned);
        var (money, cash) = (player.Inventory.money, player.Inventory.cash);
        // If that happens again, there are no awards left.
        for (int hours = 1; hours < 3; hours++)
        {
            player = await VisitNextSeason(player, now + Duration.Hours(hours), earned);
            Assert.Equal((money, cash), (player.Inventory.money, player.Inventory.cash));
        }
    }

    /// <summary>After the correction, long-term quests keep their progress, and daily quests give no reward twice.</summary>
    [Fact]
    public async Task SeasonQuestsReturnAfterAWrongClock()
    {
        var (player, now) = await BeginSeason();
        await player.Play(new WorkOnQuests());
        var before = player.Ask(QuestState.Read);
        Assert.True(before is { LongTermProgress: > 0, DailyQuests: > 0, FinishedDailyQuests: 1 });

        // When the clock shows the next season, this one ends and completes the finished quest.
        var nextSeason = now + Duration.Days(SeasonDays);
        player = await StartAt(nextSeason, player);
        player = await StartAt(now + Duration.Hours(1), player);
        int reward = ContentFiles.Get<SeasonPassDailyQuestData>("dailyField").awards[0].amount; // All daily quests give the same.
        var after = before with { DailyQuests = before.DailyQuests - 1, FinishedDailyQuests = 0, Points = before.Points + reward };
        Assert.Equal(after, player.Ask(QuestState.Read));

        // If that happens again, nothing changes any more.
        for (int hours = 2; hours < 4; hours++)
        {
            player = await StartAt(nextSeason, player);
            player = await StartAt(now + Duration.Hours(hours), player);
            Assert.Equal(after, player.Ask(QuestState.Read));
        }

        // The next day brings new quests as usual.
        player = await StartAt(now + Duration.Days(1), player);
        await player.Play(new SeasonPass.UpdateDailyQuests());
        Assert.True(player.Ask(QuestState.Read).DailyQuests > after.DailyQuests);
    }

    /// <summary>Creates a player who takes part in the season.</summary>
    /// <returns>The player, and the right time: the third day of the season.</returns>
    static async Task<(GamePlayer player, Timestamp now)> BeginSeason()
    {
        var player = await DeviceClock.CreatePlayer();
        var now = player.Ask(() => SeasonRun.Data.NearestSchedule.startTime) + Duration.Days(2);
        return (await StartAt(now, player), now);
    }

    /// <summary>Restarts the game while the clock shows the given time. If the stored season is over then, ends it and starts the next one.</summary>
    static async Task<GamePlayer> StartAt(Timestamp time, GamePlayer player)
    {
        player = await DeviceClock.RestartAt(time, player);
        while (player.Ask(GetNextSeasonRequest) is { } request)
            await player.Play(request);
        return player;
    }

    /// <summary>Does the same as <see cref="StartAt"/>, also for the town week. Checks that the player then has the season and the week of that time.</summary>
    static async Task<GamePlayer> UpdateEventsAt(Timestamp time, GamePlayer player)
    {
        player = await StartAt(time, player);
        await player.Play(new Tales.UpdateActions { expireActions = true }); // The server would refuse this request if the tale had ended.
        while (player.Ask(new SimulatedPlayerEvents().PlayTownWeek) is { } request)
            await (request.allowOfflineExecution ? player.Play(request) : player.RunOnServer(request));

        var seasonEnd = player.Server<SeasonPass>().EndTime;
        Assert.InRange((seasonEnd - time) / Duration.Days(1), 0, SeasonDays);
        var weekEnd = ((CoreEventPromoProgress)player.Server<Promotions>().progress[TownWeek]!).EndTime;
        Assert.InRange((weekEnd - time) / Duration.Days(1), 0, 7);
        return player;
    }

    /// <summary>Starts the game while the clock shows the next season, and then at the right time. Checks the progress in both seasons.</summary>
    /// <returns>The player at the right time.</returns>
    static async Task<GamePlayer> VisitNextSeason(GamePlayer player, Timestamp rightTime, Progress earned)
    {
        player = await StartAt(rightTime + Duration.Days(SeasonDays), player);
        Assert.Equal(new Progress(LastStage: 0, Points: 0, GoldenPasses: 0, StoragePerk: 0), Progress.Read(player));
        player = await StartAt(rightTime, player);
        Assert.Equal(earned, Progress.Read(player));
        Assert.Empty(player.Ask(() => SeasonPass.InstanceReadonly.progress!.GetAvailableAwards().ToArray()));
        return player;
    }

    /// <summary>Returns the request with which the client ends a season or starts the next one, or null if the current one continues.</summary>
    /// <remarks>These tests can't run the client, so this method imitates it.</remarks>
    static RequestBase? GetNextSeasonRequest() => SeasonPass.InstanceReadonly switch
    {
        { CanReceiveFinalAwards: true } => new SeasonPass.Finish(),
        { CanBeCompleted: true, progress.CanCompleteAnyQuest: true } => new SeasonPass.FinishReadyQuests(),
        { CanBeCompleted: true } => new SeasonPass.CompleteProgress(),
        { IsActive: false } => new SeasonPass.Start { item = SeasonRun.Data },
        _ => null,
    };

    /// <param name="LastStage">The index of the last stage that the player has completed.</param>
    /// <param name="Points">The points that count towards the next stage.</param>
    /// <param name="StoragePerk">The level of the perk that enlarges the barn. It is the golden award of the second stage.</param>
    readonly record struct Progress(int LastStage, int Points, int GoldenPasses, int StoragePerk)
    {
        public static Progress Read(GamePlayer player) => new(
            player.Server<SeasonPass>().progress!.lastCompletedStage,
            player.Inventory.Count(ItemStack.SpecialItem(SeasonRun.Data.pointsItem, 1)),
            player.Inventory.Count(SeasonRun.GoldenPass),
            player.Server<Perks>().GetState(PerkType.StorageLimit)?.level ?? 0);
    }

    /// <param name="FinishedDailyQuests">The number of <paramref name="DailyQuests"/> whose rewards the player can take.</param>
    readonly record struct QuestState(float LongTermProgress, int DailyQuests, int FinishedDailyQuests, int Points)
    {
        public static QuestState Read()
        {
            var progress = SeasonPass.InstanceReadonly.progress!;
            var daily = progress.dailyQuests;
            return new(
                progress.GetActiveLongTermQuests().Sum(quest => quest.GetProgress()),
                daily.quests.Count,
                daily.quests.Count(daily.CanCompleteQuest),
                progress.CurrentStagePoints);
        }
    }

    /// <summary>Finishes the task of one daily quest, and half of each long-term quest.</summary>
    sealed class WorkOnQuests : Module<Quests>.Request
    {
        protected override void Process(Quests quests)
        {
            quests.progress.Values.First(quest => quest.data is SeasonPassDailyQuestData).ForceReachTargetValue();
            foreach (var quest in quests.progress.Values.Where(quest => quest.data is LongTermQuestData))
            {
                var step = quest.GetStep(quest.data.elements[0]);
                step.progress = MathF.Floor(step.GetTargetValue() / 2);
                quest.Store(step);
            }
        }
    }
}
