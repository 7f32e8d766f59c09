using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The sorting yard: a level of the tile puzzle is always ready there, and each day has its awards.</summary>
[ModuleVersion(2)]
public sealed partial class Blast : Module<Blast>, IModuleValidate,
    IServerEventObserver<Inventory.LevelUpEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>Where older builds kept the board.</summary>
    public BlastField? field { get; internal set; }

    /// <summary>None before the yard is built, and when there are no levels.</summary>
    public EcoBlastLevel? level { get; internal set; }

    /// <summary>The levels to come, as positions in the configuration.</summary>
    public List<int> pool { get; internal set; } = [];

    /// <summary>Rounds that were ended, won or lost.</summary>
    public int plays { get; internal set; }

    /// <summary>There are awards for a day's work.</summary>
    public bool daily { get; internal set; }

    /// <summary>The day that the next two belong to.</summary>
    public int day { get; internal set; }

    /// <summary>Rounds won that day.</summary>
    public int dailyCompleted { get; internal set; }

    /// <summary>Awards given that day.</summary>
    public int dailyClaimed { get; internal set; }

    /// <summary>Played instead of all others while somebody measures it.</summary>
    [NonSerialized] internal BlastLevelData? simulationLevel;

    public static IEnumerable<BlastExpendableItemData> AvailableExpendables => [];

    public bool DailyUnlocked => daily || plays >= BlastData.Instance.requiredPlays;

    public bool AllDailyRewardsClaimed => dailyClaimed >= BlastData.Instance.dailyRewards.Length;

    /// <summary>The video that gives moves, one a round, can be watched now.</summary>
    public bool IsDefeatAdvertisementAvailable => BlastData.Instance.defeatAdvertisementData.ToVariant() is { } video
        && SharedUtils.Satisfied(video.GetRequirement()) && level is { buyMoves: 0 } && Advertisement.InstanceReadonly.IsAvailable(video);

    /// <remarks>A yard that was built before there were levels gets its first one here.</remarks>
    public bool NeedValidate => @field != null || (level?.NeedValidate() ?? (IsOpen && BlastData.Instance.levels.Length > 0));

    static bool IsOpen => SharedUtils.Satisfied(BlastData.Instance.GetRequirement());

    /// <summary>As the device counts days.</summary>
    public int GetCompletedToday() => GameTime.CorrectPastDay(day) >= GameTime.CurrentDay(GameTime.timezone) ? dailyCompleted : 0;

    public void Validate(bool reconnecting)
    {
        field = null;
        if (level != null)
            level.Validate();
        else
            TryCreateLevel();
    }

    bool IServerEventObserver<Inventory.LevelUpEvent>.Event(Inventory.LevelUpEvent data) => level == null && TryCreateLevel();

    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        level == null && data.sceneId == BlastData.Instance.needCitySlot && TryCreateLevel();

    public override void Deserialize(SerializeMode mode)
    {
        pool ??= [];
        if (level?.Repair() == false)
            level = null;
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v < 1)
            dailyClaimed = new[] { 5, 10 }.Count(completed => completed <= dailyCompleted);
        if (level != null && IsOpen)
            level = BlastLevel.Create<EcoBlastLevel>(level.data);
    }

    bool TryCreateLevel()
    {
        if (!IsOpen)
            return false;
        var next = simulationLevel ?? (Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast) ? TakeFromPool() : BlastData.Instance.tutorialLevel.ToVariant());
        level = next == null ? null : BlastLevel.Create<EcoBlastLevel>(next);
        return true;
    }

    /// <summary>Each pass through the levels has another order.</summary>
    BlastLevelData? TakeFromPool()
    {
        var levels = BlastData.Instance.levels;
        pool.RemoveAll(position => position < 0 || position >= levels.Length);
        if (pool.Count == 0)
        {
            pool.AddRange(levels.SelectMany((item, position) => Enumerable.Repeat(position, item.repeat)));
            pool.Shuffle();
        }
        if (pool.Count == 0)
            return null;
        int next = pool[0];
        pool.RemoveAt(0);
        return levels[next].LevelData;
    }

    /// <returns>What the player gets for that.</returns>
    ItemStack[]? TryUnlockDaily()
    {
        if (daily || !DailyUnlocked)
            return null;
        daily = true;
        return BlastData.Instance.unlockReward.ToVariant() is { } reward ? Award(reward, TransactionSource.BlastDailyUnlockReward) : [];
    }

    /// <summary>A device that is set back to yesterday wins no award again.</summary>
    void SetDay(int today)
    {
        if (GameTime.CorrectPastDay(day) >= today)
            return;
        day = today;
        dailyCompleted = 0;
        dailyClaimed = 0;
    }

    List<CompleteResponse.DailyReward> GrantDailyRewards()
    {
        var given = new List<CompleteResponse.DailyReward>();
        if (!daily)
            return given;
        foreach (var award in BlastData.Instance.dailyRewards.Skip(dailyClaimed).TakeWhile(award => award.completed <= dailyCompleted))
        {
            dailyClaimed++;
            if (award.Reward is { } reward)
                given.Add(new()
                {
                    reward = Award(reward, new TransactionInfo(TransactionSource.BlastDailyReward, dailyCompleted)),
                    completed = award.completed,
                });
        }
        return given;
    }

    static ItemStack[] Award(DropTable chest, TransactionInfo info)
    {
        ItemStack[] given = [.. chest.Drop()];
        Inventory.Instance.Award(given, checkStorage: false, info);
        return given;
    }
}
