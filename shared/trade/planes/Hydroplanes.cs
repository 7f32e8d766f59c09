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

    /// <summary>The highest number of planes that the player can have at the current level.</summary>
    public int MaxPlanesOnLevel => IntMath.Truncate(Config.planesCountByLevel.Current);

    /// <summary>The highest number of planes that a player can ever have.</summary>
    public int MaxPlanes => (int)(Config.planesCountByLevel.items.LastOrDefault().value);

    public int CurrentPlaneCount => planes?.Length ?? 0;

    /// <summary>Whether the player's level allows another plane.</summary>
    public bool CanBuy => CurrentPlaneCount < MaxPlanesOnLevel;

    /// <summary>Whether the player can get another plane now or at a higher level.</summary>
    public bool CanHaveMore => CurrentPlaneCount < MaxPlanes;

    /// <summary>Whether planes are missing in <see cref="planes"/>. The server then calls <see cref="Validate"/>.</summary>
    public bool NeedValidate => PierStands && (planes?.Length != PlaneCount || planes.Contains(null));

    static HydroplaneData Config => HydroplaneData.Instance;

    static bool PierStands => Config.GetRequirement().Satisfied();

    /// <summary>The number of planes that belong to the player. <see cref="planes"/> contains fewer until it is updated.</summary>
    int PlaneCount => planesBought + (int)Config.planesCountByLevel.starting;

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

    /// <summary>Returns the next player level that allows more planes. If there is none, returns the last level that allowed more.</summary>
    public int GetNextRequiredLevel()
    {
        int level = Inventory.InstanceReadonly.level;
        var rows = Config.planesCountByLevel.items;
        foreach (var row in rows)
            if (row.level > level)
                return row.level;
        return rows.LastOrDefault().level;
    }

    public HydroplaneData.PlaneCost GetNextPlaneCost() => Config.planeCosts.GetClamped(planesBought);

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

    public void CalculateDeficit(Dictionary<DeficitSourceType, ItemStackCollection> deficit)
    {
        var missing = deficit.GetValueOrDefault(DeficitSourceType.Hydroplanes);
        if (Inventory.InstanceReadonly.level >= Config.Level && CanBuy)
        {
            // The first plane comes with the pier, so there is one price less than planes.
            int buyable = Math.Min(Config.planeCosts.Length, MaxPlanesOnLevel - 1);
            for (int i = planesBought; i < buyable; i++)
                missing.Add(Config.planeCosts[i].cost);
        }
        deficit[DeficitSourceType.Hydroplanes] = missing;
    }

    static bool Yields(ItemData item, Func<HydroplaneIslandData, bool> isWanted) =>
        Config.GetAllRewards().Any(reward => reward.Award.itemId == item.itemId && isWanted(reward.Island));

    /// <summary>Returns whether the cargo contains something that no longer exists in the configuration.</summary>
    static bool HasDroppedContent(AwardStack?[] cargo) => cargo.Contains(null) || DroppedContent.IsIn(cargo.Select(slot => slot!.award));

    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        data.sceneId == Config.needCitySlot && TryUpdatePlanes();

    /// <summary>A plane. When it is ready to fly, only <see cref="lastComeBackTime"/> is set.</summary>
    [SharedSerializable]
    public sealed class Plane
    {
        public AwardStack[]? award { get; internal set; }

        public Timestamp finishTime { get; internal set; }

        public HydroplaneIslandData? island { get; internal set; }

        /// <summary>The end of the current or last flight. Before the first flight, the time at which the player got the plane.</summary>
        public Timestamp lastComeBackTime { get; internal set; }

        public bool IsReadyToFly => finishTime.IsNull && award == null;

        public bool IsFlying => finishTime.IsActive;

        public bool IsFinishFly => !finishTime.IsNull && finishTime.Passed && award != null;

        public bool AwardDone => award?.All(slot => slot.done) == true;

        public IEnumerable<ItemStack> FullAward => award?.SelectMany(slot => slot.FullAward) ?? [];
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class AwardStack
    {
        public int expForEachItem;
        public ItemStack award;

        /// <summary>Whether the player has unloaded these items.</summary>
        public bool done;

        /// <summary>The items and the experience for them.</summary>
        public ItemStack[] FullAward => [award, ItemStack.Experience(WalletMath.Multiply(expForEachItem, award.amount))];
    }

    public readonly record struct PlaneSentEvent(int id) : IServerEvent;
}
