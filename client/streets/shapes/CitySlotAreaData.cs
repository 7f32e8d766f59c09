namespace Corvane.Streets;

/// <summary>The paving around a building in the town, for each state of the building.</summary>
public sealed class CitySlotAreaData : DataAsset
{
    public AreaStateData[] states = [];

    /// <summary>Returns one of the areas for a state, or null if there is none with these indices.</summary>
    public AreaData? GetArea(int areaIndex, int stateIndex) => states.At(stateIndex)?.areas.At(areaIndex);

    /// <summary>Moves an area to the height of the streets, because the heights of all surfaces are relative to them.</summary>
    public static void FixAreaTransform(AreaBuilder area)
    {
        if (CityBuilder.GetBuilder() is not { } streets)
            return;
        area.Object.WorldPosition = area.Object.WorldPosition with { Y = streets.Object.WorldPosition.Y };
        area.Object.Scale = area.Object.Scale with { Y = streets.Object.Scale.Y };
    }
}

/// <summary>The paved areas for one state of a building, such as a level.</summary>
public sealed class AreaStateData
{
    public AreaData[] areas = [];
}

/// <summary>A paved area. Its node contains the outline and the surface.</summary>
public sealed class AreaData
{
    public AreaNode node = new();

    /// <summary>The origin of the outline, relative to the building.</summary>
    public Vector3 position;

    /// <summary>How finely the outline is drawn: 5 is enough for straight edges, and 50 for circles. 0 uses the setting of the surface.</summary>
    public float quality;

    public AreaData Copy() => new() { node = node.Copy(), position = position, quality = quality };
}
