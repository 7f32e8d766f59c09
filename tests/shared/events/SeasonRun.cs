using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A season of the game, with a player who takes part in it.</summary>
sealed class SeasonRun
{
    public static readonly SeasonPassData Data = ContentFiles.Get<SeasonPassData>("lanternWalk");

    /// <summary>The stages of the season. The first one needs no points, so it is complete from the start.</summary>
    public static readonly SeasonPassAwardData.AwardPack[] Stages = Data.awardsData.awards;

    /// <summary>The item that gives players the golden awards, too.</summary>
    public static readonly ItemStack GoldenPass = ItemStack.SpecialItem(Data.goldenPassItem, 1);

    /// <summary>The number of points that complete all stages.</summary>
    public static readonly int AllPoints = Stages.Sum(stage => stage.points);

    SeasonRun(GamePlayer player) => Player = player;

    public GamePlayer Player { get; }

    public SeasonPassProgress Progress => Player.Server<SeasonPass>().progress!;

    /// <summary>The points that count towards the next stage. Completing a stage uses up its points.</summary>
    public int Points => Player.Inventory.Count(ItemStack.SpecialItem(Data.pointsItem, 1));

    /// <summary>The season's daily quests of the current day, as the client sees them.</summary>
    public QuestProgress[] TodaysQuests => Player.Ask(() =>
    {
        var daily = SeasonPass.InstanceReadonly.progress!.dailyQuests;
        return daily.quests.Where(state => state.day == daily.day).Select(state => Quests.InstanceReadonly.GetProgress(state.id)!).ToArray();
    });

    /// <summary>Creates a player who has just begun the season.</summary>
    public static async Task<SeasonRun> Begin()
    {
        var season = await Prepare();
        await season.Start();
        return season;
    }

    /// <summary>Creates a player who can begin the season.</summary>
    public static async Task<SeasonRun> Prepare()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        // The next run begins at the end of the current one, so the player has the whole time.
        player.MoveTo(player.Ask(() => Data.NearestSchedule.EndTime));
        return new(player);
    }

    public Task Start() => Player.Play(new SeasonPass.Start { item = Data });

    public Task GivePoints(int count) => Player.Give(ItemStack.SpecialItem(Data.pointsItem, count));

    /// <summary>Returns the request for the award of a stage.</summary>
    public static SeasonPass.GetAward TakeAward(int stage, bool isGolden = false) => new() { index = stage, isGolden = isGolden };
}
