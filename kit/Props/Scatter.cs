namespace Corvane.Kit;

/// <summary>Irregular numbers for things that are scattered over a picture. They are always the same for the same arguments, and so is the picture.</summary>
static class Scatter
{
    /// <summary>Returns a whole number from 0 to just below a limit. Index 0 always gets 0.</summary>
    /// <param name="index">The index of the thing that needs the number, such as a cloud.</param>
    /// <param name="prime">Any prime number. With different ones, a thing gets several numbers that seem unrelated, such as its position and its size.</param>
    public static int Number(int index, int prime, float limit) => index * prime % Math.Max(1, (int)limit);

    /// <summary>Returns a number from 0 to 1. These numbers are less evenly spread than those of <see cref="Number"/>, which suits stars.</summary>
    /// <param name="index">The index of the thing that needs the number.</param>
    /// <param name="seed">Any number with several decimals. It has the same purpose as the prime number of <see cref="Number"/>.</param>
    public static float Share(int index, float seed)
    {
        // Only the digits after the point are used. The large factor makes them seem unrelated for neighbouring indices.
        float value = MathF.Sin((index + 1) * seed) * 437.585f;
        return value - MathF.Floor(value);
    }
}
