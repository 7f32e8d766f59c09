using System.Numerics;

namespace Corvane;

/// <summary>Defines how the island in the town's bay looks while an event is running: its model and the paving around it.</summary>
public class IslandData : IDataValidate
{
    public const string AreaFieldName = nameof(islandArea);

    public AssetReferenceGameObject islandView = new();
    public AssetReferenceScriptableObject islandArea = new();

    /// <summary>The offset of the event's signs from the top of the island's model.</summary>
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

/// <summary>An event that is shown on the island in the town's bay.</summary>
public interface IIslandEventData
{
    IslandData IslandData { get; }
}

/// <summary>The island where events take place.</summary>
public class EventIslandSlotData : CityBuildingSlotData
{
    /// <summary>The model that is shown while an event is announced but hasn't started yet.</summary>
    public AssetReferenceGameObject coveredView = new();

    public override Type InstanceType => typeof(EventIslandInstanceData);
}

/// <summary>The position and settings of the event island in the town.</summary>
public class EventIslandInstanceData : CityBuildingInstanceData
{
    /// <summary>The event whose paving is shown in previews of the town. Null for the paving of the empty island.</summary>
    public EventData? selectedEvent;

    public override Type SlotDataType => typeof(EventIslandSlotData);

    public override AssetReferenceScriptableObject PreviewAreaData =>
        selectedEvent is IIslandEventData { IslandData: var island } ? island.Area : base.PreviewAreaData;
}
