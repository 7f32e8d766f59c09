using Corvane.Streets;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A lot of the town as the content has it: what may stand there, its paving, and the fence of its building site.</summary>
public sealed class CitySlotPreview : EntityPreview<CitySlotInstanceData>
{
    readonly SlotArea _areaPreview;
    readonly Dictionary<(CitySlotInstanceData.Entrance, MovableMoveType), CurvePoint> _entranceCache = [];
    EntityWallPreview? _wallPreview;
    CityBuildingSlotData? _lastSlotData;
    bool _wallActive;

    public CitySlotPreview() => _areaPreview = new(this);

    /// <summary>The district for which it was made. None in a scene without districts.</summary>
    public CityDistrictBehaviour? district { get; set; }

    /// <summary>Somebody works on the scaffolding: the fence stays as it is.</summary>
    public bool editScaffolding { get; set; }

    /// <summary>The parts of the view that have looks of their own.</summary>
    public SkinGroupView[] skinGroupViews { get; private set; } = [];

    /// <summary>The stage of the building whose paving is shown.</summary>
    public int AreaStateIndex { get; set; }

    /// <summary>A lot that has moved to another district gets a new preview there.</summary>
    public override bool IsValid => base.IsValid && source.Equals(CityData.Instance.GetSlot(source.sceneId)) && (district == null || district.Data.Equals(source.District));

    public override Vector3 Position => FieldSpace.ToWorld(new(source.position.value.X, source.position.value.Z));

    public override AssetReferenceGameObject? ViewRef => source.PreviewAsset;

    public override void UpdateView(bool force)
    {
        base.UpdateView(force);
        Object.Scale = new(source.flip ? -1 : 1, 1, 1);
        UpdateArea(force);
        if (_wallActive)
            UpdateWall(force: false);
    }

    /// <summary>Shows or hides the fence.</summary>
    public void SetWallActive(bool active)
    {
        if (active == _wallActive || editScaffolding)
            return;
        _wallActive = active;
        UpdateWall(force: false);
    }

    /// <param name="force">Builds it anew though another one isn't wanted: its points may have changed.</param>
    public void UpdateWall(bool force)
    {
        if (source is not CityBuildingInstanceData building)
            return;
        if (force || building.SlotData != _lastSlotData)
        {
            _lastSlotData = building.SlotData;
            BuildWall(_lastSlotData?.wall);
        }
        _wallPreview?.UpdateScaffolding();
        _wallPreview?.Object.Active = _wallActive;
    }

    /// <param name="force">Lays it anew though it is the same: its outline may have changed.</param>
    public void UpdateArea(bool force)
    {
        _areaPreview.CreateAreaState(source.PreviewAreaData, AreaStateIndex).Forget();
        if (force)
            foreach (var area in _areaPreview.Areas)
                area.Rebuild(forceRebuild: true);
    }

    /// <summary>Gives each part the look that it has without a choice of the player.</summary>
    /// <param name="force">Looks first which parts there are.</param>
    public void UpdateSkinGroups(bool force)
    {
        if (force)
            skinGroupViews = viewPreview?.AllBelow<SkinGroupView>(inactive: true).ToArray() ?? [];
        foreach (var part in skinGroupViews)
            part.LoadView(source.SlotData?.skinGroups.At(part.GroupIndex)?.GetEditorPreview(0) ?? new()).Forget();
    }

    /// <summary>None when there is no such piece of paving.</summary>
    public AreaBuilder? GetArea(int index) => _areaPreview.Areas.At(index);

    /// <summary>Where an entrance meets the streets, if somebody has looked for it.</summary>
    public CurvePoint? GetCurvePoint(CitySlotInstanceData.Entrance entrance, MovableMoveType moveType) => _entranceCache.GetValueOrDefault((entrance, moveType));

    public void AddCurvePoint(CitySlotInstanceData.Entrance entrance, MovableMoveType moveType, CurvePoint point) => _entranceCache[(entrance, moveType)] = point;

    protected override void OnViewInstantiate(SceneObject view) => UpdateSkinGroups(force: true);

    void BuildWall(EntityWallInstanceData? wall)
    {
        if (wall == null)
        {
            _wallPreview?.DestroyObject();
            _wallPreview = null;
            return;
        }
        _wallPreview ??= Object.AddChild(new EntityWallPreview { Object = { Name = "WallPreview" } });
        _wallPreview.Build(wall);
    }
}
