using Corvane.World;

namespace Corvane.Farm;

/// <summary>Celebrates a finished building or newly opened land with dust, confetti and balloons.</summary>
static class FinishCelebration
{
    static readonly Color[] Colors =
        [Color.Hex(0xE2574C), Color.Hex(0xF6C445), Color.Hex(0x58B7E8), Color.Hex(0x8BCB5C), Color.Hex(0xB98AE0), Color.Hex(0xF39A4A)];

    /// <param name="among">The parent of the effects, which must outlive the scaffolding.</param>
    public static async Task Play(SceneObject among, Vector3 position, Vector3 size)
    {
        Puff.Dust(among, position, size with { Y = .2f }, 24, scale: 1.5f);
        var balloons = await Task.WhenAll(Colors.Select(color => CreateBalloon(among, color)));
        // The building would hide balloons and confetti that start behind its front.
        var front = position + FieldSpace.Near * (size.Z * .7f);
        foreach (var color in Colors)
            Puff.Confetti(among, front + new Vector3(0, size.Y / 2, 0), size / 3, 12, color);
        for (int i = 0; i < balloons.Length; i++)
            LetRise(balloons[i], front, i);
    }

    static async Task<RenderGroup> CreateBalloon(SceneObject among, Color color)
    {
        var model = await App.Assets.BuildAsync("balloon");
        var balloon = model.Add(new RenderGroup());
        balloon.Values.Set("_Color", color);
        if (!among.IsDestroyed)
            among.AddChild(balloon);
        return balloon;
    }

    /// <summary>Moves a balloon up and to its side of the screen. It sways, shrinks to nothing at the top, and is then destroyed.</summary>
    static void LetRise(Component balloon, Vector3 start, int index)
    {
        const float RowWidth = 3, SwayWidth = .12f, FullSize = 1.1f;
        // The balloon's position in the row, from 0 (left) to 1 (right).
        float share = index / (Colors.Length - 1f);
        float side = RowWidth * share - RowWidth / 2;
        // Every second balloon rises higher.
        float top = index % 2 == 0 ? 3 : 3.8f;
        balloon.Animate(0, 1, seconds: 2.6f, progress =>
        {
            float spread = Ease.OutCubic.At(progress) * side;
            // The balloons don't sway in step, because each one begins at another point of the curve.
            float sway = SwayWidth * MathF.Sin(progress * 9 + share * 5);
            balloon.Object.WorldPosition = start + FieldSpace.Right * (spread + sway) + new Vector3(0, top * progress, 0);
            float growing = 10 * progress, shrinking = 8 - 8 * progress;
            balloon.Object.Scale = new(MathF.Min(FullSize, MathF.Min(growing, shrinking)));
        }, Ease.Linear).OnEnd(_ => balloon.DestroyObject());
    }
}
