namespace Corvane.Bake.Models;

/// <summary>Builds the ground below the unusual objects that players can find on an expedition.</summary>
/// <remarks>A farm cell is 1.65 units wide.</remarks>
static class SandPatches
{
    /// <summary>Builds a low patch of sand with three flowers. It is 1.92 units wide, and makes the object on it visible from a distance.</summary>
    public static void SandPatch(this Kit kit)
    {
        kit.Lathe([(.96f, 0), (.84f, .035f), (0, .045f)], 11, 0xF3DFAE);
        Flower(turn: .5f, kind: 0);
        Flower(turn: 2.7f, kind: 2);
        Flower(turn: 4.4f, kind: 1);

        void Flower(float turn, int kind)
        {
            const float fromMiddle = .88f;
            using (kit.At(MathF.Cos(turn) * fromMiddle, 0, MathF.Sin(turn) * fromMiddle, scale: .8f)) kit.Flower(kind);
        }
    }
}
