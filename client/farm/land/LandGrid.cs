using Corvane.Modules;

namespace Corvane.Farm;

/// <summary>The lines between the cells of the player's land, for as long as a place is looked for.</summary>
sealed class LandGrid : Component
{
    /// <summary>They are seen on fields, too.</summary>
    const float OverSoil = .12f;

    static readonly Color Lines = Color.Hex(0xC9EE94);

    public LandGrid()
    {
        Object.Position = new(0, OverSoil, 0);
        Children = [.. Expansions.InstanceReadonly.UnlockedExpansions.Select(area => GroundMarks.Lines(GlobalConfigs.Instance.homeScene.expansions[(int)area].rect, Lines))];
    }
}
