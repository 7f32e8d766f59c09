using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that play on the board of the sorting yard's puzzle, with real clicks.</summary>
public abstract class BlastBoardTests : GameTests
{
    private protected static BlastScreen Board => (BlastScreen)Top;

    /// <summary>Starts a round with a level from content/blast.json.</summary>
    /// <returns>A task that completes when the round ends.</returns>
    private protected Task<BlastScreen.GameResult?> BeginRound(string level)
    {
        App.Await(new PrepareRound { level = GameData.All<BlastLevelData>().Single(data => data.name == level) }.WaitForServerApprove());
        var round = ScreenController.Screen<BlastEcoScreen>().Show(Blast.InstanceReadonly.level!).WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
        WaitFor<BlastScreen>();
        return round;
    }

    /// <summary>Prepares a round of <see cref="level"/> in the sorting yard, and gives the player the energy for it.</summary>
    private protected sealed class PrepareRound : Module<Blast>.Request
    {
        public BlastLevelData? level;

        protected override void Process(Blast blast)
        {
            blast.level = BlastLevel.Create<EcoBlastLevel>(level!);
            Inventory.Instance.GuaranteedEnough([ItemStack.BlastEnergy(5)], TransactionSource.Cheat);
        }
    }
}
