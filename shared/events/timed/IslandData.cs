using System.Numerics;

namespace Corvane;

/// <summary>How an event looks on its island by the town.</summary>
public class IslandData : IDataValidate
{
    public const string AreaFieldName = nameof(islandArea);

    public AssetReferenceGameObject islandView = new();
    public AssetReferenceScriptableObject islandArea = new();

    /// <summary>Where its sign floats.</summary>
    public Vector3 uiCenterOffset;

    public AssetReferenceGameObject View => islandView;
    public AssetReferenceScriptableObject Area => islandArea;
    public Vector3 UICenterOffset => uiCenterOffset;

    public void Validate(Validation.Context context, Validation.Result result)
    {
        if (islandView.IsNull())
            result.NoAsset(nameof(islandView));
    }
}

/// <summary>An event that has an island.</summary>
public interface IIslandEventData
{
    IslandData IslandData { get; }
}

/// <summary>The island on which events stand.</summary>
public class EventIslandSlotData : CityBuildingSlotData
{
    /// <summary>While an event is announced, and nobody tells what will stand there.</summary>
    public AssetReferenceGameObject coveredView = new();

    public override Type InstanceType => typeof(EventIslandInstanceData);
}

/// <summary>The place of that island.</summary>
public class EventIslandInstanceData : CityBuildingInstanceData
{
    /// <summary>The event that stands there.</summary>
    public EventData? selectedEvent;

    public override Type SlotDataType => typeof(EventIslandSlotData);

    public override AssetReferenceScriptableObject PreviewAreaData =>
        selectedEvent is IIslandEventData { IslandData: var island } ? island.Area : base.PreviewAreaData;
}
