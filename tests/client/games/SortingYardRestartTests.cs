using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests whether a round in the sorting yard counts as won or lost, especially after a restart of the game.</summary>
public sealed class SortingYardRestartTests : SortingYardTests
{
    [Fact]
    public void WonRoundThatTheServerDoesntReceiveIsRewardedLater()
    {
        BeginRound();
        int energy = Inventory.InstanceReadonly.blastEnergy;
        Connection.Current!.Filter = request => request is not Blast.Complete;
        FinishRound();
        Game.RestartLater(Duration.Zero);
        Assert.Equal(0, Blast.InstanceReadonly.plays);

        EnterYard();
        App.Click(Start.StartButton.Rect);
        Assert.Equal(1, CollectRewards());
        Assert.Equal(1, Blast.InstanceReadonly.plays);
        Assert.Equal(energy, Inventory.InstanceReadonly.blastEnergy);
    }

    [Fact]
    public void RoundLostByARestartIsReportedOnce()
    {
        BeginRound();
        Game.RestartLater(Duration.Zero);
        EnterYard();
        App.Until(() => Top is MessageBoxPopup { Locked: false });
        Top.Close();
        App.Until(() => Top is BlastStartScreen && !ScreenController.Instance.IsBusy);

        LeaveYard();
        EnterYard();
        App.Advance(1);
        Assert.IsType<BlastStartScreen>(Top);
    }

    [Fact]
    public void CompletedRoundIsntReportedAsLost()
    {
        BeginRound();
        FinishRound();
        // Fails if the message about a lost round appears.
        Assert.Equal(1, CollectRewards());
    }
}
