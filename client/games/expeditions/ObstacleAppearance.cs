using Corvane.World;

namespace Corvane.Games;

/// <summary>The appearance of an obstacle. Obstacles of the same kind differ, but each one looks the same whenever the map is loaded.</summary>
/// <param name="Turn">The rotation around the vertical axis, in degrees.</param>
/// <param name="Size">The scale of the model. 1 is its original size.</param>
public readonly record struct ObstacleAppearance(string Model, float Turn, float Size)
{
    /// <summary>The maximum number of variants of a model. The names of the variants end with 1, 2 and so on.</summary>
    const int MostLooks = 9;

    /// <param name="view">The name of a model, or the common part of its variants' names, without the number.</param>
    /// <param name="square">The obstacle's position on the map, in squares.</param>
    /// <param name="hasFront">Whether the player must see the front of the model. It is then turned only slightly, and not scaled.</param>
    public static ObstacleAppearance At(string view, Vector2Int square, bool hasFront)
    {
        var random = new ScatterRandom(0, square.x, square.y, 40503);
        float turn = random.Range(-1, 1);
        int quarters = random.Index(4),
            looks = App.Assets.Has(view) ? 0 : Enumerable.Range(1, MostLooks).TakeWhile(look => App.Assets.Has(view + look)).Count();
        return new(
            looks == 0 ? view : view + (1 + random.Index(looks)),
            hasFront ? 8 * turn : 90 * quarters + 18 * turn,
            hasFront ? 1 : random.Range(.92f, 1.08f));
    }
}
