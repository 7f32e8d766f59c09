using Corvane.Farm;
using Corvane.Gui.Farm;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>What lies over the world for as long as the game runs: the counters of all that the player has, and the ways to everything else.</summary>
public sealed class MainScreen : UIScreen, IScreenSetup, IDropTargetProvider, IBackButtonCustomHandler
{
    static readonly Lkey Shop = "Shop";

    static MainScreen? s_instance;

    readonly Panel _safeArea = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ExpView _experience = new();
    readonly MiscCount _population = new(MiscCount.Types.Population, 164);
    readonly StorageCount _storage = new();
    readonly MoneyCount _money = new();
    readonly CashCount _cash = new();
    readonly MenuButton _shopButton = new MenuButton(Tone.Honey, "bakery", "", 148).Localized(Shop);

    /// <summary>To return to when the screen above has closed.</summary>
    string? _prevState;

    public MainScreen()
    {
        Object.AddChild(new Shade());
        Put(_experience, Anchor.TopLeft, 76);
        Put(_population, Anchor.TopLeft, 478);
        Put(_storage, Anchor.TopLeft, 694);
        Put(_money, Anchor.TopRight, -330);
        Put(_cash, Anchor.TopRight, -122);
        Put(new RoundButton(Tone.Milk, "settings") { With = [UIButton.Open<SettingsScreen>()] }, Anchor.TopRight, -22);
        With = [new ScreenSizeAdapter { safeAreas = [_safeArea.Rect], mainScaler = Object.Get<Canvas>()! }];
        _shopButton.Rect.Anchor = Anchor.BottomRight;
        _shopButton.Rect.Position = new(-24, 28);
        _shopButton.Object.Add(UIButton.Open<ShopScreen>());
        _safeArea.Object.AddChild(_shopButton);
        Children = [_safeArea, EditTool];
        visual = new(
        [
            new() { key = nameof(StateType.None) },
            new() { key = nameof(StateType.Default), enableObjects = [_shopButton] },
            new() { key = nameof(StateType.Editing), stateController = EditTool },
            new() { key = nameof(StateType.RoadBuilding) },
            new() { key = nameof(StateType.Letterbox) },
            new() { key = nameof(StateType.Expedition) },
        ], []);
        SubscribeWhenActive(Refresh).To<Inventory>();
    }

    /// <summary>What the counters lie over decides what else is shown.</summary>
    public enum StateType
    {
        /// <summary>Another screen is open, and needs the room.</summary>
        None = 0,
        Default = 1,

        /// <summary>Something on the farm is being moved.</summary>
        Editing = 2,
        RoadBuilding = 3,

        /// <summary>A scene plays between two black bars.</summary>
        Letterbox = 4,
        Expedition = 5,
    }

    /// <summary>None while the game loads.</summary>
    public static MainScreen? Instance => s_instance.Alive();

    /// <summary>What the place wants that the player is in.</summary>
    public static StateType DefaultState => WorldController.Instance?.CurrentScene?.DefaultMainScreenState ?? StateType.Default;

    /// <summary>Places and moves what stands on the farm.</summary>
    public EditEntityTool EditTool { get; } = new();

    public override bool Releasable => false;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup()
    {
        SetDefaultState();
        return Task.CompletedTask;
    }

    public bool InState(StateType type) => state == type.ToString();

    public void SetState(StateType type)
    {
        state = type.ToString();
        if (active && type == DefaultState)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    public void SetDefaultState() => SetState(DefaultState);

    /// <summary>Lets the player choose where something shall stand. Nothing else can be opened meanwhile.</summary>
    /// <returns>Null when they changed their mind.</returns>
    public async Task<EntityPositionUpdate?> EditEntity(PlayerEntityBehaviour entity, EditEntityTool.Data data)
    {
        var editing = EditTool.StartEditing(entity, data);
        SetState(StateType.Editing);
        try
        {
            return await editing;
        }
        finally
        {
            EndEditing();
        }
    }

    /// <summary>The player changes their mind.</summary>
    /// <returns>False when nothing was being edited.</returns>
    public bool StopEdit()
    {
        if (stateController is not IEditTool tool)
            return false;
        tool.StopEditing();
        return true;
    }

    /// <summary>The counters find their own.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => null;

    /// <summary>Ends what the player does in the world, or leads them home. At home it is left to others.</summary>
    public bool HandleBackClick()
    {
        if (TutorialSystem.active || WorldController.Instance is not { CurrentScene: { } scene } world)
            return false;
        if (StopEdit())
            return true;
        if (App.Pointers.Selected != null || scene.WorldToolActive)
        {
            App.Pointers.Selected = null;
            scene.StartWorldTool(null);
            return true;
        }
        if (world.IsAtHome)
            return false;
        world.ChangeSceneToHome().Forget();
        return true;
    }

    protected internal override async Task OnActivate(bool push)
    {
        if (InState(StateType.None))
            state = _prevState;
        await base.OnActivate(push);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        _prevState = state;
        SetState(StateType.None);
        return base.OnDeactivate(pop);
    }

    protected override void OnCreate() => s_instance = this;

    /// <summary>In narrow windows two of the counters go to a second row.</summary>
    protected override void Arrange()
    {
        bool isNarrow = ScreenWidth < 1640;
        _population.Rect.Position = isNarrow ? new(76, -116) : new(478, -32);
        _storage.Rect.Position = isNarrow ? new(292, -116) : new(694, -32);
    }

    protected override void OnPlaySound(SoundEvent sound) { }

    /// <summary>Behind another screen the usual state has to wait.</summary>
    void EndEditing()
    {
        if (IsDestroyed)
            return;
        if (active)
            SetState(StateType.Default);
        else
            _prevState = nameof(StateType.Default);
    }

    static void Refresh() => AutoScreenSystem.TryShowScreens().Forget();

    void Put(UIComponent counter, Anchor anchor, float x)
    {
        counter.Rect.Anchor = anchor;
        counter.Rect.Position = new(x, -32);
        _safeArea.Object.AddChild(counter);
    }
}
