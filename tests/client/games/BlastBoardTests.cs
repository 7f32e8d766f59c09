using Corvane.Gui.Games;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests rounds of the sorting yard's puzzle with real clicks. Whatever happens, the player can continue, and each round ends only once.</summary>
public sealed class BlastBoardTests : GameTests
{
    BlastScreen Board => (BlastScreen)Top;
    static Blast Yard => Blast.InstanceReadonly;

    [Fact]
    public void WonRoundEndsAutomaticallyAndCountsOnce()
    {
        var round = Begin("firstCart");
        while (!round.IsCompleted)
        {
            App.TapLargest(Board, taps: 2);
            App.Until(() => round.IsCompleted || Top is BlastScreen { State: BlastScreen.StateType.Idle, Board.IsLocked: false });
        }
        Assert.NotNull(App.Await(round));
        Assert.Equal(1, Yard.plays);
        Assert.Equal(1, Yard.GetCompletedToday());
    }

    [Fact]
    public void RoundContinuesWithBoughtMovesAndEndsWithoutThem()
    {
        var round = Begin("firstCart", moves: 1);
        App.TapLargest(Board);
        App.Until(() => Top is BlastMovesScreen);
        App.Advance(1);
        App.Click(((BlastMovesScreen)Top).BuyButton.Rect);
        App.Until(() => Top is BlastScreen { State: BlastScreen.StateType.Idle });
        Assert.Equal(Board.Level!.MovesBuyAmount, Board.Level.moves);
        for (int left = Board.Level.moves; left > 0; left--)
        {
            App.TapLargest(Board);
            App.Until(() => Top is BlastMovesScreen or BlastScreen { State: BlastScreen.StateType.Idle });
        }
        App.Until(() => Top is BlastMovesScreen);
        App.Advance(1);
        App.Press(Key.Escape);
        Assert.Null(((BlastEcoScreen.GameResult)App.Await(round)!).levelReward);
        Assert.Equal(1, Yard.plays);
        Assert.False(Yard.level!.IsStarted);
    }

    /// <summary>A double click on the close button asks only once whether to leave. Escape closes this question, and opens it again later.</summary>
    [Fact]
    public void LeavingARoundAsksForOneConfirmation()
    {
        var round = Begin("firstCart");
        var cross = Board.Cross.Rect.ScreenAt(.5f, .5f);
        App.Click(cross);
        App.Click(cross);
        App.Until(() => Top is BlastCompleteScreen);
        App.Advance(1);
        App.Press(Key.Escape);
        App.Until(() => Top is BlastScreen);
        App.Advance(1);
        App.TapLargest(Board);
        App.Press(Key.Escape);
        App.Until(() => Top is BlastCompleteScreen);
        App.Advance(1);
        App.Click(((BlastCompleteScreen)Top).LeaveButton.Rect);
        App.Await(round);
        Assert.Equal(1, Yard.plays);
        App.Until(() => Top is MainScreen);
    }

    [Fact]
    public void BoardWithoutRemovableTilesIsShuffled()
    {
        Begin("firstCart", board: (x, y) => 1 + (x + y) % 3);
        App.Until(() => Board.Level!.CanRemoveAny && Board.State == BlastScreen.StateType.Idle);
        App.TapLargest(Board);
        Assert.Equal(1, Board.Session.madeMoves);
    }

    /// <summary>Tea and doublers show a number. When tea falls, its number must fall, too. Doublers stay in their cells. Other tiles must have none.</summary>
    [Fact]
    public void NumbersStayWithTheirTilesWhenTheyFall()
    {
        const int tea = 6, doubled = 1 + (2 << BlastTile.EffectOffset);
        Begin("teaBreak", board: (x, y) => (x, y) switch { (0, 0) => tea, (2, 2) => doubled, _ => 1 });
        App.Click(Board.Board.GetView(new Vector2Int(4, 4))!.Rect.ScreenAt(.5f, .5f));
        App.Until(() => Board.Board.IsLocked);
        App.Until(() => !Board.Board.IsLocked);
        Assert.Equal(BlastScreen.StateType.Removing, Board.State);
        var cells = Board.Level!.field!.TilesAndPositions;
        Assert.Equal(
            cells.Where(cell => cell.tile.HasEffect || cell.tile.Id == (FileId)tea).Select(cell => cell.position),
            cells.Where(cell => Board.Board.GetView(cell.position)!.Object.GetBelow<Label>() != null).Select(cell => cell.position));
    }

