using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The sorting yard: the player's current level of the tile puzzle, and the daily rewards.</summary>
/// <remarks>After a certain number of rounds, the player gets a reward and, from then on, further ones for a number of victories on the same day.</remarks>
[ModuleVersion(2)]
public sealed partial class Blast : Module<Blast>, IModuleValidate
{
    /// <summary>The board in profiles from older versions of the game. It is deleted when the profile is repaired.</summary>
    public BlastField? field { get; internal set; }

    /// <summary>The current level. Null before the sorting yard is built, or if the configuration has no levels.</summary>
    public EcoBlastLevel? level { get; internal set; }

    /// <summary>The levels that will follow the current one, as indices in <see cref="BlastData.levels"/>.</summary>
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

    /// <summary>If set, the only level that the player gets. Meant for simulations that test one level, but nothing sets it yet.</summary>
    [NonSerialized] internal BlastLevelData? simulationLevel;

    /// <summary>The items that the player can use on the board. Always empty: only events have such items, but their screen is the same.</summary>
    public static IEnumerable<BlastExpendableItemData> AvailableExpendables => [];

    /// <summary>Whether the player can get more moves for a rewarded video. Not possible if moves were already bought in this round.</summary>
    public bool IsDefeatAdvertisementAvailable => BlastData.Instance.defeatAdvertisementData.ToVariant() is { } video
        && SharedUtils.Satisfied(video.GetRequirement()) && level is { buyMoves: 0 } && Advertisement.InstanceReadonly.IsAvailable(video);

    // The module's data is corrected at three moments: MigrateInternal converts data from older versions of the game, Deserialize removes what can't be used
    // whenever the data is read, and Validate adapts the level to the configuration after a login, if NeedValidate is true.

    /// <summary>Whether the module needs a repair: its level is missing or doesn't fit the configuration, or its data comes from an older version.</summary>
    public bool NeedValidate => this.field != null || (level == null ? CanCreateLevel : level.NeedValidate()); // In properties, field alone is a keyword.

    public void Validate(bool reconnecting)
    {
        field = null;
        if (level != null)
            level.Validate();
        else
            TryCreateLevel();
    }

    public override void Deserialize(SerializeMode mode)
    {
        pool ??= [];
        if (level?.Repair() == false)
            level = null;
    }

    /// <summary>Converts data from an older version of the game. <see cref="Module.v"/> still contains that version.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // Before version 1, profiles didn't contain the number of received daily rewards. There were two, after 5 and 10 victories.
        if (v < 1)
            dailyClaimed = new[] { 5, 10 }.Count(completed => completed <= dailyCompleted);
        // Before version 2, the board was stored outside of the level. The player starts the level again.
        if (v < 2 && level != null && IsOpen)
            level = BlastLevel.Create<EcoBlastLevel>(level.data);
    }

    /// <summary>Gives the player the contents of a chest, and returns them.</summary>
    static ItemStack[] Award(DropTable chest, TransactionInfo info)
    {
        ItemStack[] given = [.. chest.Drop()];
        Inventory.Instance.Award(given, checkStorage: false, info);
        return given;
    }
}
