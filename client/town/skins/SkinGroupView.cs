namespace Corvane.Town;

/// <summary>A part of a town building that has skins of its own, like the ship at a pier. It shows the one that the player has chosen.</summary>
public class SkinGroupView : Component
{
    readonly InterruptibleProcess _process = new();
    string _currentView = "";

    /// <summary>All that wait for a look, until the newest one is there.</summary>
    TaskCompletionSource<bool>? _loading;

    /// <summary>Which of the building's groups it is.</summary>
    public int skinGroupIndex { get; init; } = -1;

    /// <summary>It was told its place first.</summary>
    public CitySlotBehaviour Slot { get; private set; } = null!;

    public CitySlotData.SkinGroup? SkinGroup { get; private set; }

    /// <summary>The loaded look.</summary>
    public SceneObject? View { get; private set; }

    public async Task UpdateState(CitySlotBehaviour slot)
    {
        Slot = slot;
        SkinGroup = slot.slotData.skinGroups.At(skinGroupIndex);
        if (SkinGroup == null)
            Log.Error($"SkinViewGroup has bad index={skinGroupIndex} in {Object.Name}", this);
        else
            await LoadView(GetViewRef());
    }

    /// <summary>If several loads overlap, the last one asked for stays.</summary>
    /// <param name="reference">An empty one takes the look away.</param>
    /// <returns>Whether another look was placed.</returns>
    public virtual async Task<bool> LoadView(AssetReferenceGameObject reference)
    {
        if (reference.guid == _currentView)
        {
            if (_loading != null)
                await _loading.Task;
            return false;
        }
        var token = _process.New();
        _currentView = reference.guid;
        var loading = _loading ??= new();
        SceneObject? view;
        try
        {
            view = reference.guid == "" ? null : await App.Assets.BuildAsync(reference.guid);
        }
        catch when (!token.interrupted)
        {
            // The next request shall try again.
            (_currentView, _loading) = ("", null);
            loading.SetResult(false);
            throw;
        }
        if (token.interrupted || IsDestroyed)
        {
            view?.Destroy();
            if (!IsDestroyed)
                await loading.Task;
            return false;
        }
        View?.Destroy();
        View = view == null ? null : Object.AddChild(view);
        _loading = null;
        loading.SetResult(true);
        return true;
    }

    protected virtual AssetReferenceGameObject GetViewRef() =>
        Slot.profileSlot.GetSkinData(skinGroupIndex)?.view ?? (SkinGroup!.slotViewAsDefault ? Slot.GetView() ?? new() : SkinGroup.defaultView);
}
