using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Ends the current round of the Great Sort, so that a test needn't play it. By default, the player runs out of moves.</summary>
sealed class SkipSorting : Module<Promotions>.Request
{
    /// <summary>Whether the player reaches all goals, and so wins the round.</summary>
    public bool wins;

    /// <summary>The number of moves that are left. If the player wins, each of them brings points.</summary>
    public int moves;

    protected override void Process(Promotions promotions)
    {
        var round = promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().blastLevel!;
        round.moves = moves;
        if (wins)
            round.ForceComplete();
    }
}
