using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the season's daily quests about other events, such as a quest to win some rounds of "The Great Sort".</summary>
public class SeasonEventQuestTests
{
    static readonly BlastEventData Sort = ContentFiles.Get<BlastEventData>("greatSort");

    /// <summary>One daily quest is about a running event. After the event, new quests mustn't be about it, even if its progress is still stored.</summary>
    [Fact]
    public async Task OneDailyQuestIsAboutARunningEvent()
    {
        var (season, end) = await BeginWithEvent();
        await season.Player.Play(new SeasonPass.UpdateDailyQuests());
        Assert.Single(GetEventQuests(season));

        season.Player.MoveTo(end);
        await season.Player.Play(new SeasonPass.UpdateDailyQuests());
        Assert.True(season.Player.Server<Promotions>().progress.ContainsKey(Sort));
        Assert.Equal(3, season.TodaysQuests.Length);
        Assert.Empty(GetEventQuests(season));
    }

    /// <summary>Unfinished quests disappear with their event. If it ended during the player's day, the day's points would be lost.</summary>
    /// <param name="timezone">The player's time zone, in hours from UTC.</param>
    /// <param name="hoursLeft">The time from the player's midnight, when the quests are chosen, to the end of the event.</param>
    /// <param name="isAsked">Whether a quest may be about the event.</param>
    [Theory]
    [InlineData(3, 27, true)]
    [InlineData(3, 3, false)]
    [InlineData(0, 24, true)]
    [InlineData(-5, 43, true)]
    [InlineData(-5, 19, false)]
    public async Task DailyQuestIsOnlyAboutAnEventThatLastsAllDay(int timezone, int hoursLeft, bool isAsked)
    {
        var (season, end) = await BeginWithEvent();
        season.Player.MoveTo(end - Duration.Hours(hoursLeft));
        await season.Player.Play(new SeasonPass.UpdateDailyQuests { timezone = Duration.Hours(timezone) });
        Assert.Equal(3, season.TodaysQuests.Length);
        Assert.Equal(isAsked ? 1 : 0, GetEventQuests(season).Length);
    }

    /// <summary>The quest counts only rounds that the player wins. The points of a finished quest can still be collected after the event.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task QuestAboutAnEventIsRemovedAtItsEndOnlyIfUnfinished(bool isFinished)
    {
        var (season, end) = await BeginWithEvent();
        var player = season.Player;
        await player.Play(new SeasonPass.UpdateDailyQuests());
        var quest = Assert.Single(GetEventQuests(season));
        int wins = (int)quest.GetTargetValue() - (isFinished ? 0 : 1);
        await PlayRound(player, isWon: false);
        for (int i = 0; i < wins; i++)
            await PlayRound(player, isWon: true);
        Assert.Equal(wins, player.Server<Quests>().GetProgress(quest.questId)!.GetProgress());

        player.MoveTo(end);
        await player.RunOnServer(new Promotions.CompletePromo { data = Sort });
        Assert.Equal(isFinished, player.Server<Quests>().progress.ContainsKey(quest.questId));
        await player.Exchange(new SeasonPass.FinishReadyQuests(), price: [], isFinished ? quest.data.awards : []);
    }

    /// <summary>Starts a season, and then the sorting event in its first second.</summary>
    /// <returns>The season and the end of the event.</returns>
    static async Task<(SeasonRun season, Timestamp end)> BeginWithEvent()
    {
        var season = await SeasonRun.Begin();
        var run = season.Player.Ask(() => Sort.NearestSchedule);
        season.Player.MoveTo(run.startTime);
        await season.Player.StartPromotion(Sort);
        return (season, run.EndTime);
    }

    static MinigameQuestProgress[] GetEventQuests(SeasonRun season) => [.. season.TodaysQuests.OfType<MinigameQuestProgress>()];

    static async Task PlayRound(GamePlayer player, bool isWon)
    {
        await player.Play(new Promotions.StartMinigame { data = Sort });
        if (isWon)
            await player.Play(new Cheat.CompleteEventBlastLevel { data = Sort });
        await player.RunOnServer(new Promotions.BlastEventCompleteMinigame { data = Sort });
    }
}
