using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The port, whose ships are loaded with items and return with awards.</summary>
[ModuleVersion(3)]
public sealed partial class Cargoport : Module<Cargoport>, IDeficitSource
{
    /// <summary>The player's ships. Null before the port is built. An entry is null if no order could be generated.</summary>
    public CargoportShip?[]? ships { get; internal set; }

    /// <summary>The number of ships that the player has bought, in addition to those that come with the port.</summary>
    public int shipsBought { get; internal set; }

    /// <summary>The number of <see cref="CargoportConfig.firstOrders"/> that were already used.</summary>
    public int numOrder { get; internal set; }

    /// <summary>How often <see cref="currentPool"/> was refilled, which determines its next awards. The count stops at awards that repeat forever.</summary>
    public int awardPoolIdx { get; internal set; }

    /// <summary>The pool from which the awards of the next ships are taken. Refilled when it is empty.</summary>
    public List<ItemStack> currentPool { get; internal set; } = [];

    public bool IsEmpty => ships is not { Length: > 0 };

    /// <summary>Whether at least one ship is in the port, to be loaded or unloaded.</summary>
    public bool IsWorking => ShipsWithOrder.Any(ship => ship.finishTime.Passed);

    /// <summary>Whether the player can load or unload something now. Always false before the end of the port's tutorial.</summary>
    public bool NeedAction => Tutorial.InstanceReadonly.IsFinished(TutorialId.Cargoport) && ShipsWithOrder.Any(ship => ship.NeedAction);

    /// <summary>The items that still have to be loaded on all ships.</summary>
    public IEnumerable<ItemStack> Required => ShipsWithOrder.SelectMany(ship => ship.Missing);

    /// <summary>Whether the player may watch a video now to end a ship's journey. Doesn't check whether a video is available.</summary>
    public bool IsSpeedupAdvertisementAvailable => Config.speedupAdvertisementData is { } video
        && video.GetRequirement().Satisfied()
        && (Advertisement.InstanceReadonly.GetProgress(video)?.IsAvailable ?? true);

    static CargoportConfig Config => CargoportConfig.Instance;

    /// <summary>The entries of <see cref="ships"/> that aren't null.</summary>
    IEnumerable<CargoportShip> ShipsWithOrder => (ships ?? []).OfType<CargoportShip>();

    /// <summary>Returns the current player's ship with the given index, or null.</summary>
    public static CargoportShip? GetShip(int index) => InstanceReadonly.ships?.At(index);

    /// <summary>Returns the awards on returned ships that haven't been unloaded.</summary>
    public IEnumerable<ItemStack> GetNotTookAwards() =>
        ShipsWithOrder.Where(ship => ship.IsFinish).SelectMany(ship => ship.award).Where(slot => !slot.done).Select(slot => slot.item);

    /// <summary>Returns the experience for loading the given amount of an item onto a ship.</summary>
    public static int GetExperience(ItemStack goods) =>
        WalletMath.Multiply(goods.amount, WalletMath.Multiply(goods.item?.expCount ?? 0, Config.addItemExpMultiplier));

    public override void Deserialize(SerializeMode mode)
    {
        // A damaged profile can contain any number. Nobody can have bought more ships than exist.
        if (shipsBought != 0)
            shipsBought = Math.Clamp(shipsBought, 0, Math.Max(MaxShips, ships?.Length ?? 0));
        // An update can remove items from the game. Ships that need or bring them get a new order.
        currentPool ??= [];
        currentPool.RemoveAll(stack => DroppedContent.IsIn([stack]));
        for (int i = 0; i < ships?.Length; i++)
            if (ships[i] is { } ship && !IsUsable(ship))
                ships[i] = null;
    }

    /// <summary>Returns whether all items of a ship still exist.</summary>
    static bool IsUsable(CargoportShip ship) =>
        !DroppedContent.IsIn(ship.required?.Select(cargo => cargo.item)) && !DroppedContent.IsIn(ship.award?.Select(cargo => cargo.item))
        && ship.Missing.All(item => item.exists);

    /// <summary>Converts data from an older version of the game. <see cref="Module.v"/> still contains that version.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v > 2)
            return;
        // Up to version 2, ships could have a return time before they were loaded completely.
        foreach (var ship in ShipsWithOrder)
            if (!ship.RequiredDone)
                ship.finishTime = Timestamp.Null;
    }

    /// <summary>The awards that the player unloads from a ship.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct ShipAwardData
    {
        /// <summary>The index of the ship.</summary>
        public int shipId;

        /// <summary>The indices of the awards on this ship.</summary>
        public int[] items;
    }
}
