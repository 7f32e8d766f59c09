using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that use the sorting yard with real clicks. Only the puzzle itself isn't played. Each test begins in the yard.</summary>
public abstract class SortingYardTests : GameTests
{
    private protected SortingYardTests() : base(new(frameTime: .1f))
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        EnterYard();
    }

    /// <summary>The screen that opens when the player enters the yard.</summary>
    private protected static BlastStartScreen Start => (BlastStartScreen)Top;

    private protected void EnterYard()
    {
        GameScenePlayerCity.Get()!.GetSlot<GarbageTruckEntityBehaviour>()!.Tap();
        App.Until(() => Top is BlastStartScreen { Locked: false });
    }

    private protected void LeaveYard()
    {
        App.Click(Start.Cross.Rect);
        App.Until(() => Top is MainScreen);
    }

    private protected BlastEcoScreen BeginRound()
    {
        App.Click(Start.StartButton.Rect);
        App.Until(() => Top is BlastEcoScreen { State: BlastScreen.StateType.Idle, Locked: false });
        var board = (BlastEcoScreen)Top;
        // Waits until the truck with the goals has moved from the start screen to this one.
        App.Until(() => board.Progress.Truck.Object.IsLive, 1);
        return board;
    }

    /// <summary>Wins the current round. The game then shows its rewards.</summary>
    private protected static void FinishRound() => new CompleteRound().Run();

    private protected void LeaveRound()
    {
        App.Click(((BlastEcoScreen)Top).Cross.Rect);
        App.Click(WaitFor<BlastCompleteScreen>().LeaveButton.Rect);
    }

    /// <summary>Gives the player energy for rounds, or removes it if the amount is negative.</summary>
    private protected static void GiveEnergy(int amount) => new ChangeInventory { stacks = [ItemStack.BlastEnergy(amount)] }.Run();

    /// <summary>Collects all rewards that the game shows, until the <see cref="BlastStartScreen"/> has been open for two seconds.</summary>
    /// <returns>The number of screens with rewards.</returns>
    private protected int CollectRewards()
    {
        int count = 0;
        float quiet = 0;
        while (quiet < 2)
        {
            App.Advance(.5f);
            Assert.False(Top is MessageBoxPopup, "The game says that a round was lost.");
            if (Top is AwardsScreen { Locked: false } awards)
            {
                App.Click(awards.CollectButton.Rect);
                count++;
            }
            bool isQuiet = Top is BlastStartScreen { Locked: false } && !ScreenController.Instance.Locked && !ScreenController.Instance.InTransition;
            quiet = isQuiet ? quiet + .5f : 0;
        }
        return count;
    }

    sealed class CompleteRound : Module<Blast>.Request
    {
        protected override void Process(Blast blast) => blast.level!.ForceComplete();
    }
}
