using Corvane.Gui.Spending;
using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests what happens if the player doesn't have enough compasses for an action of a tale.</summary>
public sealed class TalePaymentTests : SampleTaleTests
{
    /// <summary>The player has three compasses. The action costs two, and the answer "yes" two more. Nothing is paid until the player has all four.</summary>
    [Fact]
    public void ActionStaysOpenUntilItsAnswerIsPaid()
    {
        Sample.AddQuestion(Sample.Compasses(2));
        StartTale();
        var action = AnswerYes();
        App.Click(WaitFor<NotEnoughResourcesPopup>().ShowButton.Rect);
        App.Await(action);
        // The popup has taken the player to the orders, which give compasses.
        WaitFor<OrderBoardScreen>();
        Assert.True(Tales.InstanceReadonly.IsActive(Sample.FirstAction));

        App.Await(ScreenController.Instance.CloseAllScreens());
        new ChangeInventory { stacks = [Sample.Compasses(1)] }.Run();
        App.Await(AnswerYes());
        Assert.True(Tales.InstanceReadonly.GetProgress(Sample.FirstAction) is { Completed: true, choiceResult: true });
        Assert.Equal(0, CompassCount);

        // Completing the action gives two letters, and the answer "yes" a third one.
        TaleScreen.OpenByClick().Forget();
        App.Until(() => GetTexts().Contains("Including 1 for your choice"));
        Assert.Contains("+3", GetTexts());

        static IEnumerable<string> GetTexts() => Top.Object.AllBelow<Label>().ToArray().Select(label => label.Text);
    }

    /// <summary>While the tale's screen is closing, a quick click can hit the button that opens it. The screen must not open again above the popup.</summary>
    [Fact]
    public void TaleStaysClosedBehindThePopupAboutMissingItems()
    {
        StartTale();
        Game.RestartLater(Duration.Zero, wallet => wallet.items[Tale.costItem!.itemId] = 0);
        TaleScreen.OpenByClick().Forget();
        var book = WaitFor<TaleScreen>();
        App.Click(book.GetFirstCompleteButton().Rect);
        App.Until(() => !book.opened);
        TaleScreen.OpenByClick().Forget();
        App.Advance(2);
        Assert.IsType<NotEnoughResourcesPopup>(Top);
    }

    /// <summary>Begins the first action, and answers its question with "yes".</summary>
    /// <returns>The running action. It ends when it is completed, or when the player leaves to get missing compasses.</returns>
    Task AnswerYes()
    {
        var action = Scene.CompleteAction(Sample.FirstAction);
        App.Until(() => Top is TaleChoiceScreen { Locked: false, yesButton.Object.IsLive: true });
        App.Advance(1);
        App.Click(((TaleChoiceScreen)Top).yesButton.Rect);
        return action;
    }
}
