using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Changes the current round of the Great Sort, so that a test needn't play it: sets its index and its remaining moves, or wins it.</summary>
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
