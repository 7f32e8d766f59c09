using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of a building that has its own skins, such as a ship of the port. Shows the skin that the player has chosen.</summary>
/// <remarks>Derived classes override <see cref="GetViewRef"/> to choose another model, and <see cref="Build"/> or <see cref="LoadView"/> to adapt it.</remarks>
public class SkinGroupView : Component
{
    readonly NewestLoad _views = new();

    /// <summary>The name of the last requested model, and its load, which may still be running. Callers who request the same model again wait for it.</summary>
    string _currentViewReference = "";
    Task<bool> _load = Task.FromResult(false);
    bool _isOutlined;

    /// <summary>Sets the <see cref="GroupIndex"/>. Not needed if a derived class overrides that.</summary>
    public int skinGroupIndex { private get; init; } = -1;

    /// <summary>The index of the part in <see cref="CitySlotData.skinGroups"/>.</summary>
    public virtual int GroupIndex => skinGroupIndex;

    /// <summary>The lot of the building. Only available after <see cref="UpdateState"/> was called.</summary>
    public CitySlotBehaviour Slot { get; private set; } = null!;

    public CitySlotData.SkinGroup? SkinGroup { get; private set; }
    public SceneObject? View { get; private set; }

    /// <summary>Whether this part of the building has a sign on the skin screen. The player selects the part by clicking the sign.</summary>
    public virtual bool HasSign => View != null;

    /// <summary>The position in the world to which the part's sign points on the skin screen. It changes while the part moves.</summary>
    public virtual Vector3 tooltipPivot => Object.WorldPosition + Vector3.UnitY;

    /// <summary>Called when the skin screen opens, so that the part can make itself visible.</summary>
    public virtual void OnSkinScreenOpen() { }

    /// <summary>Shows or hides a white outline. It stays when the model is replaced.</summary>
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

    /// <summary>Shows another model, or none if the reference is empty. If several loads overlap, only the last requested model is shown.</summary>
    /// <returns>False if the model was already shown, or if another one was requested in the meantime.</returns>
    public virtual async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        bool isNew = reference.guid != _currentViewReference || _load.IsFaulted;
        if (isNew)
        {
            _currentViewReference = reference.guid;
            _load = _views.Show(this, Build(reference.guid), SetView, view => view?.Destroy());
        }
        if (await _load)
            return isNew;
        await WaitForNewestLoad();
        return false;
    }

    /// <summary>Returns the model of the player's skin, or otherwise the usual one.</summary>
    protected virtual AssetReferenceGameObject GetViewRef()
    {
        if (Slot.profileSlot.GetSkinData(GroupIndex) is { } skin)
            return skin.view;
        return SkinGroup!.slotViewAsDefault ? Slot.GetView() ?? new() : SkinGroup.defaultView;
    }

    /// <summary>Loads the model with this name. Returns null if the name is empty.</summary>
    protected virtual async Task<SceneObject?> Build(string name) => name == "" ? null : await App.Assets.BuildAsync(name);

    /// <summary>Waits for the last requested model, even if another one is requested during the wait.</summary>
    async Task WaitForNewestLoad()
    {
        var load = _load;
        await load;
        if (load != _load)
            await WaitForNewestLoad();
    }

    void SetView(SceneObject? view)
    {
        View?.Destroy();
        View = view == null ? null : Object.AddChild(view);
        ShowOutline();
    }

    void ShowOutline()
    {
        var group = _isOutlined ? View?.GetOrAdd<RenderGroup>() : View?.Get<RenderGroup>();
        group?.SetOutline(Color.White, _isOutlined ? EntityBehaviour.OutlineWidth : 0);
    }
}
