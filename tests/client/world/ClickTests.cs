using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>A click means what it lies on, whatever is open or was a moment ago.</summary>
public sealed class ClickTests : GameTests
{
    /// <summary>What is open, and what was clicked then in vain: the sign over it, or the thing itself.</summary>
    static readonly (string Open, string Signs, string Things)[] Cases =
    [
        ("Field", "bakery feedMill cowshed chickenCoop orderboard face lisa", ""),
        ("bakery", "feedMill cowshed chickenCoop rayHouse orderboard face lisa", "feedMill lisa"),
        ("feedMill", "bakery cowshed chickenCoop rayHouse orderboard face lisa", "Field bakery cowshed chickenCoop rayHouse garbageTruck orderboard lisa"),
        ("cowshed", "bakery feedMill chickenCoop orderboard face lisa", ""),
        ("chickenCoop", "bakery feedMill cowshed orderboard face lisa", ""),
        ("rayHouse", "bakery feedMill cowshed chickenCoop orderboard face lisa", ""),
        ("garbageTruck", "bakery feedMill cowshed chickenCoop orderboard face lisa", ""),
    ];

    /// <summary>What she has to say stands over her as a "!".</summary>
    Tip? _lisa;

    static HomeScene Scene => WorldController.Instance!.Home!;

    static WorldCameraController Camera => WorldController.Instance!.CameraController;

    [Fact]
    public void AnOpenPanelGivesWayToWhateverIsClicked()
    {
        Settle();
        foreach (var (open, signs, things) in Cases)
        {
            foreach (string name in signs.Split(' '))
                Check(open, name, isSign: true);
            foreach (string name in things.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                Check(open, name, isSign: false);
        }
    }

    /// <summary>The panel still slides away then.</summary>
    [Fact]
    public void WhoeverHasClosedAPanelCanClickAtOnce()
    {
        Open("feedMill");
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        App.Advance(.05f);
        App.Click(WorldController.Instance!.WorldToScreenPos(Find("cowshed").Object.WorldPosition));
        App.Advance(1);
        Assert.Same(Find("cowshed"), Scene.WorldTool?.Subject);
    }

    /// <summary>The second click neither closes what the first one has opened, nor opens what lay behind.</summary>
    [Fact]
    public void TwoClicksInQuickSuccessionMeanOneThing()
    {
        var mill = Find("feedMill");
        Look(mill);
        ClickTwice(WorldController.Instance!.WorldToScreenPos(mill.Object.WorldPosition));
        Assert.Same(mill, Scene.WorldTool?.Subject);
        var cross = App.Center(TutorialSteps.GetCross(Top)!.Rect);
        Assert.True(Put(Find("cowshed"), cross));
        ClickTwice(cross);
        Assert.IsType<MainScreen>(Top);
        // The way to the settings lies there.
        ScreenController.OpenScreen(typeof(MarketScreen));
        App.Advance(1);
        ClickTwice(App.Center(TutorialSteps.GetCross(Top)!.Rect));
        Assert.IsType<MainScreen>(Top);

        void ClickTwice(Vector2 point)
        {
            App.Click(point);
            App.Advance(.2f);
            App.Click(point);
            App.Advance(1);
        }
    }

#if DEBUG
    [Fact]
    public void IgnoredClicksHaveAReason()
    {
        var mill = Find("feedMill");
        Look(mill);
        var place = WorldController.Instance!.WorldToScreenPos(mill.Object.WorldPosition);
        foreach (var takeLock in (Func<LockInstance>[])[WorldController.Instance.Lock, ScreenController.LockScreen, Top.Lock, mill.Lock])
            using (takeLock())
                Assert.NotNull(Click());
        var lesson = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(MainScreen.Instance!.ShopButton));
        App.Advance(.5f);
        Assert.NotNull(Click());
        TutorialSystem.Skip();
        App.Await(lesson);
        Assert.Null(Click());
        Assert.Same(mill, Scene.WorldTool?.Subject);

        string? Click()
        {
            App.Click(place);
            App.Advance(.6f);
            return Engine.App.Pointers.IgnoredPress;
        }
    }
#endif

    /// <summary>Whatever costs something there comes to lie under the second click.</summary>
    [Fact]
    public void ADoubleClickPressesNothingInTheWindowThatItOpens()
    {
        Settle();
        var oven = (ProductionEntityBehaviour)Find("bakery");
        new Recipes.AddRecipes { recipe = oven.Recipes!.data.elements[0], list = [new(oven.SceneId, 1)] }.Run();
        var pressed = new List<string>();
        Engine.App.Pointers.Clicked.Follow(button => pressed.Add(button.Name));
        foreach (string name in (string[])["Field", "bakery", "feedMill", "orderboard", "market", "lilyHouse"])
            foreach (float pause in (float[])[.1f, .3f, .45f])
            {
                var thing = Find(name);
                Open(name);
                Vector2[] buttons = [.. FindButtons(Top)];
                App.Await(ScreenController.Instance.CloseAllScreens());
                App.Advance(.5f);
                var place = buttons.First(point => Put(thing, point) && FindUnder(point) == WorldController.Instance!.Object);
                pressed.Clear();
                App.Click(place);
                App.Advance(pause);
                App.Click(place);
                App.Advance(1);
                Assert.True(Top is not MainScreen && pressed.Count == 0, $"{name}, {pause} s: {Top}, {string.Join(", ", pressed)}");
                App.Await(ScreenController.Instance.CloseAllScreens());
                App.Advance(.5f);
            }
    }

