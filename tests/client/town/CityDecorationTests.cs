using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how the town offers decorations on its lots, and how the player builds them.</summary>
public sealed class CityDecorationTests : TownGameTests
{
    /// <summary>A decoration that takes an hour to build.</summary>
    static CityDecorationBehaviour Fountain => City.GetSlot<CityDecorationBehaviour>("squareFountain");

    /// <summary>A cheap decoration that is finished immediately.</summary>
    static CityDecorationBehaviour TownSign => City.GetSlot<CityDecorationBehaviour>("loveCitySign");

    [Fact]
    public void ClickOnAnotherDecorationReplacesTheOffer()
    {
        GetRich(level: 9);
        TapAndWait(Fountain);
        App.Click(TownSign.ui.GetEntityTooltip<DecorationPointTooltip>()!.Object.GetBelow<RoundButton>()!.Rect);
        App.Advance(.1f);
        // The button has just appeared under the pointer, so the next click is ignored.
        App.Click(App.Center(GetOffer(TownSign)!.ApplyButton.Rect));
        App.Advance(1);
        Assert.False(TownSign.IsBuilt);
        Assert.Null(GetOffer(Fountain));
        Buy(TownSign);
        Assert.True(TownSign.IsBuilt);
        Assert.False(WorldController.Instance!.Home!.WorldToolActive);
    }

    [Fact]
    public void DecorationIsPaidSpedUpAndCompleted()
    {
        GetRich(level: 9);
        TapAndWait(Fountain);
        Buy(Fountain);
        Assert.True(Fountain is { buildInProgress: true, CanFinishBuild: false });

        Give(ItemStack.Cash(100));
        TapAndWait(Fountain);
        ClickAndWait(Fountain.ui.GetEntityTooltip<SpeedupTooltip>()!.Button.Rect);
        Assert.True(Fountain is { CanFinishBuild: true, IsBuilt: false });

        int experience = Inventory.InstanceReadonly.experience;
        Fountain.Tap();
        App.Advance(2);
        Assert.True(Fountain.IsBuilt);
        Assert.Equal(experience + Fountain.slotData.reward.Single().amount, Inventory.InstanceReadonly.experience);
        Assert.Null(Fountain.ui.GetEntityTooltip<BuildEntityTooltip>());
    }

    [Fact]
    public void DecorationThatCantBePaidLosesItsSign()
    {
        // The player can pay for either decoration, but not for both.
        int coins = Fountain.slotData.cost.Single(stack => stack.IsCurrency(CurrencyType.Money)).amount;
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 9;
            wallet.currency[CurrencyType.Money].count = coins;
            wallet.SetItems(3, "brick");
        });
        Assert.True(Fountain.ui.GetEntityTooltip<DecorationPointTooltip>()!.Shown);
        TapAndWait(TownSign);
        Buy(TownSign);
        Assert.True(TownSign.IsBuilt);
        Assert.Null(Fountain.ui.GetEntityTooltip<DecorationPointTooltip>());
    }

    [Fact]
    public void DecorationIsNewFromItsLevelAndItsOfferStaysOpen()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 2);
        Assert.Null(TownSign.ui.GetEntityTooltip<DecorationBubbleTooltip>());
        Give(ItemStack.Experience(Inventory.InstanceReadonly.MaxExperienceAtCurrentLevel));
        App.Until(() => PlayerCity.InstanceReadonly.unseenDecors.Contains(TownSign.sceneId));

        // Closes the screen about the new level.
        App.Await(ScreenController.Instance.CloseAllScreens());
        TapAndWait(TownSign);
        Give(ItemStack.Money(1000));
        Assert.True(GetOffer(TownSign)!.Shown);
    }

    /// <summary>The offer usually stays inside the window. But when its decoration is outside, the offer must be outside, too.</summary>
    [Fact]
    public void OfferLeavesTheWindowWithItsDecoration()
    {
        GetRich(level: 3);
        TapAndWait(TownSign);
        var card = GetOffer(TownSign)!.Card;
        var window = new RectF(0, 0, 1280, 720);
        Assert.True(window.Contains(App.Center(card.Rect)));
        WorldController.Instance!.CameraController.SetCameraPosition(City.GetSlot<CitySlotBehaviour>("observatory").Object.WorldPosition);
        App.Frames(2);
        Assert.False(window.Contains(App.Center(card.Rect)));
    }

    static BuildDecorationTooltip? GetOffer(CityDecorationBehaviour decoration) => decoration.ui.GetEntityTooltip<BuildDecorationTooltip>();

    /// <summary>Accepts the open offer of a decoration.</summary>
    void Buy(CityDecorationBehaviour decoration)
    {
        App.Click(GetOffer(decoration)!.ApplyButton.Rect);
        App.Advance(2);
    }
}
