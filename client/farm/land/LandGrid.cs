namespace Corvane.Farm;

/// <summary>Draws the lines between the cells of all open land, while the player is placing an entity or building roads.</summary>
sealed class LandGrid : Component
{
    /// <summary>The height of the lines above the ground. It is enough to show them on top of the soil of fields.</summary>
    const float OverSoil = .12f;

    static readonly Color Lines = Color.Hex(0xC9EE94);

    public LandGrid()
    {
        Object.Position = new(0, OverSoil, 0);
        Children = [.. Expansions.InstanceReadonly.UnlockedExpansions.Select(area =>
            GroundMarks.Lines(GlobalConfigs.Instance.homeScene.expansions[(int)area].rect, Lines))];
    }
}