    [Theory]
    [InlineData(.1f), InlineData(.4f)]
    public void SeedsCanBeDraggedOutOfAPanelThatHasJustCome(float pause)
    {
        var field = (ProductionEntityBehaviour)Find("Field");
        Open("Field");
        App.Advance(1);
        var seeds = App.Center(((FarmScreen)Top).Tools.First().Rect);
        var place = WorldController.Instance!.WorldToScreenPos(field.Object.WorldPosition);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        App.Click(place);
        App.Advance(pause);
        App.Drag(4, seeds, place);
        App.Frames();
        Assert.False(field.Recipes!.IsEmpty);
    }

    /// <summary>It opens alone, and with its own things.</summary>
    void Check(string open, string clicked, bool isSign)
    {
        App.Await(ScreenController.Instance.CloseAllScreens());
        _lisa?.Hide(complete: false);
        _lisa = clicked == "lisa" ? GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == TipId.FeedCows)) : null;
        App.Await(_lisa?.Show() ?? Task.CompletedTask);
        Open(open);
        var thing = Find(clicked);
        Look(thing);
        App.Click(isSign ? FindSign(thing) : WorldController.Instance!.WorldToScreenPos(thing.Object.WorldPosition));
        App.Advance(1.5f);
        bool isOpen = clicked switch
        {
            "lisa" => _lisa!.Tooltip!.Expanded && Top is MainScreen,
            "orderboard" or "face" => Top is OrderBoardScreen { layer: 1 },
            _ => Top.layer == 1 && Scene.WorldTool?.Subject == thing,
        };
        Assert.True(isOpen, $"{open}, then {clicked}: {Top}, {Scene.WorldTool?.Subject}");
    }

    /// <summary>Of a house where several things wait, the face of who has written to the order board.</summary>
    Vector2 FindSign(EntityBehaviour thing)
    {
        IEnumerable<SceneObject> signs = thing.ui.GetEntityTooltip<OrderEntityTooltip>() is { } face ? [face.Object] : thing.ui.Signs;
        return App.Center(signs.SelectMany(sign => sign.AllBelow<UIComponent>().ToArray()).First(part => part is Pin or Bubble && part.Object.IsLive).Rect);
    }

    void Open(string name)
    {
        Look(Find(name));
        Find(name).Tap();
        App.Advance(.5f);
    }

    /// <summary>Moves the land until the thing lies there.</summary>
    /// <returns>Whether a click would meet it.</returns>
    bool Put(EntityBehaviour thing, Vector2 point)
    {
        Camera.StopControl();
        Camera.SetCameraPosition(Camera.WorldFocus + thing.Object.WorldPosition - WorldController.Instance!.ScreenToWorldPos(point));
        App.Advance(.3f);
        return Scene.RaycastTap(point) == thing;
    }

    /// <summary>All that can be pressed, but for the cross.</summary>
    IEnumerable<Vector2> FindButtons(UIScreen screen) =>
        from button in screen.Object.AllBelow<Engine.Button>().ToArray()
        let point = App.Center(button.Rect)
        where button.CanUse && button.Object.GetAbove<RoundButton>() is not { IsCross: true } && FindUnder(point)?.GetAbove<Engine.Button>() == button
        select point;

    static SceneObject? FindUnder(Vector2 point)
    {
        var found = new List<SceneObject>();
        Engine.App.Pointers.Find(point, found);
        return found.FirstOrDefault();
    }

    /// <summary>It comes to stand above all panels, where no counter hides it.</summary>
    void Look(EntityBehaviour thing)
    {
        Camera.StopControl();
        Camera.SetCameraPosition(thing.Object.WorldPosition + 2 * FieldSpace.Near);
        App.Advance(.3f);
    }

    EntityBehaviour Find(string name) => name switch
    {
        "lisa" => GameSceneMovables.Get()!.GetEntities(GlobalConfigs.Instance.characters.lisa).Single(lisa => lisa.Object.WorldPosition == _lisa!.Position),
        "face" => Scene.PlayerCity.GetSlots<CityBuildingBehaviour>().First(house => house.ui.GetEntityTooltip<OrderEntityTooltip>() != null),
        _ => Scene.PlayerMap.PlayerEntities.FirstOrDefault(thing => thing.Data.name == name) ?? (EntityBehaviour)Scene.PlayerCity.GetSlot<CityBuildingBehaviour>(name),
    };

    /// <summary>All that there is on a young farm, with something to collect everywhere.</summary>
    void Settle()
    {
        App.Await(new Build().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.Give(30, "wheat", "feed", "richFeed");
        });
        foreach (var building in Scene.PlayerMap.PlayerEntities.OfType<ProductionEntityBehaviour>().Where(building => building is FactoryEntityBehaviour or AnimalsEntityBehaviour))
            new Recipes.AddRecipes { recipe = building.Recipes!.data.elements[0], list = [new(building.SceneId, 0)] }.Run();
        var mill = Scene.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        new Manufacture.PutItemRequest { sceneId = mill.SceneId, incoming = mill.Mill.Data.manufacture.incoming[0].item, multiplier = 6 }.Run();
        Game.RestartLater(Duration.Minutes(40));
        GameSceneTips.Get()!.DestroyComponent();
    }

    sealed class Build : Module<PlayerMap>.Request
    {
        protected override void Process(PlayerMap map)
        {
            foreach (var (name, x) in (ReadOnlySpan<(string, int)>)[("chickenCoop", 8), ("bakery", 12)])
                map.Spawn(GameData.All<PlayerEntityData>().Single(data => data.name == name), x, 5, flip: false, spawnBuilt: true);
        }
    }
}
