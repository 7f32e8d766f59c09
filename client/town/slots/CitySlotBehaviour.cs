using Corvane.Farm;
using Corvane.Modules;
using Corvane.Streets;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Town;

/// <summary>A lot of the town. It stands where the configuration says, and shows what the player has made of it.</summary>
/// <remarks>Each kind of lot is a class of its own; <see cref="GameScenePlayerCity.CreateEntity"/> chooses it.</remarks>
public abstract partial class CitySlotBehaviour : EntityBehaviour, IPlayerCityBehaviour, IHasPrerequisites, IHasEntrance
{
    const string TapState = "tap";

    static readonly Lkey<LString, int> SlotDependencyText = "[0] level [1]";

    readonly SlotEntrances _entrances;
    readonly SlotArea _area;
    SlotDependence[] _dependences = [];
    CitySlotInstanceData? _sceneSlot;
    (int, int, int, int, bool) _askedAt;
    Requirement? _missing;

    protected CitySlotBehaviour() => (_entrances, _area) = (new(this), new(this));

    /// <summary>Something was finished there.</summary>
    public readonly record struct BuildComplete(CitySlotBehaviour slot) : EventManager.IEvent;

    /// <summary>Negative, to tell it from the things of the farm.</summary>
    public SceneId sceneId => sceneSlot.sceneId;

    public CitySlotData slotData { get; private set; } = null!;

    public CitySlotInstanceData sceneSlot => _sceneSlot!;

    public CityDistrictBehaviour District { get; private set; } = null!;

    public PlayerCitySlot profileSlot => PlayerCity.InstanceReadonly.slots[sceneId]!;

    public SlotState state { get; private set; }

    /// <summary>The player can use it.</summary>
    public bool Interactable => District.Unlocked && CanShow;

    /// <summary>Something has to be reached before it can be built.</summary>
    public bool AnyRequirements => Missing is not null || _dependences.Length > 0 && GetActiveDependencies().Any();

    /// <summary>What the player lacks for the next level. It is only worked out anew when the player has got further, so that all lots can ask whenever the wallet changes.</summary>
    public Requirement? Missing
    {
        get
        {
            var (wallet, city) = (Inventory.InstanceReadonly, PlayerCity.InstanceReadonly);
            var now = (wallet.level, city.population, city.prosperity, profileSlot.buildingLevel, sceneSlot.requiredTale.ToVariant() is not { } tale || Tales.InstanceReadonly.IsComplete(tale));
            if (_askedAt != now)
                (_askedAt, _missing) = (now, GetRequirement());
            return _missing;
        }
    }

    /// <summary>It stands mirrored.</summary>
    public virtual bool IsFlip => sceneSlot.flip;

    /// <summary>Which of the states of its ground is shown.</summary>
    public virtual int AreaStateIndex => 0;

    /// <summary>Whether a tap leads to its looks when there is nothing else to do.</summary>
    public virtual bool HasSkinScreen => false;

    /// <summary>So much farther the camera looks while its looks are chosen, in cells.</summary>
    public virtual Vector2 SkinScreenOffset => default;

    protected virtual bool CanShowSkinTooltip => true;

    /// <summary>What its model does when nothing else happens.</summary>
    protected virtual string UsualState => "default";

    protected virtual bool CanPlayAnimOnTap => true;

    /// <summary>From its place to where its tooltips stand.</summary>
    protected virtual Vector3 UICenterOffset => sceneSlot.uiCenterOffset;

    /// <summary>False while a building that it waits for isn't ready, if it shall not be seen before.</summary>
    protected virtual bool CanShow => !sceneSlot.hideIfAnyDependence || !IsAnyDependenceOpen();

    /// <summary>Tells it its place. Called once, before it is spawned.</summary>
    public virtual void Setup(CityDistrictBehaviour district, CitySlotInstanceData place)
    {
        if (_sceneSlot != null)
            throw new InvalidOperationException("Entity already setup");
        (District, _sceneSlot, slotData) = (district, place, place.SlotData!);
        _dependences = Array.ConvertAll(place.dependence, dependence => new SlotDependence(dependence));
        var position = place.position.value;
        base.position = new(position.X, position.Z);
        AddMovableParts();
    }

    /// <summary>That of its look, if it wears one.</summary>
    public override LString GetName() => WornSkin is { caption.EmptyKey: false } skin ? skin.caption : slotData.caption;

    /// <summary>The same as <see cref="Missing"/>, as a chain of its own.</summary>
    public Requirement? GetRequirement() => profileSlot.GetRequirement();

    /// <summary>The buildings that have to reach a level first.</summary>
    public IEnumerable<SlotDependence> GetActiveDependencies() =>
        _dependences.Where(dependence => dependence.Slot is { } building && building.clientLevel < Math.Max(dependence.Level, 1));

    public Requirement? GetRequirementWithDependencies()
    {
        var requirement = GetRequirement();
        foreach (var dependence in GetActiveDependencies())
            requirement += Requirement.Fixed(SlotDependencyText[dependence.Slot!.slotData.caption, dependence.Level]);
        return requirement;
    }

