using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests a timed action of a tale: the player must complete it before its deadline, or in the extra time after that.</summary>
public sealed class TimedActionTests : SampleTaleTests
{
    readonly TimepressTaleActionData _action;

    public TimedActionTests() => _action = Sample.AddTimedAction();

    TaleActionProgress Progress => Tales.InstanceReadonly.GetProgress(_action)!;

    [Fact]
    public void PlayerIsRemindedBeforeTheDeadline()
    {
        StartCountdown();
        var reminder = Assert.Single(new TimepressNotificationProvider().Notifications());
        Assert.Equal(Progress.finishTime - Duration.Minutes(15), reminder.time);
        Assert.True(reminder.ignoreMinimalPeriod);
    }

    [Fact]
    public void ActionGetsExtraTimeAfterItsDeadline()
    {
        StartCountdown();
        var deadline = Progress.finishTime;
        PassDeadline();
        App.Until(() => Progress.ExtraTime);
        Assert.Equal(deadline + Tale.extraTime, Progress.finishTime);
    }

    /// <summary>The deadline passes while the game is minimised. The action gets extra time, even if the player then opens the tale at once.</summary>
    [Fact]
    public void ActionGetsExtraTimeWhenTheTaleIsOpenedFirst()
    {
        StartCountdown();
        App.Minimise();
        PassDeadline();
        App.Advance(1);
        App.Restore();
        ClickTaleButton();
        App.Until(() => TaleScreen != null);
        App.Advance(2);
        Assert.True(Progress is { ExtraTime: true, Expired: false });
    }

    /// <summary>The deadline passes while the tale is open. Until the tale is closed, the player can still pay diamonds for the action.</summary>
    [Fact]
    public void LateActionCanBeBoughtWhileTheTaleIsOpen()
    {
        PassDeadlineInOpenTale();
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetMissingCashCost(Progress.Cost!);
        App.Click(TimedActionCard.completeButtonCashState.Rect);
        App.Until(() => Progress.Rewarded);
        Assert.Equal(cash - price, Inventory.InstanceReadonly.cash);
        Assert.Equal(1, Scene.CurrentRewardAmount);
    }

    /// <summary>Without the purchase, the player doesn't get the action's letter. When the tale is opened again, a tutorial explains that.</summary>
    [Fact]
    public void LateActionIsLostWhenTheTaleIsClosed()
    {
        PassDeadlineInOpenTale();
        int cash = Inventory.InstanceReadonly.cash;
        TaleScreen!.Close();
        App.Until(() => Progress.Expired);
        Assert.Equal(cash, Inventory.InstanceReadonly.cash);
        Assert.Equal(0, Scene.CurrentRewardAmount);

        App.Until(() => !ScreenController.Instance.IsBusy);
        ClickTaleButton();
        App.Until(() => TutorialSystem.active);
        PlayRunningTutorial(TutorialId.TalesFailPhoto);
    }

    /// <summary>Starts the tale and the time of its timed action.</summary>
    void StartCountdown()
    {
        StartTale();
        App.Await(new Tales.UpdateActions().WaitForServerApprove());
        Game.RestartLater(Duration.Zero);
        Assert.True(Progress.finishTime.IsActive);
    }

    /// <summary>Moves the game's clock to the first second after the deadline.</summary>
    void PassDeadline() => Game.GoTo(Progress.finishTime + Duration.Seconds(1));

    /// <summary>Opens the tale, accepts the timed action, and waits until its extra time has begun. The player has enough diamonds to buy the action.</summary>
    void PassDeadlineInOpenTale()
    {
        StartTale();
        new ChangeInventory { stacks = [ItemStack.Cash(500)] }.Run();
        new ForgetTutorial { id = TutorialId.TalesFailPhoto }.Run();
        ClickTaleButton();
        WaitFor<TaleScreen>();
        App.Click(TimedActionCard.startButton.Rect);
        // The tale closes for the beginning of the action, and then opens again.
        App.Until(() => TaleScreen != null && TimedActionCard.completeButton.Object.IsLive);
        App.Advance(1);

        PassDeadline();
        App.Until(() => TimedActionCard.completeButtonCashState.Object.IsLive);
        // In the extra time, a jumping warning replaces the remaining time.
        App.Until(() => TimedActionCard.timer.TimerAnimator!.Object.Rect.Shift.Y > 10, 5);
    }
}
