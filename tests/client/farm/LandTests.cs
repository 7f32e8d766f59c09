using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the farm's pieces of land: closed, being cleared, and open.</summary>
public sealed class LandTests : GameTests
{
    /// <summary>A closed piece of land, next to the land that is open from the start.</summary>
    const ExpansionId NextLand = (ExpansionId)4;

    /// <summary>More additional citizens than the town needs for the first purchase of land.</summary>
    const int EnoughCitizens = 20;

    static ExpansionBehaviour Land => GameScenePlayerMap.Get()!.GetExpansion(NextLand)!;

    /// <summary>The sign that offers the land, or null.</summary>
    static DistrictTooltip? Sign => Land.ui.GetEntityTooltip<DistrictTooltip>();

    static AnimalsEntityBehaviour Shed => GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().Single();

    [Fact]
    public void BuildingOnClosedLandWorksWhenTheLandIsOpen()
    {
        var onTheLand = new Vector2Int(11, 12);
        Game.RestartLater(Duration.Zero, GivePrice, map: map => MoveShed(map, onTheLand));
        Assert.True(Shed.View!.underVignette);
        Assert.Equal("lock", Sign!.Object.GetBelow<Pin>()!.Icon);

        Game.RestartLater(Duration.Zero, people: EnoughCitizens);
        Assert.NotEqual("lock", Sign!.Object.GetBelow<Pin>()!.Icon);
        DeclineOffer();
        Assert.False(Land.InProgress);
        AcceptOffer();
        Assert.True(Land.InProgress);
        Assert.False(Shed.View!.underVignette);
        Assert.Null(Sign);

        Game.RestartLater(ExpansionsConfig.Instance.farm[0].time + Duration.Minutes(1));
        // The player still has to click the land, which has been cleared.
        Assert.Equal(IDefaultTapHandler.Untappable, Shed.tapPriority);
        Land.Tap();
        App.Advance(1);
        Assert.True(Shed.Unlocked);
        // The letter Z above the cowshed shows that it is idle.
        Assert.NotNull(Shed.Object.GetBelow<IdleEffect>());
        Assert.NotEqual(IDefaultTapHandler.Untappable, Shed.tapPriority);
    }

    /// <summary>No piece of land costs more kinds of materials than the last one.</summary>
    /// <param name="isReached">Whether the player meets the requirements for the land. Otherwise the screen lists them, too.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void PurchaseScreenShowsAllCostsWithoutOverlap(bool isReached)
    {
        var last = ExpansionsConfig.Instance.farm[^1];
        var missing = isReached ? null : last.prerequisites.GetRequirement();
        // The screen was created during the start, so that it opens without a delay.
        Assert.NotNull(ScreenController.Instance.GetScreenNow<BuySomethingScreen>());
        ScreenController.Screen<BuySomethingScreen>().Show(new BuySomethingData
        {
            header = "",
            buyButtonText = "",
            cost = last.cost,
            requirements = missing,
            place = (Center: default, Height: 9)
        }).Forget();
        App.Until(() => Top is BuySomethingScreen { active: true });
        App.Advance(1);

        var screen = (BuySomethingScreen)Top;
        Need[] tiles = [.. screen.Object.AllBelow<Need>()];
        // The price in coins is on the button.
        int materials = last.cost.Count(stack => stack.item != null);
        Assert.Equal(materials + (missing?.Count() ?? 0), tiles.Length);
        UIComponent[] parts = [.. tiles, screen.BuyButton, screen.Object.GetBelow<LandPhoto>()!];
        RectF[] areas = [.. parts.Select(part => part.Rect.In(screen.Rect))];
        // Each part overlaps only itself.
        Assert.All(areas, area => Assert.Single(areas, area.Overlaps));
    }

