using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tips that characters in the world give the player.</summary>
public sealed class TipTests() : GameTests(new(frameTime: .1f))
{
    static GameSceneTips Tips => GameSceneTips.Get()!;

    /// <summary>The first click opens the tip's text, and the second one completes the tip. Then no new tip appears for a while.</summary>
    [Fact]
    public void CompletedTipIsRewardedOnce()
    {
        App.Until(() => Tips.CurrentTip != null);
        var tip = Tips.CurrentTip!;
        int before = Inventory.InstanceReadonly.money, count = Tutorial.InstanceReadonly.GetFinishedCount(tip.Data.id);
        ClickSpeaker(tip);
        App.Until(() => tip.Tooltip is { Expanded: true });
        App.Advance(1);
        ClickSpeaker(tip);
        App.Until(() => Tips.CurrentTip != tip);
        App.Advance(1);
        Assert.Equal((before + 15, count + 1), (Inventory.InstanceReadonly.money, Tutorial.InstanceReadonly.GetFinishedCount(tip.Data.id)));
        Assert.Null(tip.Position);
        App.Advance(10);
        Assert.Null(Tips.CurrentTip);
    }

    /// <summary>The click must not hit the cowshed behind Lisa. While she gives the tip, she must not also be visible at home.</summary>
    [Fact]
    public void ClickHitsTheSpeakerOfATip()
    {
        var lisas = GameSceneMovables.Get()!.GetEntities(GlobalConfigs.Instance.characters.lisa);
        Tips.DestroyComponent();
        using var tip = GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == TipId.FeedCows));
        var shown = tip.Show();
        WatchOver(1);
        App.Await(shown);
        WorldController.Instance!.CameraController.SetCameraPosition(tip.Position!.Value);
        App.Advance(1);
        Assert.Single(lisas, lisa => lisa.Object.Active);
        ClickSpeaker(tip);
        App.Until(() => tip.Tooltip is { Expanded: true });
        Assert.IsType<MainScreen>(Top);
        tip.Hide(complete: false);
        WatchOver(1);
        Assert.Single(lisas, lisa => lisa.Object.Active);

        void WatchOver(float seconds)
        {
            for (double end = Engine.App.Clock.Now + seconds; Engine.App.Clock.Now < end; App.Frames())
                Assert.InRange(lisas.Count(lisa => lisa is { IsDestroyed: false, Object.Active: true }), 0, 1);
        }
    }

    /// <param name="answers">Whether the player clicks Lisa again, which opens the cowshed from her tip. Otherwise, the player clicks the feed mill.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void TipOpensItsBuildingUnlessThePlayerClicksAnotherOne(bool answers)
    {
        App.Await(new KnowOtherTips().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 5);
        var cowshed = BuyCowsTutorial.GetCowshed()!;
        new Recipes.AddRecipe { building = cowshed.SceneId, recipe = cowshed.Recipes!.data.elements[0] }.Run();
        App.Until(() => Tips.CurrentTip is TipBuyCows);
        var tip = Tips.CurrentTip!;
        ClickSpeaker(tip);
        App.Until(() => tip.Tooltip is { Expanded: true });
        App.Advance(1);
        var mill = GameScenePlayerMap.Get()!.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        var position = WorldController.Instance!.WorldToScreenPos(answers ? tip.Position!.Value + new Vector3(0, .2f, 0) : mill.Object.WorldPosition);
        App.Press(position);
        App.Advance(.3f);
        App.Release();
        App.Until(() => Tips.CurrentTip != tip);
        App.Advance(2);
        Assert.IsType(answers ? typeof(AnimalsScreen) : typeof(ManufactureScreen), Top);
    }

    /// <summary>A tip recommends the dairy, which the shop doesn't sell until the town has enough citizens.</summary>
    [Fact]
    public void BuildingIsOnlyRecommendedOnceTheShopSellsIt()
    {
        foreach (int people in (int[])[0, 100])
        {
            Game.RestartLater(Duration.Zero, wallet =>
            {
                wallet.level = 6;
                wallet.AddCoins(1000);
            }, people);
            using var tip = GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == TipId.BuildMilkFactory));
            Assert.Equal(people > 0, tip.CanShow);
        }
    }

    /// <summary>A scenario with Lisa starts while she is giving a tip. When the tip ends, she must not also appear at home.</summary>
    [Fact]
    public void CharacterAppearsOnlyOnceDuringAScenario()
    {
        var lisa = GlobalConfigs.Instance.characters.lisa;
        Tips.DestroyComponent();
        using var tip = GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == TipId.FeedCows));
        App.Await(tip.Show());
        App.Advance(1);
        Scenario.Start(GameData.All<ScenarioData>().First(scene => scene.letterbox
            && scene.Nodes.OfType<SpawnCharacterStepData>().Any(step => step.ScenarioVars.OfType<CharacterVar>().Any(who => who.value == lisa)))).Forget();
        App.Until(() => Scenario.IsLetterboxActive);
        tip.Hide(complete: false);
        App.Advance(2);
        Assert.True(Scenario.IsLetterboxActive);
        Assert.InRange(GameSceneMovables.Get()!.GetEntities(lisa).Count(one => one.View is { Object.IsLive: true }), 0, 1);
    }

    /// <summary>Marks all tips as known, except the one about buying cows.</summary>
    sealed class KnowOtherTips : Module<Tutorial>.Request
    {
        protected override void Process(Tutorial tutorial)
        {
            foreach (var tip in TipsData.Instance.tips.Where(tip => tip.id != TipId.BuyCows))
                tutorial.tips[tip.id] = tip.count;
        }
    }

    void ClickSpeaker(Tip tip) => App.Click(WorldController.Instance!.WorldToScreenPos(tip.Position!.Value + new Vector3(0, .2f, 0)));
}
