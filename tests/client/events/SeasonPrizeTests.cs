using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players get to the awards of the season from other screens, and how they use an award that they have collected.</summary>
public sealed class SeasonPrizeTests : GameTests
{
    /// <summary>The indices of two stages: the golden award of the first is a decoration, and the normal award of the second is a skin.</summary>
    const int DecorationStage = 9, SkinStage = 19;

    public SeasonPrizeTests() => Game.JoinSeason(level: 20);

    static SeasonPassProgress Season => SeasonPass.InstanceReadonly.progress!;
    static SeasonPassAwardData.AwardPack[] Stages => Season.data.awardsData.awards;

    [Fact]
    public void ShopLeadsToADecorationThatOnlyTheSeasonGives()
    {
        // The shop doesn't sell this decoration. The records belong to this test's game, so the change needn't be undone.
        var fountain = GameData.All<DecorData>().First(decor => decor.name == "meadowFountain");
        Stages[DecorationStage].goldenAward.award.award = ItemStack.FarmDecor(fountain, 1);
        int decorations = Array.IndexOf(ShopData.Instance.pages, ShopData.Instance.decorPage);
        App.Await(ScreenController.Screen<ShopScreen>().Show(new ShopScreen.Data(decorations)));
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.Single(card => card.SeasonButton != null).SeasonButton!.Rect);

        // The list of awards has scrolled to the decoration, and an arrow points at it until the player clicks.
        App.Until(() => TutorialSystem.currentStep != null && Top is SeasonPassScreen);
        var award = ((SeasonPassScreen)Top).RewardsTab.GetAwardView(DecorationStage, isGolden: true)!;
        Assert.InRange(App.Center(award.Rect).X, 300, 1100); // The window is 1280 pixels wide.
        App.Advance(1);
        // A click anywhere ends the tutorial with the arrow.
        App.Click(new Vector2(640, 360));
        App.Advance(1);
        Assert.False(TutorialSystem.active);
    }

    [Fact]
    public void LockedSeasonAvatarLeadsToTheSeason()
    {
        App.Await(ScreenController.Screen<ProfileScreen>().Show(true));
        App.Advance(1);
        var profile = (ProfileScreen)Top;
        var worn = profile.CurrentAvatar;
        ClickAndWait(profile.Avatars.Single(view => !view.data.isAvailable).Rect);
        Assert.Equal(worn, profile.CurrentAvatar);
        App.Click(profile.AvatarTooltip.ShowButton.Rect);
        App.Advance(2);
        Assert.IsType<SeasonPassScreen>(Top);
    }

    [Fact]
    public void SeasonSkinCanBePreviewedBeforeItIsWon()
    {
        var awards = App.OpenSeason(SeasonPassScreen.TabType.Awards).RewardsTab;
        awards.ShowAward(SkinStage, isGolden: false, withArrow: false).Forget();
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
        App.Click(screen.Ticket.Stand.Rect);
        App.Until(() => screen.RewardsTab.Tooltip.Object.IsLive);
        App.Advance(1);
        Assert.True(screen.RewardsTab.Tooltip.Object.IsLive);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.False(MobileNative.IsAsking);
        Assert.IsType<MainScreen>(Top);
    }

    [Fact]
    public void DecorationCanBePlacedAsSoonAsItIsCollected()
    {
        var decoration = Stages[DecorationStage].goldenAward.award.award;
        App.GiveSeasonPoints(Stages.Take(DecorationStage + 1).Sum(stage => stage.points), withGoldenPass: true);
        var award = App.WaitForSeason().RewardsTab.GetAwardView(DecorationStage, isGolden: true)!;
        Assert.Contains(award.Object.AllBelow<Label>().ToArray(), label => label.Text == $"{decoration.amount}");
        App.Click(award.TakeButton.Rect);
        var awardScreen = WaitFor<SeasonPassAwardScreen>();
        // Only players without the golden pass see here which golden awards they have missed.
        Assert.Empty(awardScreen.GoldenAwards);
        App.Click(awardScreen.CollectButton.Rect);

        App.Until(() => MainScreen.Instance!.IsEditing);
        App.Advance(1);
        ClickAndWait(MainScreen.Instance!.EditTool.ApplyButton!.Rect);
        Assert.Contains(PlayerMap.InstanceReadonly.objects.Values, thing => thing.data?.name == decoration.decorData.name);
    }
}
