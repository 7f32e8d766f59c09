namespace Corvane.Town;

// The wall around the construction site of a building. Lots for decorations have none.
public sealed partial class CitySlotPreview
{
    EntityWallPreview? _wallPreview;
    CityBuildingSlotData? _lastSlotData;
    bool _wallActive;

    /// <summary>Whether a tool is editing the scaffolding. In the meantime, the wall stays visible or hidden.</summary>
    public bool editScaffolding { get; set; }

    public void SetWallActive(bool active)
    {
        if (active == _wallActive || editScaffolding)
            return;
        _wallActive = active;
        UpdateWall(force: false);
    }

    /// <summary>Updates the wall and its scaffolding. Only rebuilds the wall if the lot has another building than before.</summary>
    /// <param name="force">Whether to rebuild the wall in any case, because a tool has edited it.</param>
    public void UpdateWall(bool force)
    {
        if (source is not CityBuildingInstanceData { SlotData: { } slotData })
        {
            Utils.Take(ref _wallPreview)?.DestroyObject();
            _lastSlotData = null;
            return;
        }
        _wallPreview ??= Object.AddChild(new EntityWallPreview { Object = { Name = "WallPreview" } });
        bool isChanged = slotData != _lastSlotData;
        _lastSlotData = slotData;
        if (isChanged || force)
            _wallPreview.Build(slotData.wall);
        _wallPreview.UpdateScaffolding();
        _wallPreview.Object.Active = _wallActive;
    }
}
