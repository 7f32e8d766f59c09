using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the pause between two series of orders at the desk of the architecture bureau. Here, it begins because the time is up.</summary>
public sealed class BureauPauseTests : BureauGameTests
{
    static readonly Duration Second = Duration.Seconds(1);

    /// <summary>The time at which the pause begins.</summary>
    static Timestamp Start => ArchitectureBureau.InstanceReadonly.endTime;

    /// <summary>The time at which the next series of orders begins.</summary>
    static Timestamp End => ArchitectureBureau.InstanceReadonly.CooldownTime;

    /// <summary>The player can't buy the missing items for an order any more when its series ends.</summary>
    /// <param name="isCovered">Whether the bank's screen is open in front of the question when that must close.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void QuestionAboutMissingItemsClosesJustBeforeThePause(bool isCovered)
    {
        BuildBureau();
        Game.RestartLater(Duration.Zero, wallet => wallet.items.Clear());
        var screen = OpenDesk();
        App.Click(screen.CompleteButton.Rect);
        App.Until(() => Top is NotEnoughResourcesPopup);
        if (isCovered)
            App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        Game.GoTo(Start - Second);
        App.Advance(1);
        if (isCovered)
            Top.Close();
        App.Until(() => Top == screen);

        // The desk no longer waits for an answer, so it can show the pause.
        Game.GoTo(Start + Second);
        App.Until(() => screen.SpeedupButton.IsRunning);
    }

    [Fact]
    public void QuestionAboutSkippingThePauseClosesWhenThePauseEnds()
    {
        BuildBureau();
        var screen = OpenDesk();
        Game.GoTo(Start + Second);
        App.Await(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }.WaitForServerApprove());
        App.Until(() => screen.SpeedupButton.IsRunning);
        App.Advance(1);
        App.Click(screen.SpeedupButton.Rect);
        App.Until(() => Top is ApprovePurchaseScreen);
        int cash = Wallet.cash;
        Game.GoTo(End + Second);
        App.Until(() => Top == screen && screen.CompleteButton.IsRunning);
        Assert.Equal((cash, false), (Wallet.cash, screen.SpeedupButton.IsRunning));
    }

    /// <summary>After the pause, the button that completes an order appears exactly where the button that skips the pause was.</summary>
    [Fact]
    public void ClickJustAfterThePauseCompletesNoOrder()
    {
        BuildBureau();
        Game.GoTo(Start + Second);
        var screen = OpenDesk();
        var button = App.Center(screen.SpeedupButton.Rect);
        Game.GoTo(End + Second);
        App.Until(() => screen.CompleteButton.Object.IsLive);
        App.Click(button);
        App.Advance(1);
        Assert.Equal(0, ArchitectureBureau.InstanceReadonly.completed);
        App.Click(button);
        App.Advance(1);
        Assert.Equal(1, ArchitectureBureau.InstanceReadonly.completed);
    }

    [Fact]
    public void DeskShowsThePauseEvenIfTheTownChangesWhenItBegins()
    {
        BuildBureau();
        var screen = OpenDesk();
        var start = Start;
        Game.GoTo(start);
        PlayerCity.InstanceReadonly.NotifyChanges();
        Game.GoTo(start + Second);
        App.Advance(1);
        Assert.Same(screen, Top);
        Assert.True(screen.SpeedupButton.IsRunning);
    }
}
