using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the farm's pieces of land: closed, being cleared, and open.</summary>
public sealed class LandTests : GameTests
{
    /// <summary>A closed piece of land, next to the land that is open from the start.</summary>
    const ExpansionId Land = (ExpansionId)4;

    static ExpansionBehaviour Behaviour => GameScenePlayerMap.Get()!.GetExpansion(Land)!;

    static AnimalsEntityBehaviour Shed => GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().Single();

    [Fact]
    public void BuildingOnClosedLandWorksWhenTheLandIsOpen()
    {
        Game.RestartLater(Duration.Zero, GivePrice, map: map =>
        {
            var shed = map.objects.Values.Single(thing => thing.data!.name == "cowshed");
            (shed.x, shed.y) = (11, 12);
        });
        Assert.True(Shed.View!.underVignette);
        Assert.Equal("lock", Sign.Object.GetBelow<Pin>()!.Icon);

        // The town now has enough citizens for this land, so the sign shows no lock any more.
        Game.RestartLater(Duration.Zero, people: 20);
        Assert.NotEqual("lock", Sign.Object.GetBelow<Pin>()!.Icon);
        App.Click(Sign.Mark.Rect);
        App.Advance(1);
        Top.Close();
        App.Advance(1);
        Assert.False(Behaviour.InProgress);
        App.Click(Sign.Mark.Rect);
        App.Advance(1);
        App.Click(Assert.IsType<UnlockBuildingScreen>(ScreenController.Instance.Peek()).ApplyButton.Rect);
        App.Advance(1);
        Assert.True(Behaviour.InProgress);
        Assert.False(Shed.View!.underVignette);
        Assert.Null(Behaviour.ui.GetEntityTooltip<DistrictTooltip>());

        Game.RestartLater(Duration.Minutes(2));
        Assert.Equal(IDefaultTapHandler.Untappable, Shed.tapPriority);
        Behaviour.Tap();
        App.Advance(1);
        Assert.True(Shed.Unlocked);
        // The cowshed can be used now. The letter Z above it shows that it is idle.
        Assert.NotNull(Shed.Object.GetBelow<IdleEffect>());
        Assert.NotEqual(IDefaultTapHandler.Untappable, Shed.tapPriority);
    }

    /// <summary>The last piece of land costs three different materials.</summary>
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
            place = (default, 9)
        }).Forget();
        App.Until(() => ScreenController.Instance.Peek() is BuySomethingScreen { active: true });
        App.Advance(1);
        var screen = (BuySomethingScreen)ScreenController.Instance.Peek()!;
        RectF[] seen = [.. screen.Object.AllBelow<Need>().ToArray()
            .Append<UIComponent>(screen.BuyButton)
            .Append(screen.Object.GetBelow<LandPhoto>()!)
            .Select(part => part.Rect.In(screen.Rect))];
        Assert.Equal(3 + (missing?.Count() ?? 0) + 2, seen.Length);
        Assert.All(seen, part => Assert.Single(seen, part.Overlaps));
    }

    [Fact]
    public void OnlyLandThatCanBeBoughtIsLit()
    {
        Game.RestartLater(Duration.Zero, GivePrice, people: 20);
        var farm = GameScenePlayerMap.Get()!;
        Assert.True(HasLight(Land));
        CheckLight();
        App.Await(new Expansions.BeginUnlockExpansion { id = Land }.WaitForServerApprove());
        App.Frames(2);
        Assert.False(HasLight(Land));
        Game.GoTo(Behaviour.UnlockTimer);
        App.Await(new Expansions.EndUnlockExpansion { id = Land }.WaitForServerApprove());
        App.Advance(1);
        CheckLight();

        static bool HasLight(ExpansionId id) => GameScenePlayerMap.Get()!.Expansions.Single(land => land.Id == id).Object.GetBelow<LandLight>() != null;

        void CheckLight() => Assert.All(farm.Expansions, land => Assert.Equal(land is { Locked: true, CanBuyExpansion: true }, HasLight(land.Id)));
    }

    /// <summary>Closed land is drawn darker, together with everything on it.</summary>
    [Fact]
    public void WildAnimalsOnClosedLandAreDarkened()
    {
        App.Advance(1);
        var (camera, wildlife) = (WorldController.Instance!.CameraController, TerrainWorldComponent.Get()!.wildlife!.Object);
        foreach (var group in LandData.Instance.wildlife)
        {
            camera.SetCameraPosition(FieldSpace.ToWorld(group.at));
            App.Frames(3);
            var animals = wildlife.Children
                .Single(area => area.Position == FieldSpace.ToWorld(group.at) && area.Get<VisibilityArea>() != null)
                .Children[0].Children;
            Assert.Equal(group.count, animals.Count);
            Assert.All(animals.ToArray(), animal => Assert.Equal(group.expansion >= 0, animal.Get<EntityView>() is { underVignette: true }));
        }
    }

    /// <summary>The farm may have had another shape when the player placed the building.</summary>
    [Fact]
    public void BuildingOutsideTheFarmIsLoadedWithoutErrors()
    {
        Game.RestartLater(Duration.Zero, map: map => map.objects.Values.Single(thing => thing.data!.name == "cowshed").x = 500);
        Assert.Equal(500, Shed.position.X);
        Game.RestartLater(Duration.Zero);
    }

    static void GivePrice(Inventory wallet)
    {
        wallet.level = 4;
        wallet.currency[CurrencyType.Money].Award(500, info: null);
        wallet.SetItems(2, "plank");
    }

    static DistrictTooltip Sign => Behaviour.ui.GetEntityTooltip<DistrictTooltip>()!;
}
