namespace Corvane.Modules;

/// <summary>The player's city: its open districts and what is built on their slots.</summary>
[InitModule]
[ModuleVersion(6)]
public sealed partial class PlayerCity : Module<PlayerCity>
{
    /// <summary>The last open district; all before it are open too.</summary>
    public int lastDistrict { get; internal set; }

    /// <summary>Running sum over all slots.</summary>
    public int population { get; internal set; }

    /// <summary>Running sum over all slots, on top of what every city starts with.</summary>
    public int prosperity { get; internal set; }

    public PlayerCitySlotCollection slots { get; internal set; } = new();

    /// <summary>Decorations that the player has not looked at yet.</summary>
    public List<SceneId> unseenDecors { get; internal set; } = [];

    public override void Deserialize(SerializeMode mode)
    {
        slots ??= new();
        unseenDecors ??= [];
    }
}
