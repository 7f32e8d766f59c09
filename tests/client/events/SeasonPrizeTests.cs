using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players get to the awards of the season from other screens, and how they use an award that they have collected.</summary>
public sealed class SeasonPrizeTests : GameTests
{
    public SeasonPrizeTests() => Game.JoinSeason(level: 20);

    static SeasonPassAwardData.AwardPack[] Stages => SeasonPass.InstanceReadonly.progress!.data.awardsData.awards;

    /// <summary>The index of the stage whose golden award is a decoration for the farm.</summary>
    static int DecorationStage => Array.FindIndex(Stages, stage => stage.goldenAward.award.award.stackType == StackType.FarmDecor);

    /// <summary>The index of the stage whose normal award is a skin for a building.</summary>
    static int SkinStage => Array.FindIndex(Stages, stage => stage.award.award.stackType == StackType.CitySlotSkin);

    [Fact]
    public void ShopLeadsToADecorationThatOnlyTheSeasonGives()
    {
        // Replaces the season's decoration, because the shop also sells that one. This test has its own records, so the change needn't be undone.
        var fountain = GameData.All<DecorData>().First(decor => decor.name == "meadowFountain");
        Stages[DecorationStage].goldenAward.award.award = ItemStack.FarmDecor(fountain, 1);
        App.Click(OpenDecorationShop().Offers.Single(card => card.SeasonButton != null).SeasonButton!.Rect);

        // The list of awards scrolls to the decoration. An arrow then points at it until the player clicks anywhere.
        App.Until(() => TutorialSystem.currentStep != null && Top is SeasonPassScreen);
        var awards = ((SeasonPassScreen)Top).RewardsTab;
        var decoration = awards.GetAwardView(DecorationStage, isGolden: true)!;
        Assert.True(awards.Rect.ContainsScreen(App.Center(decoration.Rect)));
        App.Advance(1);
        App.Click(App.Center(Top.Rect));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void LockedSeasonAvatarLeadsToTheSeason()
    {
        const bool openFromHud = true;
        App.Await(ScreenController.Screen<ProfileScreen>().Show(openFromHud));
        var profile = WaitFor<ProfileScreen>();
        var worn = profile.CurrentAvatar;
        // A click on the locked avatar doesn't choose it, but opens a tooltip.
        ClickAndWait(profile.Avatars.Single(view => !view.data.isAvailable).Rect);
        Assert.Equal(worn, profile.CurrentAvatar);
        App.Click(profile.AvatarTooltip.ShowButton.Rect);
        WaitFor<SeasonPassScreen>();
    }

    [Fact]
    public void SeasonSkinCanBePreviewedBeforeItIsWon()
    {
        var awards = App.OpenSeason(SeasonPassScreen.TabType.Awards).RewardsTab;
        awards.ShowAward(SkinStage, isGolden: false, withArrow: false).Forget();
        // Only the tooltip of a skin has this button.
        App.Until(() => awards.Tooltip.ShowButton.Object.IsLive);
        App.Advance(1);
        App.Click(awards.Tooltip.ShowButton.Rect);
        string skin = Stages[SkinStage].award.award.citySlotSkin!.name;
        Assert.Contains(WaitFor<SkinScreen>().Skins, card => card.Data is { IsLocked: true } data && data.SkinData?.name == skin);
    }

    [Fact]
    public void EscapeClosesTheSeasonWhileAnAwardIsExplained()
    {
        var screen = App.OpenSeason();
        // The panel of the golden pass advertises an award. A click on it scrolls to the award, and explains it in a tooltip.
        App.Click(screen.Ticket.Stand.Rect);
        App.Until(() => screen.RewardsTab.Tooltip.Object.IsLive);
        App.Advance(1);
        Assert.True(screen.RewardsTab.Tooltip.Object.IsLive, "The tooltip has closed before the player presses Escape.");
        App.Press(Key.Escape);
        App.Advance(1);
        // If no screen handled the key, the game would ask whether to quit.
        Assert.False(MobileNative.IsAsking);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void DecorationCanBePlacedAsSoonAsItIsCollected()
    {
        var decoration = Stages[DecorationStage].goldenAward.award.award;
        int points = Stages.Take(DecorationStage + 1).Sum(stage => stage.points);
        App.GiveSeasonPoints(points, withGoldenPass: true);
        var award = App.WaitForSeason().RewardsTab.GetAwardView(DecorationStage, isGolden: true)!;
        // The award consists of several copies, and shows their number.
        Assert.Contains(award.Object.AllBelow<Label>().ToArray(), label => label.Text == $"{decoration.amount}");
        App.Click(award.TakeButton.Rect);
        var awardScreen = WaitFor<SeasonPassAwardScreen>();
        // Only players without the golden pass see here which golden awards they have missed.
        Assert.Empty(awardScreen.GoldenAwards);
        App.Click(awardScreen.CollectButton.Rect);

        // All screens close, and one copy appears on the farm. The player only has to confirm its position.
        App.Until(() => MainScreen.Instance!.IsEditing);
        App.Advance(1);
        ClickAndWait(MainScreen.Instance!.EditTool.ApplyButton!.Rect);
        Assert.Contains(PlayerMap.InstanceReadonly.objects.Values, thing => thing.data?.name == decoration.decorData.name);
    }

    /// <summary>Opens the shop's page with decorations.</summary>
    ShopScreen OpenDecorationShop()
    {
        int page = Array.IndexOf(ShopData.Instance.pages, ShopData.Instance.decorPage);
        App.Await(ScreenController.Screen<ShopScreen>().Show(new ShopScreen.Data(page)));
        return WaitFor<ShopScreen>();
    }
}
