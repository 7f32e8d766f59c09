namespace Corvane.Bake.Models;

/// <summary>The look of a shop, a café or a workshop.</summary>
/// <param name="Roof">The colour of the roof.</param>
/// <param name="Awning">The colour of the awning and the door.</param>
/// <param name="Emblem">Builds the emblem on the sign, about one unit wide.</param>
sealed record ShopLook(Paint Roof, Paint Awning, Action<Kit> Emblem)
{
    public Paint Walls { get; init; } = 0xF9D7A0;

    /// <summary>Builds one of five identical objects in the window. Null leaves the window empty.</summary>
    public Action<Kit>? Goods { get; init; }

    /// <summary>Builds what stands on the ground to the right of the door, such as a barrel. Null leaves this place empty.</summary>
    public Action<Kit>? Wares { get; init; }

    /// <summary>Builds a large machine at the back corner, such as a tank. Null for a chimney instead.</summary>
    public Action<Kit>? Machine { get; init; }

    /// <summary>The level of the building. Level 2 adds an upper room, level 3 two tables in front.</summary>
    public int Level { get; init; } = 1;

    public bool HasUpperRoom => Level >= 2;
    public bool HasTables => Level >= 3;

    /// <summary>Whether the building has a gable roof. Otherwise its roof rises from all four sides.</summary>
    public bool HasGable { get; init; }

    /// <summary>Whether the building is a café in the town. Otherwise it is a workshop on the farm, with a wheel, and smoke only while it works.</summary>
    public bool IsCafe { get; init; }
}
