using Corvane.Farm;
using Corvane.Streets;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A lot in the town, with the building or decoration on it. Shows the state that the profile contains.</summary>
/// <remarks>
/// <see cref="GameScenePlayerCity.CreateEntity"/> chooses a derived class for each kind of lot. It decides which model the lot has (<see cref="GetView"/>)
/// and what a click does (<see cref="OnTapSlot"/>). This part contains the lot's data, model and paving. The others are named after their topics.
/// </remarks>
public abstract partial class CitySlotBehaviour : EntityBehaviour, IPlayerCityBehaviour, IHasPrerequisites
{
    readonly SlotArea _area;

    protected CitySlotBehaviour() => _area = new(this, WaitForStreets);

    /// <summary>The event that is dispatched when a construction on the lot is finished.</summary>
    public readonly record struct BuildComplete(CitySlotBehaviour slot) : EventManager.IEvent;

    /// <summary>The id of the lot. It is always negative; objects of the farm have positive ids.</summary>
    public SceneId sceneId => sceneSlot.sceneId;

    /// <summary>The record of what can be built here, such as a café, with its models and skins.</summary>
    public CitySlotData slotData { get; private set; } = null!;

    /// <summary>The record of the lot itself, with its position.</summary>
    public CitySlotInstanceData sceneSlot { get; private set; } = null!;

    public CityDistrictBehaviour District { get; private set; } = null!;

    /// <summary>What the player has built here so far.</summary>
    public PlayerCitySlot profileSlot => PlayerCity.InstanceReadonly.slots[sceneId]!;

    /// <summary>Whether the player can use the lot: its district is unlocked, and the lot is visible.</summary>
    public bool Interactable => District.Unlocked && CanShow;

    /// <summary>Whether the model is mirrored.</summary>
    public virtual bool IsFlip => sceneSlot.flip;

    /// <summary>The index of the paving's state, which depends on the building's level or the decoration's skin. 0 belongs to the empty lot.</summary>
    public virtual int AreaStateIndex => 0;

    /// <summary>The offset from the lot's position to its tooltips, in world units. The height of the building is added.</summary>
    protected virtual Vector3 UICenterOffset => sceneSlot.uiCenterOffset;

    /// <summary>Whether the lot is visible. Some lots are hidden until other buildings have reached a certain level.</summary>
    protected virtual bool CanShow => !IsHiddenByDependence;

    /// <summary>The model of the empty lot. Without one, the future building is already visible.</summary>
    AssetReferenceGameObject EmptyLotView => slotData.emptyView.IsNull() ? slotData.mainView : slotData.emptyView;

    /// <summary>Sets the data of the lot. Must be called once, before the lot is spawned.</summary>
    public virtual void Setup(CityDistrictBehaviour district, CitySlotInstanceData lot)
    {
        if (sceneSlot != null)
            throw new InvalidOperationException("Entity already setup");
        District = district;
        sceneSlot = lot;
        slotData = lot.SlotData!;
        position = new(lot.position.value.X, lot.position.value.Z);
        AddVehicles();
    }

    /// <summary>Returns the name of the building's skin, or of the building if the skin has no name.</summary>
    public override LString GetName() => WornSkin is { caption.EmptyKey: false } skin ? skin.caption : slotData.caption;

    /// <summary>Returns the model of the building without a skin.</summary>
    public virtual AssetReferenceGameObject GetDefaultView() => slotData.mainView;

    /// <summary>Returns the current model, or null if nothing is visible. Derived classes add the models of finished buildings.</summary>
    public virtual AssetReferenceGameObject? GetView() => CanShow ? EmptyLotView : null;

    /// <summary>Updates the building and its paving to the state in the profile.</summary>
    public virtual Task UpdateFromProfile()
    {
        UpdateArea();
        return Task.WhenAll(ReplaceView(GetView()?.guid ?? ""), UpdateVehicles());
    }

    public void UpdateReflection() => View.Alive()?.isReflected = TerrainWorldComponent.Get(Scene)?.IsByWater(Object.WorldPosition) == true;

    /// <summary>Shows the paving for the building's current level or skin.</summary>
    public void UpdateArea() => _area.CreateAreaState(GetAreaData(), AreaStateIndex).Forget();

    /// <summary>Shows the paving that belongs to a skin. Null means no skin.</summary>
    public void UpdateSkinArea(CitySlotSkinData? skin, int skinGroup)
    {
        var group = slotData.skinGroups[skinGroup];
        if (!group.hasAreaDependence)
            return;
        // State 0 belongs to the empty lot, 1 to the building without a skin, and the others to its skins.
        int index = skin == null ? 1 : 2 + Array.IndexOf(group.skins, skin);
        _area.CreateAreaState(GetAreaData(), index).Forget();
    }

    protected virtual AssetReferenceScriptableObject GetAreaData() => sceneSlot.areaData;

    protected override async Task OnSpawn()
    {
        var shown = UpdateFromProfile();
        if (Interactable)
            OnSpawnInteractable();
        else
            OwnWhileSpawned(PlayerCity.Follow(OnCityChanged));
        await base.OnSpawn();
        // New players see the scene only when the buildings of the first district have loaded.
        if (District.Id == 0 && !FirstStartTutorial.Completed)
            await shown;
        else
            shown.Forget();
    }

    protected override void OnDespawn()
    {
        _rewardTimer?.Stop();
        // This stops the model's animations, which play only while the lot is part of a scene.
        View.Alive()?.UpdateState();
        base.OnDespawn();
    }

    protected override EntityView CreateView(SceneObject model) => new CitySlotEntityView(model);

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ui.CenterOffset = UICenterOffset + new Vector3(0, View!.Bounds.Max.Y, 0);
        var scale = View.Object.Scale;
        View.Object.Scale = scale with { X = MathF.CopySign(scale.X, IsFlip ? -1 : 1) };
        // Buildings in locked districts are darker.
        View.lockedInCity = !District.Unlocked;
        UpdateReflection();
        TryFadeIn();
    }

    /// <summary>Animates a new view growing out of the ground if the lot depends on other buildings.</summary>
    protected virtual void TryFadeIn()
    {
        if (sceneSlot.dependence.Length > 0)
            View!.FadeIn();
    }

    /// <summary>Called when the player can use the lot: while the scene is loading, or later when the lot becomes available.</summary>
    protected virtual void OnSpawnInteractable() => OwnWhileSpawned(Inventory.Follow(UpdateTooltips));

    /// <summary>Shows the building when the lot becomes available while the player is in the town.</summary>
    protected virtual Task ShowAvailable() => UpdateFromProfile();

    Task WaitForStreets() => GameScenePlayerCity.Get(Scene) is { } town ? GameSceneStreets.GetAsync(town, Scene) : Task.CompletedTask;

    /// <summary>Makes the lot available as soon as its district is unlocked and <see cref="CanShow"/> is true. Then stops listening.</summary>
    void OnCityChanged()
    {
        if (!District.Unlocked)
            return;
        View.Alive()?.lockedInCity = false;
        if (!CanShow)
            return;
        // Ends the subscription of OnSpawn.
        PlayerCity.Changed -= OnCityChanged;
        ShowAvailable().Forget();
        OnSpawnInteractable();
    }
}
