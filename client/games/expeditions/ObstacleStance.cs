using Corvane.World;

namespace Corvane.Games;

/// <summary>How an obstacle stands on its square: as one of its looks, and a little turned, or rows of them would look stamped. It is the same each time.</summary>
/// <param name="Model">Its name.</param>
/// <param name="Turn">In degrees.</param>
/// <param name="Size">1 is its own.</param>
public readonly record struct ObstacleStance(string Model, float Turn, float Size)
{
    /// <summary>Looks that models with numbered names may have.</summary>
    const int MostLooks = 9;

    /// <param name="view">A model, or the name that several share but for a number at their end.</param>
    /// <param name="square">Where it stands.</param>
    /// <param name="hasFront">The player must see its face: there is only one of it.</param>
    public static ObstacleStance At(string view, Vector2Int square, bool hasFront)
    {
        var random = new ScatterRandom(0, square.x, square.y, 40503);
        float turn = random.Range(-1, 1);
        int quarters = random.Index(4), looks = App.Assets.Has(view) ? 0 : Enumerable.Range(1, MostLooks).TakeWhile(look => App.Assets.Has(view + look)).Count();
        return new(looks == 0 ? view : view + (1 + random.Index(looks)), hasFront ? 8 * turn : 90 * quarters + 18 * turn, hasFront ? 1 : random.Range(.92f, 1.08f));
    }
}
