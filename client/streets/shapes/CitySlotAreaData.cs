namespace Corvane.Streets;

/// <summary>The ground around a building of the town, which changes with it.</summary>
public sealed class CitySlotAreaData : DataAsset
{
    public AreaStateData[] states = [];

    /// <summary>None when there is no such area.</summary>
    public AreaData? GetArea(int areaIndex, int stateIndex) => states.At(stateIndex)?.areas.At(areaIndex);

    /// <summary>Lays an area at the height of the streets.</summary>
    public static void FixAreaTransform(AreaBuilder area)
    {
        if (CityBuilder.GetBuilder() is not { } streets)
            return;
        area.Object.WorldPosition = area.Object.WorldPosition with { Y = streets.Object.WorldPosition.Y };
        area.Object.Scale = area.Object.Scale with { Y = streets.Object.Scale.Y };
    }
}

/// <summary>What lies there at one stage of the building.</summary>
public sealed class AreaStateData
{
    public AreaData[] areas = [];
}

public sealed class AreaData
{
    public AreaNode node = new();

    /// <summary>From the building.</summary>
    public Vector3 position;

    /// <summary>Points of the outline on ten units; 0 leaves it to the description.</summary>
    public float quality;

    public AreaData Copy() => new() { node = node.Copy(), position = position, quality = quality };
}
