using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests rounds in the sorting yard in which the player runs out of moves or meets something new.</summary>
public sealed class SortingYardRoundTests : SortingYardTests
{
    /// <summary>The number of moves with which a lost round continues, and their price in diamonds.</summary>
    const int ExtraMoves = 5, MovesPrice = 3;

    [Fact]
    public void LostRoundContinuesForDiamondsOrEndsWithoutAReward()
    {
        int cash = Inventory.InstanceReadonly.cash;
        var board = BeginRound();
        string level = board.Level!.data.name;
        App.Click(RunOutOfMoves().BuyButton.Rect);
        App.WaitForBoard(board);
        Assert.Equal(ExtraMoves, board.Level!.moves);
        Assert.Equal(cash - MovesPrice, Inventory.InstanceReadonly.cash);

        RunOutOfMoves().Close();
        Assert.Equal(0, CollectRewards());
        // The player can try the same level again.
        Assert.Equal(level, Start.Level!.data.name);
        Assert.Equal(1, Blast.InstanceReadonly.plays);
    }

    [Fact]
    public void VideoGivesMovesOncePerRound()
    {
        var board = BeginRound();
        Game.WatchVideo(RunOutOfMoves().ShowAdvButton.Rect);
        App.WaitForBoard(board);
        Assert.Equal(ExtraMoves, board.Level!.moves);
        Assert.False(RunOutOfMoves().ShowAdvButton.Object.Active);
    }

    [Fact]
    public void VideoGivesMovesEvenIfTheGameRestartsMeanwhile()
    {
        BeginRound();
        App.Click(RunOutOfMoves().ShowAdvButton.Rect);
        App.Click(WaitFor<AdvertisementConfirmScreen>().playBtn.Rect);
        App.Until(() => Top is NewsreelScreen { Locked: false });
        Game.RestartLater(Duration.Minutes(1));
        App.Advance(5);
        Assert.Equal(ExtraMoves, Blast.InstanceReadonly.level?.moves);
    }

    [Fact]
    public void PriceIsNoLongerRedAfterTheBank()
    {
        var board = BeginRound();
        App.Await(new ChangeInventory { stacks = [ItemStack.Cash(-Inventory.InstanceReadonly.cash)] }.WaitForServerApprove());
        var button = RunOutOfMoves().BuyButton;
        Assert.True(button.IsTooExpensive);
        App.Click(button.Rect);
        Game.VisitBank(ItemStack.Cash(20));
        Assert.False(button.IsTooExpensive);
        App.Click(button.Rect);
        App.WaitForBoard(board);
    }

    /// <summary>Soap bubbles are explained only once, in the sorting yard or in an event. This player hasn't seen the explanation yet.</summary>
    [Fact]
    public void FirstSoapBubblesAreExplained()
    {
        App.Await(new ForgetTutorial { id = TutorialId.BlastEventBubbleTile }.WaitForServerApprove());
        new PrepareRoundWithSoap().Run();
        LeaveYard();
        EnterYard();
        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEcoScreen && TutorialSystem.IsTutorialActive(TutorialId.BlastEventBubbleTile));
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.IsType<BlastEcoScreen>(Top);
    }

    /// <summary>Uses up the moves of the current round. The game then offers more.</summary>
    BlastMovesScreen RunOutOfMoves()
    {
        new UseUpMoves().Run();
        return WaitFor<BlastMovesScreen>();
    }

    sealed class UseUpMoves : Module<Blast>.Request
    {
        protected override void Process(Blast blast) => blast.level!.moves = 0;
    }

    sealed class PrepareRoundWithSoap : Module<Blast>.Request
    {
        protected override void Process(Blast blast) =>
            blast.level = BlastLevel.Create<EcoBlastLevel>(GameData.All<BlastLevelData>().Single(data => data.name == "soapSuds"));
    }
}
