using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The HUD: the counters and buttons above the world. It is open as long as the game runs, below all other screens.</summary>
/// <remarks>The features fill its areas with <see cref="HudPart"/>s. Its state decides which areas are visible (MainScreen.States.cs).</remarks>
public sealed partial class MainScreen : UIScreen, IScreenSetup, IDropTargetProvider, IBackButtonCustomHandler
{
    /// <summary>Distances from the top of the window, in UI units. The counters have a second row only in narrow windows.</summary>
    const float FirstRow = 32, SecondRow = 116, BelowCounters = 126;

    /// <summary>Everything that the features have added to the areas, sorted by <see cref="HudPart.Order"/>.</summary>
    readonly List<UIComponent> _parts = [];

    /// <summary>The counters of items that the player rarely gets. Each is only visible while such items fly to it.</summary>
    readonly Panel _rareCounters = CreateArea(new Row { Gap = 52 }).In(Anchor.TopRight, new(200, BelowCounters));

    readonly CanvasGroup _visibility = new();

    public MainScreen()
    {
        var level = new ExpView().In(Anchor.TopLeft, new(76, FirstRow));
        // The counters are the last children, so that they and their tooltips are in front of the buttons.
        var safeArea = new Panel
        {
            With = [_visibility],
            Children = [expeditionUI, Quests, Events, Places, Tools, _rareCounters, Purse, Stores, level]
        }.In(Anchor.Fill);
        With = [new ScreenSizeAdapter { safeAreas = [safeArea.Rect], mainScaler = Object.Get<Canvas>()! }];
        Children = [new Shade(), safeArea];
        Areas = [Stores, Quests, Events, Places, Tools];
        var controllers = AddParts();
        // After the parts of the features, because it is in the corner.
        Purse.Add(SettingsButton);
        visual = new(CreateStates(controllers), []);
        // Some screens that open automatically depend on the inventory.
        SubscribeWhenActive(() => AutoScreenSystem.TryShowScreens().Forget()).To<Inventory>();
        // Players often click several things in a row here.
        clickDelay.Enabled = false;
    }

    /// <summary>The main screen, or null until the game has created it.</summary>
    public static MainScreen? Instance { get => field.Alive(); private set; }

    /// <summary>Whether the window is so narrow that the counters need two rows.</summary>
    public static bool IsNarrow => ScreenWidth < 1640;

    /// <summary>The height of the area at the top that the counters cover, in UI units.</summary>
    public static float CountersHeight => IsNarrow ? 190 : 108;

    /// <summary>The areas that signs in the world avoid, in addition to the row of counters at the top.</summary>
    public UIComponent[] Areas { get; }

    // The following areas are described at the values of HudArea.
    public Panel Purse { get; } = CreateArea(new Row { Gap = 32 }).In(Anchor.TopRight, new(22, FirstRow));
    public Panel Stores { get; } = CreateArea(new Row { Gap = 52 });
    public Panel Quests { get; } = CreateArea(new Column { Gap = 18 });
    public Panel Events { get; } = CreateArea(new Columns { Gap = 30, MaxHeight = 740 }).In(Anchor.TopRight, new(24, BelowCounters));
    public Panel Places { get; } = CreateArea(new Column { Gap = 12, Reversed = true }).In(Anchor.BottomLeft, new(42, 28));
    public Panel Tools { get; } = CreateArea(new Row { Gap = 22 }).In(Anchor.BottomRight, new(24, 28));
    public Panel expeditionUI { get; } = new Panel().In(Anchor.Fill);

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

    /// <summary>Fades the counters and the usual buttons in or out, in any state. Tutorials and scenarios use this to hide them.</summary>
    public void SetVisible(bool visible) => _visibility.FadeTo(visible ? 1 : 0, .2f).InRealTime();

    public IDropTarget? GetDropTarget(ItemStack stack) =>
        _parts.OfType<IDropTargetProvider>().Select(part => part.GetDropTarget(stack)).FirstOrDefault(target => target != null);

    /// <summary>Adds a counter for a reward that players rarely get, otherwise returns null. Called if the reward doesn't have a counter yet.</summary>
    public ICounter? AddCounter(ItemStack stack) => TemporaryCount.IsRare(stack)
        ? _rareCounters.Object.AddChild(new TemporaryCount(stack.WithAmount(1), 190))
        : null;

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

    protected override void OnCreate() => Instance = this;

    /// <summary>Positions the counters of population and barn beside the player's level or, in narrow windows, below it. The quests are below both.</summary>
    protected override void Arrange()
    {
        Stores.In(Anchor.TopLeft, IsNarrow ? new(76, SecondRow) : new(478, FirstRow));
        Quests.In(Anchor.TopLeft, new(24, IsNarrow ? 216 : 150));
    }

    /// <summary>Does nothing: the main screen has no sounds for opening and closing.</summary>
    protected override void OnPlaySound(SoundEvent sound) { }

    /// <summary>Creates the parts that the features have registered, and adds them to their areas.</summary>
    /// <returns>Those parts that replace the usual buttons while the main screen is in a certain state.</returns>
    Dictionary<StateType, ObjectStateController> AddParts()
    {
        var controllers = new Dictionary<StateType, ObjectStateController>();
        foreach (var part in Features.All<HudPart>())
        {
            var component = part.Create();
            _parts.Add(component);
            GetArea(part.Area).AddChild(component);
            if (component is ObjectStateController controller)
                controllers.Add(part.State, controller);
        }
        return controllers;
    }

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

    static Panel CreateArea(LayoutGroup layout)
    {
        layout.FitsWidth = true;
        layout.FitsHeight = true;
        return new() { With = [layout, new FadingPart()] };
    }
}
