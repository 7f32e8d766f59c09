namespace Corvane.Modules;

/// <summary>The player's town: its unlocked districts and the buildings on their lots.</summary>
[InitModule]
[ModuleVersion(6)]
public sealed partial class PlayerCity : Module<PlayerCity>, IModuleValidate
{
    /// <summary>The last unlocked district. All districts before it are unlocked, too.</summary>
    public int lastDistrict { get; internal set => field = Math.Max(0, value); }

    /// <summary>The total population of all buildings.</summary>
    public int population { get; internal set; }

    /// <summary>The total prosperity of all buildings, including the amount with which every town starts.</summary>
    public int prosperity { get; internal set; }

    /// <summary>The states of the lots. Reading a missing entry creates it, and stores it if the lot's district is unlocked.</summary>
    public PlayerCitySlotCollection slots { get; internal set; } = new();

    /// <summary>Decorations that the player hasn't looked at yet.</summary>
    public List<SceneId> unseenDecors { get; internal set; } = [];

    /// <summary>Whether <see cref="Validate"/> would change something.</summary>
    public bool NeedValidate => (population, prosperity) != CalculateContribution() || HasWrongSlots;

    /// <summary>Whether the town lacks a building or decoration that players get automatically with one of its unlocked districts.</summary>
    public bool HasWrongSlots => UnlockedLots.Any(lot => lot.initialLevel > 0
        && slots[lot.sceneId] is PlayerCitySlotBuilding { level: < 1 } or PlayerCitySlotDecoration { isBuilt: false });

    IEnumerable<CitySlotInstanceData> UnlockedLots =>
        Enumerable.Range(0, CityData.Instance.districts.Length).Where(IsDistrictUnlocked).SelectMany(CityData.Instance.GetSlots);

    public override void ServerCreate()
    {
        ClearContribution();
        OpenDistrict(0, TransactionSource.PlayerCreation);
    }

    public override void Deserialize(SerializeMode mode)
    {
        slots ??= new();
        unseenDecors ??= [];
        if (mode != SerializeMode.Server)
            return;
        Validate(reconnecting: false);
        FillUnlockSlots();
    }

    public override void NotifyChanges()
    {
        slots.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Builds what players get automatically with the unlocked districts, if it is missing, and corrects population and prosperity.</summary>
    /// <param name="reconnecting">Not used.</param>
    public void Validate(bool reconnecting)
    {
        foreach (var lot in UnlockedLots.Where(lot => lot.initialLevel > 0))
            slots[lot.sceneId]?.BuildInitial(lot.initialLevel);
        RecalculateContribution();
    }

    /// <summary>Unlocks a district, builds what players get automatically with it, and adds the population and prosperity of these buildings.</summary>
    /// <param name="id">The index of the district.</param>
    /// <param name="info">Not used.</param>
    public void OpenDistrict(int id, TransactionInfo info)
    {
        lastDistrict = Math.Max(lastDistrict, id); // Comes first, because only the lots of unlocked districts are stored.
        foreach (var lot in CityData.Instance.GetSlots(id))
        {
            var slot = slots[lot.sceneId]!;
            if (lot.initialLevel > 0)
                slot.BuildInitial(lot.initialLevel);
            AddContribution(slot);
        }
    }

    /// <summary>Unlocks the next district and tells other features about it. The request fails if all districts are unlocked.</summary>
    /// <param name="info">Not used.</param>
    public void OpenNextDistrict(TransactionInfo info)
    {
        if (lastDistrict >= CityData.Instance.districts.Length - 1)
            RequestBase.Fail("No more districts");
        OpenDistrict(lastDistrict + 1, info);
        DispatchServerEvent(new UnlockDistrictEvent());
        CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.OpenDistrict, ItemId.None, 1);
    }

    /// <summary>Creates the states of all lots in unlocked districts that the profile doesn't contain yet.</summary>
    public void FillUnlockSlots()
    {
        foreach (var lot in UnlockedLots)
            _ = slots[lot.sceneId]; // Reading a missing entry creates it.
    }

    /// <summary>Notifies its subscribers when <see cref="lastDistrict"/> changes.</summary>
    public sealed class OpenDistrictObserver : Filter<OpenDistrictObserver>
    {
        public override int GetValue() => module.lastDistrict;
    }

    public readonly record struct UnlockDistrictEvent : IServerEvent;

    /// <summary>Raised when a building has reached a new level.</summary>
    public readonly record struct UpgradeBuildingEvent(SceneId sceneId, int level) : IServerEvent;
}
