namespace Corvane.Kit;

/// <summary>Drops small pieces of paper over a screen, to celebrate something.</summary>
public static class Confetti
{
    static readonly Color[] Paper = [Tone.Leaf.Face, Tone.Sky.Face, Tone.Honey.Face, Tone.Berry.Face, Tone.Plum.Face, Palette.White];

    /// <summary>Creates the pieces. They disappear below the screen.</summary>
    /// <param name="over">The component over which the pieces fall, in front of its content.</param>
    /// <param name="pieces">The number of pieces.</param>
    public static void Rain(UIComponent over, int pieces)
    {
        for (int i = 0; i < pieces; i++)
            Scatter(over);
    }

    /// <summary>Drops one piece from above, which turns and drifts.</summary>
    static void Scatter(UIComponent over)
    {
        var random = Random.Shared;
        var piece = new Image
        {
            Color = Paper[random.Next(Paper.Length)],
            TakesPointers = false,
            Rect = { Size = new(12 + random.Next(10), 14 + random.Next(10)) }
        };
        over.Object.AddChild(piece);
        float x = random.Next(-960, 960), drift = random.Next(-90, 90), turns = random.Next(-900, 900);
        piece.Rect.Position = new(x, 700);
        piece.Animate(0, 1, 1.6f + random.NextSingle() * 1.2f, progress =>
        {
            piece.Rect.Position = new(x + drift * MathF.Sin(progress * 7), 640 - progress * 1300);
            piece.Object.Angles = new(0, 0, turns * progress);
        }, Ease.Linear).InRealTime().After(random.NextSingle() * .6f).OnEnd(_ => piece.DestroyObject());
    }
}
