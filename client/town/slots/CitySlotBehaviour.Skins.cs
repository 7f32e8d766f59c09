namespace Corvane.Town;

// The skins of the building. Each skin belongs to a group, which is for the whole building or for a part that has its own skins, such as a vehicle.
public abstract partial class CitySlotBehaviour
{
    /// <summary>The building's vehicles that have their own skins, such as the delivery scooter. They aren't part of its model.</summary>
    SkinGroupMovableView[] _vehicles = [];

    /// <summary><see cref="SlotState.ChooseSkin"/> while the skin screen is open, because the models then show skins that aren't saved yet.</summary>
    public SlotState state { get; private set; }

    /// <summary>Whether the building's own screen has a button for its skins. Otherwise, a tooltip above the building has one.</summary>
    public virtual bool HasSkinScreen => false;

    /// <summary>An offset for the camera while the skin screen is open, in cells. Only the order board has one.</summary>
    public virtual Vector2 SkinScreenOffset => default;

    /// <summary>The parts and vehicles of the building that have their own skins.</summary>
    public virtual SkinGroupView[] SkinGroupViews => [.. FixedParts, .. _vehicles];

    /// <summary>The rewards that skins of the building give from time to time. Lots without rewards share an empty object.</summary>
    public PlayerSkinReward skinReward => SkinReward.InstanceReadonly.skinRewards[sceneId]!;

    /// <summary>Whether the player has a skin for the building, or can get one in the current season.</summary>
    public bool AnySkinAvailable => profileSlot.CanChangeSkin || Array.Exists(Skins, IsOwned) || HasSeasonSkin;

    /// <summary>The first of the player's skins for this building whose tutorial the player hasn't seen, or null.</summary>
    public CitySlotSkinData? FirstSkinWithTutorial
    {
        get
        {
            // Every lot does this after each change of the inventory. Array.Find would allocate memory for its delegate.
            foreach (var skin in Skins)
                if (IsOwned(skin) && GameSceneSkins.CanStartTutorial(skin, this))
                    return skin;
            return null;
        }
    }

    /// <summary>The skin of the whole building, or null.</summary>
    protected CitySlotSkinData? WornSkin => profileSlot.GetSkinData(slotData.OwnSkinGroup);

    /// <summary>The parts with their own skins that belong to the building's model.</summary>
    SkinGroupView[] FixedParts => (View.Alive() as CitySlotEntityView)?.skinViews ?? [];

    /// <summary>All skins for the building and its parts, whether or not the player has them.</summary>
    CitySlotSkinData[] Skins => field ??= [.. slotData.SlotSkins];

    /// <summary>Whether the player can still get a skin for the building in the current season.</summary>
    bool HasSeasonSkin => Skins.Length > 0 && SeasonPass.InstanceReadonly.progress?.GetNotReceivedSkins().Intersect(Skins).Any() == true;

    /// <summary>Returns whether the inventory contains the skin. Skins that are in use aren't there.</summary>
    internal static bool IsOwned(CitySlotSkinData skin) => Inventory.InstanceReadonly.Count(skin.itemId) > 0;

    public void SetState(SlotState state) => this.state = state;

    /// <inheritdoc/>
    /// <remarks>When the task completes, the parts with their own skins have loaded, too.</remarks>
    public override async Task<bool> ReplaceView(string reference, bool destroy = true)
    {
        if (!await base.ReplaceView(reference, destroy))
            return false;
        await Task.WhenAll(FixedParts.Select(part => part.UpdateState(this)));
        return true;
    }

    /// <summary>Shows another model for the part with this index in <see cref="CitySlotData.skinGroups"/>. The saved skin stays the same.</summary>
    public Task ReplaceSkinGroupView(AssetReferenceGameObject view, int skinGroup) => skinGroup == slotData.OwnSkinGroup
        ? ReplaceView(view.guid)
        : Task.WhenAll(SkinGroupViews.Where(part => part.GroupIndex == skinGroup).Select(part => part.LoadView(view)));

    /// <summary>Returns the model that a part of the building has without a skin.</summary>
    public AssetReferenceGameObject GetUnskinnedView(int skinGroup) =>
        slotData.skinGroups.At(skinGroup) is { slotViewAsDefault: false } group ? group.defaultView : GetDefaultView();

    /// <summary>Applies the saved skins to the building's vehicles.</summary>
    protected Task UpdateVehicles() => Task.WhenAll(_vehicles.Select(part => part.UpdateState(this)));

    void AddVehicles() => _vehicles = [.. slotData.skinGroups.Index()
        .Where(group => group.Item.movableObject != null)
        .Select(group => Object.AddChild(new SkinGroupMovableView { skinGroupIndex = group.Index }))];
}