    public virtual void SetState(SlotState state) => this.state = state;

    public CitySlotInstanceData.Entrance GetEntrance(MovableMoveType moveType) => _entrances.Get(moveType);

    /// <inheritdoc/>
    public CurvePoint GetCurvePoint(MovableMoveType moveType) => _entrances.GetCurvePoint(moveType);

    /// <summary>In the world.</summary>
    public Vector3 GetEntrancePosition(MovableMoveType moveType) => GetEntrancePosition(GetEntrance(moveType));

    /// <inheritdoc cref="GetEntrancePosition(MovableMoveType)"/>
    public Vector3 GetEntrancePosition(CitySlotInstanceData.Entrance entrance) => _entrances.GetPosition(entrance);

    /// <summary>What stands there without a skin of the player's choice.</summary>
    public virtual AssetReferenceGameObject GetDefaultView() => slotData.mainView;

    /// <summary>What it looks like now. Null shows nothing.</summary>
    public virtual AssetReferenceGameObject? GetView() => !CanShow ? null : slotData.emptyView.IsNull() ? slotData.mainView : slotData.emptyView;

    /// <summary>Shows what the profile says.</summary>
    public virtual Task UpdateFromProfile()
    {
        UpdateArea();
        return Task.WhenAll(ReplaceView(GetView()?.guid ?? ""), UpdateMovableParts());
    }

    /// <summary>What stands by the water is seen in it.</summary>
    public void UpdateReflection() => View.Alive()?.isReflected = TerrainWorldComponent.Get(Scene)?.IsByWater(Object.WorldPosition) == true;

    /// <summary>Lays the paving that goes with its state.</summary>
    public void UpdateArea() => _area.CreateAreaState(GetAreaData(), AreaStateIndex).Forget();

    /// <summary>The paving that goes with a look.</summary>
    public void UpdateSkinArea(CitySlotSkinData? skin, int skinGroup)
    {
        var group = slotData.skinGroups[skinGroup];
        if (group.hasAreaDependence)
            _area.CreateAreaState(GetAreaData(), skin == null ? 1 : Array.IndexOf(group.skins, skin) + 2).Forget();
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
        // The first thing that a new player sees is a whole town.
        if (District.Id == 0 && !FirstStartTutorial.Completed)
            await shown;
        else
            shown.Forget();
    }

    protected override void OnDespawn()
    {
        _rewardTimer?.Stop();
        View.Alive()?.UpdateState();
        base.OnDespawn();
    }

    protected override EntityView CreateView(SceneObject model) => new CitySlotEntityView(model);

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        ui.CenterOffset = UICenterOffset + new Vector3(0, View!.Bounds.Max.Y, 0);
        var scale = View.Object.Scale;
        View.Object.Scale = scale with { X = IsFlip ? -MathF.Abs(scale.X) : MathF.Abs(scale.X) };
        View.lockedInCity = !District.Unlocked;
        UpdateReflection();
        TryFadeIn();
    }

    /// <summary>What has waited for other buildings appears before the player's eyes.</summary>
    protected virtual void TryFadeIn()
    {
        if (sceneSlot.dependence.Length > 0)
            View!.FadeIn();
    }

    /// <summary>It has become usable: when the scene loads, or when its district opens.</summary>
    protected virtual void OnSpawnInteractable() => OwnWhileSpawned(Inventory.Follow(UpdateTooltips));

    protected override async Task OnTap()
    {
        if (!District.Unlocked)
        {
            // It reaches over the edge of the closed ground.
            District.Tap();
            return;
        }
        using var busy = Lock();
        if (CanPlayAnimOnTap)
            Answer();
        if (skinReward.CanCollectAny)
            await CollectSkinReward();
        else
            await OnTapSlot();
    }

    /// <summary>It gives way a little, and does what it does: a door opens, a crane swings.</summary>
    protected void Answer()
    {
        if (View.Alive() is not { } view)
            return;
        view.PlayClickAnim().Forget();
        if (view.Model.GetBelow<FBXAnimationController>() is { } model && model.FindState(TapState) != null)
            model.PlayForce(TapState, done: () => model.Play(UsualState));
    }

    /// <summary>Until the task ends, further taps count for nothing.</summary>
    protected virtual Task OnTapSlot() => Task.CompletedTask;

    /// <summary>Until it can be used, it waits for its district and for other buildings.</summary>
    void OnCityChanged()
    {
        if (!District.Unlocked)
            return;
        View.Alive()?.lockedInCity = false;
        if (!CanShow)
            return;
        PlayerCity.Changed -= OnCityChanged;
        UpdateFromProfile().Forget();
        OnSpawnInteractable();
    }

    bool IsAnyDependenceOpen()
    {
        foreach (var dependence in sceneSlot.dependence)
            if (dependence.sceneId < SceneId.None && PlayerCity.InstanceReadonly.slots[dependence.sceneId] is { } other && (other.IsLockedByDependence || other.buildingLevel < dependence.level))
                return true;
        return false;
    }
}
