using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A preview of a lot while its scene is edited: the building and the paving. The other part shows the wall of the construction site.</summary>
public sealed partial class CitySlotPreview : EntityPreview<CitySlotInstanceData>
{
    readonly SlotArea _areaPreview;

    /// <summary>The points at which the entrances meet the streets. Only tools use these points, and store them here to avoid a search in each frame.</summary>
    readonly Dictionary<(CitySlotInstanceData.Entrance, MovableMoveType), CurvePoint> _entranceCache = [];

    public CitySlotPreview() => _areaPreview = new(this);

    /// <summary>The district of the lot. Null in scenes without districts.</summary>
    public CityDistrictBehaviour? district { get; set; }

    /// <summary>The parts of the building that have their own skins.</summary>
    public SkinGroupView[] skinGroupViews { get; private set; } = [];

    /// <summary>The index of the paving's state to show, such as the level of the building. <see cref="UpdateArea"/> applies a new value.</summary>
    public int AreaStateIndex { get; set; }

    /// <summary>Whether the lot still exists and belongs to the same district. Otherwise, the preview is removed.</summary>
    public override bool IsValid =>
        base.IsValid && source.Equals(CityData.Instance.GetSlot(source.sceneId)) && (district == null || district.Data.Equals(source.District));

    public override Vector3 Position => FieldSpace.ToWorld(new(source.position.value.X, source.position.value.Z));

    public override AssetReferenceGameObject? ViewRef => source.PreviewAsset;

    /// <param name="force">Whether to load the building again and to redraw the paving, even if both are the same as before.</param>
    public override void UpdateView(bool force)
    {
        base.UpdateView(force);
        Object.Scale = new(source.flip ? -1 : 1, 1, 1);
        UpdateArea(force);
        // Only tools that edit the wall force a new one.
        if (_wallActive)
            UpdateWall(force: false);
    }

    /// <summary>Shows the paving for the <see cref="AreaStateIndex"/> as soon as it has loaded.</summary>
    /// <param name="force">Whether to redraw the paving that is already visible, because a tool has edited it.</param>
    public void UpdateArea(bool force)
    {
        _areaPreview.CreateAreaState(source.PreviewAreaData, AreaStateIndex).Forget();
        if (force)
            foreach (var area in _areaPreview.Areas)
                area.Rebuild(forceRebuild: true);
    }

    /// <summary>Shows the default model of each part that has its own skins.</summary>
    /// <param name="force">Whether to search the building for these parts first, because its model is new.</param>
    public void UpdateSkinGroups(bool force)
    {
        if (force)
            skinGroupViews = viewPreview?.AllBelow<SkinGroupView>(inactive: true).ToArray() ?? [];
        foreach (var part in skinGroupViews)
            part.LoadView(source.GetPartPreview(part.GroupIndex)).Forget();
    }

    /// <summary>Returns a part of the paving, or null if the index is too high.</summary>
    public AreaBuilder? GetArea(int index) => _areaPreview.Areas.At(index);

    public CurvePoint? GetCurvePoint(CitySlotInstanceData.Entrance entrance, MovableMoveType moveType) =>
        _entranceCache.GetValueOrDefault((entrance, moveType));

    /// <summary>Stores the point at which an entrance meets the streets. Tools must replace it when they move the entrance or a street.</summary>
    public void AddCurvePoint(CitySlotInstanceData.Entrance entrance, MovableMoveType moveType, CurvePoint point) =>
        _entranceCache[(entrance, moveType)] = point;

    protected override void OnViewInstantiate(SceneObject view) => UpdateSkinGroups(force: true);
}
