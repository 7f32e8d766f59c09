/*
 * Scatters small tilted plates over a rectangle of any component; the same seed, room and count
 * give the same picture each time.
 */
namespace Corvane.Gallery;

/// <summary>Confetti in the air, as it is a moment after it was thrown.</summary>
static class Confetti
{
    static readonly Color[] Colors = [Tone.Berry.Face, Tone.Honey.Face, Tone.Sky.Face, Tone.Leaf.Light, Palette.White, Color.Hex(0xF59AB5)];

    public static void AddConfetti(this UIComponent place, RectF room, int count, int seed = 7)
    {
        var chance = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            // Widths run from 16 to 30. The order of the calls to chance matters: one more in
            // between changes every later piece.
            float size = 16 + 14 * chance.NextSingle();
            var piece = new ShapeImage { Shape = new PlateShape(Colors[i % Colors.Length], 4), TakesPointers = false }
                .Around(room.X + room.Width * chance.NextSingle(), room.Y + room.Height * chance.NextSingle(), size, size * (.45f + .4f * chance.NextSingle()));
            piece.Object.Angles = new(0, 0, chance.Next(-80, 80));
            place.Add(piece);
        }
    }
}