    [Fact]
    public void OnlyLandThatCanBeBoughtIsLit()
    {
        Game.RestartLater(Duration.Zero, GivePrice, people: EnoughCitizens);
        Assert.True(HasLight(Land));
        AssertLightMarksLandForSale();

        App.Await(new Expansions.BeginUnlockExpansion { id = NextLand }.WaitForServerApprove());
        App.Frames(2);
        Assert.False(HasLight(Land));

        Game.GoTo(Land.UnlockTimer);
        App.Await(new Expansions.EndUnlockExpansion { id = NextLand }.WaitForServerApprove());
        App.Advance(1);
        AssertLightMarksLandForSale();

        static bool HasLight(ExpansionBehaviour land) => land.Object.GetBelow<LandLight>() != null;

        static void AssertLightMarksLandForSale() => Assert.All(GameScenePlayerMap.Get()!.Expansions, land =>
        {
            bool isForSale = land is { Locked: true, CanBuyExpansion: true };
            Assert.Equal(isForSale, HasLight(land));
        });
    }

    /// <summary>The land's state can change again while the models for the previous state are still loading.</summary>
    [Fact]
    public void QuickChangesLeaveOneSignOrOneSetOfTools()
    {
        var land = Land.Object.AddChild(new ExpansionView(GlobalConfigs.Instance.homeScene.expansions[(int)NextLand]));
        AssertModels(views: 1, lights: 1, ExpansionView.Look.ForSale, ExpansionView.Look.Shaded, ExpansionView.Look.ForSale);
        AssertModels(views: 1, lights: 0, ExpansionView.Look.Clearing, ExpansionView.Look.Cleared);

        void AssertModels(int views, int lights, params ExpansionView.Look[] looks)
        {
            Array.ForEach(looks, land.Show);
            App.Advance(1);
            Assert.Equal((views, lights), (land.Object.AllBelow<EntityView>().ToArray().Length, land.Object.AllBelow<LandLight>().ToArray().Length));
        }
    }

    /// <summary>Closed land is drawn darker, together with everything on it.</summary>
    [Fact]
    public void WildAnimalsOnClosedLandAreDarkened()
    {
        App.Advance(1);
        foreach (var group in LandData.Instance.wildlife)
        {
            // The animals exist only while the camera shows their area.
            WorldController.Instance!.CameraController.SetCameraPosition(FieldSpace.ToWorld(group.at));
            App.Frames(3);
            var animals = GetAnimals(group);
            Assert.Equal(group.count, animals.Length);
            bool isOnClosedLand = group.expansion >= 0;
            Assert.All(animals, animal => Assert.Equal(isOnClosedLand, animal.Get<EntityView>() is { underVignette: true }));
        }

        static SceneObject[] GetAnimals(LandData.WildlifeGroup group)
        {
            var areas = TerrainWorldComponent.Get()!.wildlife!.Object.Children.Where(child => child.Get<VisibilityArea>() != null);
            var container = areas.Single(area => area.Position == FieldSpace.ToWorld(group.at)).Children[0];
            return [.. container.Children];
        }
    }

    /// <summary>The farm may have had another shape when the player placed the building.</summary>
    [Fact]
    public void BuildingOutsideTheFarmIsLoadedWithoutErrors()
    {
        var farAway = new Vector2Int(500, 1);
        Game.RestartLater(Duration.Zero, map: map => MoveShed(map, farAway));
        Assert.Equal(farAway.x, Shed.position.X);
        // The test would also fail if the game logged an error when it ends or starts again with this building.
        Game.RestartLater(Duration.Zero);
    }

    /// <summary>Gives the player everything that the first purchase of land needs, except for the citizens.</summary>
    static void GivePrice(Inventory wallet)
    {
        wallet.level = 4;
        wallet.AddCoins(500);
        wallet.SetItems(2, "plank");
    }

    static void MoveShed(PlayerMap map, Vector2Int position)
    {
        var shed = map.objects.Values.Single(thing => thing.data!.name == "cowshed");
        (shed.x, shed.y) = (position.x, position.y);
    }

    void DeclineOffer()
    {
        ClickAndWait(Sign!.Mark.Rect);
        Top.Close();
        App.Advance(1);
    }

    /// <summary>Buys the land. Because the cowshed stands there, the screen presents the building instead of the land.</summary>
    void AcceptOffer()
    {
        ClickAndWait(Sign!.Mark.Rect);
        ClickAndWait(Assert.IsType<UnlockBuildingScreen>(Top).ApplyButton.Rect);
    }
}
