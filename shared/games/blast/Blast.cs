namespace Corvane.Modules;

/// <summary>The sorting yard, where the player solves levels of a tile puzzle. Contains the current level and the daily rewards.</summary>
/// <remarks>
/// Levels come from <see cref="BlastData"/>, in random order. After a certain number of rounds, the player gets a reward and, from then on, further ones for a
/// number of victories on the same day. Blast.Requests.cs contains what the player can do.
/// </remarks>
[ModuleVersion(2)]
public sealed partial class Blast : Module<Blast>
{
    /// <summary>The board in profiles from older versions of the game, or null. The current board is a part of <see cref="level"/>.</summary>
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

    /// <summary>The items, such as a rake, that the player can use on the board. Always empty, because only events have such items.</summary>
    /// <remarks>The sorting yard and the events share the code of their screens, which asks both for these items.</remarks>
    public static IEnumerable<BlastExpendableItemData> AvailableExpendables => [];

    /// <summary>Whether the player can get more moves for a rewarded video. Not possible if moves were already bought in this round.</summary>
    public bool IsDefeatAdvertisementAvailable => BlastData.Instance.defeatAdvertisementData.ToVariant() is { } video
        && SharedUtils.Satisfied(video.GetRequirement()) && level is { buyMoves: 0 } && Advertisement.InstanceReadonly.IsAvailable(video);

    /// <summary>Gives the player the contents of a chest, and returns them.</summary>
    static ItemStack[] Award(DropTable chest, TransactionInfo info)
    {
        ItemStack[] given = [.. chest.Drop()];
        Inventory.Instance.Award(given, checkStorage: false, info);
        return given;
    }
}
