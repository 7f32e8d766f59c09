using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of a town building that has skins of its own, like the ship at a pier. It shows the one that the player has chosen.</summary>
public class SkinGroupView : Component
{
    readonly NewestLoad _views = new();
    Task<bool> _load = Task.FromResult(false);
    string _currentViewReference = "";
    bool _isOutlined;

    /// <summary>Which of the building's groups it is.</summary>
    public int skinGroupIndex { get; init; } = -1;

    public virtual int GroupIndex => skinGroupIndex;

    /// <summary>It was told its place first.</summary>
    public CitySlotBehaviour Slot { get; private set; } = null!;

    public CitySlotData.SkinGroup? SkinGroup { get; private set; }

    /// <summary>The loaded look.</summary>
    public SceneObject? View { get; private set; }

    /// <summary>Its looks can be opened by a sign over it.</summary>
    public virtual bool HasSign => View != null;

    /// <summary>Where the sign's tail points, in the world. It may move.</summary>
    public virtual Vector3 tooltipPivot => Object.WorldPosition + Vector3.UnitY;

    /// <summary>The player wants to see it.</summary>
    public virtual void OnSkinScreenOpen() { }

    /// <summary>A white line that marks it, whatever it looks like meanwhile.</summary>
    public virtual void SetOutline(bool shown)
    {
        _isOutlined = shown;
        ShowOutline();
    }

    public async Task UpdateState(CitySlotBehaviour slot)
    {
        Slot = slot;
        SkinGroup = slot.slotData.skinGroups.At(GroupIndex);
        if (SkinGroup == null)
            Log.Error($"SkinViewGroup has bad index={GroupIndex} in {Object.Name}", this);
        else
            await LoadView(GetViewRef());
    }

    /// <summary>If several loads overlap, the last one asked for stays.</summary>
    /// <param name="reference">An empty one takes the look away.</param>
    /// <returns>Whether another look was placed.</returns>
    public virtual async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        bool isNew = reference.guid != _currentViewReference || _load.IsFaulted;
        if (isNew)
        {
            _currentViewReference = reference.guid;
            _load = _views.Show(this, Build(reference.guid), SetView, view => view?.Destroy());
        }
        var load = _load;
        if (await load)
            return isNew;
        // All wait for the newest.
        while (load != _load)
            await (load = _load);
        return false;
    }

    /// <param name="name">None for an empty one.</param>
    protected virtual async Task<SceneObject?> Build(string name) => name == "" ? null : await App.Assets.BuildAsync(name);

    void SetView(SceneObject? view)
    {
        View?.Destroy();
        View = view == null ? null : Object.AddChild(view);
        ShowOutline();
    }

    void ShowOutline() => (_isOutlined ? View?.GetOrAdd<RenderGroup>() : View?.Get<RenderGroup>())?.SetOutline(Color.White, _isOutlined ? EntityBehaviour.OutlineWidth : 0);

    protected virtual AssetReferenceGameObject GetViewRef() =>
        Slot.profileSlot.GetSkinData(GroupIndex)?.view ?? (SkinGroup!.slotViewAsDefault ? Slot.GetView() ?? new() : SkinGroup.defaultView);
}
