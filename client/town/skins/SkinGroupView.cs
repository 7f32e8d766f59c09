using Corvane.World;

namespace Corvane.Town;

/// <summary>A part of a building that has its own skins, such as a ship of the port. Shows the skin that the player has chosen.</summary>
/// <remarks>
/// Derived classes override <see cref="GetViewRef"/> to choose another model, and <see cref="Build"/> or <see cref="LoadView"/> to adapt it. The class for
/// vehicles also overrides the members for the skin screen, because the models of vehicles aren't here but in the streets.
/// </remarks>
public class SkinGroupView : Component
{
    readonly NewestLoad _views = new(); // Discards a model if another one was requested while it was loading.

    string _currentViewReference = ""; // The name of the last requested model.
    Task<bool> _load = Task.FromResult(false); // The load of that model, which may still be running. The result is whether the model was shown.
    bool _isOutlined;

    /// <summary>Sets the <see cref="GroupIndex"/>. Used by the code that creates the part, or by the constructors of derived classes.</summary>
    public int skinGroupIndex { private get; set; } = -1;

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

    /// <summary>Shows another model, or none if the reference is empty. Completes when the last requested model is shown, even if it is another one.</summary>
    /// <returns>Whether this call has replaced the model. False if the same model was already requested, or another one in the meantime.</returns>
    public virtual async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        bool isNew = reference.guid != _currentViewReference || _load.IsFaulted;
        if (isNew)
        {
            _currentViewReference = reference.guid;
            _load = _views.Show(this, Build(reference.guid), SetView, view => view?.Destroy());
        }
        var load = _load;
        bool isShown = await load;
        if (!isShown)
            await WaitForNewerLoads(load);
        return isNew && isShown;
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

    /// <summary>If other models were requested after this one, waits for the last of them. More can be requested in the meantime.</summary>
    async Task WaitForNewerLoads(Task<bool> load)
    {
        while (load != _load)
        {
            load = _load;
            await load;
        }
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
