namespace Corvane.Modules;

/// <summary>The pier, whose planes bring rare items from islands.</summary>
public sealed partial class Hydroplanes : Module<Hydroplanes>, IModuleValidate, IDeficitSource,
    IServerEventObserver<PlayerCity.UpgradeBuildingEvent>
{
    /// <summary>The player's planes. Null before the pier is built.</summary>
    public Plane?[]? planes { get; internal set; }

    /// <summary>The number of planes that the player has bought, in addition to those that come with the pier.</summary>
    public int planesBought { get; internal set; }

    /// <summary>The number of flights whose cargo has been unloaded completely.</summary>
    public int awardsTaken { get; internal set; }

    /// <summary>The time at which each bought island becomes available. Null until the player buys the first one.</summary>
    public ItemIdCollection<Timestamp>? boughtIslands { get; internal set; }

    /// <summary>Whether planes are missing in <see cref="planes"/>. The server then calls <see cref="Validate"/>.</summary>
    public bool NeedValidate => PierStands && (planes?.Length != PlaneCount || planes.Contains(null));

    static HydroplaneData Config => HydroplaneData.Instance;

    static bool PierStands => Config.GetRequirement().Satisfied();

    public override void Deserialize(SerializeMode mode)
    {
        // Limits a damaged value: the player can't have bought more planes than exist.
        if (planesBought != 0)
            planesBought = Math.Clamp(planesBought, 0, Math.Max(MaxPlanes, planes?.Length ?? 0));
        // An update can remove an island or an item. Planes that fly there or carry it lose their cargo, but can fly again.
        for (int i = 0; i < planes?.Length; i++)
            if (planes[i] is { award: { } cargo } plane && (plane.island is null || HasDroppedContent(cargo)))
                planes[i] = new() { lastComeBackTime = plane.lastComeBackTime };
    }

    public void Validate(bool reconnecting) => TryUpdatePlanes();

    /// <summary>Adds planes that the player owns but that <see cref="planes"/> doesn't contain yet.</summary>
    /// <returns>False if the pier isn't built.</returns>
    public bool TryUpdatePlanes()
    {
        if (!PierStands)
            return false;
        var fleet = planes ?? [];
        Array.Resize(ref fleet, PlaneCount);
        for (int i = 0; i < fleet.Length; i++)
            fleet[i] ??= new() { lastComeBackTime = Timestamp.Now };
        planes = fleet;
        return true;
    }

    public bool IsIslandBought(HydroplaneIslandData island) => island.allowOnStart || boughtIslands?.ContainsKey(island.itemId) == true;

    public bool IsIslandReady(HydroplaneIslandData island) =>
        island.allowOnStart || IsIslandBought(island) && boughtIslands![island.itemId].Passed;

    /// <summary>Returns whether an island that the player has bought yields the item.</summary>
    public bool CanGet(ItemData item) => Yields(item, island => boughtIslands?.ContainsKey(island.itemId) == true);

    /// <summary>Returns whether any of the player's islands yields the item. Islands available from the start count once the player has a plane.</summary>
    public bool CanFetch(ItemData item) => CanGet(item) || planes != null && Yields(item, island => island.allowOnStart);

    /// <summary>Returns the index of a plane that can fly now, or null.</summary>
    public int? GetFreePlaneIndex()
    {
        int index = Array.FindIndex(planes ?? [], plane => plane is { IsReadyToFly: true });
        return index >= 0 ? index : null;
    }

    static bool Yields(ItemData item, Func<HydroplaneIslandData, bool> isWanted) =>
        Config.GetAllRewards().Any(reward => reward.Award.itemId == item.itemId && isWanted(reward.Island));

    /// <summary>Returns whether the cargo contains something that no longer exists in the configuration.</summary>
    static bool HasDroppedContent(AwardStack?[] cargo) => cargo.Contains(null) || DroppedContent.IsIn(cargo.Select(slot => slot!.award));

    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        data.sceneId == Config.needCitySlot && TryUpdatePlanes();

    public readonly record struct PlaneSentEvent(int id) : IServerEvent;
}
