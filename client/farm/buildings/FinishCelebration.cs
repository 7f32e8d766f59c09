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

    static async Task<Component> CreateBalloon(SceneObject among, Color color)
    {
        var balloon = await App.Assets.BuildAsync("balloon");
        var paint = balloon.Add(new RenderGroup());
        paint.Values.Set("_Color", color);
        if (!among.IsDestroyed)
            among.AddChild(balloon);
        return paint;
    }

    /// <summary>Moves a balloon up and to its side of the screen. It sways, shrinks to nothing at the top, and is then destroyed.</summary>
    static void LetRise(Component balloon, Vector3 start, int index)
    {
        // The balloon's position in the row, from 0 (left) to 1 (right). Every second balloon rises higher.
        float share = index / (Colors.Length - 1f);
        float top = index % 2 * .8f + 3;
        balloon.Animate(0, 1, seconds: 2.6f, progress =>
        {
            float spread = Ease.OutCubic.At(progress) * (3 * share - 1.5f);
            float sway = .12f * MathF.Sin(progress * 9 + share * 5);
            balloon.Object.WorldPosition = start + FieldSpace.Right * (spread + sway) + new Vector3(0, top * progress, 0);
            balloon.Object.Scale = new(MathF.Min(1.1f, MathF.Min(10 * progress, 8 - 8 * progress)));
        }, Ease.Linear).OnEnd(_ => balloon.DestroyObject());
    }
}
