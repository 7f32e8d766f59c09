using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The sorting yard: the player's current level of the tile puzzle, and the daily rewards.</summary>
/// <remarks>After a certain number of rounds, the player gets a reward and, from then on, further ones for a number of victories on the same day.</remarks>
[ModuleVersion(2)]
public sealed partial class Blast : Module<Blast>, IModuleValidate,
    IServerEventObserver<Inventory.LevelUpEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>The board in profiles from older versions of the game. It is deleted when the profile is repaired.</summary>
    public BlastField? field { get; internal set; }

    /// <summary>The current level. Null before the sorting yard is built, or if the configuration has no levels.</summary>
    public EcoBlastLevel? level { get; internal set; }

    /// <summary>The next levels, as indices in <see cref="BlastData.levels"/>.</summary>
    public List<int> pool { get; internal set; } = [];

    /// <summary>The number of rounds that the player has ended, whether won or lost.</summary>
    public int plays { get; internal set; }

    /// <summary>Whether the daily rewards are unlocked, and the player has received the reward for unlocking them.</summary>
    public bool daily { get; internal set; }

    /// <summary>The day to which <see cref="dailyCompleted"/> and <see cref="dailyClaimed"/> belong, in days since 1970.</summary>
    public int day { get; internal set; }

    /// <summary>The number of rounds that the player has won on the current day.</summary>
    public int dailyCompleted { get; internal set; }

    /// <summary>The number of daily rewards that the player has received on the current day.</summary>
    public int dailyClaimed { get; internal set; }

    /// <summary>A level for simulations. If it is set, the player gets only this level. Null in the real game.</summary>
    [NonSerialized] internal BlastLevelData? simulationLevel;

    /// <summary>The items that the player can use on the board. Always empty, because only events have such items.</summary>
    public static IEnumerable<BlastExpendableItemData> AvailableExpendables => [];

    /// <summary>Whether the player can get more moves for a rewarded video. Not possible if moves were already bought in this round.</summary>
    public bool IsDefeatAdvertisementAvailable => BlastData.Instance.defeatAdvertisementData.ToVariant() is { } video
        && SharedUtils.Satisfied(video.GetRequirement()) && level is { buyMoves: 0 } && Advertisement.InstanceReadonly.IsAvailable(video);

    /// <summary>Whether the module needs a repair: its level is missing or doesn't fit the configuration, or its data comes from an older version.</summary>
    public bool NeedValidate => @field != null || (level == null ? CanCreateLevel : level.NeedValidate());

    static bool CanCreateLevel => IsOpen && BlastData.Instance.levels.Length > 0;

    static bool IsOpen => SharedUtils.Satisfied(BlastData.Instance.GetRequirement());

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

    /// <summary>Converts data from an older version of the game, which is in the module's property <c>v</c>.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // The oldest format doesn't store which daily rewards were received. At that time, they were given after 5 and 10 victories.
        if (v < 1)
            dailyClaimed = new[] { 5, 10 }.Count(completed => completed <= dailyCompleted);
        // Older versions stored the board outside of the level, so the player starts the level again.
        if (level != null && IsOpen)
            level = BlastLevel.Create<EcoBlastLevel>(level.data);
    }

    /// <summary>Prepares the player's next level.</summary>
    /// <returns>Whether the sorting yard is open. The level can still be null then, if the configuration has none.</returns>
    bool TryCreateLevel()
    {
        if (!IsOpen)
            return false;
        var next = ChooseLevel();
        level = next == null ? null : BlastLevel.Create<EcoBlastLevel>(next);
        return true;
    }

    BlastLevelData? ChooseLevel()
    {
        if (simulationLevel != null)
            return simulationLevel;
        return Tutorial.InstanceReadonly.IsFinished(TutorialId.Blast) ? TakeFromPool() : BlastData.Instance.tutorialLevel.ToVariant();
    }

    /// <summary>Takes the next level from the pool. An empty pool is refilled with all levels in random order.</summary>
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

    static ItemStack[] Award(DropTable chest, TransactionInfo info)
    {
        ItemStack[] given = [.. chest.Drop()];
        Inventory.Instance.Award(given, checkStorage: false, info);
        return given;
    }
}
