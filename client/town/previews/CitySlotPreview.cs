using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A preview of a lot while its scene is edited: the building, the paving and the wall around its construction site.</summary>
/// <remarks>Updates only rebuild the parts that have other data than before. Editing tools that have changed the data itself must force that.</remarks>
public sealed class CitySlotPreview : EntityPreview<CitySlotInstanceData>
{
    readonly SlotArea _areaPreview;

    /// <summary>The points that <see cref="AddCurvePoint"/> has stored. A tool that moves an entrance or a street must store new ones.</summary>
    readonly Dictionary<(CitySlotInstanceData.Entrance, MovableMoveType), CurvePoint> _entranceCache = [];

    EntityWallPreview? _wallPreview;
    CityBuildingSlotData? _lastSlotData;
    bool _wallActive;

    // The streets of an edited town exist before its lots.
    public CitySlotPreview() => _areaPreview = new(this, waitForStreets: () => Task.CompletedTask);

    /// <summary>The district to which the preview belongs. Null in scenes without districts.</summary>
    public CityDistrictBehaviour? district { get; set; }

    /// <summary>Whether a tool is editing the scaffolding. Until it has finished, <see cref="SetWallActive"/> leaves the wall as it is.</summary>
    public bool editScaffolding { get; set; }

    /// <summary>The parts of the building that have their own skins.</summary>
    public SkinGroupView[] skinGroupViews { get; private set; } = [];

    /// <summary>The index of the paving's state to show, such as the level of the building.</summary>
    public int AreaStateIndex { get; set; }

    /// <summary>Whether the lot still exists and belongs to the same district. Otherwise, the preview is removed.</summary>
    public override bool IsValid =>
        base.IsValid && source.Equals(CityData.Instance.GetSlot(source.sceneId)) && (district == null || district.Data.Equals(source.District));

    public override Vector3 Position => FieldSpace.ToWorld(new(source.position.value.X, source.position.value.Z));

    public override AssetReferenceGameObject? ViewRef => source.PreviewAsset;

    public override void UpdateView(bool force)
    {
        base.UpdateView(force);
        Object.Scale = new(source.flip ? -1 : 1, 1, 1);
        UpdateArea(force);
        // Only tools that edit the wall force a new one.
        if (_wallActive)
            UpdateWall(force: false);
    }

    public void SetWallActive(bool active)
    {
        if (active == _wallActive || editScaffolding)
            return;
        _wallActive = active;
        UpdateWall(force: false);
    }

    /// <summary>Updates the wall around the construction site. Lots for decorations have none.</summary>
    public void UpdateWall(bool force)
    {
        if (source is not CityBuildingInstanceData { SlotData: { } slotData })
        {
            Utils.Take(ref _wallPreview)?.DestroyObject();
            _lastSlotData = null;
            return;
        }
        _wallPreview ??= Object.AddChild(new EntityWallPreview { Object = { Name = "WallPreview" } });
        if (force || slotData != _lastSlotData)
        {
            _lastSlotData = slotData;
            _wallPreview.Build(slotData.wall);
        }
        _wallPreview.UpdateScaffolding();
        _wallPreview.Object.Active = _wallActive;
    }

    public void UpdateArea(bool force)
    {
        _areaPreview.CreateAreaState(source.PreviewAreaData, AreaStateIndex).Forget();
        // New paving is drawn as soon as it has loaded. Only paving that stays must be drawn again here.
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

    /// <summary>Returns the point at which an entrance meets the streets. Null until a tool has computed and stored it.</summary>
    public CurvePoint? GetCurvePoint(CitySlotInstanceData.Entrance entrance, MovableMoveType moveType) =>
        _entranceCache.GetValueOrDefault((entrance, moveType));

    public void AddCurvePoint(CitySlotInstanceData.Entrance entrance, MovableMoveType moveType, CurvePoint point) =>
        _entranceCache[(entrance, moveType)] = point;

    protected override void OnViewInstantiate(SceneObject view) => UpdateSkinGroups(force: true);
}
