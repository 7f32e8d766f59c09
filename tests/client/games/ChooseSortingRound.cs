using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Chooses which round of the Great Sort the player starts next, so that a test needn't play the rounds before it.</summary>
sealed class ChooseSortingRound : Module<Promotions>.Request
{
    /// <summary>The index of the round.</summary>
    public int round;

    protected override void Process(Promotions promotions) =>
        promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().SetLevel(round);
}
