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
        const int reward = 15;
        App.Until(() => Tips.CurrentTip != null);
        var tip = Tips.CurrentTip!;
        int before = Inventory.InstanceReadonly.money, count = Tutorial.InstanceReadonly.GetFinishedCount(tip.Data.id);
        OpenText(tip);
        App.Advance(1);
        App.Click(GetSpeakerOnScreen(tip));
        App.Until(() => Tips.CurrentTip != tip);
        App.Advance(1);
        Assert.Equal(before + reward, Inventory.InstanceReadonly.money);
        Assert.Equal(count + 1, Tutorial.InstanceReadonly.GetFinishedCount(tip.Data.id));
        Assert.Null(tip.Position);
        App.Advance(10);
        Assert.Null(Tips.CurrentTip);
    }

    /// <summary>The click must not hit the cowshed behind Lisa. While she gives the tip, she must not also be visible at home.</summary>
    [Fact]
    public void ClickHitsTheSpeakerOfATip()
    {
        var lisas = GameSceneMovables.Get()!.GetEntities(GlobalConfigs.Instance.characters.lisa);
        using var tip = CreateOnlyTip(TipId.FeedCows);
        var shown = tip.Show();
        WatchOver(1);
        App.Await(shown);
        WorldController.Instance!.CameraController.SetCameraPosition(tip.Position!.Value);
        App.Advance(1);
        Assert.Single(lisas, lisa => lisa.Object.Active);
        OpenText(tip);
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

    [Fact]
    public void SecondClickOnTheSpeakerOpensTheBuildingOfTheTip()
    {
        var tip = OpenTipAboutBuyingCows();
        CompleteWithClick(tip, GetSpeakerOnScreen(tip));
        Assert.IsType<AnimalsScreen>(Top);
    }

    [Fact]
    public void SecondClickOnAnotherBuildingOpensOnlyThatOne()
    {
        var tip = OpenTipAboutBuyingCows();
        var mill = GameScenePlayerMap.Get()!.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        CompleteWithClick(tip, WorldController.Instance!.WorldToScreenPos(mill.Object.WorldPosition));
        Assert.IsType<ManufactureScreen>(Top);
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
            using var tip = CreateTip(TipId.BuildMilkFactory);
            Assert.Equal(people > 0, tip.CanShow);
        }
    }

    /// <summary>A scenario with Lisa starts while she is giving a tip. When the tip ends, she must not also appear at home.</summary>
    [Fact]
    public void CharacterAppearsOnlyOnceDuringAScenario()
    {
        var lisa = GlobalConfigs.Instance.characters.lisa;
        using var tip = CreateOnlyTip(TipId.FeedCows);
        App.Await(tip.Show());
        App.Advance(1);
        Scenario.Start(GameData.All<ScenarioData>().First(scenario => scenario.letterbox && GetCharacters(scenario).Contains(lisa))).Forget();
        App.Until(() => Scenario.IsLetterboxActive);
        tip.Hide(complete: false);
        App.Advance(2);
        Assert.True(Scenario.IsLetterboxActive);
        Assert.InRange(GameSceneMovables.Get()!.GetEntities(lisa).Count(one => one.View is { Object.IsLive: true }), 0, 1);
    }

    static Tip CreateTip(TipId id) => GameSceneTips.CreateTip(TipsData.Instance.tips.Single(data => data.id == id));

    /// <summary>Creates a tip, and prevents that the game shows others.</summary>
    static Tip CreateOnlyTip(TipId id)
    {
        Tips.DestroyComponent();
        return CreateTip(id);
    }

    /// <summary>Returns the characters that a scenario adds to the world.</summary>
    static IEnumerable<CharacterData?> GetCharacters(ScenarioData scenario) =>
        scenario.Nodes.OfType<SpawnCharacterStepData>().SelectMany(step => step.ScenarioVars).OfType<CharacterVar>().Select(character => character.value);

    /// <summary>Waits until Lisa suggests buying another cow, and opens the text of her tip.</summary>
    Tip OpenTipAboutBuyingCows()
    {
        App.Await(new KnowOtherTips().WaitForServerApprove());
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 5);
        // One cow is working. The tip doesn't appear while all cows are hungry.
        var cowshed = BuyCowsTutorial.GetCowshed()!;
        new Recipes.AddRecipe { building = cowshed.SceneId, recipe = cowshed.Recipes!.data.elements[0] }.Run();
        App.Until(() => Tips.CurrentTip is TipBuyCows);
        var tip = Tips.CurrentTip!;
        OpenText(tip);
        App.Advance(1);
        return tip;
    }

    /// <summary>Clicks the character who gives the tip. This opens the text.</summary>
    void OpenText(Tip tip)
    {
        App.Click(GetSpeakerOnScreen(tip));
        App.Until(() => tip.Tooltip is { Expanded: true });
    }

    /// <summary>Completes a tip whose text is open, with a slow click: the press closes the text, but only the release decides what was clicked.</summary>
    void CompleteWithClick(Tip tip, Vector2 position)
    {
        App.Press(position);
        App.Advance(.3f);
        App.Release();
        App.Until(() => Tips.CurrentTip != tip);
        App.Advance(2);
    }

    /// <summary>Returns the screen position of the character who gives the tip, a little above the feet.</summary>
    static Vector2 GetSpeakerOnScreen(Tip tip) => WorldController.Instance!.WorldToScreenPos(tip.Position!.Value + new Vector3(0, .2f, 0));

    /// <summary>Marks all tips as known, except the one about buying cows.</summary>
    sealed class KnowOtherTips : Module<Tutorial>.Request
    {
        protected override void Process(Tutorial tutorial)
        {
            foreach (var tip in TipsData.Instance.tips.Where(tip => tip.id != TipId.BuyCows))
                tutorial.tips[tip.id] = tip.count;
        }
    }
}
