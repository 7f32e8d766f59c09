using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The port, whose ships are loaded with items and return with awards.</summary>
[ModuleVersion(3)]
public sealed partial class Cargoport : Module<Cargoport>, IModuleValidate, IDeficitSource,
    IServerEventObserver<PlayerCity.UnlockDistrictEvent>, IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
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
    public bool IsWorking => Fleet.Any(ship => ship.finishTime.Passed);

    public bool NeedAction => Tutorial.InstanceReadonly.IsFinished(TutorialId.Cargoport) && Fleet.Any(ship => ship.NeedAction);

    /// <summary>The items that still have to be loaded on all ships.</summary>
    public IEnumerable<ItemStack> Required => Fleet.SelectMany(ship => ship.Missing);

    /// <summary>Whether the player can watch a video now to shorten a ship's journey.</summary>
    public bool IsSpeedupAdvertisementAvailable => Config.speedupAdvertisementData is { } video
        && video.GetRequirement().Satisfied()
        && (Advertisement.InstanceReadonly.GetProgress(video)?.IsAvailable ?? true);

    /// <summary>Whether ships are missing in <see cref="ships"/> or need a new order. The server then calls <see cref="Validate"/>.</summary>
    public bool NeedValidate => (ships != null || CheckDependency())
        && (ships?.Length != CurrentShipCount || ships.Any(ship => ship is null or { AwardDone: true }));

    static CargoportConfig Config => CargoportConfig.Instance;

    IEnumerable<CargoportShip> Fleet => (ships ?? []).OfType<CargoportShip>();

    public static CargoportShip? GetShip(int index) => InstanceReadonly.ships?.At(index);

    public override void Deserialize(SerializeMode mode)
    {
        // Limits a damaged value: the player can't have bought more ships than exist.
        if (shipsBought != 0)
            shipsBought = Math.Clamp(shipsBought, 0, Math.Max(MaxShips, ships?.Length ?? 0));
        currentPool ??= [];
        currentPool.RemoveAll(stack => DroppedContent.IsIn([stack]));
        for (int i = 0; i < ships?.Length; i++)
            if (ships[i] is { } ship && !IsUsable(ship))
                ships[i] = null;
    }

    public void Validate(bool reconnecting) => TryUpdateShips();

    /// <summary>Adds ships that the player owns but that <see cref="ships"/> doesn't contain yet. Ships whose awards were unloaded get a new order.</summary>
    /// <returns>False if the port isn't built.</returns>
    public bool TryUpdateShips()
    {
        if (ships == null && !CheckDependency())
            return false;
        var fleet = ships ?? [];
        Array.Resize(ref fleet, CurrentShipCount);
        ships = fleet;
        for (int i = 0; i < fleet.Length; i++)
            if (fleet[i] is null or { AwardDone: true })
                fleet[i] = GetNextOrder();
        return true;
    }

    /// <summary>Returns whether the port's building is built.</summary>
    public static bool CheckDependency() => Config.requireBuilding.ToVariant() is not { } building
        || PlayerCity.InstanceReadonly.slots.GetAllByData(building).FirstOrDefault().slot is { UnlockedAndBuilt: true };

    /// <summary>Returns the experience for loading the given amount of an item onto a ship.</summary>
    public static int GetExperience(ItemStack goods) =>
        WalletMath.Multiply(goods.amount, WalletMath.Multiply(goods.item?.expCount ?? 0, Config.addItemExpMultiplier));

    /// <summary>Returns the awards on returned ships that haven't been unloaded.</summary>
    public IEnumerable<ItemStack> GetNotTookAwards() =>
        Fleet.Where(ship => ship.IsFinish).SelectMany(ship => ship.award).Where(slot => !slot.done).Select(slot => slot.item);

    /// <summary>Returns whether all items of a ship still exist in the configuration. Otherwise it could never be loaded.</summary>
    static bool IsUsable(CargoportShip ship) =>
        !DroppedContent.IsIn(ship.required?.Select(cargo => cargo.item)) && !DroppedContent.IsIn(ship.award?.Select(cargo => cargo.item))
        && ship.Missing.All(item => item.exists);

    /// <summary>Removes the return times of ships that are still being loaded. Profiles could contain them up to version 2.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // The parameter is the version to which the module is converted. Until the end of this method, "v" is still the stored one.
        int storedVersion = v;
        if (storedVersion > 2)
            return;
        foreach (var ship in Fleet)
            if (!ship.RequiredDone)
                ship.finishTime = Timestamp.Null;
    }

    bool IServerEventObserver<PlayerCity.UnlockDistrictEvent>.Event(PlayerCity.UnlockDistrictEvent data) => TryUpdateShips();

    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) => TryUpdateShips();

    /// <summary>The awards that the player unloads from a ship.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct ShipAwardData
    {
        public int shipId;
        public int[] items;
    }
}
