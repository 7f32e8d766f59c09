using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests that a click affects what is under the pointer, whatever is open or has just closed.</summary>
public sealed class ClickTests : GameTests
{
    /// <summary>While the panel of <c>Open</c> is shown, the test clicks the signs above all objects in <c>Signs</c>, and those in <c>Things</c>.</summary>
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

    /// <summary>The tip above the character Lisa. Null while the test clicks other objects.</summary>
    Tip? _lisa;

    static HomeScene Scene => WorldController.Instance!.Home!;

    static WorldCameraController Camera => WorldController.Instance!.CameraController;

    [Fact]
    public void ClickOnAnObjectReplacesTheOpenPanel()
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

    /// <summary>The player clicks while the panel is still moving out of the window.</summary>
    [Fact]
    public void ClickRightAfterClosingAPanelWorks()
    {
        Open("feedMill");
        App.Click(TutorialSteps.GetCross(Top)!.Rect);
        App.Advance(.05f);
        App.Click(WorldController.Instance!.WorldToScreenPos(Find("cowshed").Object.WorldPosition));
        App.Advance(1);
        Assert.Same(Find("cowshed"), Scene.WorldTool?.Subject);
    }

    /// <summary>The second click must not close what the first one opened, or open what was behind something that the first one closed.</summary>
    [Fact]
    public void DoubleClickActsOnlyOnce()
    {
        var mill = Find("feedMill");
        Look(mill);
        ClickTwice(WorldController.Instance!.WorldToScreenPos(mill.Object.WorldPosition));
        Assert.Same(mill, Scene.WorldTool?.Subject);
        var cross = App.Center(TutorialSteps.GetCross(Top)!.Rect);
        Assert.True(Put(Find("cowshed"), cross));
        ClickTwice(cross);
        Assert.IsType<MainScreen>(Top);
        // The settings button is behind this screen's close button. The second click must not open the settings.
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

    [Fact]
    public void IgnoredClicksHaveAReason()
    {
        var mill = Find("feedMill");
        Look(mill);
        var position = WorldController.Instance!.WorldToScreenPos(mill.Object.WorldPosition);
        foreach (var takeLock in (Func<LockInstance>[])[WorldController.Instance.Lock, ScreenController.LockScreen, Top.Lock, mill.Lock])
            using (takeLock())
                Assert.NotNull(Click());
        var tutorial = TutorialSystem.Start(async () => await TutorialSteps.ForceClickUI(MainScreen.Instance!.ShopButton));
        App.Advance(.5f);
        Assert.NotNull(Click());
        TutorialSystem.Skip();
        App.Await(tutorial);
        Assert.Null(Click());
        Assert.Same(mill, Scene.WorldTool?.Subject);

        string? Click()
        {
            App.Click(position);
            App.Advance(.6f);
            return Engine.App.Pointers.IgnoredPress;
        }
    }

    /// <summary>Each object is clicked where its screen will have a button, so the second click could hit this button.</summary>
    [Fact]
    public void DoubleClickHitsNoButtonInTheWindowThatItOpens()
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
                var position = buttons.First(point => Put(thing, point) && FindUnder(point) == WorldController.Instance!.Object);
                pressed.Clear();
                App.Click(position);
                App.Advance(pause);
                App.Click(position);
                App.Advance(1);
                Assert.True(Top is not MainScreen && pressed.Count == 0, $"{name}, {pause} s: {Top}, {string.Join(", ", pressed)}");
                App.Await(ScreenController.Instance.CloseAllScreens());
                App.Advance(.5f);
            }
    }

    [Theory]
    [InlineData(.1f), InlineData(.4f)]
    public void SeedsCanBeDraggedOutOfAPanelThatHasJustOpened(float pause)
    {
        var field = (ProductionEntityBehaviour)Find("Field");
        Open("Field");
        App.Advance(1);
        var seeds = App.Center(((FarmScreen)Top).Tools.First().Rect);
        var position = WorldController.Instance!.WorldToScreenPos(field.Object.WorldPosition);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        App.Click(position);
        App.Advance(pause);
        App.Drag(4, seeds, position);
        App.Frames();
        Assert.False(field.Recipes!.IsEmpty);
    }

    /// <summary>Opens the panel of one object, clicks another object, and checks that only the panel of the second one is open.</summary>
    /// <param name="open">The name of the first object.</param>
    /// <param name="clicked">The name of the second object.</param>
    /// <param name="isSign">Whether the player clicks the sign above the second object, instead of the object itself.</param>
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

    /// <summary>Returns the screen position of the sign above an object. If there are several, the sign of a customer with an order comes first.</summary>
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

    /// <summary>Moves the camera until the object is at this screen position.</summary>
    /// <returns>Whether a click there would hit the object.</returns>
    bool Put(EntityBehaviour thing, Vector2 point)
    {
        Camera.StopControl();
        Camera.SetCameraPosition(Camera.WorldFocus + thing.Object.WorldPosition - WorldController.Instance!.ScreenToWorldPos(point));
        App.Advance(.3f);
        return Scene.RaycastTap(point) == thing;
    }

    /// <summary>Returns the screen positions of all buttons that can be clicked, except the close button.</summary>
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

    /// <summary>Moves the camera so that neither a panel nor a counter covers the object.</summary>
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
        _ => Scene.PlayerMap.PlayerEntities.FirstOrDefault(thing => thing.Data.name == name)
            ?? (EntityBehaviour)Scene.PlayerCity.GetSlot<CityBuildingBehaviour>(name),
    };

    /// <summary>Builds a bakery and a chicken coop. The bakery, the feed mill and the animals then have something to collect.</summary>
    void Settle()
    {
        App.Await(new Build().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 6;
            wallet.SetItems(30, "wheat", "feed", "richFeed");
        });
        foreach (var building in Scene.PlayerMap.PlayerEntities.OfType<ProductionEntityBehaviour>()
            .Where(building => building is FactoryEntityBehaviour or AnimalsEntityBehaviour))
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
