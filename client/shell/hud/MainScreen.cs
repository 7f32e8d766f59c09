using Corvane.Kit;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>What lies over the world for as long as the game runs: the counters of all that the player has, and the ways to everything else.</summary>
public sealed class MainScreen : UIScreen, IScreenSetup, IDropTargetProvider, IBackButtonCustomHandler
{
    /// <summary>Where the counters lie.</summary>
    const float Top = -32;

    /// <summary>From the counters down to the tools.</summary>
    const float EventsHeight = 740;

    static MainScreen? s_instance;

    readonly List<UIComponent> _parts = [];

    /// <summary>Counters of what the player seldom gets. Each is there while something of its kind flies to it.</summary>
    readonly Panel _passing = Area(new Row { Gap = 52 }, Anchor.TopRight);

    readonly CanvasGroup _visibility = new();

    /// <summary>The state to return to when the screen above has closed.</summary>
    string? _prevState;

    public MainScreen()
    {
        var level = new ExpView { Rect = { Anchor = Anchor.TopLeft, Position = new(76, Top) } };
        Areas = [Stores, Quests, Events, Places, Tools];
        Purse.Rect.Position = new(-22, Top);
        // What the counters tell lies over the rest.
        var safeArea = new Panel { With = [_visibility], Rect = { Anchor = Anchor.Fill, Margins = 0 }, Children = [expeditionUI, Quests, Events, Places, Tools, _passing, Purse, Stores, level] };
        With = [new ScreenSizeAdapter { safeAreas = [safeArea.Rect], mainScaler = Object.Get<Canvas>()! }];
        Children = [new Shade(), safeArea];
        Events.Object.Name = nameof(Events);
        Places.Rect.Position = new(42, 28);
        Tools.Rect.Position = new(-24, 28);
        List<UIObjectState> states =
        [
            new() { key = nameof(StateType.None) },
            new() { key = nameof(StateType.Default), enableObjects = [Quests, Events, Places, Tools] },
            new() { key = nameof(StateType.Expedition), enableObjects = [expeditionUI] },
        ];
        foreach (var part in Features.All<HudPart>())
        {
            var component = part.Create();
            _parts.Add(component);
            GetArea(part.Area).AddChild(component);
            if (component is ObjectStateController controller)
                states.Add(new() { key = part.State.ToString(), enableObjects = [controller], stateController = controller });
        }
        Purse.Add(SettingsButton);
        visual = new([.. states], []);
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

    /// <summary>Null while the game loads.</summary>
    public static MainScreen? Instance => s_instance.Alive();

    /// <summary>What the place wants that the player is in.</summary>
    public static StateType DefaultState => WorldController.Instance?.CurrentScene?.DefaultMainScreenState ?? StateType.Default;

    /// <summary>The counters need a second row.</summary>
    public static bool IsNarrow => ScreenWidth < 1640;

    /// <summary>The player can look at them. Lessons hide them, but not from what flies there.</summary>
    public bool ShowsCounters => !InState(StateType.Letterbox) && !ScreenController.Instance.IsWorldBlurred;

    /// <summary>What lies over the land for as long as the player looks at it, below the row at the top.</summary>
    public IReadOnlyList<UIComponent> Areas { get; }

    /// <inheritdoc cref="HudArea.Purse"/>
    public Panel Purse { get; } = Area(new Row { Gap = 32 }, Anchor.TopRight);

    /// <inheritdoc cref="HudArea.Stores"/>
    public Panel Stores { get; } = Area(new Row { Gap = 52 }, Anchor.TopLeft);

    /// <inheritdoc cref="HudArea.Quests"/>
    public Panel Quests { get; } = Area(new Column { Gap = 18 }, Anchor.TopLeft);

    /// <inheritdoc cref="HudArea.Events"/>
    public Panel Events { get; } = Area(new Columns { Gap = 30, MaxHeight = EventsHeight }, Anchor.TopRight);

    /// <inheritdoc cref="HudArea.Places"/>
    public Panel Places { get; } = Area(new Column { Gap = 12, Reversed = true }, Anchor.BottomLeft);

    /// <inheritdoc cref="HudArea.Tools"/>
    public Panel Tools { get; } = Area(new Row { Gap = 22 }, Anchor.BottomRight);

    /// <inheritdoc cref="HudArea.Expedition"/>
    public Panel expeditionUI { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>Large screens have their cross in the same corner.</summary>
    public RoundButton SettingsButton { get; } = new(Tone.Milk, "settings") { IgnoresDoubleClicks = true, Clicked = () => ScreenController.OpenScreen(typeof(SettingsScreen)) };

    public override bool Releasable => false;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup()
    {
        SetDefaultState();
        ProgressWidgets.Create();
        return Task.CompletedTask;
    }

    /// <summary>The player moves something on the farm, or lays roads.</summary>
    public bool IsEditing => stateController is IEditTool;

    public bool InState(StateType type) => state == type.ToString();

    public void SetState(StateType type)
    {
        state = type.ToString();
        // Travellers have other things to count.
        Stores.Object.Active = DefaultState != StateType.Expedition;
        if (!active)
            return;
        if (type == DefaultState)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    public void SetDefaultState() => SetState(DefaultState);

    /// <summary>What a feature has added to it.</summary>
    /// <typeparam name="T">Its class, or something that only it is.</typeparam>
    public T Part<T>() where T : class
    {
        foreach (var part in _parts)
            if (part is T found)
                return found;
        throw new InvalidOperationException($"The main screen has no {typeof(T).Name}");
    }

    /// <summary>Is in a state until some work in it ends, and then in the usual one.</summary>
    public async Task<T> During<T>(StateType type, Task<T> work)
    {
        SetState(type);
        try
        {
            return await work;
        }
        finally
        {
            EndEditing();
        }
    }

    /// <summary>While somebody explains something, the counters are in the way.</summary>
    public void SetVisible(bool visible) => _visibility.FadeTo(visible ? 1 : 0, .2f).InRealTime();

    /// <summary>The player changes their mind.</summary>
    /// <returns>False when nothing was being edited.</returns>
    public bool StopEdit()
    {
        if (stateController is not IEditTool tool)
            return false;
        tool.StopEditing();
        return true;
    }

    public IDropTarget? GetDropTarget(ItemStack stack)
    {
        foreach (var part in _parts)
            if ((part as IDropTargetProvider)?.GetDropTarget(stack) is { } target)
                return target;
        return null;
    }

    /// <summary>For what has none yet.</summary>
    /// <returns>Null for what isn't counted.</returns>
    public ICounter? AddCounter(ItemStack stack)
    {
        if (!ResourceCount.IsSeldomGot(stack))
            return null;
        var counter = new ResourceCount(stack.WithAmount(1), 190) { ShowOnlyOnDrop = true };
        _passing.Object.AddChild(counter);
        return counter;
    }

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

    protected override bool AcceptsClicksAtOnce => true;

    protected override void OnCreate() => s_instance = this;

    /// <summary>In narrow windows two of the counters go to a second row.</summary>
    protected override void Arrange()
    {
        Stores.Rect.Position = IsNarrow ? new(76, Top - 84) : new(478, Top);
        Quests.Rect.Position = new(24, IsNarrow ? -216 : -150);
        Events.Rect.Position = new(-24, Top - 94);
        _passing.Rect.Position = new(-200, Top - 94);
    }

    protected override void OnPlaySound(SoundEvent sound) { }

    SceneObject GetArea(HudArea area) => area switch
    {
        HudArea.Purse => Purse,
        HudArea.Stores => Stores,
        HudArea.Quests => Quests,
        HudArea.Events => Events,
        HudArea.Places => Places,
        HudArea.Tools => Tools,
        HudArea.Expedition => expeditionUI,
        _ => Object,
    };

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

    /// <summary>Makes an area that is as large as what is in it.</summary>
    static Panel Area(LayoutGroup layout, Anchor anchor, params ReadOnlySpan<SceneObject> parts)
    {
        (layout.FitsWidth, layout.FitsHeight) = (true, true);
        return new() { With = [layout, new FadingPart()], Rect = { Anchor = anchor }, Children = [.. parts] };
    }
}