    /// <summary>A soap bubble doesn't fall with its tile. If a tea tile falls into the bubble, its number must be in front of the bubble.</summary>
    [Fact]
    public void SoapBubbleStaysInItsCell()
    {
        const int soaped = 1 + (1 << BlastTile.EffectOffset);
        Begin("soapSuds", board: (x, y) => y switch { 6 => 2, 3 => soaped + x % 2 * 2, 2 => 6, _ => 1 + (x + y) % 2 * 2 });
        var views = Board.Level!.field!.TilesAndPositions.Where(cell => cell.tile.HasEffect).Select(cell => Board.Board.GetView(cell.position)!).ToArray();
        App.Click(Board.Board.GetView(new Vector2Int(0, 6))!.Rect.ScreenAt(.5f, .5f));
        App.Until(() => Board.Board.IsLocked);
        App.Until(() =>
        {
            foreach (var view in views)
                Assert.InRange(Vector2.Distance(GetBubble(view).Rect.In(view.Rect).Center, view.Rect.Local.Center), 0, 5);
            return !Board.Board.IsLocked;
        });
        Assert.All(views[1..], view =>
        {
            SceneObject number = view.Object.GetBelow<Label>()!.Object, bubble = GetBubble(view).Object;
            Assert.Same(bubble.Parent, number.Parent);
            Assert.True(bubble.SiblingIndex < number.SiblingIndex);
        });

        static ShapeImage GetBubble(BlastTileView view) => view.Object.AllBelow<ShapeImage>().ToArray().Single(part => part.Shape is SoapShape);
    }

    [Fact]
    public void OfferForMovesDoesntCoverTheDailyRewardsInANarrowWindow()
    {
        App.Resize(1280, 800);
        App.Await(new BeginDays().WaitForServerApprove());
        Begin("firstCart", moves: 1);
        App.TapLargest(Board);
        App.Until(() => Top is BlastMovesScreen { active: true });
        App.Advance(1);
        RectF popup = Find<Popup>(), tower = Find<BlastDailyView>();
        Assert.False(popup.Overlaps(tower));
        Assert.All((Vector2[])[popup.Min, popup.Max, tower.Min, tower.Max], corner => Assert.True(Top.Rect.Local.Contains(corner)));

        static RectF Find<T>() where T : UIComponent => Top.Object.GetBelow<T>()!.Rect.In(Top.Rect);
    }

    [Fact]
    public void PriceOfARakeIsRedUntilThePlayerCanPay()
    {
        var rake = ItemStack.BlastExpendable(GameData.All<BlastExpendableItemData>().Single(item => item.name == "rake"), 3);
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        App.Await(ScreenController.Screen<BlastEventBuyScreen>().Show(((IEventPromoBehavior?)null, rake)));
        var screen = (BlastEventBuyScreen)Top;
        Assert.True(screen.BuyButton.IsTooExpensive);
        App.Await(ScreenController.Screen<BankScreen>().Show(BankType.Cash));
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(20)] }.WaitForServerApprove());
        Top.Close();
        App.Until(() => screen.active);
        Assert.False(screen.BuyButton.IsTooExpensive);
    }

    /// <summary>The round disappears if a patch from the server replaces it, or if the player reconnects to a server that doesn't know it.</summary>
    [Fact]
    public void BoardClosesWhenItsRoundHasDisappeared()
    {
        var round = Begin("firstCart");
        new SetRound { level = Yard.level!.data }.Run();
        Assert.Null(App.Await(round));
        App.Until(() => Top is MainScreen);
    }

    /// <summary>Starts a round of the sorting yard.</summary>
    /// <param name="level">The name of the level.</param>
    /// <param name="moves">The number of moves, or 0 for the level's usual number.</param>
    /// <param name="board">Returns the tile for each cell. Null leaves the board as it is.</param>
    /// <returns>A task that completes when the round ends.</returns>
    Task<BlastScreen.GameResult?> Begin(string level, int moves = 0, Func<int, int, int>? board = null)
    {
        App.Await(new SetRound { level = GameData.All<BlastLevelData>().Single(data => data.name == level) }.WaitForServerApprove());
        var round = ScreenController.Screen<BlastEcoScreen>().Show(Yard.level!).WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
        App.Until(() => Top is BlastScreen { active: true });
        App.Advance(1);
        if (board != null || moves > 0)
        {
            var field = Yard.level!.field!;
            int[] cells = board == null ? [] : [.. field.TilesAndPositions.Select(cell => board(cell.position.x, cell.position.y))];
            App.Await(new SetBoard { moves = moves > 0 ? moves : Yard.level.moves, cells = cells }.WaitForServerApprove());
        }
        return round;
    }

    /// <summary>Prepares a round of <see cref="level"/> in the sorting yard, and gives the player the energy for it.</summary>
    sealed class SetRound : Module<Blast>.Request
    {
        public BlastLevelData? level;

        protected override void Process(Blast blast)
        {
            blast.level = BlastLevel.Create<EcoBlastLevel>(level!);
            Inventory.Instance.GuaranteedEnough([ItemStack.BlastEnergy(5)], TransactionSource.Cheat);
        }
    }

    /// <summary>Unlocks the daily rewards of the sorting yard.</summary>
    sealed class BeginDays : Module<Blast>.Request
    {
        protected override void Process(Blast blast) => blast.daily = true;
    }

    sealed class SetBoard : Module<Blast>.Request
    {
        public int moves;

        /// <summary>The new tiles, in the order of the board's cells. Empty to leave the board as it is.</summary>
        public int[] cells = [];

        protected override void Process(Blast blast)
        {
            blast.level!.moves = moves;
            var field = blast.level.field!;
            foreach (var ((_, position), piece) in field.TilesAndPositions.ToArray().Zip(cells))
                field[position] = new((short)piece);
        }
    }
}
