using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Spares a test the sorting: the round of the Great Sort is won, or has so many moves left.</summary>
sealed class SkipSorting : Module<Promotions>.Request
{
    public bool wins;
    public int moves;

    protected override void Process(Promotions promotions)
    {
        var level = promotions.progress.Values.OfType<BlastEventPromoProgress>().Single().blastLevel!;
        level.moves = moves;
        if (wins)
            level.ForceComplete();
    }
}
