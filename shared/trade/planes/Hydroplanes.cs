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

    /// <summary>Whether planes are missing in <see cref="planes"/>. After a login, the server then adds them.</summary>
    public bool NeedValidate => PierStands && (planes?.Length != OwnedPlaneCount || planes.Contains(null));

    static HydroplaneData Config => HydroplaneData.Instance;

    static bool PierStands => Config.GetRequirement().Satisfied();

    /// <summary>The number of planes that belong to the player. <see cref="planes"/> contains fewer until <see cref="TryUpdatePlanes"/> is called.</summary>
    int OwnedPlaneCount => planesBought + (int)Config.planesCountByLevel.starting;

    public override void Deserialize(SerializeMode mode)
    {
        // A damaged profile can contain any number. Nobody can have bought more planes than exist.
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
        // Only shortens the array if an update has reduced the number of planes that come with the pier.
        Array.Resize(ref fleet, OwnedPlaneCount);
        for (int i = 0; i < fleet.Length; i++)
            fleet[i] ??= new() { lastComeBackTime = Timestamp.Now };
        planes = fleet;
        return true;
    }

    /// <summary>Returns the index of a plane that can fly now, or null.</summary>
    public int? GetFreePlaneIndex()
    {
        int index = Array.FindIndex(planes ?? [], plane => plane is { IsReadyToFly: true });
        return index >= 0 ? index : null;
    }

    /// <summary>Returns whether the cargo contains something that no longer exists in the configuration.</summary>
    static bool HasDroppedContent(AwardStack?[] cargo) => cargo.Contains(null) || DroppedContent.IsIn(cargo.Select(slot => slot!.award));

    /// <summary>Gives the player the first planes when the pier is built.</summary>
    bool IServerEventObserver<PlayerCity.UpgradeBuildingEvent>.Event(PlayerCity.UpgradeBuildingEvent data) =>
        data.sceneId == Config.needCitySlot && TryUpdatePlanes();

    /// <summary>Sent when a plane starts.</summary>
    /// <param name="id">The index of the plane.</param>
    public readonly record struct PlaneSentEvent(int id) : IServerEvent;
}
