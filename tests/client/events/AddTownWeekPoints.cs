using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Gives the player points for the town week's article of the day, as if the player had done its tasks.</summary>
sealed class AddTownWeekPoints : Module<Promotions>.Request
{
    public int points;

    protected override void Process(Promotions promotions) => promotions.progress.Values.OfType<CoreEventPromoProgress>().Single().AddPoints(points);
}
