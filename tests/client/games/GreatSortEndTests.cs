using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

public sealed class GreatSortEndTests : MinigameEndTests<GreatSortEndTests, BlastEventData>
{
    static readonly Dictionary<string, Func<GreatSortEndTests, Action?>> Steps = With(new()
    {
        ["sorting"] = test =>
        {
            var board = test.Begin();
            return () => test.App.TapLargest(board);
        },
        ["raking"] = test =>
        {
            test.Give(ItemStack.BlastExpendable(Rake, 1));
            var board = test.Begin(round: 8);
            test.App.Click(board.GetExpendableView(Rake)!.Rect);
            test.App.Until(() => board.State == BlastScreen.StateType.ApplyExpendable);
            return () => test.App.TapLargest(board);
        },
        ["buying a rake"] = test =>
        {
            test.App.Click(test.Begin(round: 8).GetExpendableView(Rake)!.Rect);
            test.App.Until(() => Top is BlastEventBuyScreen { Locked: false });
            return test.ClickLater(((BlastEventBuyScreen)Top).BuyButton.Rect);
        },
        ["being asked whether to leave"] = test =>
        {
            test.App.Click(test.Begin().Cross.Rect);
            test.App.Until(() => Top is BlastEventCompleteScreen { Locked: false });
            return test.ClickLater(((BlastEventCompleteScreen)Top).LeaveButton.Rect);
        },
        ["having no moves left"] = test =>
        {
            test.Begin();
            new SkipSorting().Run();
            test.App.Until(() => Top is BlastEventMovesScreen { Locked: false });
            return test.ClickLater(((BlastEventMovesScreen)Top).BuyButton.Rect);
        },
        ["having won"] = test => Do(() =>
        {
            test.Begin();
            new SkipSorting { moves = 5, wins = true }.Run();
        }),
        ["looking at the score"] = test => Do(() =>
        {
            test.Begin();
            new SkipSorting { moves = 5, wins = true }.Run();
            test.App.Until(() => Top is BlastEventWinScreen { Locked: false });
        }),
    });

    public static TheoryData<string, int, bool> Cases => EachWithAndWithoutRank(Steps);

    static BlastExpendableItemData Rake => GameData.All<BlastExpendableItemData>().First()!;

    [Theory]
    [MemberData(nameof(Cases))]
    public void TheGreatSortEndsWhateverThePlayerDoes(string step, int late, bool hasRank) => EndAt(Steps[step], late, hasRank);

    BlastEventScreen Begin(int round = 0)
    {
        if (round > 0)
            new SkipSorting { round = round }.Run();
        App.Click(Open().PlayButton.Button.Rect);
        App.Until(() => Top is BlastEventScreen { State: BlastScreen.StateType.Idle, Locked: false });
        return (BlastEventScreen)Top;
    }
}
