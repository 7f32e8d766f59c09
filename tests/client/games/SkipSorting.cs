using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Spares a test the sorting: the round of the Great Sort is won, or has so many moves left, or those before a later one are over.</summary>
sealed class SkipSorting : Module<Promotions>.Request
{
    public bool wins;
    public int moves, round;

    protected override void Process(Promotions promotions)
    {
        var progress = promotions.progress.Values.OfType<BlastEventPromoProgress>().Single();
        if (round > 0)
            progress.SetLevel(round);
        var level = progress.blastLevel!;
        level.moves = moves;
        if (wins)
            level.ForceComplete();
    }
}
