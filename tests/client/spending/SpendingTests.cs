using Corvane.Gui.Spending;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>What stands between the player and a price.</summary>
public sealed class SpendingTests : GameTests
{
    static ApprovePurchaseScreen Question => (ApprovePurchaseScreen)ScreenController.Instance.Peek()!;

    [Fact]
    public void DiamondsAreSpentAfterAQuestionUntilThePlayerHasHadEnough()
    {
        // New players aren't asked.
        Assert.True(App.Await(UserGlobal.EnsureEnough(ItemStack.Cash(3), LocationType.Main)));
        App.Await(Wait(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }));
        Assert.True(App.Await(UserGlobal.EnsureEnough(ItemStack.Money(3), LocationType.Main)));

        var refused = Ask();
        App.Click(Question.DontAskButton.Rect);
        Question.Close();
        Assert.False(App.Await(refused));
        Assert.True(Status.InstanceReadonly.cashSpendConfirm);

        var agreed = Ask();
        Assert.False(Question.DontAskButton.IsOn);
        App.Click(Question.DontAskButton.Rect);
        App.Click(Question.SpendButton.Rect);
        Assert.True(App.Await(agreed));
        App.Advance(1);
        Assert.False(Status.InstanceReadonly.cashSpendConfirm);
    }

    /// <summary>Nobody should pay for what comes by itself a moment later.</summary>
    [Fact]
    public void AQuestionEndsWhenThereIsNothingLeftToPayFor()
    {
        App.Await(Wait(new Status.UpdateCashConfirmSettings { cashSpendConfirm = true }));
        var end = Timestamp.Now + Duration.Minutes(2);
        var late = Ask(end);
        Game.Pass(Duration.Seconds(119));
        App.Click(Question.SpendButton.Rect);
        Assert.False(App.Await(late));

        var over = Ask(Timestamp.Now + Duration.Minutes(2));
        Game.Pass(Duration.Minutes(3));
        Assert.False(App.Await(over));
    }

    Task<bool> Ask(Timestamp timeout = default)
    {
        var answer = UserGlobal.ConfirmCashSpend(3, timeout);
        App.Until(() => ScreenController.Instance.IsScreen<ApprovePurchaseScreen>());
        App.Advance(1);
        return answer;
    }

    static async Task Wait(RequestBase request) => await request;
}
