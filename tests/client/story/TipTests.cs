using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Neighbours who notice what the player has overlooked.</summary>
public sealed class TipTests() : GameTests(new(frameTime: .1f))
{
    static GameSceneTips Tips => GameSceneTips.Get()!;

    /// <summary>The first click opens the words, the second has followed them. Then it is quiet for a while.</summary>
    [Fact]
    public void WhoeverFollowsATipIsPaidOnce()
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

    /// <summary>And not the shed behind her. She isn't at home meanwhile.</summary>
    [Fact]
    public void WhoeverSpeaksOfTheCowsCanBeClicked()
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

    /// <param name="answers">The player clicks Lisa once more. Else they turn to something else, and find that.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void WhatATipIsAboutOpensForWhoeverFollowsIt(bool answers)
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
        var place = WorldController.Instance!.WorldToScreenPos(answers ? tip.Position!.Value + new Vector3(0, .2f, 0) : mill.Object.WorldPosition);
        App.Press(place);
        App.Advance(.3f);
        App.Release();
        App.Until(() => Tips.CurrentTip != tip);
        App.Advance(2);
        Assert.IsType(answers ? typeof(AnimalsScreen) : typeof(ManufactureScreen), Top);
    }

    /// <summary>Lisa doesn't send anybody to a locked card.</summary>
    [Fact]
    public void ABuildingIsOnlyRecommendedOnceTheShopSellsIt()
    {
        foreach (int people in (int[])[0, 100])
        {
            Game.RestartLater(Duration.Zero, wallet =>
            {
                wallet.level = 6;
                wallet.currency[CurrencyType.Money].Award(1000, info: null);
            }, people);
            using var tip = GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == TipId.BuildMilkFactory));
            Assert.Equal(people > 0, tip.CanShow);
        }
    }

    /// <summary>She had gone for a remark, and comes back while the scene plays.</summary>
    [Fact]
    public void NobodyIsTwiceInAScene()
    {
        var lisa = GlobalConfigs.Instance.characters.lisa;
        Tips.DestroyComponent();
        using var tip = GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == TipId.FeedCows));
        App.Await(tip.Show());
        App.Advance(1);
        Scenario.Start(GameData.All<ScenarioData>().First(scene => scene.letterbox && scene.Nodes.OfType<SpawnCharacterStepData>().Any(step => step.ScenarioVars.OfType<CharacterVar>().Any(who => who.value == lisa)))).Forget();
        App.Until(() => Scenario.IsLetterboxActive);
        tip.Hide(complete: false);
        App.Advance(2);
        Assert.True(Scenario.IsLetterboxActive);
        Assert.InRange(GameSceneMovables.Get()!.GetEntities(lisa).Count(one => one.View is { Object.IsLive: true }), 0, 1);
    }

    /// <summary>All but that about more cows.</summary>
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
