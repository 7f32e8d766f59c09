namespace Corvane.Streets;

/// <summary>The paving around a building in the town, for each state of the building.</summary>
public sealed class CitySlotAreaData : DataAsset
{
    public AreaStateData[] states = [];

    public AreaData? GetArea(int areaIndex, int stateIndex) => states.At(stateIndex)?.areas.At(areaIndex);

    /// <summary>Moves an area to the height of the streets.</summary>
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

public sealed class AreaData
{
    public AreaNode node = new();

    /// <summary>The position of the area, relative to the building.</summary>
    public Vector3 position;

    /// <summary>How finely the outline is drawn. Higher values keep more points; 0 uses the setting of the surface.</summary>
    public float quality;

    public AreaData Copy() => new() { node = node.Copy(), position = position, quality = quality };
}
