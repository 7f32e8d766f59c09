using Corvane.Events;
using Corvane.Farm;
using Corvane.Gui.Events;
using Corvane.Gui.Farm;
using Corvane.Gui.Story;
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

    static readonly Lkey Roads = "Roads";

    static MainScreen? s_instance;

    readonly Panel _stores;

    /// <summary>Counters of what the player seldom gets. Each is there while something of its kind flies to it.</summary>
    readonly Panel _passing = Area(new Row { Gap = 52 }, Anchor.TopRight);

    readonly CanvasGroup _visibility = new();

    /// <summary>Who may want a reward for themselves, the first asked first. What none of them takes flies to its counter.</summary>
    readonly List<IDropTargetProvider> _dropTargets = [];

    /// <summary>The state to return to when the screen above has closed.</summary>
    string? _prevState;

    public MainScreen()
    {
        _stores = Area(new Row { Gap = 52 }, Anchor.TopLeft, new MiscCount(MiscCount.Types.Population, 164), Barn);
        var level = new ExpView { Rect = { Anchor = Anchor.TopLeft, Position = new(76, Top) } };
        var avatar = new AvatarView();
        var money = Area(new Row { Gap = 32 }, Anchor.TopRight, [.. Purse, avatar, SettingsButton]);
        money.Rect.Position = new(-22, Top);
        // What the counters tell lies over the rest.
        var safeArea = new Panel { With = [_visibility], Rect = { Anchor = Anchor.Fill, Margins = 0 }, Children = [expeditionUI, Quests, Events, Places, Tools, _passing, money, _stores, level] };
        With = [new ScreenSizeAdapter { safeAreas = [safeArea.Rect], mainScaler = Object.Get<Canvas>()! }];
        Children = [new Shade(), safeArea, EditTool, EditRoadTool, decorWarningTooltip, Letterbox, new QuestPopupView()];
        QuestList.prefab = () => new QuestIconView();
        EventList.prefab = () => new EventIconView();
        Quests.Object.AddChild(QuestList);
        Quests.Object.AddChild(new JournalButton());
        Events.Object.Name = nameof(Events);
        Events.Object.AddChild(EventList);
        Events.Object.AddChild(Offers);
        Events.Object.AddChild(Migration);
        Places.Rect.Position = new(42, 28);
        Tools.Rect.Position = new(-24, 28);
        foreach (var tool in (UIComponent[])[RoadBuildingButton, ShopButton])
            Tools.Object.AddChild(tool);
        RoadBuildingButton.Clicked = () => EditRoadEntity().Forget();
        visual = new(
        [
            new() { key = nameof(StateType.None) },
            new() { key = nameof(StateType.Default), enableObjects = [Quests, Events, Places, Tools] },
            new() { key = nameof(StateType.Editing), enableObjects = [EditTool], stateController = EditTool },
            new() { key = nameof(StateType.RoadBuilding), enableObjects = [EditRoadTool], stateController = EditRoadTool },
            new() { key = nameof(StateType.Letterbox), stateController = Letterbox },
            new() { key = nameof(StateType.Expedition), enableObjects = [expeditionUI] },
        ], []);
        foreach (var part in Features.All<HudPart>())
            Add(part);
        _dropTargets.Add(ShopButton);
        SubscribeWhenActive(Refresh).To<Inventory>();
        SubscribeWhenActive(avatar.Refresh).To<Status>().To<Variables>().To<Inventory>();
        SubscribeWhenActive(UpdateQuestList).To<Quests>();
        SubscribeWhenActive(UpdatePromoList).To<Promotions>();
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

    public StorageCount Barn { get; } = new();

    /// <summary>The player can look at them. Lessons hide them, but not from what flies there.</summary>
    public bool ShowsCounters => !InState(StateType.Letterbox) && !ScreenController.Instance.IsWorldBlurred;

    /// <summary>Coins and diamonds.</summary>
    public InventoryCountWidget[] Purse { get; } = [new MoneyCount(), new CashCount()];

    /// <summary>People with their wishes.</summary>
    public IconList<ClientQuestBehaviour> QuestList { get; } = new(quest => quest.OnIconClick()) { With = [new Column { Gap = 18, FitsWidth = true, FitsHeight = true }] };

    /// <summary>What is on only for a while.</summary>
    public IconList<IPromoIconMediator> EventList { get; } = new(item => item.Click()) { With = [new Column { Gap = 30, Align = new(1), FitsWidth = true, FitsHeight = true }] };

    /// <summary>The way to what is for sale only for a while.</summary>
    public MultiPromoButton Offers { get; } = new(PromoLocationType.Home);

    /// <summary>The way to another game.</summary>
    public FarrowindMigrationButton Migration { get; } = new() { Object = { Active = false } };

    /// <summary>Below the counters at the left: <see cref="QuestList"/>, and what else tells of the player's tasks.</summary>
    public Panel Quests { get; } = Area(new Column { Gap = 18 }, Anchor.TopLeft);

    /// <summary>Below the counters at the right: <see cref="EventList"/>, and other offers.</summary>
    public Panel Events { get; } = Area(new Column { Gap = 30, Align = new(1) }, Anchor.TopRight);

    /// <summary>The signpost to the places that have something to say. What comes and goes stands over it.</summary>
    public Panel Places { get; } = Area(new Column { Gap = 12, Reversed = true }, Anchor.BottomLeft);

    /// <summary>What changes the farm.</summary>
    public Panel Tools { get; } = Area(new Row { Gap = 22 }, Anchor.BottomRight);

    /// <summary>All that belongs to an expedition.</summary>
    public Panel expeditionUI { get; } = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public MenuButton RoadBuildingButton { get; } = new MenuButton(Tone.Sky, "hammer", "", 112).Localized(Roads);

    public ShopButton ShopButton { get; } = new();

    public RoundButton SettingsButton { get; } = new(Tone.Milk, "settings") { With = [UIButton.Open<SettingsScreen>()] };

    /// <summary>Tells where decorations have gone.</summary>
    public MessageTooltip decorWarningTooltip { get; } = new();

    /// <summary>Places and moves what stands on the farm.</summary>
    public EditEntityTool EditTool { get; } = new();

    /// <summary>Lays roads on the farm.</summary>
    public EditRoadEntityTool EditRoadTool { get; } = new();

    /// <summary>Frames a scene.</summary>
    public Letterbox Letterbox { get; } = new();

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
        if (!active)
            return;
        if (type == StateType.Default)
            UpdateQuestList();
        if (type == DefaultState)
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

    /// <summary>Lets the player lay roads, or take them away.</summary>
    public async Task EditRoadEntity()
    {
        var editing = EditRoadTool.StartEditing(null, default);
        SetState(StateType.RoadBuilding);
        try
        {
            await editing;
        }
        finally
        {
            EndEditing();
        }
    }

    /// <summary>A scene is played, which the player may skip.</summary>
    /// <param name="name">Of the scene.</param>
    public void SetLetterBox(string name)
    {
        QuestPopupView.Instance?.HideImmidiatly();
        ProgressWidgets.Instance?.Hide();
        SetState(StateType.Letterbox);
        TutorialBehaviour.Instance.CreateFilter(Letterbox.SkipButton, pinned: true);
        // The scene has a way out of its own.
        TutorialBehaviour.Instance.CanSkip = false;
        Letterbox.ScenarioName = name;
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
        foreach (var provider in _dropTargets)
            if (provider.GetDropTarget(stack) is { } target)
                return target;
        return null;
    }

    /// <summary>For what has none yet.</summary>
    /// <returns>Null for what isn't counted.</returns>
    public ICounter? AddCounter(ItemStack stack)
    {
        if (stack.stackType is not (StackType.SpecialItem or StackType.Ticket))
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

    protected override void OnCreate() => s_instance = this;

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(EventManager.Instance.AddHandler<AutoStartClientQuestBehaviour.CanStartEvent>(_ => OnCanStartQuest()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => OnPromoChanged()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<EventIconView.EventViewUpdate>(_ => UpdatePromoList()));
    }

    /// <summary>In narrow windows two of the counters go to a second row.</summary>
    protected override void Arrange()
    {
        _stores.Rect.Position = IsNarrow ? new(76, Top - 84) : new(478, Top);
        Quests.Rect.Position = new(24, IsNarrow ? -216 : -150);
        Events.Rect.Position = new(-24, Top - 94);
        _passing.Rect.Position = new(-200, Top - 94);
    }

    protected override void OnPlaySound(SoundEvent sound) { }

    void Add(HudPart part)
    {
        var component = part.Create();
        var area = part.Area switch
        {
            HudArea.Quests => Quests,
            HudArea.Events => Events,
            HudArea.Places => Places,
            HudArea.Tools => Tools,
            _ => expeditionUI,
        };
        area.Object.AddChild(component);
        if (component is IDropTargetProvider target)
            _dropTargets.Add(target);
    }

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

    /// <summary>Two of them share the room of one and a half.</summary>
    void UpdateQuestList()
    {
        QuestList.Show(QuestSystem.GetQuestsWithIcon(maxCount: 2));
        QuestList.Object.Scale = new(QuestList.itemsCount >= 2 ? .75f : 1);
    }

    /// <summary>Somebody comes with a quest, or a scene may begin by itself.</summary>
    void OnCanStartQuest()
    {
        if (!active || !InState(StateType.Default))
            return;
        UpdateQuestList();
        Refresh();
    }

    /// <summary>What has just begun may open by itself.</summary>
    void OnPromoChanged()
    {
        UpdatePromoList();
        if (InState(StateType.Default))
            AutoScreenSystem.TryShowPromoScreen(idle: false).Forget();
    }

    void UpdatePromoList()
    {
        EventList.Show(PromoSystem.ActiveEventsIconList);
        Migration.UpdateView();
    }

    static void Refresh() => AutoScreenSystem.TryShowScreens().Forget();

    /// <summary>Makes an area that is as large as what is in it.</summary>
    static Panel Area(LineGroup layout, Anchor anchor, params ReadOnlySpan<SceneObject> parts)
    {
        (layout.FitsWidth, layout.FitsHeight) = (true, true);
        return new() { With = [layout, new SoftPart()], Rect = { Anchor = anchor }, Children = [.. parts] };
    }
}
