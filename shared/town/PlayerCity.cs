namespace Corvane.Modules;

/// <summary>The player's town: its unlocked districts and the buildings on their lots.</summary>
[InitModule]
[ModuleVersion(6)]
public sealed partial class PlayerCity : Module<PlayerCity>
{
    /// <summary>The last unlocked district. All districts before it are unlocked, too.</summary>
    public int lastDistrict { get; internal set => field = Math.Max(0, value); }

    /// <summary>The total population of all buildings.</summary>
    public int population { get; internal set; }

    /// <summary>The total prosperity of all buildings, including the amount with which every town starts.</summary>
    public int prosperity { get; internal set; }

    /// <summary>The states of all lots in unlocked districts. Reading another lot returns a new state, which isn't stored.</summary>
    public PlayerCitySlotCollection slots { get; internal set; } = new();

    /// <summary>The lots of newly available decorations that the player hasn't clicked yet.</summary>
    public List<SceneId> unseenDecors { get; internal set; } = [];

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
        // The configuration may have changed since the town was saved.
        Validate(reconnecting: false);
        FillUnlockSlots();
    }

    public override void NotifyChanges()
    {
        slots.ChangeElements();
        base.NotifyChanges();
    }
}
