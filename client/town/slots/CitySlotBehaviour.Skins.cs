namespace Corvane.Town;

// The models of the building's skins. A skin changes the whole building or one of its parts, such as the delivery scooter of the order board.
// CitySlotData.skinGroups lists these parts with their skins. Parameters called skinGroup are indices there.
public abstract partial class CitySlotBehaviour
{
    /// <summary>The parts that aren't in the building's model, because they drive through the town.</summary>
    SkinGroupMovableView[] _vehicles = [];

    /// <summary>ChooseSkin means that the skin screen is open. The building then shows skins that aren't saved.</summary>
    public enum SlotState { Default = 0, ChooseSkin = 1 }

    public SlotState state { get; private set; }

    /// <summary>An offset for the camera while the skin screen is open, in cells. Only the order board has one.</summary>
    public virtual Vector2 SkinScreenOffset => default;

    /// <summary>All parts with skins of their own. Empty if skins only change the whole building.</summary>
    public virtual SkinGroupView[] SkinGroupViews => [.. ModelParts, .. _vehicles];
    SkinGroupView[] ModelParts => (View.Alive() as CitySlotEntityView)?.skinViews ?? [];

    /// <summary>Called by the skin screen when it opens and closes.</summary>
    public void SetState(SlotState state) => this.state = state;

    /// <summary>Returns the model that the building or one of its parts has without a skin.</summary>
    public AssetReferenceGameObject GetUnskinnedView(int skinGroup) =>
        slotData.skinGroups.At(skinGroup) is { slotViewAsDefault: false } part ? part.defaultView : GetDefaultView();

    /// <summary>Shows another model for the building or for one of its parts, without saving the choice.</summary>
    public Task ReplaceSkinGroupView(AssetReferenceGameObject view, int skinGroup) => skinGroup == slotData.OwnSkinGroup
        ? ReplaceView(view.guid)
        : Task.WhenAll(SkinGroupViews.Where(part => part.GroupIndex == skinGroup).Select(part => part.LoadView(view)));

    /// <summary>Replaces the building's model. Completes when the parts of the new one show the saved skins.</summary>
    public override async Task<bool> ReplaceView(string reference, bool destroy = true)
    {
        bool isReplaced = await base.ReplaceView(reference, destroy);
        if (isReplaced)
            await ShowSavedSkins(ModelParts);
        return isReplaced;
    }

    protected Task UpdateVehicles() => ShowSavedSkins(_vehicles);
    Task ShowSavedSkins(SkinGroupView[] parts) => Task.WhenAll(parts.Select(part => part.UpdateState(this)));

    /// <summary>Prepares the vehicles for their skins. Called once, by <see cref="Setup"/>.</summary>
    void AddVehicles() => _vehicles = [.. slotData.skinGroups.Index()
        .Where(group => group.Item.movableObject != null)
        .Select(group => Object.AddChild(new SkinGroupMovableView { skinGroupIndex = group.Index }))];
}
