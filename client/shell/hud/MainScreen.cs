using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The HUD: the counters and buttons above the world. It is open as long as the game runs, below all other screens.</summary>
/// <remarks>The state decides which areas are visible (MainScreen.States.cs). <see cref="SetVisible"/> hides counters and usual buttons in any state.</remarks>
public sealed partial class MainScreen : UIScreen, IScreenSetup, IDropTargetProvider, IBackButtonCustomHandler
{
    /// <summary>The vertical offset of the counters from the top of the window, in UI units. Negative values are below it.</summary>
    const float Top = -32;

    /// <summary>The maximum height of the area for events and offers, in UI units.</summary>
    const float EventsHeight = 740;

    static MainScreen? s_instance;

    /// <summary>The counters, buttons and tools that the features have added, each with a <see cref="HudPart"/>.</summary>
    readonly List<UIComponent> _parts = [];

    /// <summary>Those of the parts that are only visible in a state of their own.</summary>
    readonly Dictionary<StateType, ObjectStateController> _tools = [];

    /// <summary>The counters of items that the player rarely gets. Each is only visible while such items fly to it.</summary>
    readonly Panel _passing = Area(new Row { Gap = 52 }, Anchor.TopRight, new(-200, Top - 94));

    readonly CanvasGroup _visibility = new();

    public MainScreen()
    {
        var level = new ExpView { Rect = { Anchor = Anchor.TopLeft, Position = new(76, Top) } };
        Areas = [Stores, Quests, Events, Places, Tools];
        // The counters are the last children, so that they and their tooltips are in front of the buttons.
        var safeArea = new Panel
        {
            With = [_visibility],
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children = [expeditionUI, Quests, Events, Places, Tools, _passing, Purse, Stores, level]
        };
        With = [new ScreenSizeAdapter { safeAreas = [safeArea.Rect], mainScaler = Object.Get<Canvas>()! }];
        Children = [new Shade(), safeArea];
        // The tutorial of the season pass finds the area by this name.
        Events.Object.Name = nameof(Events);
        foreach (var part in Features.All<HudPart>())
        {
            var component = part.Create();
            _parts.Add(component);
            GetArea(part.Area).AddChild(component);
            if (component is ObjectStateController tool)
                _tools.Add(part.State, tool);
        }
        Purse.Add(SettingsButton);
        visual = new(CreateStates(), []);
        // Some screens that open automatically depend on the inventory.
        SubscribeWhenActive(() => AutoScreenSystem.TryShowScreens().Forget()).To<Inventory>();
    }

    /// <summary>The main screen, or null while the game is loading.</summary>
    public static MainScreen? Instance => s_instance.Alive();

    /// <summary>Whether the window is so narrow that the counters need two rows.</summary>
    public static bool IsNarrow => ScreenWidth < 1640;

    /// <summary>The areas that signs in the world avoid, in addition to the row of counters at the top.</summary>
    public IReadOnlyList<UIComponent> Areas { get; }

    // The following areas are described at the values of HudArea.
    public Panel Purse { get; } = Area(new Row { Gap = 32 }, Anchor.TopRight, new(-22, Top));

    public Panel Stores { get; } = Area(new Row { Gap = 52 }, Anchor.TopLeft);

    public Panel Quests { get; } = Area(new Column { Gap = 18 }, Anchor.TopLeft);

    public Panel Events { get; } = Area(new Columns { Gap = 30, MaxHeight = EventsHeight }, Anchor.TopRight, new(-24, Top - 94));

    public Panel Places { get; } = Area(new Column { Gap = 12, Reversed = true }, Anchor.BottomLeft, new(42, 28));

    public Panel Tools { get; } = Area(new Row { Gap = 22 }, Anchor.BottomRight, new(-24, 28));

    public Panel expeditionUI { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>Opens the settings. Ignores double clicks, because large screens have their close button in the same corner.</summary>
    public RoundButton SettingsButton { get; } = new(Tone.Milk, "settings")
    {
        IgnoresDoubleClicks = true,
        Clicked = () => ScreenController.OpenScreen(typeof(SettingsScreen))
    };

    public override bool Releasable => false;

    public override ScreenControlMode screenControlMode => ScreenControlMode.None;

    public Task Setup()
    {
        SetDefaultState();
        ProgressWidgets.Create();
        return Task.CompletedTask;
    }

    /// <summary>Returns a part that a feature has added with a <see cref="HudPart"/>. Throws if there is none.</summary>
    /// <typeparam name="T">The class of the part, or an interface that only this part implements.</typeparam>
    public T Part<T>() where T : class =>
        _parts.Find(part => part is T) as T ?? throw new InvalidOperationException($"The main screen has no {typeof(T).Name}");

    /// <summary>Fades all counters and buttons in or out. Tutorials and scenarios use this to hide them.</summary>
    public void SetVisible(bool visible) => _visibility.FadeTo(visible ? 1 : 0, .2f).InRealTime();

    public IDropTarget? GetDropTarget(ItemStack stack) =>
        _parts.OfType<IDropTargetProvider>().Select(part => part.GetDropTarget(stack)).FirstOrDefault(target => target != null);

    /// <summary>Adds a counter for a reward that players rarely get, otherwise returns null. The counter stays, but is usually hidden.</summary>
    public ICounter? AddCounter(ItemStack stack)
    {
        if (!ResourceCount.IsRare(stack))
            return null;
        var counter = new ResourceCount(stack.WithAmount(1), 190) { Appears = ResourceCount.Appearance.WithReward };
        _passing.Object.AddChild(counter);
        return counter;
    }

    /// <summary>Handles the back key: puts away the current tool, or returns to the farm from another map. Returns false if there is nothing to do.</summary>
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

    protected override bool AcceptsClicksAtOnce => true;

    protected override void OnCreate() => s_instance = this;

    /// <summary>Positions the counters of population and barn, and the quests below. In narrow windows, these counters form a second row.</summary>
    protected override void Arrange()
    {
        Stores.Rect.Position = IsNarrow ? new(76, Top - 84) : new(478, Top);
        Quests.Rect.Position = new(24, IsNarrow ? -216 : -150);
    }

    /// <summary>Does nothing: the main screen has no sounds for opening and closing.</summary>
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
        HudArea.Top => Object,
        _ => throw new ArgumentOutOfRangeException(nameof(area), area, null),
    };

    /// <summary>Creates an area that is as large as its content. <see cref="Arrange"/> positions those without a position.</summary>
    static Panel Area(LayoutGroup layout, Anchor anchor, Vector2 position = default)
    {
        layout.FitsWidth = true;
        layout.FitsHeight = true;
        return new() { With = [layout, new FadingPart()], Rect = { Anchor = anchor, Position = position } };
    }
}
